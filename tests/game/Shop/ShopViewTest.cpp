/*
 * Walks through the shop's screens and dialogs by tapping names and texts, and checks what is
 * shown and how the player's polygons change. The fixture signs in player 99, opens a store that
 * says yes and removes two offers. Tests put a screen up with show() or open(), then go on with
 * tap() and tapBanner(), which wait two seconds for what follows. The offers are shared state: a
 * change made through offerOf() before a screen builds its banners decides what it shows.
 */
#include "Classes/Keeper/Shop/ShopKeeper.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Gacha/GachaView.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Shop/BattlePurchaseView.h"
#include "Classes/View/Shop/FirstTimeCampaignDialogLayer.h"
#include "Classes/View/Shop/PayLoginDialogLayer.h"
#include "Classes/View/Shop/PayLoginListView.h"
#include "Classes/View/Shop/PurchaseView.h"
#include "Classes/View/Shop/ShopView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Shop/PurchaseModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "host/Store.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

using Quorvane::Localized;
using Quorvane::PurchaseModel;
using testing::HasSubstr;

namespace {

// Mira in the shop, before the built-in server and a sample store.
class ShopViewTest : public testing::Test {
protected:
    ShopViewTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        Quorvane::MyBase::application()->setPurchaseAllowed(true);
        app.signIn(99);
        openSampleStore(app.dataFolder(), "yes");
        // So many that all banners are on the screen.
        PurchaseModel::List& offers = PurchaseModel::getCampaignedProducts();
        // offers is a reference, so this erases from the game's own list, which the screens read.
        for (const char* name : {"DAY_1", "WELCOME"}) offers.eraseObject(offerOf(name));
    }
    static PurchaseModel* offerOf(const char* name) {
        return PurchaseModel::getCampaignedProduct(std::string("com.morrowick.tessarune.") + name);
    }
    // Puts the layer into a new MainScene, so whatever the scene before it showed is gone. The two
    // seconds let the screen come in.
    void show(engine::Layer* screen) {
        engine::Director::getInstance()->runWithScene(MainScene::scene(screen));
        app.stepSeconds(2);
    }
    void open() {
        show(ShopView::create(ShopKeeper::create()));
        // An offer may open over the shop by itself; it is closed so that the next tap reaches the
        // shop.
        if (!OnScreen::dialogText().empty()) tap("Not now");
    }
    void tap(const char* text) {
        app.tapText(text);
        app.stepSeconds(2);
    }
    // All four amounts are cleared, since any one left over could still pay for energy or a draw.
    static void loseAllPolygons() {
        PlayerModel* player = My::player();
        player->setPolygonPurchased(0);
        player->setPolygonAddition(0);
        player->setPolygonHandout(0);
        player->setPolygonReward(0);
    }
    // Sold out means that the purchase count has reached the product's limit; with false the count
    // goes back to 0. A failed ASSERT leaves this method alone, and the test goes on.
    static void setSoldOut(const char* name, bool isSoldOut = true) {
        PurchaseModel* product = offerOf(name);
        ASSERT_TRUE(product) << name;
        product->setPurchaseCount(isSoldOut ? product->getLimitValue() : 0);
    }
    // The index follows the order in which the banners are found, beginning with 0, so tests also
    // use it to check how they are sorted.
    void tapBanner(const char* name, std::size_t index = 0) {
        const auto banners = OnScreen::nodesNamed(name);
        ASSERT_LT(index, banners.size()) << name;
        app.tap(banners[index]);
        app.stepSeconds(2);
    }

    WorldBox app;
};

}  // namespace

// Home offers a pack that has run out. The story that would follow there waits for his return, unless the
// store turns him away.
TEST_F(ShopViewTest, WhoRenewsAPackIsLeftAlone) {
    app.finishFirstMission();
    const std::string offer = Localized::textOf("MyPageView", "REMIND_PAY_LOGIN");
    // The story counts as told once a time has been stored under this key; "not told" is the
    // default that comes back when there is none.
    const auto isStoryTold = [] {
        return TemporaryStoreModel::getStringForKey("STORY_NEXT_SHOW_TIME_2_1", "not told") != "not told";
    };
    const auto accept = [&] {
        // Makes the home screen offer the pack, and is set on each call so that the offer comes a
        // second time.
        TemporaryStoreModel::setBoolForKey("REMIND_MONTHLY_PACK", true);
        show(MyPageView::create(MyPageKeeper::create()));
        ASSERT_TRUE(app.waitUntil([&] { return OnScreen::dialogText().find(offer) != std::string::npos; }))
            << OnScreen::dialogText();
        app.tapText(Localized::textOf("MyPageView", "PURCHASE"));
    };
    accept();
    EXPECT_TRUE(app.reaches("PayLoginListView"));
    // Gives a story that wrongly starts after the way to the packs enough time to be noted.
    app.stepSeconds(2);
    EXPECT_FALSE(isStoryTold());

    // Refuses the next product list, so accepting the offer ends in a message instead of the
    // store. The story must wait behind that message and begin after OK.
    app.server.refuseOnce("shop/purchase/list_products", 1234);
    accept();
    app.stepSeconds(2);
    EXPECT_FALSE(isStoryTold());
    tap("OK");
    EXPECT_TRUE(app.waitUntil(isStoryTold)) << OnScreen::dialogText();
}

TEST_F(ShopViewTest, WhatIsSoldOutComesLastAndOpensAllTheSame) {
    for (const char* name : {"STARTER", "SEEDS_1", "PETALS_1"}) setSoldOut(name);
    open();
    EXPECT_EQ(OnScreen::nodesNamed("soldout_badge").size(), 2u) << "a pack's and a group's";
    // Index 0 is an offer still on sale, although three others are sold out; index 2 below lies
    // behind those on sale and opens its dialog too.
    tapBanner("btn_quest_banner", 0);
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("Five polygons now")) << "for each day";
    tap("Not now");
    tapBanner("btn_quest_banner", 2);
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("lantern bearer"));
    tap("Not now");

    // The group carries a badge when all it holds is sold out. With PETALS_1 on sale again its
    // badge goes, though SEEDS_1 is still sold out, and the badge of STARTER remains.
    setSoldOut("PETALS_1", false);
    open();
    EXPECT_EQ(OnScreen::nodesNamed("soldout_badge").size(), 1u);
    tapBanner("btn_shop_banner");
    EXPECT_EQ(OnScreen::nodesNamed("btn_quest_banner").size(), 2u);
    // Inside the group too the banner on sale comes first, here the one for $1.99.
    tapBanner("btn_quest_banner");
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("$1.99"));
}

TEST_F(ShopViewTest, TheFirstOffersTimeIsCountedInDaysAlone) {
    // 77 hours are 3 days and 5 hours and are shown as 3. With 20 hours there isn't a full day to
    // show, and 45 days are too far off, so both go without a count.
    for (const auto& [hours, isCounted] : {std::pair(20, false), {77, true}, {45 * 24, false}}) {
        SCOPED_TRACE(hours);
        offerOf("FIRST_6")->setEnd(Quorvane::DateTime::now(true).addHours(hours));
        // An empty screen for each round, so the dialog of the round before can't add to the nodes
        // counted.
        show(engine::Layer::create());
        ASSERT_TRUE(FirstTimeCampaignDialogLayer::showDialog());
        app.stepSeconds(1);
        EXPECT_EQ(OnScreen::nodesShowing("3").size(), isCounted ? 1u : 0u);
        EXPECT_EQ(OnScreen::nodesNamed("labelDays").size(), isCounted ? 1u : 0u);
        app.shoot("first_offer_" + std::to_string(hours));
    }
    // One hour past its end the offer no longer opens a dialog, and the call returns nothing to
    // show.
    offerOf("FIRST_6")->setEnd(Quorvane::DateTime::now(true).addHours(-1));
    EXPECT_FALSE(FirstTimeCampaignDialogLayer::showDialog()) << "it is over";
}

TEST_F(ShopViewTest, AnOfferAfterNoneCanBeTapped) {
    open();
    // Goes to another screen and pops back, so the shop already open has to rebuild its banners
    // from the lists as they then are.
    const auto comeBack = [this] {
        tapBanner("btn_polygon");
        DefaultTransition::popToPrevious(true);
        app.stepSeconds(2);
    };
    // A copy and not a reference, or the clear() below would empty it as well and nothing could be
    // put back.
    const PurchaseModel::List offers = PurchaseModel::getCampaignedProducts();
    PurchaseModel::getCampaignedProducts().clear();
    PurchaseModel::getPayLoginProducts().clear();
    comeBack();
    EXPECT_TRUE(OnScreen::nodesNamed("btn_quest_banner").empty());
    EXPECT_FALSE(OnScreen::nodesShowing(Quorvane::Localized::textOf("ShopView", "NO_PACK_EXISTS")).empty());
    PurchaseModel::getCampaignedProducts() = offers;
    comeBack();
    // Being visible isn't enough: a banner built after the shop was empty must also take the tap
    // and open its offer.
    tapBanner("btn_quest_banner");
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("lantern bearer"));
}

TEST_F(ShopViewTest, AnOldPurchaseThatIsRefusedKeepsNobodyFromANewOne) {
    engine::Files::writeBytes(app.dataFolder() + "payments.txt",
                              "com.morrowick.tessarune.POLY_1 order token\n", true);
    // The fixture has opened the store already. It has to open again to learn of the payment just
    // written to its file.
    openSampleStore(app.dataFolder(), "yes");
    // Refuses one request, which goes to the old payment when the screen opens; the new purchase
    // below is then accepted.
    app.server.refuseOnce("shop/purchase/supply_polygon_goog", 1234);
    show(PurchaseView::create(PurchaseKeeper::create(false)));
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("on its way"));
    tap("OK");
    // Read after the old payment has been refused, so the difference is what came since.
    const int before = My::player()->getPolygon();
    tap("6 Polygons");
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("yours now"));
    EXPECT_EQ(My::player()->getPolygon(), before + 7);
}

TEST_F(ShopViewTest, APackIsBoughtOnce) {
    const int before = My::player()->getPolygon();
    open();
    tapBanner("btn_quest_banner");
    tap("Take it home");
    tap("OK");
    EXPECT_EQ(My::player()->getPolygon(), before + 10);
    EXPECT_EQ(OnScreen::dialogText(), "");
    // Once bought, the pack moves behind the others, so it is looked for at the end and not at
    // index 0.
    const std::size_t last = OnScreen::nodesNamed("btn_quest_banner").size() - 1;
    tapBanner("btn_quest_banner", last);
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("All bought"));
    // The dialog keeps its button, but the tap buys nothing: the sum stays at before + 10 and
    // doesn't become before + 20.
    tap("Take it home");
    EXPECT_EQ(My::player()->getPolygon(), before + 10);
}

// Who closes the store goes on with his battle; who is led away doesn't.
TEST_F(ShopViewTest, OverABattleTheStoreCallsBackOnlyWhenClosed) {
    for (bool isClosed : {true, false}) {
        // A new scene for each round, so the store that was led away from can't be found by the
        // next.
        engine::Scene* battle = engine::Scene::create();
        engine::Director::getInstance()->runWithScene(battle);
        int calls = 0;
        auto* store =
            BattlePurchaseView::create(PurchaseKeeper::create(false), engine::Color4B(0, 0, 0, 128));
        store->setOnExitCallback([&calls] { ++calls; });
        battle->addChild(store);
        app.stepSeconds(2);
        const int before = My::player()->getPolygon();
        tap("1 Polygon");
        // The time the purchase takes isn't fixed, so the test waits for OK to appear and then
        // gives the dialog a second before it taps.
        ASSERT_TRUE(app.waitUntil([] { return !OnScreen::nodesShowing("OK").empty(); }));
        app.stepSeconds(1);
        tap("OK");
        EXPECT_EQ(My::player()->getPolygon(), before + 1);
        // The side button closes the store, which calls back once. Replacing the scene removes the
        // store without closing it, and then the battle must not be called.
        if (isClosed)
            app.tap("btn_SideBtn_Left");
        else
            engine::Director::getInstance()->replaceScene(engine::Scene::create());
        app.stepSeconds(1);
        EXPECT_EQ(calls, isClosed ? 1 : 0);
        EXPECT_EQ(OnScreen::nodesShowing("1 Polygon").size(), 0u);
    }
}

TEST_F(ShopViewTest, EnergyComesFromWhatThePlayerHas) {
    open();
    // Starts from nothing, so that any energy found later has come from the purchase.
    My::player()->setEnergy(0);
    app.tap("btn_energyPlus");
    app.stepSeconds(1);
    EXPECT_FALSE(OnScreen::nodesShowing("Tap what you want to drink.").empty());
    tap("Cancel");
    // Without items there is nothing to drink, so the same button now offers to take a polygon
    // instead.
    My::items().clear();
    app.tap("btn_energyPlus");
    app.stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("This costs 1 polygon"));
    const int before = My::player()->getPolygon();
    tap("Yes, please");
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("Your energy is back"));
    EXPECT_EQ(My::player()->getPolygon(), before - 1);
    EXPECT_GT(My::player()->getEnergy(), 0);
    tap("OK");
    // With neither items nor polygons left, the button can merely say so.
    loseAllPolygons();
    app.tap("btn_energyPlus");
    app.stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("no polygon"));
}

// The smaller pack comes first; what has been bought leads back to the draw.
TEST_F(ShopViewTest, PolygonsForADrawAreBoughtOnTheWay) {
    constexpr int kForPolygons = 2;
    PlayerModel* player = My::player();
    // Makes the draw unaffordable, which is what turns the tap on it into an offer of polygons.
    loseAllPolygons();
    engine::Director::getInstance()->runWithScene(
        MainScene::scene(GachaView::create(My::gachaOf(kForPolygons), nullptr)));
    app.stepSeconds(2);
    app.tap("btn_Gacha_Draw");
    // Waits for the second button, as the dialog is to offer two packs before one is chosen.
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::nodesNamed("btn_item2").empty(); }));
    app.stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("Today's 3 Polygons"));
    app.tap("btn_item1");
    app.stepSeconds(2);
    tap("OK");
    // The player began with nothing, so anything above 0 has come with the pack.
    EXPECT_GT(player->getPolygon(), 0);
    EXPECT_TRUE(app.reaches("GachaView"));
    EXPECT_EQ(OnScreen::dialogText(), "");
}

TEST_F(ShopViewTest, PacksForEachDayGoByPriceAndRunOneAtATime) {
    show(PayLoginListView::create());
    EXPECT_EQ(OnScreen::nodesNamed("banner").size(), 2u);
    // Of the two banners the cheaper pack comes first.
    tapBanner("banner");
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("$1.99"));
    // The same pack is taken twice: the first time it is bought, the second time the answer is
    // that it is still running.
    for (const char* expected : {"yours now", "still"}) {
        tap("Take it home");
        EXPECT_THAT(OnScreen::dialogText(), HasSubstr(expected));
        tap("OK");
        // When OK has closed everything, the pack is opened again for the next round; a dialog
        // still standing is used as it is.
        if (OnScreen::dialogText().empty()) tapBanner("banner");
    }
}

// On its last day a pack has nothing for tomorrow but the next pack.
TEST_F(ShopViewTest, APackShowsWhatItGives) {
    open();
    // tomorrow is the picture handed in, shown the one expected. The first is used as given; for
    // the second the dialog puts in a picture of its own.
    const struct {
        const char *tomorrow, *shown;
    } days[] = {{"gift_bit.png", "gift_bit.png"}, {"", "flat_rate_purchase_tomorrow.png"}};
    for (const auto& day : days) {
        std::vector<int> answers;
        auto* dialog = PayLoginDialogLayer::showDialog(
            nullptr, [&](auto*, int button) { answers.push_back(button); }, "flat_rate_banner_monthly_1.png",
            "gift_polygon.png", day.tomorrow);
        ASSERT_TRUE(dialog);
        app.stepSeconds(1);
        const std::pair<const char*, const char*> pictures[] = {{"banner", "flat_rate_banner_monthly_1.png"},
                                                                {"todayLogin", "flat_rate_today.png"},
                                                                {"tomorrowLogin", "flat_rate_tomorrow.png"},
                                                                {"todayBonus", "gift_polygon.png"},
                                                                {"tomorrowBonus", day.shown}};
        for (const auto& [name, file] : pictures) {
            const auto* sprite = dynamic_cast<engine::Sprite*>(AppBox::find(dialog, name));
            // A sprite can exist without a texture, so both are checked before the path is read.
            ASSERT_TRUE(sprite && sprite->getTexture()) << name;
            EXPECT_THAT(sprite->getTexture()->getPath(), HasSubstr(file));
        }
        tap("OK");
        // One tap on OK gives exactly one answer, 900; a dialog that reported twice would fail
        // here.
        EXPECT_THAT(answers, testing::ElementsAre(900));
    }
}
