/*
 * Opens the list of a unit's skins above a bare page and checks what the unit wears once the
 * player has left, what was sent, and how often the caller heard of it. Releasing a skin takes
 * items and is sent as soon as the player agrees. Putting one on waits until the list is left,
 * whether by the back key or by the button. The tests share the fox from the signed-in folder and
 * come back to the bare page before they open the list again.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Skin/UnitSkinListView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <string>

namespace {

// A page with nothing but a name. It lies under the list, so finding it on top proves that the
// list has closed.
class Below : public Quorvane::ViewBase {
public:
    std::string getViewId() const override { return "below"; }
};

// Mira has three of the item that releases skins. One takes one, another 30.
class SkinListTest : public testing::Test {
protected:
    static constexpr int kFox = 1, kItem = 8;

    SkinListTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
        fox = *std::find_if(My::folder().begin(), My::folder().end(),
                            [](const UnitModel* unit) { return unit->getSeq() == kFox; });
        engine::Director::getInstance()->runWithScene(MainScene::scene(engine::make<Below>()));
        app.step(2);
    }
    void open(UnitModel* unit) {
        UnitSkinKeeper* keeper = UnitSkinKeeper::create();
        keeper->setBaseUnit(unit);
        ASSERT_TRUE(DefaultTransition::pushTo(
            UnitSkinView::UnitSkinListView::create(keeper, [this] { ++timesLeft; }), true));
        app.stepSeconds(1.5f);
    }
    void tapText(const char* text) {
        app.tapText(text);
        app.stepSeconds(1.2f);
    }
    static bool shows(const std::string& text) { return !OnScreen::nodesShowing(text).empty(); }
    int putOns() const { return app.server.countOf("unit/skin_put_on"); }
    bool isBelow() { return app.reaches("below"); }

    WorldBox app;
    RefPtr<UnitModel> fox;
    // Counts the calls of the function handed to the list, which are due when the list is left.
    int timesLeft = 0;
};

}  // namespace

TEST_F(SkinListTest, AReleasedSkinIsWornWhicheverWayThePlayerLeaves) {
    const RefPtr<UnitModel> other =
        *std::find_if(My::folder().begin(), My::folder().end(), [this](const UnitModel* unit) {
            return unit != fox && unit->getBaseUnitId() == fox->getBaseUnitId();
        });
    EXPECT_FALSE(other->getSkins().empty()) << "known to it before one is released";
    open(fox);
    EXPECT_FALSE(shows("Harvest Fox")) << "it comes next week";
    tapText("Festival Fox");
    EXPECT_TRUE(shows("You have 3, then 2."));
    tapText("Yes");
    ASSERT_TRUE(app.waitUntil([this] { return app.server.countOf("unit/skin_release") == 1; }));
    app.stepSeconds(1);
    EXPECT_EQ(My::itemOf(ItemModel::createFromId(kItem, false)->getCode())->getCount(), 2);
    EXPECT_EQ(putOns(), 0) << "the player may still choose";
    app.pressBack();
    ASSERT_TRUE(isBelow());
    EXPECT_EQ(putOns(), 1);
    EXPECT_EQ(timesLeft, 1);
    ASSERT_TRUE(fox->getCurrentSkin());
    EXPECT_EQ(fox->getCurrentSkin()->getSkinId(), 1);

    open(fox);
    // The entry with the unit's own name stands for its plain look. Leaving with it chosen asks
    // the server to take the skin off.
    tapText(fox->getBaseName().c_str());
    // A refusal must not hold the player back: he reads the dialog, the list closes, and the skin
    // stays on. The same steps without a refusal follow, and there the skin does come off.
    app.server.refuseOnce("unit/skin_put_on");
    app.tap("backBtn");
    ASSERT_TRUE(app.waitUntil([] { return shows("The skin couldn't be put on."); }));
    app.stepSeconds(1);
    tapText("OK");
    ASSERT_TRUE(isBelow());
    EXPECT_TRUE(fox->getCurrentSkin()) << "refused";

    open(fox);
    tapText(fox->getBaseName().c_str());
    app.tap("backBtn");
    ASSERT_TRUE(isBelow());
    EXPECT_FALSE(fox->getCurrentSkin());
    // Three visits and three calls; the refused one counts as well, because the list was left all
    // the same.
    EXPECT_EQ(timesLeft, 3);

    open(other);
    tapText("Festival Fox");
    EXPECT_FALSE(shows("It takes 1.")) << "released for the whole line";
}

TEST_F(SkinListTest, ASkinThatCostsTooMuchIsOnlyLookedAt) {
    open(fox);
    tapText("Snow Fox");
    EXPECT_TRUE(shows("It takes 30."));
    app.tap(Vec2(320, 1000));
    app.stepSeconds(1);
    EXPECT_FALSE(shows("It takes 30.")) << "a tap beside it ends the dialog";
    app.pressBack();
    ASSERT_TRUE(isBelow());
    EXPECT_EQ(putOns(), 0);
    EXPECT_EQ(app.server.countOf("unit/skin_release"), 0);
}

TEST_F(SkinListTest, BeginsWithWhatAnItemReleases) {
    // Here kFox is the id of a character, while the constructor uses it as a number in the folder.
    // This unit is made from the id and isn't one of Mira's own.
    const RefPtr<UnitModel> known = UnitModel::createFromId(kFox);
    for (UnitModel* unit : {fox.get(), known.get()}) {
        const bool isOwned = unit == fox;
        UnitSkinKeeper* keeper = UnitSkinKeeper::create();
        keeper->setBaseUnit(unit);
        ASSERT_TRUE(DefaultTransition::pushTo(
            UnitSkinView::UnitSkinListView::createWithSelected(keeper, kItem), true));
        app.stepSeconds(2);
        EXPECT_TRUE(shows("Snow Fox"));
        EXPECT_EQ(shows("It takes 30."), isOwned) << "who hasn't the unit may look";
        // For her own unit the dialog with the price lies on top and takes the first press of
        // back, so a second one is needed to leave. The unit she doesn't own has no dialog, and an
        // extra press would go to the page below.
        if (isOwned) app.pressBack();
        app.stepSeconds(1);
        app.pressBack();
        ASSERT_TRUE(isBelow());
    }
    // The skin was selected by the list and not worn by choice of the player, so leaving sends
    // nothing for either unit.
    EXPECT_EQ(putOns(), 0);
}
