#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/ItemStore/ItemStoreView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Button/CheckBox.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/ItemStore/StoreSettings.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "tests/game/Quest/QuestRows.h"
#include "tests/support/SentRequests.h"

using Currency = ItemStoreProductModel::Currency;

namespace {

class ItemStoreViewTest : public QuestRows {
protected:
    ItemStoreViewTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        store = ItemStoreModel::create();
        store->setId(4);
        My::stores().pushBack(store);
    }
    void SetUp() override {
        QuestRows::SetUp();
        My::player()->setLastLoginDate(Quorvane::DateTime::now(true));
    }
    void TearDown() override {
        engine::Director::getInstance()->replaceScene(engine::Scene::create());
        app->step(2);
        TemporaryStoreModel::deleteFromDB();
        My::forget();
        QuestRows::TearDown();
    }

    // Each is named by its price.
    ItemStoreProductModel* sell(const char* kind, int value, Currency currency, int price, int priority = 0) {
        ItemStoreProductModel* product = ItemStoreProductModel::create();
        product->setStoreProductId(price);
        product->setName(std::to_string(price));
        product->setProductType(ItemStoreProductModel::toProductType(kind));
        product->getItems().pushBack(GiftItemModel::create(kind, value, 1));
        product->setCurrency(currency);
        product->setCurrencyValue(price);
        product->setPriority(priority);
        store->getProducts().pushBack(product);
        return product;
    }
    static void limit(ItemStoreProductModel* product, int left) {
        product->setLimitType(ItemStoreProductModel::LimitType::Once);
        product->setAvailableTimes(left);
    }

    void open() {
        engine::Director::getInstance()->replaceScene(MainScene::scene(ItemStoreView::create(store)));
        app->stepSeconds(2);
    }
    void tap(const char* name) {
        app->tap(name);
        app->stepSeconds(1);
    }
    void tapText(const std::string& text) {
        app->tapText(text);
        app->stepSeconds(1);
    }
    static bool says(const std::string& text) { return !OnScreen::nodesShowing(text).empty(); }
    static std::string text(const char* key) { return Quorvane::Localized::textOf("ItemStoreView", key); }

    template <class T>
    static void collect(Node* node, std::vector<T*>& found) {
        for (Node* child : node->getChildren()) {
            if (auto* one = dynamic_cast<T*>(child)) found.push_back(one);
            collect(child, found);
        }
    }

    // The prices of the products that the settings let through.
    std::vector<int> listed(const StoreFilterInfo& filter, const StoreSortInfo& sort = {}) {
        std::vector<int> prices;
        for (const auto* product : listStoreProducts(store->getProducts(), filter, sort))
            prices.push_back(product->getCurrencyValue());
        return prices;
    }

    SentRequests server;
    RefPtr<ItemStoreModel> store;
};

using Prices = std::vector<int>;

}  // namespace

TEST_F(ItemStoreViewTest, EachCurrencyHasItsOwnPlaceAmongThePrices) {
    sell("link", 1, Currency::Ghosts, 300, 1);
    sell("link", 1, Currency::Bits, 50, 9);
    limit(sell("link", 1, Currency::Bits, 10, 2), 0);  // sold out
    sell("link", 1, Currency::TotalWarChips, 200, 7);
    sell("link", 1, Currency::Ghosts, 100, 5);
    EXPECT_EQ(listed({}, {StoreSortOrder::Priority, true}), (Prices{50, 200, 100, 300, 10}));
    EXPECT_EQ(listed({}, {StoreSortOrder::Priority, false}), (Prices{300, 100, 200, 50, 10}));
    EXPECT_EQ(listed({}, {StoreSortOrder::Price, true}), (Prices{50, 100, 200, 300, 10}));
    EXPECT_EQ(listed({}, {StoreSortOrder::Price, false}), (Prices{50, 300, 200, 100, 10}));
}

TEST_F(ItemStoreViewTest, WhatIsAskedForPasses) {
    const int kFox = 1, kSeed = 11, kTicket = 3;
    sell("unit", kFox, Currency::Ghosts, 1);
    sell("unit", kSeed, Currency::Ghosts, 2);
    sell("item", kTicket, Currency::Ghosts, 3);
    sell("handout_set", 0, Currency::Ghosts, 4);
    My::player()->setGhosts(2);
    using Type = StoreFilterType;
    EXPECT_EQ(findStoreTypes(store->getProducts()),
              (std::vector{Type::Unit, Type::EnhanceMaterial, Type::Item}));

    const std::map<UnitColor, bool> blue = {{UnitColor::Blue, true}}, nothing = {{UnitColor::Blue, false}};
    const struct {
        StoreFilterInfo filter;
        Prices expected;
    } cases[] = {
        {{{Type::Unit, Type::Item}, nothing, "", false}, {1, 3}},
        {{{Type::Polygon}, nothing, "", false}, {1, 2, 3, 4}},  // not to be had here: not asked for
        {{{}, blue, "", false}, {3, 4}},                        // what has no colour stays
        {{{}, nothing, "Fox", false}, {1}},
        {{{}, nothing, "fox", false}, {}},
        {{{}, nothing, "", true}, {1, 2}},
    };
    for (const auto& one : cases) EXPECT_EQ(listed(one.filter), one.expected) << "case " << &one - cases;
}

TEST_F(ItemStoreViewTest, ATitleThatThePlayerHas) {
    sell("title", 1, Currency::Ghosts, 10);
    CustomTitleModel::deleteFromDB();
    My::player()->setGhosts(10);
    const auto held = [] {
        return dynamic_cast<engine::Label*>(OnScreen::nodesNamed("txt_Count").at(0))->getString();
    };
    open();
    EXPECT_EQ(held(), text("NO_CURRENT"));
    tap("btnExchange");
    tapText("Yes");
    ASSERT_EQ(server.last().path, "stores/trade");
    server.last().answer(R"({"code": 0, "value": {"product_id": 10, "trade_count": 1, "ghosts": 0,
                                                  "result": {"titles": [1]}}})");
    app->stepSeconds(1);
    EXPECT_EQ(held(), "1");
}

TEST_F(ItemStoreViewTest, AsMuchAsThePlayerCanPay) {
    sell("item", 1, Currency::TotalWarChips, 1000);
    My::player()->setTotalWarDataChips(2500);
    open();
    tap("btnExchange");
    tap("btn_max");
    EXPECT_TRUE(says("2000"));
    tapText("Yes");
    ASSERT_EQ(server.last().path, "stores/trade");
    EXPECT_EQ(server.last().parameters["trade_count"].asInt(), 2);
    server.last().answer(
        R"({"code": 0, "value": {"product_id": 1000, "trade_count": 2, "total_war_chips": 500,
            "result": {"total_war_chips": 3}}})");
    app->stepSeconds(1);
    EXPECT_TRUE(says("1000 x 2"));
    tapText("OK");
    EXPECT_EQ(OnScreen::nodesNamed("btn_DisabledExChange").size(), 1u);
    tap("btnExchange");
    EXPECT_TRUE(says("it costs 1,000, and you have 500"));
    EXPECT_EQ(server.count(), 1u);
}

// Only the first time.
TEST_F(ItemStoreViewTest, WhoIsNewToThePlayerComesInPerson) {
    sell("unit", 13, Currency::Ghosts, 5);
    My::player()->setGhosts(10);
    My::player()->setFolderSize(50);
    open();
    const auto trade = [this](const char* seq) {
        tap("btnExchange");
        tapText("Yes");
        server.last().answer(
            R"({"code": 0, "value": {"product_id": 5, "trade_count": 1, "ghosts": 5, "result": {"units": [
            {"character_id": 13, "level": 1, "folder_unit_no": )" +
            std::string(seq) + "}]}}}");
    };
    const auto reaches = [this](const char* screen) {
        return app->waitUntil(
            [screen] { return OnScreen::topScreen() == screen && !OnScreen::isChanging(); });
    };
    trade("90");
    ASSERT_TRUE(reaches("ItemStoreUnitView"));
    EXPECT_TRUE(app->waitUntil([this] {
        app->tap(Vec2(320, 300));
        return OnScreen::topScreen() == "UnitDetailView";
    }));
    ASSERT_TRUE(reaches("UnitDetailView"));
    DefaultTransition::popToPrevious(true);
    ASSERT_TRUE(reaches("ItemStoreView"));
    trade("91");
    EXPECT_TRUE(app->waitUntil([] { return says("5 x 1"); }));
}

TEST_F(ItemStoreViewTest, BackFromAProductTheListIsWhereItWas) {
    for (int price = 1; price <= 12; ++price) sell("unit", 1, Currency::Ghosts, price);
    open();
    engine::TableView* list = nullptr;
    for (Node* node = OnScreen::nodesNamed("btnDetail").front(); node && !list; node = node->getParent())
        list = dynamic_cast<engine::TableView*>(node);
    ASSERT_TRUE(list);
    list->setContentOffset(Vec2(0, -300));
    app->step(2);
    app->tap(OnScreen::nodesNamed("btnDetail")[2]);
    app->stepSeconds(2);
    ASSERT_NE(OnScreen::topScreen(), "ItemStoreView");
    DefaultTransition::popToPrevious(true);
    ASSERT_TRUE(app->waitUntil([] { return OnScreen::topScreen() == "ItemStoreView"; }));
    EXPECT_EQ(list->getContentOffset().y, -300);
}

TEST_F(ItemStoreViewTest, WhatIsSoldOutIsNotAskedFor) {
    limit(sell("link", 1, Currency::Ghosts, 5), 0);  // the player couldn't pay it, either
    open();
    tap("btnExchange");
    EXPECT_TRUE(says(text("EXCHANGE_OVERLIMIT")));
    EXPECT_EQ(server.count(), 0u);
}

TEST_F(ItemStoreViewTest, AFingerThatStaysOnPartOfASetAsksWhatItIs) {
    ItemStoreProductModel* set = sell("handout_set", 0, Currency::Ghosts, 7);
    set->getItems().clear();
    for (const char* kind : {"bit", "unit"}) set->getItems().pushBack(GiftItemModel::create(kind, 1, 1));
    open();
    tap("btnDetail");
    std::vector<Thumbnail*> shown;
    collect(app->scene(), shown);
    shown.erase(std::remove_if(shown.begin(), shown.end(), [](auto* one) { return !one->getViewModel(); }),
                shown.end());
    ASSERT_EQ(shown.size(), 1u);
    constexpr int kHold = 40;
    const Vec2 middle = shown.front()->convertToWorldSpace(Vec2(shown.front()->getContentSize()) * 0.5f);
    app->tap(middle);
    app->stepSeconds(1);
    EXPECT_EQ(OnScreen::topScreen(), "ItemStoreView");
    app->drag(middle, middle, kHold);
    EXPECT_TRUE(app->waitUntil([] { return OnScreen::topScreen() == "UnitDetailViewwithoutAutoEnhance"; }));
}

TEST_F(ItemStoreViewTest, OnlyOkKeepsAFilter) {
    const int kRed = 1, kBlue = 3;
    sell("unit", kRed, Currency::Ghosts, 1);
    sell("unit", kBlue, Currency::Ghosts, 2);
    sell("item", 1, Currency::Ghosts, 3);
    open();
    const auto chooseRed = [this] {
        tap("sort");
        std::vector<CheckBox*> boxes;  // all, red, blue, green, yellow
        collect(app->scene(), boxes);
        ASSERT_EQ(boxes.size(), 5u);
        app->tap(boxes[1]);
    };
    chooseRed();
    tap("dialogClose");
    EXPECT_FALSE(TemporaryStoreModel::create("STORE_FILTER_INFO"));
    chooseRed();
    tap("ok");
    EXPECT_EQ(StoreFilterInfo::load("STORE_FILTER_INFO").selectedColors(), (std::vector{UnitColor::Red}));
    EXPECT_EQ(OnScreen::nodesNamed("btnExchange").size(), 2u);
    open();  // the next time, too
    EXPECT_EQ(OnScreen::nodesNamed("btnExchange").size(), 2u);
}
