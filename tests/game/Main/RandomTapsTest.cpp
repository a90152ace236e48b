/*
 * Plays a seeded random run of back presses, drags, links, network trouble and taps against the
 * whole game, and checks that the player gets free again. Each round gathers the touchable nodes
 * of the running scene, draws one action, carries it out and lets the app step on. At intervals
 * the network is made quick again and the screen has to lose its blockers. What was done is kept
 * in a trail, which a failure prints.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Guide/TutorialGrayoutLayer.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/debug/OnScreen.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/android/AndroidHost.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/widget/TableView.h"
#include "tests/support/WorldBox.h"

#include <cstdlib>
#include <random>

using Drelm::Framework::UI::Component::UIInputComponent;
using engine::Director;

namespace {

// A text that is no number gives 0 through atoi, so RANDOM_TAPS=many would run no round at all,
// while an unset variable gives the usual value.
int numberFrom(const char* variable, int usual) {
    const char* text = std::getenv(variable);
    return text ? std::atoi(text) : usual;
}

// Walks parents before children, and a hidden node cuts off everything below it, even children
// that are themselves marked visible.
void collect(Node* node, std::vector<Node*>& targets) {
    if (!node->isVisible()) return;
    if (dynamic_cast<UIInputComponent*>(node) || dynamic_cast<engine::TableViewCell*>(node))
        targets.push_back(node);
    for (Node* child : node->getChildren()) collect(child, targets);
}

}  // namespace

// Somebody who has everything taps, drags and goes back without a thought, while links lead elsewhere and
// answers come late or never. Nothing may end the program, and nobody may stay blocked. RANDOM_TAPS=5000
// RANDOM_SEED=7 looks longer, and elsewhere.
TEST(RandomTapsTest, NothingBreaksAndNothingStaysBlocked) {
    const int taps = numberFrom("RANDOM_TAPS", 300);
    std::mt19937 random(static_cast<unsigned>(numberFrom("RANDOM_SEED", 1)));
    // Gives 0 to count - 1. The count has to be above zero, because it is the divisor, which is
    // why an empty target list must not reach the tap branch.
    auto below = [&](int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); };
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    WorldBox app;
    app.signIn(99);
    const auto home = [] { return MainScene::scene(MyPageView::create(MyPageKeeper::create())); };
    Director::getInstance()->runWithScene(home());
    app.stepSeconds(2);

    auto& network = engine::AndroidHost::getInstance().settings();
    int elsewhere = 0;
    std::string trail;
    for (int i = 0; i < taps; ++i) {
        if (OnScreen::topScreen() == "TitleView") {  // from there the way out is short
            Director::getInstance()->replaceScene(home());
            app.stepSeconds(2);
        }
        const std::string top = OnScreen::topScreen();
        std::vector<Node*> targets;
        collect(Director::getInstance()->getRunningScene(), targets);
        // Of 100 draws, 12 go back, 8 drag, 3 follow a link, 3 slow the network, 2 lose an answer,
        // 57 tap a target and 15 tap anywhere. With no targets, those 57 tap anywhere too.
        const int what = below(100);
        std::string did;
        if (what < 12) {
            did = "back";
            app.pressBack();
        } else if (what < 20) {
            did = "drag";
            app.drag(Vec2(320, 600), Vec2(static_cast<float>(below(640)), static_cast<float>(below(1136))));
        } else if (what < 23) {
            static const char* const links[] = {"gift", "menu",    "jukebox", "mypage",
                                                "shop", "mission", "quest"};
            did = links[below(static_cast<int>(std::size(links)))];
            const bool replaces = below(2) != 0, clears = below(2) != 0;
            DefaultTransition::transitTo(did, {replaces, clears, below(2) != 0});
        } else if (what < 26) {
            did = "the network is slow";
            network.answerDelay = below(4);
        } else if (what < 28) {
            did = "an answer gets lost";
            app.server.disturb(GameServer::Fault::noAnswer);
        } else if (what < 85 && !targets.empty()) {
            Node* target = targets[static_cast<std::size_t>(below(static_cast<int>(targets.size())))];
            did = OnScreen::nameOf(target);
            const Vec2 place = OnScreen::middleOf(target);
            app.tap(place);
            // Draws 28 to 35 tap the same place again, with no step asked for between the two.
            if (what < 36) app.tap(place);
        } else {
            did = "somewhere";
            app.tap(Vec2(static_cast<float>(below(640)), static_cast<float>(below(1136))));
        }
        trail += "\n" + top + ": " + did;
        // Cuts at a line's start: at 1510 characters the search begins at 110, so at most the last
        // 1400 remain.
        if (trail.size() > 1500) trail.erase(0, trail.find('\n', trail.size() - 1400));
        if (std::getenv("RANDOM_TRAIL")) std::fprintf(stderr, "%d %s: %s\n", i, top.c_str(), did.c_str());
        app.step(1 + below(40));
        // Rounds 19, 39, 59 and so on check, which makes 15 checks in 300 taps. The delay is
        // lowered first, so that a slow network drawn earlier doesn't use up the wait.
        if (i % 20 == 19) {
            network.answerDelay = 0.3;
            const auto isFreeSoon = [&] {
                return app.waitUntil([] { return OnScreen::blockers().empty() && !OnScreen::isChanging(); },
                                     20);
            };
            bool isFree = isFreeSoon();
            // A lesson blocks touches until its target is tapped, so up to three are followed
            // before the blocking counts as a failure.
            for (int lessons = 0; !isFree && lessons < 3; ++lessons) {
                Node* target = TutorialGrayoutLayer::getTarget();
                if (!target) break;
                app.tap(OnScreen::middleOf(target));
                isFree = isFreeSoon();
            }
            ASSERT_TRUE(isFree) << OnScreen::blockers() << " blocks touches on " << OnScreen::topScreen()
                                << trail;
        }
        // Battles are others' to try.
        elsewhere = dynamic_cast<MainScene*>(Director::getInstance()->getRunningScene()) ? 0 : elsewhere + 1;
        // It takes 26 rounds in a row outside the main scene to be brought home; one round inside
        // it starts the count again.
        if (elsewhere > 25) {
            Director::getInstance()->replaceScene(home());
            app.stepSeconds(2);
            elsewhere = 0;
        }
    }
}
