#include "Classes/Keeper/Gacha/FormationBonusModel.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Gacha/DrawChoice.h"
#include "Classes/View/Gacha/FormationBonusDetailDialogLayer.h"
#include "Classes/View/Gacha/GachaListView.h"
#include "Classes/View/Gacha/NominateGachaView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Main/TutorialFooter.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Notification/NotificationChecker.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

#include <sstream>

using Element = GachaModel::Element;

namespace {

// The list of gachas, over nothing.
class GachaViewsTest : public testing::Test {
protected:
    GachaViewsTest() { Drelm::Framework::CCBI::CCBIAutoLoader::Init(); }

    void enter() {
        engine::Director::getInstance()->runWithScene(MainScene::scene(GachaListView::create(nullptr)));
        app.step();
    }
    void open(int gacha) {
        enter();
        ASSERT_TRUE(app.waitUntil([gacha] { return My::gachaOf(gacha) != nullptr; }));
        Quorvane::HierarchicalScene::whenStill(MainScene::currentScene(),
                                               [gacha] { DefaultTransition::transitTo(My::gachaOf(gacha)); });
        ASSERT_TRUE(app.reaches("GachaView"));
    }
    // From the button to the show and back.
    void draw(const char* button = "btn_Gacha_Draw") {
        app.tap(button);
        app.tapText("Open it!");
        ASSERT_TRUE(app.reaches("HumptyGachaAnimationView"));
        leaveShow();
    }
    // The hen, the new unit, and all about it.
    void leaveShow() {
        app.waitUntil(
            [this] {
                const std::string screen = OnScreen::topScreen();
                if (OnScreen::isChanging()) return false;
                if (screen == "UnitDetailView" || screen == "TutorialUnitDetailView")
                    app.pressBack();
                else if (screen == "HumptyGachaAnimationView" || screen == "GachaUnitView")
                    app.tap(Vec2(320, 300));
                else
                    return true;
                return false;
            },
            60);
    }
    std::string below() const {
        auto* screen = dynamic_cast<Quorvane::ViewBase*>(MainScene::currentScene()->getPreviousLayer());
        return screen ? screen->getViewId() : "";
    }

    WorldBox app;
};

}  // namespace

TEST(DrawChoiceTest, TwoWaysToDrawAtMost) {
    AppBox app;
    // "count resource cost", an item's resource being its code; then what stands on the buttons: places in
    // the list.
    const struct {
        const char *what, *elements, *offered;
    } cases[] = {
        {"none", "", ""},
        {"one stands alone", "1 polygon 5", "0"},
        {"the two smallest", "3 polygon 5, 5 polygon 5, 10 polygon 5", "0 1"},
        {"a large one beside a small one", "1 polygon 5, 15 polygon 5", "0 1"},
        {"but not beside itself", "15 polygon 5, 1 polygon 5", "1"},
        {"only large ones", "15 polygon 5, 20 polygon 5", "1"},
        {"tickets in place of polygons that he hasn't", "10 polygon 50, 10 ticket 1", "1"},
        {"a free one before all", "10 ticket 1, 10 polygon 0", "1"},
        {"for which he can pay, the first group before the second", "1 key 1, 1 ticket 1", "1"},
        {"nothing to pay with: polygons", "1 key 9, 1 polygon 50", "1"},
    };
    auto* tickets = ItemModel::create();
    tickets->setCode("ticket");
    tickets->setCount(3);
    auto* keys = ItemModel::create();
    keys->setCode("key");
    keys->setCount(1);
    My::items() = {tickets, keys};
    for (const auto& one : cases) {
        GachaModel* gacha = GachaModel::create();
        gacha->setResourceGroups({{"polygon", 3}, {"key", 2}, {"ticket", 1}});
        std::stringstream list(one.elements);
        for (std::string part; std::getline(list, part, ',');) {
            int count = 0, cost = 0;
            std::string resource;
            std::stringstream(part) >> count >> resource >> cost;
            Element* element = Element::create();
            element->setDrawCount(count);
            element->setItemCode(resource);
            element->setCost(cost);
            if (resource != "polygon") element->setDrawResourceType(Element::DrawResourceType::Item);
            gacha->getElements().pushBack(element);
        }
        const DrawOffer offer = chooseDraws(*gacha);
        std::string offered;
        if (offer.left) offered = std::to_string(gacha->getElements().getIndex(offer.left));
        if (offer.right) offered += " " + std::to_string(gacha->getElements().getIndex(offer.right));
        EXPECT_EQ(offered, one.offered) << one.what;
    }
    My::items().clear();
}

// Whatever is refused, there is a way on, and nothing but it.
TEST_F(GachaViewsTest, ANewcomerGetsPastTheFirstEgg) {
    app.signIn();
    app.server.change([](world::World& world) {
        world.players[My::player()->getId()].tutorial_progress = TutorialStep::Named;
    });
    My::player()->setTutorialProgress(TutorialStep::Named);
    const std::size_t units = My::folder().size();
    auto expectNoOtherWay = [this](const char* screen) {
        app.stepSeconds(1);
        app.pressBack();
        app.tap(Vec2(53, 40));  // home
        app.stepSeconds(1);
        EXPECT_EQ(OnScreen::topScreen(), screen);
    };
    app.server.refuseOnce("gacha/list");
    app.server.refuseOnce("gacha/rare/draw");
    enter();
    app.tapText("OK");
    expectNoOtherWay("GachaListView");
    app.tapText("The First Egg");
    ASSERT_TRUE(app.reaches("GachaView"));
    expectNoOtherWay("GachaView");
    app.tap("btn_Gacha_Draw");
    expectNoOtherWay("ConfirmView");
    app.tapText("Open it!");
    app.tapText("OK");
    ASSERT_TRUE(app.reaches("GachaView"));
    expectNoOtherWay("GachaView");
    draw();
    ASSERT_TRUE(app.reaches("GachaListView"));
    EXPECT_EQ(My::folder().size(), units + 1);
    EXPECT_EQ(My::player()->getTutorialProgress(), TutorialStep::TeamMissing);
    app.tap("btn_TutorialOK");
    app.tap("btn_Ftr_Unit");
    EXPECT_TRUE(app.reaches("UnitView"));
}

TEST_F(GachaViewsTest, WhereADrawLeadsBack) {
    app.signIn();
    app.server.change([](world::World& world) {
        world::Player& player = world.players[My::player()->getId()];
        player.items["gacha_ticket"] = 2;
    });
    app.signIn();
    open(1);
    draw();
    EXPECT_TRUE(app.reaches("ConfirmView")) << "there is another ticket";
    app.tapText("Open it!");
    ASSERT_TRUE(app.reaches("HumptyGachaAnimationView"));
    leaveShow();
    EXPECT_TRUE(app.reaches("GachaView")) << "there is none";
    EXPECT_EQ(below(), "GachaListView");

    open(7);
    draw();
    EXPECT_TRUE(app.reaches("GachaListView")) << "once a day";
    EXPECT_EQ(below(), "");
}

// What was drawn is paid for: he sees it, however hard he tries to leave.
TEST_F(GachaViewsTest, NoWayLeadsPastTheShow) {
    app.signIn(99);
    open(1);
    app.tap("btn_Gacha_Draw");
    app.tapText("Open it!");
    EXPECT_TRUE(app.waitUntil([this] {
        app.pressBack();
        return OnScreen::topScreen() != "ConfirmView";
    }));
    EXPECT_EQ(OnScreen::topScreen(), "HumptyGachaAnimationView");
}

TEST_F(GachaViewsTest, WhatThePlayerHasSeenIsNotNew) {
    app.signIn(99);
    for (const int gacha : {2, 3, 4}) {  // for polygons, for links, and for purchased polygons, too
        const std::string id = std::to_string(gacha);
        EXPECT_FALSE(NotificationChecker::isChecked(NotificationChecker::Gacha, id)) << gacha;
        open(gacha);
        EXPECT_TRUE(NotificationChecker::isChecked(NotificationChecker::Gacha, id)) << gacha;
    }
}

// Of a currency there is nothing to say.
TEST_F(GachaViewsTest, WhatAFormationBonusBringsTellsWhatItIs) {
    app.signIn(99);
    enter();
    app.stepSeconds(2);
    auto* bonus = GachaKeeper::FormationBonusModel::create();
    const RefPtr<WeaponModel> weapon = WeaponModel::createFromId(1);
    const std::string lanterns = "You have 3", ability = weapon->getWeaponAbilityDescription();
    bonus->bonusItems = {GiftItemModel::create("item", 8, 2), GiftItemModel::create("accessor", 1, 1),
                         GiftItemModel::create("bit", 500)};
    FormationBonusDetailDialogLayer::create(*bonus)->show(nullptr, nullptr);
    app.stepSeconds(1);
    const auto shows = [](const std::string& text) { return !OnScreen::nodesShowing(text).empty(); };
    const auto hold = [&](std::size_t place) {
        const Vec2 middle = OnScreen::middleOf(OnScreen::nodesNamed("thumb").at(place));
        app.drag(middle, middle, 60);
        app.stepSeconds(1);
    };
    EXPECT_TRUE(shows("x2"));
    hold(0);
    EXPECT_TRUE(shows(lanterns));
    app.tapText("OK");
    app.stepSeconds(1);
    hold(1);
    EXPECT_TRUE(shows(weapon->getName()) && shows(ability));
    app.tapText("OK");
    app.stepSeconds(1);
    hold(2);
    EXPECT_FALSE(shows("OK"));
}

TEST_F(GachaViewsTest, AGreatFindAsksForAReviewOnce) {
    app.signIn();
    engine::SettingsStore::setBool("CALL_REVIEW_API", false);
    EXPECT_TRUE(Quorvane::SQLiteManager::getInstance()->exec(
        "UPDATE mst.units SET cost = 65 WHERE character_id = 13"));
    app.server.answer("gacha/rare/draw", R"({"original_units": [{"character_id": 13}],
        "units": [{"character_id": 13, "level": 1, "folder_unit_no": 90}]})");
    open(2);
    draw();
    EXPECT_TRUE(app.reaches("GachaView"));
    EXPECT_EQ(below(), "GachaListView");
    EXPECT_TRUE(engine::SettingsStore::getBool("CALL_REVIEW_API"));
    draw();
    EXPECT_TRUE(app.reaches("ConfirmView")) << "he could draw it again";
}

TEST_F(GachaViewsTest, ChosenUnits) {
    app.signIn();
    My::player()->setPolygonReward(50);
    app.server.change(
        [](world::World& world) { world.players[My::player()->getId()].polygons.polygon_reward = 50; });
    enter();
    ASSERT_TRUE(app.waitUntil([] { return My::gachaOf(5) != nullptr; }));
    auto* view = NominateGachaView::create(My::gachaOf(5), nullptr);
    Quorvane::HierarchicalScene::whenStill(
        MainScene::currentScene(), [view = RefPtr<Node>(view)] { DefaultTransition::pushTo(view, true); });
    ASSERT_TRUE(app.reaches("NominateGachaView"));
    app.tap("recommend");
    app.tapText("Others");
    app.tap("recommend");
    app.server.refuseOnce("gacha/nominate/draw");
    app.tapText("Call them");
    app.tapText("OK");
    EXPECT_EQ(OnScreen::topScreen(), "NominateGachaView") << "the player may try again";
    app.tap("recommend");
    app.tapText("Call them");
    ASSERT_TRUE(app.reaches("HumptyGachaAnimationView"));
    leaveShow();
    EXPECT_TRUE(app.reaches("GachaListView"));
    EXPECT_EQ(My::player()->getPolygon(), 55 - 10);
}
