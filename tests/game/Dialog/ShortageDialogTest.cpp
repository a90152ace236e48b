// What a player is offered who lacks energy, or room for units.
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Dialog/EnergyRecovery.h"
#include "Classes/View/Dialog/FolderOverlimitDialogLayer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

namespace {

class ShortageDialogTest : public testing::Test {
protected:
    struct Start : Quorvane::ViewBase {
        std::string getViewId() const override { return "Start"; }
    };

    // Mira's pockets, as the test wants them
    void begin(const std::function<void(world::Player&)>& change) {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.server.change([&](world::World& world) { change(world.players[99]); });
        app.signIn(99);
        app.finishFirstMission();
        engine::Director::getInstance()->runWithScene(MainScene::scene(engine::make<Start>()));
        settle();
    }
    void settle() {
        app.stepSeconds(0.2f);
        app.waitUntil([] { return !OnScreen::isChanging() && OnScreen::blockers().empty(); });
        app.stepSeconds(0.6f);
    }
    void tap(const std::string& name) {
        app.tap(name);
        settle();
    }
    void hold(const std::string& name, float seconds) {
        engine::input::touchBegan(0, OnScreen::middleOf(OnScreen::nodesNamed(name).at(0)));
        app.stepSeconds(seconds);
        engine::input::touchEnded(0, OnScreen::middleOf(OnScreen::nodesNamed(name).at(0)));
        settle();
    }
    static bool shows(const std::string& text) { return !OnScreen::nodesShowing(text).empty(); }

    WorldBox app;
};

}  // namespace

TEST_F(ShortageDialogTest, DrinksNeverFillMoreThanThereIsRoomFor) {
    begin([](world::Player& mira) {
        mira.stamina = 9970;
        mira.items = {{"stamina_potion", 3}, {"energy_drink50", 1}};
    });
    int charged = 0;
    showEnergyRecovery(nullptr, [&] { ++charged; });
    settle();
    app.tapText("x1");  // 50 would be too much
    settle();
    EXPECT_EQ(AppBox::find(MainScene::currentScene(), "btn_plus"), nullptr);
    for (int i = 0; i < 2; ++i) {
        app.tapText("x3");
        settle();
        tap("btn_plus");
        EXPECT_TRUE(shows("9990"));
        app.tap(Vec2(320, 40));  // beside the buttons: they leave
        settle();
    }
    tap("btnLeft2");
    EXPECT_EQ(charged, 1);
    EXPECT_EQ(My::player()->getEnergy(), 9990);
    EXPECT_EQ(My::itemOf("stamina_potion")->getCount(), 2);
    EXPECT_EQ(app.server.countOf("item/use_multiple"), 1);
    EXPECT_EQ(OnScreen::dialogText(), "");
}

// It ran out while the player was thinking.
TEST_F(ShortageDialogTest, AStaleDrinkIsLeftAlone) {
    begin([](world::Player& mira) {
        mira.stamina = 1;
        mira.items = {{"stamina_potion", 3}};
    });
    ItemModel* potion = My::itemOf("stamina_potion");
    potion->setEnd(Quorvane::DateTime::now(true).addSeconds(30));
    int charged = 0;
    showEnergyRecovery(nullptr, [&] { ++charged; });
    settle();
    app.tapText("x3");
    settle();
    tap("btn_plus");
    app.tap(Vec2(320, 40));
    settle();
    app.setTime("2037-01-01 12:00:00");
    tap("btnLeft2");
    EXPECT_TRUE(shows(Quorvane::Localized::textOf("ChargeEnergyItemDialogLayer", "ITEM_EXPIRED")));
    EXPECT_EQ(app.server.countOf("item/use_multiple"), 0);
    EXPECT_EQ(charged, 0);
    tap("btnCenter1");
    EXPECT_EQ(OnScreen::dialogText(), "");
}

TEST_F(ShortageDialogTest, PolygonsFillTheEnergyAfterASecondQuestion) {
    begin([](world::Player& mira) {
        mira.stamina = 1;
        mira.items.clear();
        mira.polygons = {};
        mira.polygons.polygon_handout = 1;
    });
    int charged = 0;
    const auto open = [&] {
        showEnergyRecovery(nullptr, [&] { ++charged; });
        settle();
    };
    open();
    tap("btnLeft2");
    tap("btnRight2");
    EXPECT_EQ(OnScreen::dialogText(), "");
    open();
    tap("btnLeft2");
    tap("btnLeft2");
    EXPECT_EQ(charged, 1);
    EXPECT_GT(My::player()->getEnergy(), My::player()->getEnergyMax());
    EXPECT_EQ(My::player()->getPolygon(), 0);
    open();  // nothing left: to the shop
    tap("btnLeft2");
    EXPECT_EQ(OnScreen::topScreen(), "ShopView");
    EXPECT_EQ(charged, 1);
}

TEST_F(ShortageDialogTest, AFullFolderGrowsOrLetsThePlayerGo) {
    begin([](world::Player& mira) {
        mira.folder_size = 477;
        mira.polygons = {};
        mira.polygons.polygon_handout = 1000;
    });
    std::vector<int> answers;
    const auto open = [&] {
        FolderOverlimitDialogLayer::showDialog(nullptr, false)->setFolderExpandedCallback([&](int code) {
            answers.push_back(code);
        });
        settle();
        tap("btnRight3");
    };
    open();
    app.pressBack();
    settle();
    EXPECT_EQ(OnScreen::dialogText(), "");
    tap("btn_Ftr_Home");  // the screen below takes taps again
    EXPECT_EQ(OnScreen::topScreen(), "MyPageView");
    open();
    hold("btn_increaseOne", 2);
    EXPECT_TRUE(shows("497") && shows("This costs 40 polygons."));
    tap("btn_left");
    EXPECT_EQ(My::player()->getFolderSize(), 497);
    EXPECT_EQ(My::player()->getPolygon(), 960);
    tap("btnCenter1");
    EXPECT_EQ(answers, (std::vector<int>{-2, 0}));
    open();  // three places are left, a step has five
    app.tap(AppBox::find(MainScene::currentScene(), "btn_left"));
    settle();
    EXPECT_EQ(app.server.countOf("shop/expand_folder_size"), 1);
}
