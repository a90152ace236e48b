/*
 * Checks the texts that Formatter builds for display: grouped codes, the time left, and the titles
 * of rewards and of the models that carry them. The expected words are English, so the localized
 * texts are reset before each test. The models are put together by hand, because a title depends
 * on what is linked to a reward as well as on its type and quantity. Models that carry rewards
 * fall back on the titles of those rewards when they have none of their own.
 */
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Gift/GiftModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/ItemStore/ItemStoreProductModel.h"
#include "Classes/models/LoginBonus/LoginBonusModel.h"
#include "Classes/models/Mission/MissionModel.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "Classes/models/Text/Formatter.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Clock.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using Quorvane::DateTime;

namespace {

class FormatterTest : public testing::Test {
protected:
    // Members are constructed before this body runs, so app is already there when the texts are
    // reset.
    FormatterTest() { Quorvane::Localized::resetForTest(); }

    static GiftItemModel* reward(GiftType type, int quantity) {
        return GiftItemModel::create()->setType(type)->setQuantity(quantity);
    }

    AppBox app;
};

}  // namespace

TEST_F(FormatterTest, GroupsCodes) {
    EXPECT_EQ(Formatter::formatFriendCode("123456789"), "123 456 789");
    // Groups of three are counted from the right, so seven digits start with a single one.
    EXPECT_EQ(Formatter::formatPlayerID("1234567"), "1 234 567");
    EXPECT_EQ(Formatter::formatInvitationCode("123"), "123");
    // Spaces are removed wherever they stand, not just between groups of three.
    EXPECT_EQ(Formatter::unformatFriendCode(" 12 34 56789"), "123456789");
}

TEST_F(FormatterTest, TellsTheTimeLeft) {
    // With the clock standing still, no second can pass between now() and toRemain, which would
    // turn "59 sec" into "58 sec".
    engine::setSystemTimeForTest(1000000000);
    DateTime now = DateTime::now(true);
    EXPECT_EQ(Formatter::toRemain(now.addDays(45), true), "Time left: 1 mo");
    // Only the largest unit is shown and the rest is cut off: 26 hours are 1 day. Cutting goes
    // towards zero, so -90 seconds are -1 minute, not -2.
    EXPECT_EQ(Formatter::toRemain(now.addHours(26), false), "1 d");
    EXPECT_EQ(Formatter::toRemain(now.addSeconds(59), false), "59 sec");
    EXPECT_EQ(Formatter::toRemain(now.addSeconds(-90), false), "-1 min");
    engine::setSystemTimeForTest(0);
}

TEST_F(FormatterTest, NamesEachKindOfReward) {
    GiftItemModel* unit = reward(GiftType::Unit, 1);
    // Without a linked unit the name is empty, but the quantity is still written.
    EXPECT_EQ(Formatter::getGiftTitleFrom(unit), " x1");
    unit->setUnit(UnitModel::create());
    unit->getUnit()->setName("Ondine");
    GiftItemModel* item = reward(GiftType::Item, 3);
    item->setItem(ItemModel::create());
    item->getItem()->setName("Key");
    GiftItemModel* weapon = reward(GiftType::Accessor, 1);
    weapon->setWeapon(WeaponModel::create());
    weapon->getWeapon()->setName("Bow");
    GiftItemModel* title = reward(GiftType::Title, 1);
    title->setTitle(CustomTitleModel::create());
    // The %d has to come out as it stands, so a title must not be used as a format. The space at
    // its end is dropped, and no quantity follows.
    title->getTitle()->setTitle("Hero %d ");  // the half before another one
    const struct {
        GiftItemModel* reward;
        const char* expected;
    } cases[] = {{reward(GiftType::Polygon, 500), "Polygons x500"},
                 {reward(GiftType::TotalWarChip, 2), "Total war chips x2"},
                 {reward(GiftType::RaidTicket, 2), "Raid tickets x2"},
                 {reward(GiftType::None, 2), ""},
                 {unit, "Ondine x1"},
                 {item, "Key x3"},
                 {weapon, "Bow x1"},
                 {title, "Title \"Hero %d\""}};
    for (const auto& row : cases) EXPECT_EQ(Formatter::getGiftTitleFrom(row.reward), row.expected);
}

TEST_F(FormatterTest, NamesWhatHoldsRewards) {
    GiftItemModel* bits = reward(GiftType::Bit, 10);

    GiftModel* gift = GiftModel::create();
    EXPECT_EQ(Formatter::getGiftTitleFrom(gift), "");
    gift->setItem(bits);
    EXPECT_EQ(Formatter::getGiftTitleFrom(gift), "Bits x10");
    gift->setTitle("Thank you");
    // A title of its own takes the place of the reward's.
    EXPECT_EQ(Formatter::getGiftTitleFrom(gift), "Thank you");

    ItemStoreProductModel* product = ItemStoreProductModel::create();
    EXPECT_EQ(Formatter::getGiftTitleFrom(product), "");
    product->getItems().pushBack(bits);
    EXPECT_EQ(Formatter::getGiftTitleFrom(product), "Bits x10");

    LoginBonusModel* bonus = LoginBonusModel::create();
    EXPECT_EQ(Formatter::getGiftTitleFrom(bonus, true), "");
    bonus->setItem(bits);
    // A login bonus gets "etc." even with one item set, whereas a mission below gets it only from
    // the second achievement on.
    EXPECT_EQ(Formatter::getGiftTitleFrom(bonus, true), "Bits x10 etc.");

    MissionModel* mission = MissionModel::create();
    EXPECT_EQ(Formatter::getGiftTitleFrom(mission, true), "");
    mission->getAchievements().pushBack(bits);
    EXPECT_EQ(Formatter::getGiftTitleFrom(mission, true), "Bits x10");
    mission->getAchievements().pushBack(reward(GiftType::Link, 5));
    EXPECT_EQ(Formatter::getGiftTitleFrom(mission, true), "Bits x10 etc.");
    // With false the rewards are listed in full, one to a line, instead of being cut to the first.
    EXPECT_EQ(Formatter::getGiftTitleFrom(mission, false), "Bits x10\nLink points x5");
    mission->setTitle("First steps");
    EXPECT_EQ(Formatter::getGiftTitleFrom(mission, false), "First steps");
}
