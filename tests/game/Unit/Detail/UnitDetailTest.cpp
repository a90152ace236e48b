#include "Classes/Keeper/Answer/Exchange.h"
#include "Classes/Keeper/Answer/FriendRecord.h"
#include "Classes/Keeper/Unit/OwnUnits.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/My.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/SentRequests.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

#include <functional>
#include <set>
#include <string>
#include <utility>
#include <vector>

using engine::ValueMap;

namespace {

class Below : public Quorvane::ViewBase {
public:
    std::string getViewId() const override { return "below"; }
};

// As Mira, with a screen below.
class UnitDetailTest : public testing::Test {
protected:
    UnitDetailTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
        engine::Director::getInstance()->runWithScene(MainScene::scene(engine::make<Below>()));
        app.step(2);
    }
    void open(UnitDetailView* opened) {
        view = opened;
        ASSERT_TRUE(DefaultTransition::pushTo(view, true));
        app.stepSeconds(2.5f);
    }
    bool isBelow() {
        app.stepSeconds(1.5f);
        return OnScreen::topScreen() == "below";
    }
    UnitModel* shown() const { return view->getKeeper()->getUnit(); }
    static bool isSeen(const char* name) { return !OnScreen::nodesNamed(name).empty(); }
    // Of the picture, where no button is.
    void swipe(float distance) {
        const Vec2 from(320, 700);
        app.drag(from, from + Vec2(distance, 0));
        app.stepSeconds(1);
    }

    WorldBox app;
    UnitDetailView* view = nullptr;
};

}  // namespace

TEST_F(UnitDetailTest, SwipesLeadThroughTheList) {
    engine::Vector<UnitModel*> units;
    for (int i : {0, 1, 2}) units.pushBack(My::folder()[static_cast<std::size_t>(i)]);
    open(UnitDetailView::create(units, units[2]));
    app.tap("open_switch");
    app.step(3);
    swipe(99);
    EXPECT_EQ(shown(), units[2]);
    swipe(101);
    EXPECT_EQ(shown(), units[1]);
    EXPECT_TRUE(isSeen("arrow_down")) << "the panel stays open";
    swipe(-101);
    swipe(-101);
    EXPECT_EQ(shown(), units[0]);
    EXPECT_TRUE(OnScreen::topScreen().find("UnitDetailView") == 0) << "none of them was a tap";

    SentRequests requests;
    app.tapText(units[0]->isFavorite() ? "No favourite" : "Favourite");
    ASSERT_EQ(requests.count(), 1u);
    EXPECT_EQ(requests.last().parameters["folder_unit_no"].asInt(), units[0]->getSeq());
}

TEST_F(UnitDetailTest, PicturesOfUnitsThatHaveGoneByAreLetGo) {
    engine::Vector<UnitModel*> units;  // of as many kinds
    std::set<std::string> pictures;
    for (UnitModel* unit : My::folder()) {
        if (pictures.insert(unit->getFullImage()).second) units.pushBack(unit);
    }
    ASSERT_GT(units.size(), 14u);
    open(UnitDetailView::create(units, units[0]));
    const auto* shown =
        dynamic_cast<engine::Sprite*>(OnScreen::nodesNamed("UnitImageAnchor").at(0)->getChildren().front());
    const engine::WeakPtr<engine::Texture> picture = shown->getTexture();
    for (int turn = 0; turn < 12; ++turn) {
        view->moveNext();
        app.step(2);
    }
    EXPECT_FALSE(picture.get());
}

// Fox A opens the detail of fox B, who eats A.
TEST_F(UnitDetailTest, WhoIsUsedUpDoesNotComeBack) {
    const auto useUp = [this](int seq) {
        ASSERT_TRUE(DefaultTransition::pushTo(engine::make<Below>(), false));
        app.step(3);
        Exchange exchange;
        removeUnit(seq, exchange);
        app.pressBack();
        app.stepSeconds(1.5f);
    };
    engine::Vector<UnitModel*> units;
    for (int i : {0, 1, 2}) units.pushBack(My::folder()[static_cast<std::size_t>(i)]);
    const int first = units[0]->getSeq(), second = units[1]->getSeq(), third = units[2]->getSeq();
    open(UnitDetailView::create(units, units[0]));
    useUp(second);
    EXPECT_EQ(shown()->getSeq(), first);
    swipe(-101);
    EXPECT_EQ(shown()->getSeq(), third);
    useUp(third);
    EXPECT_TRUE(isBelow());
    EXPECT_EQ(OnScreen::blockers(), "");
}

// On both sides of one of two units is the other.
TEST_F(UnitDetailTest, AMarkStaysOnTheUnitAfterAnotherScreen) {
    engine::Vector<UnitModel*> units;
    for (int i : {0, 1}) units.pushBack(My::folder()[static_cast<std::size_t>(i)]);
    const bool wasFavorite = units[1]->isFavorite();
    open(UnitDetailView::create(units, units[0]));
    app.tap("magnify");
    ASSERT_TRUE(app.reaches("UnitDetailView::MagnifiedView"));
    app.pressBack();
    app.stepSeconds(1.5f);
    swipe(-101);
    ASSERT_EQ(shown()->getSeq(), units[1]->getSeq());
    app.tapText(wasFavorite ? "No favourite" : "Favourite");
    ASSERT_TRUE(app.waitUntil([] { return OnScreen::dialogText() != ""; }));
    app.stepSeconds(1);
    app.tapText("OK");
    app.stepSeconds(1);
    for (int turn : {1, 2, 3, 4}) {
        swipe(-101);
        if (shown()->getSeq() == units[1]->getSeq()) EXPECT_NE(shown()->isFavorite(), wasFavorite) << turn;
    }
}

TEST_F(UnitDetailTest, WhoeverWaitsForTheWayOutHearsOnce) {
    const std::vector<std::pair<const char*, std::function<void()>>> ways = {
        {"back key", [this] { app.pressBack(); }},
        {"button", [this] { app.tap("btn_SideBtn_Left"); }},
        {"tap", [this] { app.tap(Vec2(320, 700)); }},
        {"another screen", [] { DefaultTransition::replaceTo(engine::make<Below>(), true, false, false); }}};
    for (const auto& [name, leave] : ways) {
        int calls = 0;
        open(UnitDetailView::createForAcquire(My::folder()[0], [&calls] { ++calls; }));
        EXPECT_EQ(calls, 0) << name;
        leave();
        EXPECT_TRUE(isBelow()) << name;
        EXPECT_EQ(calls, 1) << name;
    }

    int calls = 0;
    open(UnitDetailView::createForAcquire(My::folder()[0], [&calls] { ++calls; }));
    app.drag(Vec2(320, 700), Vec2(320, 700), 40);
    EXPECT_TRUE(app.reaches("UnitDetailView::MagnifiedView")) << "a finger held";
    app.pressBack();
    app.stepSeconds(1.5f);
    EXPECT_EQ(calls, 0);
    app.pressBack();
    EXPECT_TRUE(isBelow());
    EXPECT_EQ(calls, 1);
}

TEST_F(UnitDetailTest, AFingerFromBeforeOpensNothing) {
    open(UnitDetailView::create(My::folder()[0]));
    const Vec2 picture(320, 700);
    engine::input::touchBegan(1, picture);
    app.step(6);
    DefaultTransition::pushTo(engine::make<Below>(), false);
    app.step(6);
    engine::input::touchEnded(1, picture);
    DefaultTransition::popToPrevious(false);
    app.stepSeconds(1.5f);
    EXPECT_NE(OnScreen::topScreen(), "UnitDetailView::MagnifiedView");
}

TEST_F(UnitDetailTest, AFriendsUnitIsNotThePlayersOfThatNumber) {
    const ValueMap leader{{"character_id", 1}, {"level", 9}, {"folder_unit_no", 1}};
    const ValueMap record{{"player_id", 5}, {"helper_units", ValueMap{{"free", leader}}}};
    UnitModel* lent = readFriend(Quorvane::Fields(engine::Value(record)), HelperType::Friend)->getHelper();
    ASSERT_TRUE(lent);
    open(UnitDetailView::create(lent));
    for (const char* own : {"enhance_button", "auto_enhance_switch", "deep_log_switch", "unit_skin_switch"})
        EXPECT_FALSE(isSeen(own)) << own;
    EXPECT_TRUE(OnScreen::nodesShowing("Favourite").empty());

    // The page forgets it for the next unit.
    open(UnitDetailView::create(My::folder()[0]));
    EXPECT_TRUE(isSeen("enhance_button"));
    EXPECT_FALSE(OnScreen::nodesShowing("avourite").empty());
}

TEST_F(UnitDetailTest, NothingKeepsBlockingTouches) {
    open(UnitDetailView::createForAcquire(My::folder()[0], nullptr));
    EXPECT_FALSE(TouchInterceptor::isIntercepted()) << "the points are counted";
    DefaultTransition::pushTo(UnitDetailView::createForAcquire(My::folder()[0], nullptr), true);
    app.stepSeconds(0.6f);
    EXPECT_TRUE(TouchInterceptor::isIntercepted());
    DefaultTransition::popToPrevious(false);
    app.step(3);
    EXPECT_FALSE(TouchInterceptor::isIntercepted()) << "left meanwhile";

    open(UnitDetailView::create(My::folder()[0]));
    SentRequests requests;
    app.tap("deep_log_switch_button");
    requests.last().fail(2901);
    app.stepSeconds(1);
    EXPECT_NE(OnScreen::dialogText(), "");
    app.tapText("OK");
    app.stepSeconds(1);
    EXPECT_EQ(OnScreen::dialogText(), "");
}
