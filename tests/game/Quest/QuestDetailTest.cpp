/*
 * Shows the quest detail dialog and its parts on a running main scene, and checks them by tapping
 * buttons by name, reading texts off the screen and measuring heights. The fixture's constructor
 * loads the layouts, signs player 99 in and starts the scene, in this order, before a test opens a
 * dialog. After a tap or an opened dialog the tests let time pass, because what follows takes a
 * moment to appear.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/Notification/QuestReservationNotifier.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Quest/Detail/QuestDetailItems.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

using Dialog = QuestDetailDialogLayer;

namespace {

class QuestDetailTest : public testing::Test {
protected:
    // A view with nothing but an id, so what the tests find by text or name doesn't come from a
    // quest screen below.
    struct Start : Quorvane::ViewBase {
        std::string getViewId() const override { return "Start"; }
    };

    QuestDetailTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
        engine::Director::getInstance()->runWithScene(MainScene::scene(engine::make<Start>()));
        app.stepSeconds(1);
    }
    static bool shows(const std::string& text) { return !OnScreen::nodesShowing(text).empty(); }
    static bool isThere(const std::string& name) { return !OnScreen::nodesNamed(name).empty(); }

    WorldBox app;
};

}  // namespace

// What is stored counts, also when a new wish couldn't be.
TEST_F(QuestDetailTest, TheReminderGoesAroundAndShowsWhatIsStored) {
    QuestReservationNotifier::setEnabled(true);
    Dialog::showDialog(AreaModel::create(6), nullptr);
    app.stepSeconds(1);
    // The button is named after its present state, so finding the name is reading the state. Four
    // taps go from notset over next and repeat back to notset, and then to next again.
    for (const char* button : {"notset", "next", "repeat", "notset"}) {
        EXPECT_TRUE(isThere(button)) << button;
        app.tap(button);
        app.stepSeconds(0.3f);
    }
    EXPECT_TRUE(isThere("next"));
    // From here on an insert into the schedule table is aborted. The tap on "next" would lead to
    // "repeat", but that can't be stored, so the button has to stay at "next".
    ASSERT_TRUE(Quorvane::SQLiteManager::getInstance()->exec(
        "CREATE TRIGGER usr.full BEFORE INSERT ON player_push_notification_quest_schedules "
        "BEGIN SELECT RAISE(ABORT, 'full'); END"));
    app.tap("next");
    app.stepSeconds(0.3f);
    EXPECT_TRUE(isThere("next"));
    app.pressBack();
    app.stepSeconds(0.5f);
    EXPECT_FALSE(isThere("btn_close"));
}

TEST_F(QuestDetailTest, AStageTellsWhatItGivesEachRewardOnce) {
    StageModel* stage = StageModel::create(1, 3, nullptr);
    using Item = Dialog::BonuseDetailItem;
    // The number of rows is read from the height: 72 without a reward, 152.7 with one row, 249.7
    // with two.
    const auto heightOf = [&](Dialog::BonuseType type) {
        return Item::create(stage, type)->getItemSize().height;
    };
    constexpr float kEmpty = 72, kOneRow = 152.7f, kTwoRows = 249.7f;
    auto& clear = stage->getClearTreasures();
    clear.clear();
    for (int amount : {100, 50}) clear.pushBack(GiftItemModel::create("polygon", amount));
    EXPECT_FLOAT_EQ(heightOf(Dialog::BonuseType::Clear), kOneRow);
    // A row holds four rewards, and equal ones share a place. The two polygon gifts count once and
    // unit 3 counts once, which makes four places: polygon and units 1, 2 and 3. Unit 4 is the
    // fifth and opens the second row.
    for (int unit : {1, 2, 3}) clear.pushBack(GiftItemModel::create("unit", unit, 1));
    clear.pushBack(GiftItemModel::create("unit", 3, 2));
    EXPECT_FLOAT_EQ(heightOf(Dialog::BonuseType::Clear), kOneRow);
    clear.pushBack(GiftItemModel::create("unit", 4, 1));
    EXPECT_FLOAT_EQ(heightOf(Dialog::BonuseType::Clear), kTwoRows);
    stage->getLimitBonusTreasures().clear();
    stage->getLimitBonusTreasures().pushBack(GiftItemModel::create("item", 9999));
    EXPECT_FLOAT_EQ(heightOf(Dialog::BonuseType::Limit), kEmpty) << "there is no such item";

    using Type = StageModel::TreasureType;
    stage->setTreasures({{Type::Item, 1}, {Type::Bit, 30}});
    MainScene::currentScene()->addChild(Dialog::TreasureDetailItem::create(stage));
    const std::string item = ItemModel::createFromId(1, true)->getName();
    EXPECT_TRUE(shows(item) && shows("x30")) << "only what there is more of has a number";
    EXPECT_FALSE(shows(item + " x1"));

    Dialog::showDialog(stage, nullptr);
    app.stepSeconds(1);
    EXPECT_TRUE(shows("The boss") && shows("Enemies may drop"));
    // They come a little later, somewhere in the list.
    const Vec2 low(320, 300), high(320, 600);
    // Calls 0 to 7 drag one way, calls 8 to 15 the other, and so on, so the list is searched in
    // both directions.
    int drags = 0;
    // Remembers a sighting, since the next drag may move the text out of view again.
    bool wereShown = false;
    app.waitUntil(
        [&] {
            const bool isDown = drags++ / 8 % 2 == 0;
            isDown ? app.drag(low, high) : app.drag(high, low);
            return wereShown = wereShown || shows("They would do well");
        },
        60);
    EXPECT_TRUE(wereShown);
}
