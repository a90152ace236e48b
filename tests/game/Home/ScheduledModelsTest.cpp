// What the calendar or the player's past decides: pictures, stamps, presents, advertisements.
#include "Classes/models/Chat/ChatStampModel.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Home/AdvertisingsConditionsModel.h"
#include "Classes/models/LoginBonus/LoginBonusModel.h"
#include "Classes/models/Menu/JukeBoxModel.h"
#include "Classes/models/Resource/UIScheduleModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "tests/game/Quest/QuestRows.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// It is Wednesday, 2020-06-03 12:30.
class ScheduledModelsTest : public QuestRows {};

}  // namespace

TEST_F(ScheduledModelsTest, OfTwoSeasonsTheLaterRowWins) {
    run("DELETE FROM mst.ui_schedules");
    run("INSERT INTO mst.ui_schedules VALUES "
        "(1, 'main', 'touch_effect', 'spring', '', '2020-06-01 00:00:00', '2020-06-03 12:30:00'), "
        "(2, 'main', 'touch_effect', 'rain', '', '2020-06-02 00:00:00', '2020-06-09 00:00:00'), "
        "(3, 'main', 'touch_effect', 'summer', '', '2020-06-03 12:30:01', '2020-09-01 00:00:00')");
    auto current = [] {
        auto* entry = UIScheduleModel::getCurrentInfo(UIScheduleModel::Scene::Main, "touch_effect");
        return entry ? entry->filepath : "";
    };
    EXPECT_EQ(current(), "rain");
    run("DELETE FROM mst.ui_schedules WHERE id = 2");
    EXPECT_EQ(current(), "spring") << "in its last second";
    now("2020-06-03 12:30:01");
    EXPECT_EQ(current(), "summer");
    const auto all = UIScheduleModel::getList(UIScheduleModel::Scene::Main, "touch_effect");
    ASSERT_EQ(all.size(), 2u);
    EXPECT_EQ(all[0]->filepath, "summer");
    EXPECT_FALSE(UIScheduleModel::getCurrentInfo(UIScheduleModel::Scene::Gacha, "touch_effect"));
}

TEST_F(ScheduledModelsTest, StampsComeAndGoWithTheirTabs) {
    run("DELETE FROM mst.chat_stamps");
    run("INSERT INTO mst.chat_stamps VALUES (1, 1, 'a.png', 'foxes', 'lobby', 1, NULL, NULL), "
        "(2, 1, 'b.png', 'foxes', 'lobby', 2, '2020-06-01 00:00:00', '2020-06-04 00:00:00'), "
        "(3, 1, 'c.png', 'bears', 'lobby', 1, NULL, '2020-06-03 12:29:59'), "
        "(4, 0, 'd.png', 'foxes', 'lobby', 1, NULL, NULL), (5, 1, 'e.png', 'otters', 'battle', 1, NULL, "
        "NULL)");
    run("INSERT INTO mst.chat_stamps_i18n VALUES (1, 'en', 'yip', 0), (2, 'en', 'bark', 1)");
    EXPECT_THAT(ChatStampModel::getTabs(ChatStampModel::StampType::Lobby), ElementsAre("foxes"));
    std::vector<std::string> stamps;
    for (auto* stamp : ChatStampModel::getAvailableStamps("foxes", ChatStampModel::StampType::Lobby))
        stamps.push_back(stamp->getFilename() + " " + stamp->getVoice());
    EXPECT_THAT(stamps, ElementsAre("b.png ", "a.png yip"));
}

TEST_F(ScheduledModelsTest, ACampaignsPresentsComeByTheirDay) {
    run("DELETE FROM mst.daily_login_limited_bonuses");
    run("DELETE FROM mst.daily_login_limited_bonus_schedules");
    run("INSERT INTO mst.daily_login_limited_bonus_schedules VALUES "
        "(1, '2020-06-01 00:00:00', '2020-06-03 12:30:00'), (2, '2020-06-04 00:00:00', '2020-06-09 "
        "00:00:00')");
    run("INSERT INTO mst.daily_login_limited_bonuses VALUES (1, 2, 'bit', 9, 1, 0, 1, 1), "
        "(2, 2, 'unit', 1, 1, 1, 0, 1), (3, 1, 'unit', 9999, 4, 0, 0, 7), (4, 1, 'bit', 5, 1, 0, 0, 2)");
    std::vector<int> days;
    const auto bonuses = LoginBonusModel::getLimitedBonuses();
    for (const LoginBonusModel* bonus : bonuses) days.push_back(bonus->getDay());
    ASSERT_THAT(days, ElementsAre(1, 2, 2)) << "one has no period, another hasn't begun";
    EXPECT_EQ(bonuses[0]->getItem()->getType(), GiftType::Unit) << "though there is no such unit";
    EXPECT_FALSE(bonuses[0]->getItem()->getUnit());
    EXPECT_TRUE(bonuses[1]->isSmallGoal() && !bonuses[1]->isExtra());
    EXPECT_TRUE(bonuses[2]->isExtra()) << "the thanks come last";
}

TEST_F(ScheduledModelsTest, TunesAreHeardUntilTheirLastSecond) {
    run("UPDATE mst.jukebox_tunes SET end_date = '2020-06-03 12:30:00' WHERE jukebox_tune_id = 2");
    JukeBoxModel* tune = JukeBoxModel::createFromId(2);
    ASSERT_TRUE(tune);
    EXPECT_FALSE(tune->getIsFavorite());
    EXPECT_TRUE(tune->setIsFavorite(5)->save());
    EXPECT_TRUE(JukeBoxModel::createFromId(2)->getIsFavorite());
    EXPECT_EQ(JukeBoxModel::getPlaylist().size(), 3u);
    now("2020-06-03 12:30:01");
    EXPECT_FALSE(JukeBoxModel::createFromId(2));
    EXPECT_EQ(JukeBoxModel::getPlaylist().size(), 2u);
    EXPECT_TRUE(JukeBoxModel::isActivated());
    run("UPDATE mst.jukebox_tunes SET is_deleted = 1");
    EXPECT_FALSE(JukeBoxModel::isActivated());
}

TEST_F(ScheduledModelsTest, AdvertisementsAreForWhoMeetsOneConditionWhole) {
    const struct {
        const char* condition;  // version, purchase, rank, logins
        int purchases, rank, logins;
        bool isShown;
    } cases[] = {
        {"'0.0.0.1', 0, 2, 3", 0, 2, 3, true},  {"'0.0.0.1', 0, 2, 3", 1, 2, 3, false},
        {"'0.0.0.1', 1, 2, 3", 1, 2, 3, true},  {"'0.0.0.1', 2, 2, 3", 0, 1, 9, false},
        {"'0.0.0.1', 2, 2, 3", 4, 2, 2, false}, {"'0.0.0.1', 2, 2, 3", 4, 2, 3, true},
        {"'0.0.1', 2, 0, 0", 0, 9, 9, false},   {"'999.0.0.0', 2, 0, 0", 0, 9, 9, false},
    };
    auto* application = Quorvane::MyBase::application();
    for (const auto& row : cases) {
        run("DELETE FROM mst.advertisings_conditions");
        run(std::string("INSERT INTO mst.advertisings_conditions VALUES ('ALL', ") + row.condition + ")");
        My::player()->setPurchaseCount(row.purchases);
        My::player()->setRank(row.rank);
        My::player()->setLoginCount(row.logins);
        EXPECT_EQ(AdvertisingsConditionsModel::create()->shouldShowAdvertise(), row.isShown)
            << row.condition << " for " << row.purchases << ", " << row.rank << ", " << row.logins;
        application->setForceHideAdvertice(true);
        EXPECT_FALSE(AdvertisingsConditionsModel::create()->shouldShowAdvertise());
        application->setForceHideAdvertice(false);
    }
}
