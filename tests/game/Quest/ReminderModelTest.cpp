#include "Classes/models/Quest/PushNotificationQuestScheduleModel.h"
#include "Classes/models/Ranking/RankingTitleModel.h"
#include "platform/engine/base/SettingsStore.h"
#include "tests/game/Quest/QuestRows.h"

namespace {

class ReminderModelTest : public QuestRows {
protected:
    static std::string opened(int questId) {
        auto* reminder = PushNotificationQuestScheduleModel::create();
        reminder->setQuestId(questId);
        return reminder->getStartDate().toString();
    }
};

}  // namespace

// It is Wednesday. Open on Sundays, and from Tuesday to Thursday.
TEST_F(ReminderModelTest, WeaponQuestsAndSplitWeeksKnowTheirOpening) {
    quest(1001, "weekly_accessor");
    schedule(1001, "2016-01-01 00:00:00", "2037-01-01 00:00:00");
    stage(1001, 1, "new");
    insert("mst.weekly_quests (quest_id, start_date, end_date, sun, mon, tue, wed, thu, fri, sat)",
           "1001, '2016-01-01 00:00:00', '2037-01-01 00:00:00', 1, 0, 1, 1, 1, 0, 0");
    EXPECT_EQ(opened(1001), "2020-06-02 00:00:00");
    quest(1002, "accessor");
    schedule(1002, "2020-06-05 00:00:00", "2020-06-30 00:00:00");
    stage(1002, 1, "new");
    EXPECT_EQ(opened(1002), "2020-06-05 00:00:00");
    EXPECT_EQ(PushNotificationQuestScheduleModel::getStartDateTimes(1001).size(), 4u);
}

// The quest opens on the 5th and on the 20th.
TEST_F(ReminderModelTest, AWishForOneOpeningEndsWithIt) {
    using Reminder = PushNotificationQuestScheduleModel;
    quest(1001, "event");
    insert("mst.quests_i18n (quest_id, language, name)", "1001, 'en', 'Harvest'");
    schedule(1001, "2020-06-05 00:00:00", "2020-06-10 00:00:00");
    schedule(1001, "2020-06-20 00:00:00", "2020-06-30 00:00:00");
    stage(1001, 1, "new");
    const auto wish = [](QuestPushStatus status) {
        now("2020-06-03 12:30:00");
        Reminder* reminder = Reminder::create(1001);
        reminder->setQuestPushStatus(status);
        reminder->setQuestSession(0);
        reminder->setUpdateDate(reminder->getRecentStartDate());
        EXPECT_TRUE(reminder->save());
        const auto byDate = Reminder::getAllQuestSchedulesByDate(1001);
        EXPECT_EQ(byDate.size(), 1u);
        EXPECT_EQ(byDate.begin()->first, date("2020-06-05 00:00:00"));
        EXPECT_EQ(byDate.begin()->second[0]->getQuestName(), "Harvest");
    };
    const auto on = [](const char* day) {
        now(day);
        const Reminder* reminder = Reminder::create(1001);
        return std::make_tuple(reminder->getQuestPushStatus(), reminder->getQuestSession(),
                               reminder->getUpdateDate().toString("%d"));
    };
    using Status = QuestPushStatus;
    wish(Status::Next);
    EXPECT_EQ(on("2020-06-04 23:59:59"), std::make_tuple(Status::Next, 0, "05"));
    EXPECT_EQ(on("2020-06-06 00:00:00"), std::make_tuple(Status::NotSet, 1, "05")) << "its day has come";
    EXPECT_EQ(on("2020-06-07 00:00:00"), std::make_tuple(Status::NotSet, 1, "05"));
    on("2020-06-11 00:00:00");
    EXPECT_TRUE(Reminder::getAllQuestSchedules().empty()) << "the next opening is another one";

    wish(Status::Repeat);
    EXPECT_EQ(on("2020-06-06 00:00:00"), std::make_tuple(Status::Repeat, 1, "20"));
    EXPECT_EQ(on("2020-06-21 00:00:00"), std::make_tuple(Status::Repeat, 1, "20"));
    EXPECT_TRUE(Reminder::deleteFromDB());
}

TEST_F(ReminderModelTest, TitlesFollowTheLanguage) {
    run("REPLACE INTO mst.ranking_titles_i18n (ranking_title_id, language, title) VALUES (1, 'ko', "
        "'챔피언')");
    EXPECT_EQ(RankingTitleModel::getTitleOf(1)->getTitle(), "Roof Runner");
    engine::SettingsStore::setString("CurrentLanguage", "ko");
    EXPECT_EQ(RankingTitleModel::getTitleOf(1)->getTitle(), "챔피언");
    engine::SettingsStore::setString("CurrentLanguage", "en");
    EXPECT_FALSE(RankingTitleModel::getTitleOf(99));
    EXPECT_EQ(RankingTitleModel::create(99)->getTitleId(), 0);
}
