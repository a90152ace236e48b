#include "Classes/Keeper/Answer/Notice.h"
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Dialog/NotificationPopup.h"
#include "Classes/View/Login/ChainDialogs.h"
#include "Classes/View/Login/EventNotice.h"
#include "Classes/View/Login/LoginBonusView.h"
#include "Classes/View/Login/ScratchDialogLayer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Home/EventInformationModel.h"
#include "Classes/models/LoginBonus/LoginBonusCalenderModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/DownloadResourceModel.h"
#include "Classes/models/Shop/PurchaseModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "platform/android/AndroidHost.h"
#include "platform/android/HostRecords.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "server/Dates.h"
#include "tests/support/WorldBox.h"

using Quorvane::DateTime;

namespace {

class PopupChainTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app = std::make_unique<WorldBox>();
        app->signIn(99);
    }
    static void TearDownTestSuite() { app.reset(); }
    void SetUp() override {
        engine::Director::getInstance()->runWithScene(MainScene::scene(engine::Layer::create()));
        app->step(2);
        My::player()->getNextRewardAvailableTimes().clear();
        app->server.change([](world::World& world) { world.players[99].scratched_at = 0; });
    }

    using Step = void (BackgroundCommunicator::*)(const BackgroundCommunicator::Success&);
    // How often the step has led on, with the back key pressed at each pop-up.
    static int leadsOn(Step step) {
        int count = 0;
        (BackgroundCommunicator::getInstance()->*step)([&] { ++count; });
        for (int i = 0; i < 60 && count == 0; ++i) {
            app->stepSeconds(0.5f);
            app->pressBack();
        }
        app->stepSeconds(1);
        return count;
    }
    static Node* toast() {
        for (Node* node : MainScene::currentScene()->getFloaters()) {
            if (dynamic_cast<NotificationPopup*>(node)) return node;
        }
        return nullptr;
    }

    static inline std::unique_ptr<WorldBox> app;
};

LoginBonusCalenderModel* makeCalendar(int days, int today, const std::string& banner) {
    auto* calendar = LoginBonusCalenderModel::create();
    calendar->setBanner(banner);
    for (int day = 1; day <= days; ++day) {
        LoginBonusModel* bonus = LoginBonusModel::create();
        bonus->setDay(day);
        bonus->setItem("bit", 100, 1, 0, 0, 0, 0, 0, 0, 1, 1, 0, 0);
        calendar->getBonuses().pushBack(bonus);
        if (day == today) calendar->setCurrent(bonus);
    }
    return calendar;
}

}  // namespace

// Whatever is pending, and whatever is wrong with it.
TEST_F(PopupChainTest, EachStepLeadsOnOnce) {
    const char* const grid = "calendar_lanterns.png";
    const char* const rows = "calendar_tides.png";
    auto& calendars = My::calenderLoginBonuses();
    for (auto* calendar : {makeCalendar(10, 3, grid), makeCalendar(30, 28, rows), makeCalendar(0, 0, grid),
                           makeCalendar(5, 0, grid), makeCalendar(40, 39, grid), makeCalendar(8, 20, rows)})
        calendars.pushBack(calendar);
    EXPECT_EQ(leadsOn(&BackgroundCommunicator::showLoginBonusCalenderIfNecessary), 1);
    EXPECT_TRUE(calendars.empty());

    LoginBonusModel* day = LoginBonusModel::create();
    day->setDay(1);
    My::specialLoginBonuses().pushBack(day);  // no campaign runs
    EXPECT_EQ(leadsOn(&BackgroundCommunicator::showSpecialLoginBonusIfNecessary), 1);

    My::player()->getInformationBanners() = {{"BeginnerBoost.png", false}, {"UnlockLockQuest.png", true}};
    EXPECT_EQ(leadsOn(&BackgroundCommunicator::showBonusDialogsIfNecessary), 1);
    My::player()->setShouldShowInformation(true);
    EXPECT_EQ(leadsOn(&BackgroundCommunicator::showInformationIfNecessary), 1);
    const auto pages = [] { return engine::AndroidHost::getInstance().records().pages().size(); };
    const std::size_t shown = pages();
    Quorvane::BrowserWrapper::setOpensUnasked(false);
    My::player()->setShouldShowInformation(true);
    EXPECT_EQ(leadsOn(&BackgroundCommunicator::showInformationIfNecessary), 1);
    Quorvane::BrowserWrapper::setOpensUnasked(true);
    EXPECT_EQ(pages(), shown) << "a browser doesn't come up by itself";
    EXPECT_EQ(leadsOn(&BackgroundCommunicator::showAdvertiseIfNecessary), 1);
    EXPECT_EQ(leadsOn(&BackgroundCommunicator::showHelpResultIfNecessary), 1);
}

// Until its picture is there, a dialog is invisible and lets no tap through.
TEST_F(PopupChainTest, APictureThatCannotBeFetchedHoldsNobodyUp) {
    DownloadResourceModel* record = DownloadResourceModel::create();
    record->setPath("Others/Gone.png");
    record->setUrl(app->server.address() + "images/foreground/Others/Gone.png");
    engine::Vector<DownloadResourceModel*> records;
    records.pushBack(record);
    ASSERT_TRUE(DownloadResourceModel::insert(records));
    My::player()->getInformationBanners() = {{"Gone.png", false}};
    int done = 0;
    BackgroundCommunicator::getInstance()->showBonusDialogsIfNecessary([&] { ++done; });
    ASSERT_TRUE(app->waitUntil([] { return !OnScreen::nodesShowing("OK").empty(); }))
        << "something stands in for it";
    app->stepSeconds(0.5f);
    app->tapText("OK");
    app->stepSeconds(0.5f);
    EXPECT_EQ(done, 1);
}

// The poster leads to the product; who comes back from there goes on.
TEST_F(PopupChainTest, AnOfferIsReadAndLeft) {
    auto* product = Quorvane::PurchaseModel::create();
    product->setId("festival");
    product->setName("A Lantern's Worth");
    product->setPoster("BeginnerBoost.png");
    product->setPaidQuantity(30);
    int done = 0;
    BackgroundCommunicator::AdvertiseDialog::showDialog(product, [&] { ++done; });
    for (const char* button : {"More", "OK"}) {
        EXPECT_EQ(done, 0);
        ASSERT_TRUE(app->waitUntil([&] { return !OnScreen::nodesShowing(button).empty(); })) << button;
        app->stepSeconds(0.5f);
        app->tapText(button);
    }
    app->stepSeconds(0.5f);
    EXPECT_EQ(done, 1);
}

TEST_F(PopupChainTest, WhoBorrowedTheUnitIsListed) {
    for (const char* name : {"Ada", "Bo", "Cy", "Di", "Ed"}) {
        FriendModel* helped = FriendModel::create();
        PlayerModel* player = PlayerModel::create();
        player->setName(name);
        helped->setPlayer(player);
        helped->setHelper(My::folder()[0]);
        helped->setLink(10);
        My::helpResults().pushBack(helped);
    }
    int done = 0;
    BackgroundCommunicator::getInstance()->showHelpResultIfNecessary([&] { ++done; });
    app->stepSeconds(1);
    EXPECT_FALSE(OnScreen::nodesShowing("Ada").empty());
    EXPECT_TRUE(My::helpResults().empty());
    app->tap("buttonOK");
    app->step(2);
    EXPECT_EQ(done, 1);
}

TEST_F(PopupChainTest, NoticesComeOnceOrDailyOrWithEachLogin) {
    auto& notices = EventInformationModel::getInformations();
    notices.clear();
    int id = 500;
    for (const char* type : {"every_day", "every_time", "once"}) {
        auto* notice = EventInformationModel::create();
        notice->setId(++id);
        notice->setDisplayType(type);
        notices.pushBack(notice);
    }
    auto countDue = [] {
        int count = 0;
        while (showNextEventNotice([] {})) ++count;
        return count;
    };
    app->setTime("2024-03-06 01:30:00");
    DateTime::setServerTime("2024-03-06 01:30:00");
    EXPECT_EQ(countDue(), 3);
    EXPECT_EQ(countDue(), 0);
    My::player()->getShowedEventInformationIds().clear();  // as a login does
    EXPECT_EQ(countDue(), 1);
    app->setTime("2024-03-06 02:00:00");
    DateTime::setServerTime("2024-03-06 02:00:00");
    EXPECT_EQ(countDue(), 1) << "a new game day";
    notices.clear();
    app->stepSeconds(1);  // their dialogs come up here, not in the next scene
}

TEST_F(PopupChainTest, AToastIsWipedAwayOrFollowed) {
    NotificationPopup::resetSuspendCount();
    NotificationPopup::hearNotices();
    const Notice lackingBits{Notice::BitsLacking, nullptr, My::folder()[0]};
    for (int i = 0; i < 3; ++i) lackingBits.announce();
    ASSERT_TRUE(app->stepUntil([] { return toast(); }));
    app->stepSeconds(0.5f);
    const RefPtr<Node> first = toast();
    const Vec2 place = OnScreen::middleOf(AppBox::find(first, "ContentArea"));
    app->drag(place, place + Vec2(0, 51));
    EXPECT_TRUE(app->stepUntil([&] { return toast() && toast() != first.get(); }, 120))
        << "the next one comes at once";
    app->stepSeconds(0.5f);
    app->tap(place);
    app->stepSeconds(2);
    EXPECT_EQ(toast(), nullptr) << "the others are dropped";

    Notice{Notice::OthersToWait}.announce();
    lackingBits.announce();
    app->stepSeconds(2);
    EXPECT_EQ(toast(), nullptr);
    NotificationPopup::resumePopup();
    EXPECT_TRUE(app->stepUntil([] { return toast(); }, 90));
    EXPECT_TRUE(app->stepUntil([] { return !toast(); }, 400)) << "it leaves by itself";
}

TEST_F(PopupChainTest, AScratchCardCostsBits) {
    auto draws = [before = app->server.countOf("scratch/draw")] {
        return app->server.countOf("scratch/draw") - before;
    };
    app->server.change([](world::World& world) { world.players[99].bits = 100; });
    My::player()->setBit(99);
    ASSERT_TRUE(ScratchDialogLayer::showDialog(nullptr));
    app->tap("btnLeft");
    app->stepSeconds(1);
    EXPECT_EQ(draws(), 0);
    MainScene::currentScene()->closeAllModals();
    app->step(2);

    My::player()->setBit(100);
    int done = 0;
    ASSERT_TRUE(ScratchDialogLayer::showDialog([&] { ++done; }));
    app->tap("btnLeft");
    ASSERT_TRUE(app->waitUntil([] { return !OnScreen::nodesNamed("btn_box3").empty(); }));
    EXPECT_EQ(draws(), 1);
    EXPECT_EQ(My::player()->getBit(), 0);
    EXPECT_GT(ScratchDialogLayer::nextDraw(), DateTime::now(true));
    app->tap("btn_box3");
    app->stepSeconds(2);
    app->tap("btn_close");  // the reward's
    app->stepSeconds(1);
    EXPECT_EQ(done, 0);
    app->tap("btn_close");
    app->step(2);
    EXPECT_EQ(done, 1);
}

// A link leads elsewhere before the card has been drawn.
TEST_F(PopupChainTest, AScratchCardThatHasGoneBlocksNothing) {
    app->setTime("2024-03-07 12:00:00");
    app->server.change([](world::World& world) { world.players[99].bits = 100; });
    My::player()->setBit(100);
    ASSERT_TRUE(ScratchDialogLayer::showDialog(nullptr));
    app->tap("btnLeft");
    app->step();
    EXPECT_TRUE(LoadingLayer::isShowing());
    MainScene::currentScene()->closeAllModals();
    app->stepSeconds(1);
    EXPECT_FALSE(LoadingLayer::isShowing());
    EXPECT_EQ(My::player()->getBit(), 0) << "drawn and paid all the same";
    app->setTime("2024-03-05 12:00:00");
}

// Today and the seven days to come, in a circle.
TEST_F(PopupChainTest, TheBonusBoardBeginsWithToday) {
    LoginBonusModel* bonus = LoginBonusModel::create();
    bonus->setDay(3);
    bonus->setItem("item", 1, 1, 0, 0, 0, 0, 0, 0, 1, 1, 0, 0);
    My::loginBonuses().clear();
    My::loginBonuses().pushBack(bonus);
    My::player()->setLoginCount(9);
    auto* view = LoginBonusView::create();
    ASSERT_TRUE(view);
    engine::Director::getInstance()->runWithScene(MainScene::scene(view));
    app->step(2);
    auto text = [view](const std::string& name) {
        return dynamic_cast<engine::Label*>(AppBox::find(view, name))->getString();
    };
    std::string days;
    for (int square = 1; square <= 8; ++square) days += text("label_day" + std::to_string(square)) + " ";
    EXPECT_EQ(days, "3Day 4Day 5Day 6Day 7Day 8Day 1Day 2Day ");
    EXPECT_TRUE(AppBox::find(view, "icon_get7")->isVisible());
    EXPECT_FALSE(AppBox::find(view, "icon_get6")->isVisible());
    My::loginBonuses().clear();
}
