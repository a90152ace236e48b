/*
 * Builds the front menu and what can be reached from it: the sample battles, the battle that was
 * interrupted, the how-to cards and the list of showcase scenes. A tap on a battle reads its file
 * again, starts it and leaves behind a function that shows the summary at its end; from there the
 * player goes back to the menu or plays the same battle again. Callbacks carry a battle's name
 * instead of its model, so each start works on a fresh one.
 */
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/debug/BattleFile.h"
#include "Classes/debug/MenuScreen.h"
#include "Classes/debug/ShowcaseScene.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/TextRules.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/node/Scene.h"

#include <chrono>
#include <cstring>

using Battle::Model;
using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;

namespace {

// File names in the assets' battles folder, without their ending. They set the order of the rows,
// and resume falls back on the first.
constexpr const char* kBattles[] = {"one_floor", "three_floors", "obstacles", "skills",
                                    "attacks",   "gauges",       "statuses"};

// Looks at direct children alone and returns the first of that type, or null. stageOf uses the
// result unchecked, so a battle needs an AreaModel right below it.
const Model* childOf(const Model& parent, const char* type) {
    for (const Model* child : parent.children()) {
        if (std::strcmp(child->GetType(), type) == 0) return child;
    }
    return nullptr;
}

std::string stageOf(const Model& battle) {
    return childOf(battle, "AreaModel")->GetValue<std::string>("stage_name");
}

std::unique_ptr<Model> readBattle(const std::string& name) {
    std::string problem;
    auto battle = readBattleFile(engine::Files::assetsPath() + "battles/" + name + ".json", problem);
    if (!battle) engine::log(engine::LogPriority::error, "Battle", "%s", problem.c_str());
    return battle;
}

std::string describe(const Model& area) {
    std::size_t floors = 0, enemies = 0;
    for (const Model* floor : area.children()) {
        if (std::strcmp(floor->GetType(), "FloorModel") != 0) continue;
        ++floors;
        // strcmp gives 0 for equal strings, so each EnemyModel adds 1 and anything else 0. Three
        // floors with one enemy in all read "3 floors, 1 enemy".
        for (const Model* enemy : floor->children()) enemies += !std::strcmp(enemy->GetType(), "EnemyModel");
    }
    return std::to_string(floors) + (floors == 1 ? " floor, " : " floors, ") + std::to_string(enemies) +
           (enemies == 1 ? " enemy" : " enemies");
}

void openFrontMenu() {
    showScene(makeFrontMenu());
}

// Declared ahead because the summary's button calls it, while play itself leads to the summary.
void play(const std::string& name);

// How a battle went, and another one.
class BattleSummary : public engine::Layer {
public:
    bool init(const std::string& name, const Model& battle) {
        auto* layout = CCBManager::getInstance()->readFile<UILayer>("debug/BattleSummary.ccbi");
        if (!Layer::init() || !layout) return false;
        addChild(layout);
        // Every result but Cleared counts as a defeat.
        const bool isCleared = battle.GetValue<int>("result") == Battle::Cleared;
        layout->setText("title", isCleared ? "CLEAR!" : "DEFEAT");
        layout->setText("stage", stageOf(battle));
        const Model& statistic = *childOf(battle, "StatisticModel");
        layout->setText("turns", std::to_string(statistic.GetValue<int>("total_turn")));
        layout->setText("taps", std::to_string(statistic.GetValue<int>("tap_total")));
        layout->setText("chain", std::to_string(statistic.GetValue<int>("block_break_max")));
        layout->setText("damage",
                        Quorvane::Number::toStringWithCommas(statistic.GetValue<long long>("attack_total")));
        layout->setText("turn", Quorvane::Number::toStringWithCommas(
                                    statistic.GetValue<long long>("attack_max_in_turn")));
        layout->playTimeline(isCleared ? "clear" : "defeat");
        // The name is captured as a copy, because the button outlives the reference passed to
        // init.
        layout->GetUIComponent<UIInputComponent>("btn_again")->AddTouchEndDelegate([name] { play(name); });
        layout->GetUIComponent<UIInputComponent>("btn_back")->AddTouchEndDelegate(openFrontMenu);
        return true;
    }
};

std::function<void(const Model&)> summaryOf(const std::string& name) {
    return [name](const Model& ended) {
        auto* scene = engine::Scene::create();
        // The ended battle is read in full during init, so the summary needn't keep it.
        scene->addChild(engine::make<BattleSummary>(name, ended));
        showScene(scene, openFrontMenu);
    };
}

void play(const std::string& name) {
    auto battle = readBattle(name);
    if (!battle) return;
    battle->SetValue("force_gameover", 0);
    auto now = std::chrono::system_clock::now().time_since_epoch();
    // Seconds since the clock's epoch, stored as text. Two starts within the same second share a
    // seed.
    battle->SetValue("random_seed",
                     std::to_string(std::chrono::duration_cast<std::chrono::seconds>(now).count()));
    showScene(enterBattle(std::move(battle), summaryOf(name)));
}

std::string textOf(const std::string& key) {
    return Quorvane::Localized::textOf("FrontMenu", key);
}

// The stage of the battle that the program's end has interrupted; "" without one.
std::string interruptedStage() {
    const auto battle = hasInterruptedBattle() ? BattleMediator::loadStashedBattleModel() : nullptr;
    return battle ? stageOf(*battle) : "";
}

void resume() {
    auto battle = BattleMediator::loadStashedBattleModel();
    if (!battle) return;  // logged
    // The file is found again by its stage name, which decides what the summary's "again" plays.
    // Without a match the first battle stays; of two with the same stage the later wins.
    std::string name = kBattles[0];
    for (const char* other : kBattles) {
        auto fresh = readBattle(other);
        if (fresh && stageOf(*fresh) == stageOf(*battle)) name = other;
    }
    // Set before the battle runs on, so that its end finds the summary waiting.
    whenBattleEnds(summaryOf(name));
    BattleMediator::resumeBattle(std::move(battle));
}

// Only one battle is kept.
void askThenPlay(const std::string& name) {
    const std::string interrupted = interruptedStage();
    if (interrupted.empty()) return play(name);
    DialogLayer::showYesNoDialog(Quorvane::text::fill(textOf("GIVE_UP"), {interrupted}),
                                 [name](auto*, int answer) {
                                     // Any other answer changes nothing.
                                     if (answer == DialogLayer::Yes) play(name);
                                 });
}

void explain(int card) {
    constexpr int kCards = 8;
    auto* content = CCBManager::getInstance()->readFile<UILayer>("debug/HowToPlay.ccbi");
    DialogLayer* dialog = DialogLayer::showThreeButtonDialog(
        "", textOf("HOW_TO_PLAY_BACK"), textOf("HOW_TO_PLAY_NEXT"), textOf("HOW_TO_PLAY_CLOSE"),
        [card](auto*, int button) {
            // Back and next open the dialog anew for the neighbouring card; the third button just
            // closes.
            if (button == DialogLayer::Button1) explain(card - 1);
            if (button == DialogLayer::Button2) explain(card + 1);
        },
        nullptr, false);
    if (!dialog || !content) return;
    // Switching off back on card 1 and next on card 8 keeps the number within 1 to 8.
    dialog->setButtonEnabled(DialogLayer::DialogType::ThreeButton, 0, card > 1);
    dialog->setButtonEnabled(DialogLayer::DialogType::ThreeButton, 1, card < kCards);
    // Card 3 shows the node "card3" with the text of "HOW_TO_PLAY_3".
    content->setShown("card" + std::to_string(card), true);
    content->setText("text", textOf("HOW_TO_PLAY_" + std::to_string(card)));
    dialog->setContent(content);
    dialog->setHeaderTitle(Quorvane::text::fill(textOf("HOW_TO_PLAY_PAGE"), {card, kCards}));
    dialog->setHeaderVisible(true);
}

void openShowcase() {
    std::vector<MenuRow> rows;
    for (const ShowcaseScene* scene : ShowcaseScene::all()) {
        // The front menu is registered as a scene too, and is left out of the list that it leads
        // to.
        if (scene->name == "menu") continue;
        rows.push_back(
            {scene->name, scene->description, [scene] { showScene(scene->make(), openShowcase); }});
    }
    showScene(makeMenu("Showcase", std::move(rows)), openFrontMenu);
}

ShowcaseScene menu("menu", "The sample battles, and these scenes", makeFrontMenu);

}  // namespace

engine::Scene* makeFrontMenu() {
    My::player()->setTutorialProgress(0);  // battles offer double speed and auto-play
    std::vector<MenuRow> rows;
    // This row comes first, and only if a battle was interrupted.
    if (const std::string stage = interruptedStage(); !stage.empty())
        rows.push_back({Quorvane::text::fill(textOf("PLAY_ON"), {stage}), textOf("PLAY_ON_SUMMARY"), resume});
    // Each name is a string of its own, which the row's callback copies. The model is read for the
    // row's texts and picture and then dropped; a file that can't be read costs just its own row.
    for (const std::string name : kBattles) {
        auto battle = readBattle(name);
        if (!battle) continue;
        const Model& area = *childOf(*battle, "AreaModel");
        rows.push_back(
            {area.GetValue<std::string>("stage_name"), describe(area), [name] { askThenPlay(name); },
             Quorvane::text::fill("Background/Background%04d.png", {area.GetValue<int>("background_id")})});
    }
    rows.push_back({textOf("HOW_TO_PLAY"), textOf("HOW_TO_PLAY_SUMMARY"), [] { explain(1); }});
    rows.push_back({"Showcase", "Scenes made to be looked at", openShowcase});
    return makeMenu("Tessarune", std::move(rows));
}
