/*
 * Buys through PurchaseKeeper and checks that a payment is credited once, and to the player who
 * made it, wherever the purchase is cut off. A test opens the store with the answer it is to give,
 * places an order and reads the outcome from Screen, whose callbacks leave it as a string. Two
 * things outlast a restart: payments.txt, where the store keeps what it still owes, and the game's
 * own records, seen through hasRecords(). Opening the store anew and then calling
 * finishOldPurchases() or restore() plays the next start, after which both should be gone.
 */
#include "Classes/Keeper/Shop/PurchaseKeeper.h"
#include "Classes/Keeper/Shop/PurchaseWrapper.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Shop/AgeVerificationDialogLayer.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "host/Store.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/android/AndroidHost.h"
#include "platform/android/HostMethods.h"
#include "platform/engine/base/Files.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

#include <functional>
#include <sstream>
#include <utility>

using Quorvane::Internal::PurchaseWrapper;
using testing::HasSubstr;

namespace {

// The number in the name isn't the amount: kOne brings 1 polygon, kChest brings 85.
constexpr const char *kOne = "com.morrowick.tessarune.POLY_1", *kChest = "com.morrowick.tessarune.POLY_60";
constexpr const char* kSupply = "shop/purchase/supply_polygon_goog";
// The second player on the same device; the fixture signs in 99.
constexpr int kOther = 12345;

// Mira before the built-in server and a sample store.
class PurchaseTest : public testing::Test {
protected:
    // A later callback overwrites heard, so it holds the latest outcome. Codes are part of the
    // text, as in "failed -3".
    struct Screen : Ref, PurchaseKeeper::Delegate {
        void successInitForRestore() override {
            heard = "listed";
            // Runs inside the callback, after heard is set, so a test can call restore() at the
            // very moment the list arrives.
            if (listed) listed();
        }
        void failInitForRestore(int code, const std::string&) override {
            heard = "not listed " + std::to_string(code);
        }
        void successRestore() override { heard = "restored"; }
        void failRestore(int code, const std::string&) override {
            heard = "not restored " + std::to_string(code);
        }
        void successInquireProducts() override { heard = "products"; }
        void failInquireProducts(int code, const std::string&) override {
            heard = "none " + std::to_string(code);
        }
        void successPurchase() override { heard = "bought"; }
        void failPurchase(int code, const std::string& text) override {
            heard = "failed " + std::to_string(code);
            message = text;
        }
        std::string heard, message;
        std::function<void()> listed;
    };

    // The sign-in has to come before the last line, which reads the polygons of the player signed
    // in.
    PurchaseTest() {
        app.signIn(99);
        openStore("yes");
        keeper->setDelegate(screen.get());
        before = My::player()->getPolygon();
    }
    // As a start of the application does it: the store knows only what it has written down.
    void openStore(const char* answer) { openSampleStore(app.dataFolder(), answer); }
    // Takes the outcome away while reading it, so the next call waits for a new one. When none
    // comes in time the check fails and the result is empty.
    std::string hear() {
        EXPECT_TRUE(app.waitUntil([this] { return !screen->heard.empty(); }));
        return std::exchange(screen->heard, "");
    }
    // Asks for the products anew, because purchase() is given one from the keeper's current list.
    // This starts the purchase and doesn't wait for its end; that is left to hear() or to the
    // test.
    void order(const std::string& id) {
        keeper->inquireProducts(PurchaseKeeper::ProductType::Currency);
        EXPECT_EQ(hear(), "products");
        for (Quorvane::PurchaseModel* product : keeper->getProducts()) {
            if (product->getId() == id) return keeper->purchase(product);
        }
        ADD_FAILURE() << id << " isn't sold";
    }
    std::string buy(const std::string& id) {
        order(id);
        return hear();
    }
    // It never answers this. The class's other methods are as they were.
    static void silence(const char* method, const char* types) {
        // The replacement returns an empty value and calls nothing back, so the game is left
        // waiting. A later openStore() puts the store's own method in place again.
        engine::AndroidHost::getInstance().define(engine::helper("PurchaseHelper"), method,
                                                  engine::signature(types),
                                                  [](const engine::Arguments&) { return engine::Value(); });
    }
    // The file is written before the store opens, since the store learns at its opening what it
    // owes.
    void setPayments(const std::string& lines, const char* answer) {
        engine::Files::writeBytes(app.dataFolder() + "payments.txt", lines);
        openStore(answer);
    }
    // Counts from before, which must be read again after a change of player; otherwise the
    // polygons of one player are subtracted from those of another.
    int gained() const { return My::player()->getPolygon() - before; }
    std::string payments() const { return engine::Files::readText(app.dataFolder() + "payments.txt"); }
    // The server counts the payment; the game doesn't hear of it.
    void countFor(int player) {
        // Reads the first line of payments.txt, three words parted by spaces. From "P 17 t" it
        // builds a receipt with orderId 17 and productId P; the token isn't part of it.
        std::string product, order, token;
        std::istringstream(payments()) >> product >> order >> token;
        const std::string receipt = R"({"orderId": ")" + order + R"(", "productId": ")" + product + R"("})";
        app.server.ask(kSupply, world::Json{{"player_id", player}, {"purchase_data", receipt}});
    }
    void finishOld() {
        bool isThere = false;
        // The callback writes to a local of this method, and the wait keeps that local alive until
        // the call has come.
        PurchaseKeeper::finishOldPurchases([&isThere] { isThere = true; });
        EXPECT_TRUE(app.waitUntil([&isThere] { return isThere; }));
    }

    // Declared first, so the world exists before the keeper is created and is destroyed after it.
    WorldBox app;
    RefPtr<Screen> screen = RefPtr<Screen>::adopt(new Screen);
    RefPtr<PurchaseKeeper> keeper = PurchaseKeeper::create(false);
    int before = 0;
};

}  // namespace

TEST_F(PurchaseTest, WhatIsPaidArrivesOnce) {
    EXPECT_EQ(buy(kChest), "bought");
    EXPECT_EQ(gained(), 85);
    EXPECT_EQ(payments(), "");
    EXPECT_FALSE(PurchaseWrapper::hasRecords());

    // The program ends after the payment; then even after the server has counted it.
    for (bool isCounted : {false, true}) {
        SCOPED_TRACE(isCounted);
        before = My::player()->getPolygon();
        // With "late" the store writes the payment down, but the purchase ends with -3. Nothing is
        // gained yet, and the record stays so that the next start can finish it.
        openStore("late");
        EXPECT_EQ(buy(kChest), "failed -3");
        EXPECT_THAT(screen->message, HasSubstr("on its way"));
        EXPECT_EQ(gained(), 0);
        EXPECT_TRUE(PurchaseWrapper::hasRecords());
        // Now finishOld() sends a receipt that the server has already counted. It must still be
        // accepted, and the gain is 85 as in the first round.
        if (isCounted) countFor(99);
        openStore("yes");
        finishOld();
        EXPECT_EQ(gained(), 85);
        EXPECT_EQ(payments(), "");
        EXPECT_FALSE(PurchaseWrapper::hasRecords());
    }
    // Compares the server's sum with the game's at the end of three purchases; a payment counted
    // twice on one side would part them.
    EXPECT_EQ(app.server.getWorld().players[99].polygons.polygon, My::player()->getPolygonPurchased());
}

// Two players of one device, and one store.
TEST_F(PurchaseTest, WhatOnePlayerHasPaidWaitsForHim) {
    openStore("late");
    buy(kChest);
    openStore("yes");
    app.signIn(kOther);
    // The record of 99 still exists, but it doesn't count for the player who is signed in now.
    EXPECT_FALSE(PurchaseWrapper::hasRecords());
    keeper->initForRestore();
    EXPECT_EQ(hear(), "listed");
    // The store does list the payment, yet it isn't offered to kOther for restoring.
    EXPECT_FALSE(PurchaseKeeper::shouldRestore());
    // Not even when he wants the same.
    EXPECT_EQ(buy(kChest), "failed -3");
    EXPECT_THAT(screen->message, HasSubstr("Somebody else"));
    app.signIn(99);
    before = My::player()->getPolygon();
    finishOld();
    EXPECT_EQ(gained(), 85);
    app.signIn(kOther);
    // Once 99 has got the payment the store owes nothing for this product, and kOther can buy it.
    EXPECT_EQ(buy(kChest), "bought");
}

// The store doesn't tell of it for days. Meanwhile somebody else wants the same.
TEST_F(PurchaseTest, ALatePaymentIsItsBuyers) {
    openStore("late");
    buy(kChest);
    // Kept aside, so that the same payment can turn up again further down.
    const std::string payment = payments();
    for (const char* date : {"2024-03-10 12:00:00", "2024-03-21 12:00:00"}) {
        SCOPED_TRACE(date);
        // Overwrites the store's file, so the store no longer tells of the payment. What holds
        // kOther back is then the game's record of the other order.
        setPayments("", "no");
        app.setTime(date);
        app.signIn(kOther);
        // Dates in this form compare as text: 2024-03-10 sorts before 2024-03-19, so the open
        // order still blocks with -3. 2024-03-21 sorts after it, so the order blocks no longer and
        // the store's own "no" ends the purchase with -2.
        EXPECT_EQ(buy(kChest), date < std::string("2024-03-19") ? "failed -3" : "failed -2");
    }
    setPayments(payment, "yes");
    // The payment turns up while kOther is signed in. Although the order has stopped blocking
    // others, it still belongs to 99.
    keeper->initForRestore();
    EXPECT_EQ(hear(), "listed");
    EXPECT_FALSE(PurchaseKeeper::shouldRestore());
    app.signIn(99);
    before = My::player()->getPolygon();
    finishOld();
    EXPECT_EQ(gained(), 85);
}

// The program ends in the store's window, so nobody knows that she has paid. She even tries once more.
TEST_F(PurchaseTest, WhoDoesNotPayGetsNothingOfAnothers) {
    // The store's answer, and the outcome that belongs to it.
    const std::pair<const char*, const char*> ends[] = {{"no", "failed -2"}, {"fail", "failed -1"}};
    for (const auto& [answer, end] : ends) {
        SCOPED_TRACE(end);
        // The order is noted down but gets no end, as when the program stops while the store's
        // window is open. The openStore() below is the next start.
        silence("purchaseProduct", "(T)V");
        order(kChest);
        app.stepSeconds(2);
        openStore(answer);
        // The unfinished order blocks neither player: both reach the store and hear its own
        // answer.
        for (int player : {99, kOther}) {
            app.signIn(player);
            EXPECT_EQ(buy(kChest), end);
        }
        // The payment turns up now. Its order id is the answer's word, "no" or "fail", so the two
        // rounds don't share one.
        setPayments(std::string(kChest) + " " + answer + " token\n", "yes");
        before = My::player()->getPolygon();
        // kOther, who tried last and didn't pay, is refused with -3 and gains nothing; the 85
        // polygons go to 99 below.
        EXPECT_EQ(buy(kChest), "failed -3");
        EXPECT_EQ(gained(), 0);
        app.signIn(99);
        before = My::player()->getPolygon();
        finishOld();
        EXPECT_EQ(gained(), 85);
    }
}

TEST_F(PurchaseTest, AReceiptThatComesAfterThePlayerHasChangedWaits) {
    silence("purchaseProduct", "(T)V");
    order(kChest);
    app.stepSeconds(2);
    // Changes the id alone, without a new sign-in, so the purchase is still running when its
    // receipt comes.
    My::player()->setId(kOther);
    before = My::player()->getPolygon();
    // Hands the receipt over as the store's native side would, since the silenced method won't do
    // it.
    engine::AndroidHost::getInstance().postNative(
        engine::helper("PurchaseHelper"), "verifyReceipt", std::string(kChest), std::string(),
        std::string("sample"), std::string(R"({"orderId": "1", "productId": ")") + kChest + R"("})");
    EXPECT_EQ(hear(), "failed -3");
    // No request may leave at all: sent now, the receipt would go out under the id of a player who
    // hasn't paid.
    EXPECT_EQ(app.server.countOf(kSupply), 0);
    EXPECT_EQ(gained(), 0);
}

TEST_F(PurchaseTest, WhatCannotBeNotedDownIsNotPaid) {
    auto* storage = Quorvane::SQLiteManager::getInstance();
    storage->exec("PRAGMA query_only = ON");  // refuses to write, as a full disk does
    // The purchase has to end before the store takes money, for without a record nobody could tell
    // later whose payment it is. That is why payments() is checked as well.
    EXPECT_EQ(buy(kChest), "failed -9999");
    storage->exec("PRAGMA query_only = OFF");
    EXPECT_EQ(payments(), "");
    // With writing allowed again the same purchase goes through, so the failure has left nothing
    // blocked.
    EXPECT_EQ(buy(kChest), "bought");
}

TEST_F(PurchaseTest, AStoreThatIsSilentOnceStaysOpen) {
    const std::string store = engine::helper("PurchaseHelper");
    silence("requestIncompletePurchases", "()V");
    keeper->initForRestore();
    app.stepSeconds(21);
    // The list is given up with -1, but that must not shut the store for the order that follows.
    EXPECT_EQ(hear(), "not listed -1");
    silence("purchaseProduct", "(T)V");
    order(kOne);
    // Waiting for the list has a limit, the open store window has none: after a minute nothing has
    // been reported.
    app.stepSeconds(60);  // the player takes his time
    EXPECT_EQ(screen->heard, "");
    // What it has owed all the time says nothing of the payment.
    engine::AndroidHost::getInstance().postNative(store, "successRequestIncompletePurchases",
                                                  std::vector<std::string>());
    app.step(5);
    EXPECT_EQ(screen->heard, "");
    // The purchase is still waiting for its own callback, and this one ends it with -2.
    engine::AndroidHost::getInstance().postNative(store, "callbackCancel");
    EXPECT_EQ(hear(), "failed -2");
    openStore("yes");
    EXPECT_EQ(buy(kOne), "bought");
}

TEST_F(PurchaseTest, WhoeverEntersASilentStoreWaitsOnce) {
    silence("requestIncompletePurchases", "()V");
    silence("requestProducts", "([T)V");
    // Both requests start together and share one wait. If the second began its wait after the
    // first had run out, "not listed -1" would be the outcome heard below.
    keeper->initForRestore();
    keeper->inquireProducts(PurchaseKeeper::ProductType::Currency);
    app.stepSeconds(25);
    EXPECT_EQ(hear(), "none -1");
    // Asking again starts a new wait rather than failing at once, so 5 seconds later nothing has
    // been heard.
    keeper->inquireProducts(PurchaseKeeper::ProductType::Currency);
    app.stepSeconds(5);
    EXPECT_EQ(screen->heard, "") << "a slow store may still answer who comes again";
}

TEST_F(PurchaseTest, AnOldPurchaseThatTwoFinishArrivesForBoth) {
    openStore("late");
    buy(kChest);
    openStore("yes");
    // Finishes the payment in the background, while the screen below starts restore() for the same
    // one from inside its list callback.
    PurchaseKeeper::finishOldPurchases([] {});
    screen->listed = [this] {
        EXPECT_TRUE(PurchaseKeeper::shouldRestore());
        keeper->restore();
    };
    keeper->initForRestore();
    // "listed" comes first and is passed over; the wait is for the outcome after it.
    EXPECT_TRUE(app.waitUntil([this] { return screen->heard != "" && screen->heard != "listed"; }));
    EXPECT_EQ(screen->heard, "restored");
    // Both have finished the payment, yet the gain is 85 and not 170.
    EXPECT_EQ(gained(), 85);
}

// The server counts it before the program starts again, or after.
TEST_F(PurchaseTest, AnOldPurchaseCountsOnceAgainstTheLimit) {
    const std::string sack = "com.morrowick.tessarune.SEEDS_1";
    // The value is the round and also the count expected at its end: 1, then 2.
    for (int bought : {1, 2}) {
        openStore("late");
        keeper->inquireProducts(PurchaseKeeper::ProductType::Pack);
        EXPECT_EQ(hear(), "products");
        // Loops over a copy, because it goes on after purchase() has been called, and a change to
        // the keeper's own list would upset it.
        for (Quorvane::PurchaseModel* product : Quorvane::PurchaseModel::List(keeper->getProducts())) {
            if (product->getId() == sack) keeper->purchase(product);
        }
        EXPECT_EQ(hear(), "failed -3");
        // In round one the server has counted the pack before the sign-in, and finishing it must
        // not raise the count from 1 to 2. In round two the server learns of it through
        // finishOld(), which must raise the count from 1 to 2.
        if (bought == 1) countFor(99);
        app.signIn(99);
        openStore("yes");
        finishOld();
        EXPECT_EQ(Quorvane::PurchaseModel::getCampaignedProduct(sack)->getPurchaseCount(), bought);
    }
}

// It doesn't say what it is for: that is what is being bought.
TEST_F(PurchaseTest, AReceiptOfTheOtherStoreCountsForTheRunningPurchase) {
    // The wrapper is used directly, without the keeper and the sample store, so the product is
    // filled in by hand.
    const auto bridge = RefPtr<PurchaseWrapper>::adopt(new PurchaseWrapper);
    auto* product = Quorvane::PurchaseModel::create();
    product->setId(kChest);
    product->setPriceInStore(39.99f);
    product->setCurrency("USD");
    product->setLimitValue(1);
    std::string end;
    double price = 0;
    app.server.handle("shop/purchase/supply_polygon_amzn", [&price](const GameServer::Request& request) {
        // The receipt names no product, so the price that reaches the server shows which purchase
        // it was taken for.
        price = request.number("price");
        return GameServer::Reply(R"({"polygons": {"polygon": 7}, "items": {}, "receipt_id": "r"})");
    });
    const int bought = My::player()->getPurchaseCount();
    bridge->purchase(
        product, [&end] { end = "bought"; }, nullptr, nullptr);
    bridge->verifyReceipt("user", "r");
    EXPECT_TRUE(app.waitUntil([&end] { return !end.empty(); }));
    // The price was set as a float, and 39.99f isn't exactly 39.99; hence the tolerance.
    EXPECT_NEAR(price, 39.99, 0.001);
    EXPECT_EQ(My::player()->getPolygonPurchased(), 7);
    EXPECT_EQ(My::player()->getPurchaseCount(), bought + 1);
    EXPECT_FALSE(PurchaseWrapper::hasRecords());
}

TEST_F(PurchaseTest, AReceiptOfAnotherPlayerBringsNothing) {
    openStore("late");
    buy(kChest);
    // The server has credited this order to kOther. When the game of 99 sends it, the order is
    // dropped: record and payment go, but nothing is gained.
    countFor(kOther);
    openStore("yes");
    bool isThere = false;
    PurchaseKeeper::finishOldPurchases([&isThere] { isThere = true; });
    // finishOld() can't be used here, as it waits for a callback that doesn't come. The end shows
    // in the record's disappearance, and a few more steps give a wrong callback time to run.
    EXPECT_TRUE(app.waitUntil([] { return !PurchaseWrapper::hasRecords(); }));
    app.step(5);
    EXPECT_FALSE(isThere);
    EXPECT_EQ(gained(), 0);
    EXPECT_EQ(payments(), "");

    // What nobody knows any more isn't given up: the game finishes a payment at -9000.
    const char* unknown = R"({"orderId": "1", "productId": "sold long ago"})";
    EXPECT_EQ(app.server.ask(kSupply, world::Json{{"player_id", 99}, {"purchase_data", unknown}}).code, 5101);
}

// Nobody hears how the purchase ends, for the title follows.
TEST_F(PurchaseTest, MaintenanceAfterThePaymentCostsNothing) {
    // Hits the first supply request, which is sent after the payment. The same receipt goes
    // through after the next sign-in.
    app.server.refuseOnce(kSupply, -2000);
    order(kChest);
    // As the screen hears nothing, the request count is what shows that the payment has got as far
    // as the server.
    EXPECT_TRUE(app.waitUntil([this] { return app.server.countOf(kSupply) == 1; }));
    app.stepSeconds(1);
    EXPECT_EQ(screen->heard, "");
    EXPECT_EQ(gained(), 0);
    app.signIn(99);
    before = My::player()->getPolygon();
    finishOld();
    EXPECT_EQ(gained(), 85);
    // The purchase that was cut off doesn't block a new one.
    EXPECT_EQ(buy(kOne), "bought");
}

TEST_F(PurchaseTest, OfTwoOldOnesTheRefusedOneStays) {
    openStore("late");
    buy(kOne);
    buy(kChest);
    openStore("yes");
    std::vector<double> prices;
    app.server.handle(kSupply, [&prices](const GameServer::Request& request) {
        // The price tells the two requests apart: 0.99 is kOne, 39.99 is kChest. The first is
        // refused, so kOne stays owed while kChest is finished.
        prices.push_back(request.number("price"));
        return prices.size() == 1 ? GameServer::Reply::refusal(1234)
                                  : GameServer::Reply(R"({"polygons": 5})");
    });
    keeper->initForRestore();
    EXPECT_EQ(hear(), "listed");
    EXPECT_TRUE(PurchaseKeeper::shouldRestore());
    keeper->restore();
    // One refusal makes the whole restore report a failure, but it doesn't keep the second request
    // from being sent.
    EXPECT_EQ(hear(), "not restored 1234");
    ASSERT_EQ(prices.size(), 2u);
    EXPECT_NEAR(prices[0], 0.99, 0.001);
    EXPECT_NEAR(prices[1], 39.99, 0.001);
    EXPECT_THAT(payments(), HasSubstr(kOne));
    EXPECT_TRUE(PurchaseWrapper::hasRecords());
    EXPECT_EQ(Quorvane::Internal::PurchaseWrapper::getInstance()->getIncompletePurchases(),
              std::vector<std::string>{kOne});
    // A payment that is still owed doesn't stop the products from being listed.
    keeper->inquireProducts(PurchaseKeeper::ProductType::Currency);
    EXPECT_EQ(hear(), "products");
}

TEST_F(PurchaseTest, EveryOtherEndLeavesTheWayOpen) {
    openStore("no");
    EXPECT_EQ(buy(kOne), "failed -2");
    openStore("fail");
    EXPECT_EQ(buy(kOne), "failed -1");
    openStore("yes");
    // The server is asked before the store. Refused there, the purchase ends without a payment and
    // without a record under INCOMPLETED_PURCHASE.
    app.server.answer("shop/purchase/validate_product", GameServer::Reply::refusal(5102));
    EXPECT_EQ(buy(kChest), "failed 5102");
    EXPECT_THAT(screen->message, HasSubstr("as often as you can"));
    EXPECT_FALSE(TemporaryStoreModel::create(std::string("INCOMPLETED_PURCHASE") + kChest));
    EXPECT_EQ(payments(), "");
    EXPECT_EQ(gained(), 0);
    app.server.answer("shop/purchase/validate_product", "{}");
    EXPECT_EQ(buy(kOne), "bought");
    EXPECT_EQ(gained(), 1);
}

TEST_F(PurchaseTest, MinorsNeedConsentAndHaveALimit) {
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    app.scene();
    // The monthly limit depends on the age: 5,000 up to 15 and 20,000 from 16 to 19. With 4,800
    // spent the player is asked for consent; with 5,000 nothing is left, and OK merely closes the
    // message. At 20 or older the purchase proceeds even with 99,999 spent.
    const struct {
        const char* age;
        int spent;
        std::string asked, answer, end;
    } cases[] = {{"15 or younger", 4800, "4,800 this month, of at most 5,000", "Yes", "proceeds"},
                 {"15 or younger", 4800, "of at most 5,000", "No", "stops"},
                 {"15 or younger", 5000, "5,000 is the most", "OK", "stops"},
                 {"16 to 19", 19999, "of at most 20,000", "Yes", "proceeds"},
                 {"20 or older", 99999, "", "", "proceeds"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.age + c.asked);
        My::player()->setPurchaseAmount(c.spent);
        // Declared inside the loop, so a case in which neither callback runs leaves it empty and
        // fails, instead of passing with the result of the case before.
        std::string end;
        AgeVerificationDialogLayer::showDialog([&end] { end = "proceeds"; }, [&end] { end = "stops"; });
        app.stepSeconds(1);
        app.tapText(c.age);
        app.stepSeconds(1);
        if (!c.asked.empty()) {
            EXPECT_THAT(OnScreen::dialogText(), HasSubstr(c.asked));
            app.tapText(c.answer);
            app.stepSeconds(1);
            // "No" leads to one more message, and "stops" is expected once that is closed.
            if (c.answer == "No") app.tapText("OK");
            app.stepSeconds(1);
        }
        EXPECT_EQ(end, c.end);
        // The age has been given in all five cases, so it needn't be asked again even where the
        // purchase stopped.
        EXPECT_FALSE(PurchaseKeeper::needAgeVerification());
    }
}
