/*
 * Checks the gift box in two layers. The GiftKeeperTest cases drive a GiftKeeper without a screen:
 * a test calls the keeper, feeds it hand-written JSON through SentRequests, then compares
 * My::gifts() and the words its Listener collected. The GiftViewTest cases sign in to a simulated
 * world, open the real scene and tap through it, stepping frames until the expected screen or data
 * is there. Both kinds work on the global lists behind My, so the keeper's fixture empties the
 * gifts before and after each test.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Gift/GiftView.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/UnitNews.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/android/AndroidHost.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/SentRequests.h"
#include "tests/support/WorldBox.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Keeps the order of the list, so that a comparison with ElementsAre checks the sequence as well
// as the content.
std::vector<std::string> ids(const Vector<GiftModel*>& gifts) {
    std::vector<std::string> ids;
    for (const GiftModel* gift : gifts) ids.push_back(gift->getGiftId());
    return ids;
}

// Appends a word or an error code, each followed by a space, to one string. Comparing that string
// checks at once which callbacks came, how often and in what order: "received -3 " means one
// success and then one failure with code -3.
struct Listener : GiftKeeper::Delegate {
    void successGetReceivedGifts() override { told += "received "; }
    void failGetReceivedGifts(int code) override { told += std::to_string(code) + " "; }
    void successCheck() override { told += "checked "; }
    void failReceive(int code) override { told += std::to_string(code) + " "; }
    void successRemove() override { told += "removed "; }
    void successCollectivelyReceive() override { told += "all "; }
    void failCollectivelyReceive(int code) override { told += std::to_string(code) + " "; }

    std::string told;
};

// The members are built in the order in which they are declared, before the constructor's body
// runs. The listener stands before the keeper, so it is destroyed after it and the delegate
// pointer stays valid for as long as the fixture holds the keeper.
class GiftKeeperTest : public testing::Test {
protected:
    GiftKeeperTest() {
        // Player and gifts are global and may still hold what an earlier test left, so both are
        // reset before the keeper is used.
        My::player()->init();
        My::gifts().clear();
        keeper->setDelegate(&listener);
    }
    ~GiftKeeperTest() override { My::gifts().clear(); }
    // The gift goes straight into My::gifts(), without a request, as if it had been fetched
    // before. The pointer returned is the same object that is in the list, so a test can go on
    // changing it or hand it to the keeper.
    static GiftModel* add(const std::string& id, bool received = false) {
        GiftModel* gift = GiftModel::create();
        gift->setGiftId(id);
        gift->setItem("bit", 5, 0);
        gift->setReceived(received);
        My::gifts().pushBack(gift);
        return gift;
    }
    // One page of already received gifts, holding a single gift of 5 bits. The three braces at the
    // end close the pagination, the value and the whole answer. The current page and the number of
    // pages let the keeper decide whether to ask for another one.
    static std::string page(int current, int all, const std::string& id) {
        return R"({"value": {"received_gifts": [{"player_gift_no": ")" + id +
               R"(", "gift_type": "bit", "gift_value": 5}], "pagination": {"current_page": )" +
               std::to_string(current) + R"(, "total_page_count": )" + std::to_string(all) + "}}}";
    }

    AppBox app;
    SentRequests server;
    Listener listener;
    RefPtr<GiftKeeper> keeper = GiftKeeper::create();
};

// Mira before her gift box.
class GiftViewTest : public testing::Test {
protected:
    GiftViewTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
        engine::Director::getInstance()->runWithScene(MainScene::scene(GiftView::create(nullptr)));
        // The gifts come over the simulated network, so frames must run until the list is filled
        // and the loading layer has gone. A tap before that would meet an unfinished screen. The
        // 60 steps after it give the screen further time to settle.
        app.waitUntil([] { return !My::gifts().empty() && !LoadingLayer::isShowing(); });
        app.step(60);
    }
    static std::string shown() { return OnScreen::topScreen(); }

    WorldBox app;
};

}  // namespace

// One call fetches all pages: each answer below 3 of 3 leads to the next request, and the listener
// hears "received " once, after the last. Gift 2, received before, gives way to the fetched ones,
// while the open gift 1 stays.
TEST_F(GiftKeeperTest, ReadsAllPagesButNoneTwice) {
    add("1");
    add("2", true);
    keeper->getReceivedGifts(1);
    server.last().answer(page(1, 3, "8"));
    server.last().answer(page(2, 3, "9"));
    server.last().answer(page(3, 3, "10"));
    EXPECT_THAT(ids(My::gifts()), ElementsAre("1", "8", "9", "10"));
    keeper->getReceivedGifts(1);
    server.last().answer(page(1, 3, "8"));
    // The second round asks for page 2 but is given page 1 again. The keeper ends with -3 and
    // sends nothing more, which leaves 3 + 2 = 5 requests. Without this stop, a server repeating a
    // page could keep it asking for ever.
    server.last().answer(page(1, 3, "8"));
    EXPECT_EQ(server.count(), 5u);
    EXPECT_EQ(listener.told, "received -3 ");
}

// The server counts them all. Only a unit, an item or a weapon has to be known.
TEST_F(GiftKeeperTest, OnesThatOnlyTheServerKnowsCanBeTaken) {
    keeper->getGifts();
    // Number 99999 is unknown for both the title and the accessor, yet just the accessor is
    // dropped. The bit gift has no gift_count and is kept all the same. The gift numbers arrive as
    // JSON numbers and are read as text.
    server.last().answer(R"({"value": [
        {"player_gift_no": 1, "gift_type": "title", "gift_value": 99999, "gift_count": 1},
        {"player_gift_no": 2, "gift_type": "accessor", "gift_value": 99999, "gift_count": 1},
        {"player_gift_no": 3, "gift_type": "stamp", "gift_value": 4, "gift_count": 1},
        {"player_gift_no": 4, "gift_type": "bit", "gift_value": 5}]})");
    EXPECT_THAT(ids(My::gifts()), ElementsAre("1", "3", "4"));
}

TEST_F(GiftKeeperTest, AnswersKnowTheirGift) {
    GiftModel *a = add("1"), *b = add("2");
    keeper->check(a);
    keeper->check(b);
    // Both requests are under way before the first answer comes, so each answer has to mark the
    // gift it was sent for and not the one checked last.
    server.at(0).answer(R"({"value": {}})");
    server.at(1).answer(R"({"value": {}})");
    EXPECT_TRUE(a->isChecked() && b->isChecked());
    // A gift that is already checked needs no further request. The count stays at 2, but the
    // listener is still told, which makes the third "checked ".
    keeper->check(a);
    EXPECT_EQ(server.count(), 2u);
    EXPECT_EQ(listener.told, "checked checked checked ");
}

TEST_F(GiftKeeperTest, RemovesWhatWasReceived) {
    // With nothing received there is nothing to send, yet success is reported at once. That is the
    // first of the two "removed " at the end.
    keeper->removeReceived();
    EXPECT_EQ(server.count(), 0u);
    add("1", true);
    add("2");
    add("3", true);
    keeper->removeReceived();
    // Gifts 1 and 3 are sent, and the list is cut down after the answer, leaving the open gift 2.
    EXPECT_EQ(server.last().parameters["gifts"].asVector().size(), 2u);
    server.last().answer(R"({"value": {}})");
    EXPECT_THAT(ids(My::gifts()), ElementsAre("2"));
    EXPECT_EQ(listener.told, "removed removed ");
}

TEST_F(GiftKeeperTest, ManyAtOnceTellWhatIsLeft) {
    using Kind = GiftKeeper::GiftKind;
    add("1");
    add("2");
    My::folder().pushBack(UnitModel::create());
    My::player()->setFolderSize(0);
    // One unit in a folder of size 0 leaves no room. As units are the one kind chosen, the keeper
    // reports 2003 at once instead of waiting for an answer.
    keeper->collectivelyReceive({{{Kind::Unit, true}}});
    EXPECT_EQ(listener.told, "2003 ") << "no room, and nothing else is asked for";
    My::folder().clear();
    keeper->collectivelyReceive({{{Kind::Unit, true}, {Kind::Item, true}}});
    engine::ValueMap kinds = server.last().parameters["receive_gift_types"].asMap();
    // A sum of 2 means that both chosen kinds were sent as 1, and the sum of 0 below means that
    // the other two were sent as 0 or left out.
    EXPECT_EQ(kinds["item"].asInt() + kinds["unit"].asInt(), 2);
    EXPECT_EQ(kinds["awake"].asInt() + kinds["enhance_and_cell"].asInt(), 0);
    // The answer is a partial success: gift 2 was taken, two units and one awake gift were not.
    // The failed ones add up to 2 + 1 = 3, and a kind missing from fail_gift_no counts as received
    // in full.
    server.last().answer(R"({"value": {"bits": 70, "success_gift_no": [2], "success_gifts": {"links": 4},
        "fail_gift_no": {"unit": ["5", "6"], "awake": ["7"]}, "is_folder_limit": 1}})");
    EXPECT_EQ(My::player()->getBit() + My::player()->getLink(), 74);
    EXPECT_FALSE(My::gifts()[0]->isReceived());
    EXPECT_TRUE(My::gifts()[1]->isReceived());
    EXPECT_EQ(keeper->getFailCollectivelyReceiveCount(), 3);
    EXPECT_TRUE(keeper->isItemAllReceived() && keeper->isEnhanceAndCellAllReceived() &&
                keeper->isFolderLimit());
    EXPECT_FALSE(keeper->isUnitAllReceived() || keeper->isAwakeAllReceived());
}

// Open gifts come before received ones, then the later date, then the higher number. Gift 1 has
// the latest date but was received, so it is last. Within 2020-01-02 the ids are compared as
// numbers, 30 before 2, and "25z", which is not a number, follows them. Compared as text, it would
// stand between the two.
TEST_F(GiftKeeperTest, TheLatestComeFirst) {
    const struct {
        std::string id, date;
        bool received;
    } gifts[] = {{"2", "2020-01-02", false},
                 {"25z", "2020-01-02", false},
                 {"30", "2020-01-02", false},
                 {"1", "2020-01-03", true},
                 {"9", "2020-01-01", false}};
    for (const auto& gift : gifts) add(gift.id, gift.received)->setReceipt(gift.date);
    GiftView::sort(My::gifts());
    EXPECT_THAT(ids(My::gifts()), ElementsAre("30", "2", "25z", "9", "1"));
}

// In the player's own time.
TEST(GiftDateTest, IsTheOneOnThePlayersCalendar) {
    AppBox app;
    // Answers the Java method that reports the time difference. The result is in seconds, hence
    // the factor 3600.
    auto differ = [](int hours) {
        engine::AndroidHost::getInstance().define("jp/morrowick/Quorvane/DeviceHelper", "getTimeDifference",
                                                  "()I", [=](const auto&) { return hours * 3600; });
    };
    // The two results are joined, so "05/01" alone shows that a date without a time of day gives
    // an empty text.
    EXPECT_EQ(GiftView::formatDate("2016-05-01 12:00:00") + GiftView::formatDate("2016-05-01"), "05/01");
    differ(-17);
    // 12:00 less 17 hours is 19:00 on the day before, so the day and the month both change.
    EXPECT_EQ(GiftView::formatDate("2016-05-01 12:00:00"), "04/30");
    // The host is a shared instance, so the difference of -17 hours is not left behind in it.
    differ(0);
}

// The unit is introduced, then what else the receipt has led to is told, each once; one tap leads back.
TEST_F(GiftViewTest, ANewUnitAndWhatFollows) {
    My::folder().back()->setBugMaxed(false);
    const std::size_t before = My::folder().size();
    UnitModel::deleteAllInDictionary();  // whoever comes is new
    app.tapText("From Captain Moth");
    app.step(60);
    app.tapText("Take");
    ASSERT_TRUE(app.waitUntil([] { return shown() == "UnitDetailView"; }));
    EXPECT_EQ(My::folder().size(), before + 1);
    // The event is added while the unit's own screen is still open. It has to wait there and be
    // shown once the player goes back, before the gift box returns.
    Quorvane::MyBase::application()->addPendingEvents(
        "EVENT_ENHANCED_UNIT_BUGMAX",
        engine::ValueVector{engine::ValueMap{{"seq", My::folder()[0]->getSeq()}, {"bugMaxed", true}}});
    app.stepSeconds(3);  // its points are counted
    app.pressBack();
    ASSERT_TRUE(app.waitUntil([] { return shown() == "BugMaxAnimationView"; }));
    app.stepSeconds(3);
    app.tap(Vec2(320, 500));
    ASSERT_TRUE(app.waitUntil([] { return shown() == "GiftView"; }));
    app.step(60);
    // Nothing may be left over: news still waiting would be told again later, and an interceptor
    // or loading layer still in place would block the gift box.
    EXPECT_FALSE(hasUnitNews());
    EXPECT_FALSE(TouchInterceptor::isIntercepted() || LoadingLayer::isShowing());
}

TEST_F(GiftViewTest, HelpWithoutPagesHasNoButton) {
    auto run = [](const std::string& sql) {
        EXPECT_TRUE(Quorvane::SQLiteManager::getInstance()->exec(sql)) << sql;
    };
    run("INSERT INTO mst.guidances (guidance_id, guidance_group_id, priority, display_place, start_date, "
        "end_date, is_deleted, valid_flg) VALUES (90, 0, 1, 'GiftView', '2016-01-01 00:00:00', "
        "'2970-01-01 09:00:00', 0, 3)");
    run("INSERT INTO mst.guidances_i18n VALUES (90, 'en', NULL, 0, 3)");
    // Has the button's state worked out anew at each call, since the rows inserted in between do
    // not touch the caption bar by themselves.
    auto hasButton = [] {
        DefaultTransition::checkHintButtonVisible(MainScene::currentScene()->getCurrentLayer(), false);
        return AppBox::find(CaptionBar::getInstance(), "manual")->isVisible();
    };
    // The guidance exists and is valid for this screen, but has no detail rows yet. It is these
    // pages that bring the button, not the guidance itself.
    EXPECT_FALSE(hasButton());
    run("INSERT INTO mst.guidance_details VALUES (90, 1, 1, 0, 3)");
    run("INSERT INTO mst.guidance_details_i18n (guidance_id, guidance_detail_id, language, title, "
        "is_deleted, valid_flg) VALUES (90, 1, 'en', 'Gifts', 0, 3)");
    EXPECT_TRUE(hasButton());
}

TEST_F(GiftViewTest, TakesAllOfTheChosenKinds) {
    // Set before the dialog opens, so that the dialog starts with units switched off. The unit
    // gift "From Captain Moth" must therefore still be open at the end.
    engine::SettingsStore::setBool("GIFT_COLLECTIVELY_RECEIVE_UNIT", false);
    app.tap("collectively_receive");
    app.step(60);
    app.tap("btnLeft2");
    ASSERT_TRUE(app.waitUntil([] { return !LoadingLayer::isShowing() && My::gifts()[0]->isReceived(); }));
    std::vector<std::string> left;
    for (GiftModel* gift : My::gifts()) {
        if (!gift->isReceived()) left.push_back(gift->getTitle());
    }
    EXPECT_THAT(left, ElementsAre("From Captain Moth", "From the Workshop"));
    app.step(60);
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("Link points x")) << "what they were";
}
