/*
 * Checks two services through what they record about themselves. The first test reads back a
 * tracked event, the second the pages shown and the calls that come with a stepped frame.
 */
#include "platform/android/AndroidHost.h"
#include "platform/android/HostRecords.h"
#include "platform/kits/analytics/Analytics.h"
#include "platform/kits/support/SupportDesk.h"
#include "tests/platform/android/Bridge.h"
#include "tests/support/AppBox.h"

using engine::Analytics;
using engine::SupportDesk;

TEST(AnalyticsTest, SuperPropertiesGoWithEveryEvent) {
    Analytics::reset();
    Analytics::init("id", "https://example.com");
    Analytics::login("12");
    Analytics::setSuperProperties({{"env", "Prod"}, {"level", 1}});
    Analytics::track("payment", {{"level", 5}});
    ASSERT_EQ(Analytics::events().size(), 1u);
    EXPECT_EQ(Analytics::events()[0].player, "12");
    // Both lists name "level": the event's own 5 replaces the general 1, while "env" is added
    // unchanged.
    EXPECT_EQ(Analytics::events()[0].properties, (ValueMap{{"env", "Prod"}, {"level", 5}}));
}

TEST(SupportDeskTest, EachPageReportsItsEnd) {
    AppBox app;
    nativeCalls().clear();
    SupportDesk::showFAQs({{"enableContactUs", "always"}});
    SupportDesk::setAddress("http://127.0.0.1/help/");
    SupportDesk::showSingleFAQ("92");
    EXPECT_TRUE(nativeCalls().empty());
    app.step();
    // Neither end is told during the call that shows the page; one frame brings both.
    EXPECT_THAT(nativeCalls(), testing::ElementsAre("browser closed", "browser closed"));
    EXPECT_THAT(SupportDesk::shownPages(), testing::ElementsAre("FAQs", "92"));
    // The FAQs were shown before the address was set, so only the later page is in this list.
    EXPECT_THAT(engine::AndroidHost::getInstance().records().pages(),
                testing::ElementsAre("http://127.0.0.1/help/92.html"));
}
