#include "Classes/Keeper/ItemStore/ItemStoreKeeper.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

namespace {

struct Screen : ItemStoreKeeper::Delegate {
    void successInquire() override { ++answers; }
    void successTrade() override { ++answers; }
    void failTrade(int code) override { lastCode = code; }
    int answers = 0, lastCode = 0;
};

ItemStoreProductModel* productOf(int store, int id) {
    for (auto* product : My::stores()[static_cast<std::size_t>(store - 1)]->getProducts()) {
        if (product->getStoreProductId() == id) return product;
    }
    return nullptr;
}

}  // namespace

TEST(ItemStoreKeeperTest, WhatIsPaidIsGoneAndLimitsHold) {
    WorldBox app;
    app.signIn();
    const int number = My::player()->getId();
    app.server.change([&](world::World& world) { world.players[number].items["paper_lantern"] = 31; });
    app.signIn(number);
    struct Keeping : Ref, Screen {};
    RefPtr<Keeping> screen = RefPtr<Keeping>::adopt(new Keeping);
    RefPtr<ItemStoreKeeper> keeper = ItemStoreKeeper::create();
    keeper->setDelegate(screen);
    keeper->inquire();
    ASSERT_TRUE(app.waitUntil([&] { return screen->answers == 1; }));
    ASSERT_EQ(My::stores().size(), 6u);
    EXPECT_TRUE(My::stores()[0]->canExchangeAtLogin());
    EXPECT_FALSE(My::stores()[1]->canExchangeAtLogin());

    ItemStoreProductModel* fox = productOf(1, 1);
    EXPECT_EQ(fox->getItems()[0]->getUnit()->getId(), 13);
    keeper->trade(fox->addExchangeQuantity(1));
    ASSERT_TRUE(app.waitUntil([&] { return screen->answers == 2; }));
    ASSERT_EQ(keeper->acquiredUnits.size(), 1u);
    EXPECT_EQ(My::folder().back()->getId(), 13);
    EXPECT_EQ(fox->getAvailableTimes(), 0);
    EXPECT_EQ(My::itemOf("paper_lantern")->getCount(), 1);
    keeper->trade(fox);
    ASSERT_TRUE(app.waitUntil([&] { return screen->lastCode != 0; }));
    EXPECT_EQ(My::itemOf("paper_lantern")->getCount(), 1);
    My::stores().clear();
}

// The reward forms that a server may send.
TEST(ItemStoreKeeperTest, ASetIsSortedAndAnUnknownRewardIsEmpty) {
    WorldBox app;
    const auto handout = [](const char* type, int value, int priority) {
        return Value(ValueMap{{"type", type}, {"value", value}, {"priority", priority}});
    };
    const ValueMap entry = {
        {"production", ValueMap{{"type", "handout_set"}}},
        {"handouts", ValueVector{handout("bit", 5, 1), handout("link", 7, 5), handout("riches", 9, 3)}},
        {"currency", "items"},
        {"limitinfo", ValueMap{{"limit_type", "sometimes"}}}};
    ItemStoreProductModel* product = ItemStoreKeeper::toProductModel(Quorvane::Fields(Value(entry)));
    ASSERT_EQ(product->getItems().size(), 3u);
    EXPECT_EQ(product->getItems()[0]->getType(), GiftType::Link);
    EXPECT_EQ(product->getItems()[1]->getType(), GiftType::None);
    EXPECT_EQ(product->getProductType(), ItemStoreProductModel::ProductType::Other);
    EXPECT_EQ(product->getCurrency(), ItemStoreProductModel::Currency::Items);
    EXPECT_EQ(product->getLimitType(), ItemStoreProductModel::LimitType::None);
    EXPECT_FALSE(ItemStoreKeeper::toProductModel(Quorvane::Fields(Value(3))));
}
