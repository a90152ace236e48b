#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "Classes/View/Main/Order.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Title/TitleView.h"
#include "Classes/View/Widget/Button/CheckBox.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCParticleSystemQuadForCCB.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/node/Scene.h"
#include "tests/game/Main/MainStage.h"

using engine::Director;

namespace {

class MainSceneTest : public MainStage {
protected:
    // On behalf of a screen
    static DialogLayer* showFor(Node* owner) {
        auto* dialog = engine::make<DialogLayer>("Sure?", nullptr, nullptr, nullptr);
        dialog->setDialogType(DialogLayer::DialogType::OK, "OK", "", "");
        dialog->show(nullptr, owner);
        return dialog;
    }
};

}  // namespace

TEST_F(MainSceneTest, DialogsLiveAndDieWithTheirScreens) {
    Node* first = main->getCurrentLayer();
    engine::WeakPtr<DialogLayer> dialog = showFor(first);
    app.step();
    EXPECT_EQ(dialog->getParent(), main);
    DefaultTransition::pushTo(screen("second"), true);
    settle();
    ASSERT_TRUE(dialog);
    EXPECT_EQ(dialog->getParent(), nullptr);
    engine::WeakPtr<DialogLayer> other = showFor(nullptr);
    app.pressBack();
    settle();
    EXPECT_FALSE(other) << "the topmost dialog gets the key";
    app.pressBack();
    settle();
    EXPECT_EQ(shown(), "first");
    EXPECT_EQ(main->getModalByTag(DialogLayer::zOrder), dialog.get());
    EXPECT_EQ(main->getChildren().back(), dialog.get());
    dialog->close();
    other = showFor(nullptr);
    dialog = showFor(first);
    const engine::WeakPtr<DialogLayer> question = showFor(nullptr);
    main->closeForeignModals();
    app.step(2);
    EXPECT_FALSE(other);
    EXPECT_EQ(dialog->getParent(), main) << "its screen waits for the answer";
    ASSERT_TRUE(question) << "the dialog below may wait for it";
    question->close();

    // Closed while it is away, it doesn't come back; left for good, the screen takes its dialog along.
    DefaultTransition::pushTo(screen("second"), true);
    settle();
    dialog->close();
    EXPECT_FALSE(dialog);
    DefaultTransition::popToPrevious(true);
    settle();
    EXPECT_EQ(main->getModalByTag(DialogLayer::zOrder), nullptr);
    dialog = showFor(main->getCurrentLayer());
    DefaultTransition::pushTo(screen("second"), true);
    settle();
    DefaultTransition::replaceTo(screen("third"), true, true, false);
    settle();
    EXPECT_FALSE(dialog);
    for (int i = 0; i < 1000; ++i) {
        main->replaceLayer(screen("new"), false, true, nullptr);
        ASSERT_EQ(main->getModalByTag(DialogLayer::zOrder), nullptr);
    }
}

TEST_F(MainSceneTest, AScreenThatCantBeLeftGetsBackWhatIsStillOpen) {
    auto* second = screen("second");
    DefaultTransition::pushTo(second, true);
    settle();
    second->letsGo = false;
    const engine::WeakPtr<DialogLayer> below = showFor(nullptr), above = showFor(second);
    const engine::WeakPtr<DialogLayer> gone = showFor(nullptr);
    bool isRead = false;
    const engine::WeakPtr<TutorialDialogLayer> card = TutorialDialogLayer::showDialog(
        "Hello", [&] { isRead = true; }, engine::Color4B::white);
    settle();
    card->close();
    app.step();
    ASSERT_TRUE(card && !isRead) << "it takes its time";
    main->closeForeignModals();
    gone->removeFromParent();
    DefaultTransition::pushTo(screen("third"), true);
    settle();
    EXPECT_EQ(main->topDialog(), nullptr);
    EXPECT_TRUE(isRead);
    const engine::WeakPtr<DialogLayer> late = showFor(nullptr);
    main->closeForeignModals();
    app.step(2);
    EXPECT_TRUE(late) << "the screen below may wait for it";
    DefaultTransition::popToPrevious(true);
    settle();
    EXPECT_FALSE(gone || card);
    for (const auto& dialog : {above, below}) {
        EXPECT_EQ(main->topDialog(), dialog.get());
        app.pressBack();
        settle();
    }
}

TEST_F(MainSceneTest, TheDialogOnTopGetsTheTouchesWhateverTheOthersHaveAskedFor) {
    engine::WeakPtr<DialogLayer> raised = showFor(nullptr);
    raised->setFixedPriority(TouchPriority::kEnergyDialog);
    CheckBox* box = CheckBox::create("Don't ask again", Size(400, 80), 24);
    raised->setContent(box);
    settle();
    app.tap(box);
    EXPECT_TRUE(box->isOn()) << "all that it contains is raised";
    engine::WeakPtr<DialogLayer> onTop = showFor(nullptr);
    settle();
    app.tap(AppBox::find(onTop, "btnCenter1"));
    settle();
    EXPECT_FALSE(onTop);
    EXPECT_TRUE(raised);
}

TEST_F(MainSceneTest, TheBackKeyLeadsBackUnlessSomethingIsInItsWay) {
    auto* second = screen("second");
    DefaultTransition::pushTo(second, true);
    settle();
    int cancels = 0;
    main->getEventDispatcher()->addListener(
        engine::CustomEventListener::create("morrowick::cancel", [&](engine::CustomEvent*) { ++cancels; }),
        main);
    const auto isRefused = [&] {
        engine::clearRecentLogLines();
        app.pressBack();
        settle();
        EXPECT_EQ(shown(), "second");
        return AppBox::logged("You can't go back right now.");
    };
    TouchInterceptor::beginIntercept();
    EXPECT_TRUE(isRefused());
    EXPECT_EQ(cancels, 0);
    TouchInterceptor::endIntercept();
    second->letsGo = false;
    EXPECT_TRUE(isRefused());
    EXPECT_EQ(cancels, 1);
    second->letsGo = second->handlesBack = true;
    EXPECT_FALSE(isRefused());
    second->handlesBack = false;
    My::player()->setTutorialProgress(7);
    EXPECT_TRUE(isRefused());
    My::player()->setTutorialProgress(0);

    DefaultTransition::pushOverlay(screen("overlay"), true);
    settle();
    EXPECT_EQ(shown(), "second under overlay");
    for (const char* next : {"second", "first", "MyPageView"}) {
        app.pressBack();
        settle();
        EXPECT_EQ(shown(), next);
    }
}

TEST_F(MainSceneTest, ADoublePressOfTheBackKeyClosesOneDialogAndNoMore) {
    DefaultTransition::pushTo(screen("second"), true);
    settle();
    DialogLayer::showOKDialog("Hello", nullptr);
    settle();
    app.pressBack();
    app.stepSeconds(0.2f);
    app.pressBack();
    settle();
    EXPECT_EQ(shown(), "second");
    EXPECT_EQ(OnScreen::dialogText(), "");
    app.pressBack();
    settle();
    EXPECT_EQ(shown(), "first");
}

// After a battle the way home is laid before the scene runs.
TEST_F(MainSceneTest, ScreensMayBePushedBeforeTheSceneRuns) {
    MainScene* next = MainScene::scene(screen("home"));
    for (const char* name : {"quests", "stages", "result"}) DefaultTransition::pushTo(screen(name), false);
    Director::getInstance()->replaceScene(next);
    settle();
    for (const char* name : {"result", "stages", "quests", "home"}) {
        EXPECT_EQ(shown(), name);
        app.pressBack();
        settle();
    }
}

TEST_F(MainSceneTest, ScreensThatLeaveLetTheTitlesBarsAlone) {
    struct Tidy : Screen {
        void onExit() override {
            Header::getInstance()->setVisible(true);
            CaptionBar::getInstance()->setVisible(true);
            Screen::onExit();
        }
    };
    DefaultTransition::pushTo(engine::make<Tidy>(), false);
    Director::getInstance()->replaceScene(
        engine::FadeTransition::create(0.5f, MainScene::scene(engine::make<TitleView>())));
    app.stepSeconds(1);
    EXPECT_NE(MainScene::currentScene(), nullptr);
    for (Node* bar : {static_cast<Node*>(Header::getInstance()), static_cast<Node*>(Footer::getInstance()),
                      static_cast<Node*>(CaptionBar::getInstance())}) {
        EXPECT_FALSE(isSeen(bar));
        EXPECT_FALSE(bar->isVisible());
    }
    app.pressBack();
    settle();
    EXPECT_NE(main = MainScene::currentScene(), nullptr);
}

TEST_F(MainSceneTest, OverlaysGiveTheBarsBackAsTheyWere) {
    int backs = 0;
    auto* caption = CaptionBar::getInstance();
    auto* footer = Footer::getInstance();
    caption->setBackButtonVisible(true);
    caption->setCaption("Gifts", false, 150);
    caption->setBackButtonCallback([&] { ++backs; });
    footer->setTips("Some tip");
    footer->setActiveButton(Footer::Unit);
    DefaultTransition::pushOverlay(screen("overlay"), true);
    settle();
    app.tap("btn_SideBtn_Left");  // the overlay's own: it leads back
    settle();
    EXPECT_EQ(shown(), "first");
    EXPECT_EQ(backs, 0);
    DefaultTransition::pushOverlay(screen("overlay"), true);
    settle();
    caption->setCaption("Sorting", false, 150);
    caption->setVisible(false);
    footer->setVisible(false);
    settle();
    DefaultTransition::popOverlay(true);
    settle();
    EXPECT_TRUE(isSeen(caption) && isSeen(footer));
    app.tap("btn_SideBtn_Left");
    EXPECT_EQ(backs, 1);

    // Gone with the screen: a forgotten callback would call the dead.
    DefaultTransition::pushTo(screen("second"), true);
    settle();
    app.tap("btn_SideBtn_Left");
    settle();
    EXPECT_EQ(shown(), "first");
    EXPECT_EQ(backs, 1);
}

TEST_F(MainSceneTest, SwipeListenersHearEveryTouchInTheirOrder) {
    std::string heard;
    std::vector<RefPtr<engine::TouchListener>> listeners;
    for (const char* name : {"a", "b"}) {
        auto* listener = engine::TouchListener::create();
        auto note = [&heard, name](const char* what) {
            return [&heard, name, what](Touch*, Event*) { heard += std::string(name) + what; };
        };
        listener->onTouchBegan = [&heard, name](Touch*, Event*) {
            heard += name;
            return false;
        };
        listener->onTouchMoved = note("~");
        listener->onTouchEnded = note("! ");
        listener->onTouchCancelled = note("x ");
        main->addSwipeListener(listener);
        listeners.emplace_back(listener);
    }
    app.drag(Vec2(320, 600), Vec2(320, 700), 1);
    EXPECT_EQ(heard, "aba~b~a! b! ");
    main->removeSwipeListener(listeners[0]);
    heard.clear();
    app.tap(Vec2(320, 600));
    EXPECT_EQ(heard, "bb! ");
}

TEST_F(MainSceneTest, ANewTitleCanBeWornAtOnce) {
    CustomTitleModel* title = CustomTitleModel::create();
    title->setTitle("Early bird");
    DialogLayer::showOKDialog("Fill your energy?", nullptr);
    main->getEventDispatcher()->dispatchCustomEvent("NOTIFY_ACHIEVE_TITLE", title);
    settle();
    app.tap("btnLeft2");
    settle();
    EXPECT_EQ(shown(), "SelectCustomTitleView");
    EXPECT_EQ(OnScreen::dialogText(), "") << "over the titles";
}

TEST_F(MainSceneTest, TheNextSceneReadsEffectsAnew) {
    using Emitter = Drelm::Framework::CCBI::CCParticleSystemQuadForCCB;
    const auto particles = [this](const std::string& definition) {
        const engine::RefPtr<Emitter> emitter = Emitter::create();
        emitter->restartWithFile(app.write("spark.plist", definition));
        return emitter->getTotalParticles();
    };
    EXPECT_EQ(particles(R"({"max": 50, "rate": 600, "life": 0.5})"), 50);
    EXPECT_EQ(particles(R"({"max": 70, "rate": 600, "life": 0.5})"), 50);
    engine::Director::getInstance()->replaceScene(MainScene::scene(screen("second")));
    settle();
    EXPECT_EQ(particles(R"({"max": 70, "rate": 600, "life": 0.5})"), 70);
}

TEST_F(MainSceneTest, AScreenMayBringItsOwnBackground) {
    auto shownBackgrounds = [&] {
        std::string names;
        for (Node* child : main->getChildren()) {
            if (child->getLocalZOrder() == ZOrder::kBackground) names += child->getName() + " ";
        }
        return names;
    };
    const std::string usual = shownBackgrounds();
    main->setBackGround("View/TitleCarousel.ccbi");
    app.stepSeconds(1.2f);
    EXPECT_EQ(shownBackgrounds(), "View/TitleCarousel.ccbi ");
    main->setNormalBackGround();
    main->setNormalBackGround();
    app.stepSeconds(1.2f);
    EXPECT_EQ(shownBackgrounds(), usual);
}
