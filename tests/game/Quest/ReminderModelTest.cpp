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
