#include "Classes/Analytics/AnalyticsAdapter.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Shop/PurchaseModel.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/kits/analytics/Analytics.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using engine::Analytics;
using Quorvane::AnalyticsAdapter;

TEST(AnalyticsAdapterTest, TracksPurchases) {
    AppBox app;
    AnalyticsAdapter::init();
    AnalyticsAdapter::initHost();
    My::player()->setId(1234);
    My::player()->setRank(12);
    AnalyticsAdapter::login();
    AnalyticsAdapter::trackPurchase(nullptr);

    Quorvane::PurchaseModel pack;
    pack.setId("pack.small");
    pack.setPriceInStore(0.5f);
    pack.setCurrency("EUR");
    for (int purchases : {0, 1}) {
        My::player()->setPurchaseCount(purchases);
        AnalyticsAdapter::trackPurchase(&pack);
        ASSERT_EQ(Analytics::events().size(), static_cast<std::size_t>(purchases) + 1);
        const Analytics::Event& event = Analytics::events().back();
        EXPECT_EQ(event.name, "payment");
        EXPECT_EQ(event.player, "1234");
        EXPECT_EQ(engine::lookup(event.properties, "env").asString(), "Prod");
        EXPECT_EQ(engine::lookup(event.properties, "product_id").asString(), "pack.small");
        EXPECT_EQ(engine::lookup(event.properties, "player_level").asInt(), 12);
        EXPECT_EQ(engine::lookup(event.properties, "price").asDouble(), 0.5);
        EXPECT_EQ(engine::lookup(event.properties, "is_first_pay").asBool(), purchases == 0);
    }
    My::player()->setPurchaseCount(0);
}
