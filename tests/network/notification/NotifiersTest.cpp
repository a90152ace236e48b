/*
 * Plans push notices against a clock set to 2024-03-05 12:30 and compares what the host has
 * recorded with the expected ids, texts and due times. A test fills the player, the stores or the
 * schedules, calls a notifier's subscribe() and reads the result through notices() as formatted
 * lines. Two tests don't need the host's records: they check how openings and start times are
 * chosen, and how much reward the guide missions still hold.
 */
#include "Classes/Notification/EnergyNotifier.h"
#include "Classes/Notification/GuerillaNotifier.h"
#include "Classes/Notification/GuideMissionNotifier.h"
#include "Classes/Notification/ItemStoreNotifier.h"
#include "Classes/Notification/Openings.h"
#include "Classes/Notification/QuestReservationNotifier.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/ItemStore/ItemStoreModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "platform/android/AndroidHost.h"
#include "platform/android/HostRecords.h"
#include "platform/engine/base/Clock.h"
#include "tests/support/AppBox.h"

using Quorvane::DateTime;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class NotifiersTest : public testing::Test {
protected:
    NotifiersTest() {
        setNow("2024-03-05 12:30:00");
        My::player()->setEnergyMax(50);
        My::player()->setEnergyTimerMax(300);
    }
    // The stores and the set clock are global and outlive the fixture, so the next test would
    // start with them if they weren't reset here.
    ~NotifiersTest() override {
        My::stores().clear();
        engine::setSystemTimeForTest(0);
    }
    void setNow(const char* date) {
        engine::setSystemTimeForTest(DateTime::fromString(date).toStandardTime() * 1000000);
    }
    // "id text date", by rising id.
    std::vector<std::string> notices() {
        std::vector<std::string> lines;
        for (const auto& notice : engine::AndroidHost::getInstance().records().notifications()) {
            // dueTime counts microseconds, hence the division, which undoes the factor in
            // setNow().
            lines.push_back(std::to_string(notice.id) + " " + notice.text + " " +
                            DateTime::min().addSeconds(notice.dueTime / 1000000).toString("%m-%d %H:%M"));
        }
        return lines;
    }

    AppBox app;
};

PushNotificationQuestScheduleModel* reminder(int id, const char* name) {
    auto* model = PushNotificationQuestScheduleModel::create();
    model->setQuestId(id);
    model->setQuestName(name);
    return model;
}

}  // namespace

TEST_F(NotifiersTest, TellsWhenTheEnergyIsFull) {
    // The player lacks 50 - energy points, and the running one has already used up its elapsed
    // seconds: 1 * 300 - 120 = 180 s after 12:30 is 12:33, and 10 * 300 = 3000 s gives 13:20. A
    // resource update due before that moment keeps a new notice from being set. The rows share the
    // records, so their order counts: the third finds the notice of the second, and the fourth
    // expects it to be gone.
    const struct {
        int energy, interval, elapsed, updateIn;  // seconds
        const char* notice;                       // "": none
    } cases[] = {{49, 300, 120, 9999, "12:33"},
                 {40, 300, 0, 9999, "13:20"},
                 {40, 300, 0, 1000, "13:20"},  // the former one stays
                 {50, 300, 0, 9999, ""},
                 {40, 300, 0, -1000, ""}};
    PlayerModel* player = My::player();
    for (const auto& row : cases) {
        player->setEnergy(row.energy);
        player->setEnergyTimerMax(row.interval);
        player->setEnergyTimerElapsed(row.elapsed);
        Quorvane::MyBase::application()->setResourceUpdateSchedule(
            DateTime::now(true).addSeconds(row.updateIn));
        EnergyNotifier::subscribe();
        auto found = notices();
        if (*row.notice) {
            ASSERT_EQ(found.size(), 1u);
            EXPECT_EQ(found[0],
                      std::string("100 Your energy is full. Ready for the next quest? 03-05 ") + row.notice);
        } else {
            EXPECT_THAT(found, IsEmpty());
        }
    }
}

TEST_F(NotifiersTest, TheSwitchIsRemembered) {
    My::player()->setEnergy(0);
    // With no update on the way, nothing comes before the 50 * 300 s that an empty player needs,
    // so the switch alone decides whether there is a notice.
    Quorvane::MyBase::application()->setResourceUpdateSchedule(DateTime::unlimited());
    EXPECT_TRUE(EnergyNotifier::isEnabled());
    EnergyNotifier::setEnabled(true);
    EXPECT_EQ(notices().size(), 1u);
    EnergyNotifier::setEnabled(false);
    EXPECT_THAT(notices(), IsEmpty());
    EnergyNotifier::subscribe();
    EXPECT_THAT(notices(), IsEmpty());
    // The store notifier has a switch of its own, which the energy switch leaves alone.
    EXPECT_TRUE(ItemStoreNotifier::isEnabled());
}

TEST_F(NotifiersTest, OfTwoOpeningsAMonthApartTheNearerCounts) {
    auto date = [](const char* text) { return DateTime::fromString(text); };
    // The id is built from day and time without the month: day 5 at 12:00 gives 5120000, day 2 at
    // 08:00 gives 2080000. The first three dates therefore share an id. April is kept, as May is
    // further off and March 5 at 12:00 is half an hour past. March 2 is past too, but no other
    // date has its id, so it stays.
    auto chosen = Openings::byId({date("2024-05-05 12:00:00"), date("2024-04-05 12:00:00"),
                                  date("2024-03-05 12:00:00"), date("2024-03-02 08:00:00")});
    ASSERT_EQ(chosen.size(), 2u);
    EXPECT_EQ(chosen.at(5120000), date("2024-04-05 12:00:00"));
    EXPECT_EQ(chosen.at(2080000), date("2024-03-02 08:00:00"));

    // The current window and the next one.
    class Area : public GuerillaAreaModel {
        // Declaring one getStart() hides the other from name lookup, so both are declared here and
        // this one just forwards.
        DateTime getStart() const override { return GuerillaAreaModel::getStart(); }
        DateTime getStart(DateTime time) override { return time.addHours(24); }
    };
    auto area = RefPtr<Area>::adopt(new Area);
    area->setStart(date("2024-03-05 12:00:00"));
    area->setEnd(date("2024-03-05 13:00:00"));
    // The second time shows what the area is asked with: 03-06 13:01 less the 24 hours is 03-05
    // 13:01, one minute after the end of the current window.
    EXPECT_THAT(GuerillaNotifier::getStartDateTimes({area.get()}),
                ElementsAre(date("2024-03-05 12:00:00"), date("2024-03-06 13:01:00")));
}

TEST_F(NotifiersTest, RemindsOfReservedQuests) {
    QuestReservationNotifier::Schedules schedules;
    // Three quests at one time make a single notice with a count, while a lone quest is named. The
    // percent signs in the name show that it is put in as text and not read as a format. The id is
    // 100000000 plus day and time, so day 6 at 10:00 gives 106100000.
    schedules[DateTime::fromString("2024-03-06 10:00:00")] = {reminder(7, "100% %s"), reminder(8, "b"),
                                                              reminder(9, "c")};
    schedules[DateTime::fromString("2024-03-07 10:00:00")] = {reminder(7, "100% %s")};
    schedules[DateTime::fromString("2024-03-08 10:00:00")] = {reminder(8, "b")};
    QuestReservationNotifier::subscribe(schedules);
    EXPECT_THAT(notices(), ElementsAre("106100000 3 quests you are waiting for have just opened! 03-06 10:00",
                                       "107100000 \"100% %s\" has just opened! 03-07 10:00",
                                       "108100000 \"b\" has just opened! 03-08 10:00"));
    // Two of the three times hold quest 7, so one notice is left. The -1 below matches no quest
    // here and takes away the rest.
    QuestReservationNotifier::unsubscribe(7, schedules);
    EXPECT_EQ(notices().size(), 1u);
    QuestReservationNotifier::unsubscribe(-1, schedules);
    EXPECT_THAT(notices(), IsEmpty());
}

TEST_F(NotifiersTest, RemindsOfClosingStores) {
    auto add = [](const char* end, bool reminds, bool affordable) {
        ItemStoreModel* store = ItemStoreModel::create();
        store->setEndDateTime(DateTime::fromString(end));
        store->setRemindStore(reminds);
        store->setExchangeAtLogin(affordable);
        My::stores().pushBack(store);
    };
    // The notice comes three days before the end, so 03-10 18:00 gives 03-07 18:00. The second
    // store would have been due on 03-04, before the set date. The third lacks the reminder flag
    // and the fourth the exchange flag.
    add("2024-03-10 18:00:00", true, true);
    add("2024-03-07 18:00:00", true, true);  // its notice would have come yesterday
    add("2024-03-11 18:00:00", false, true);
    add("2024-03-12 18:00:00", true, false);
    add("", true, true);
    ItemStoreNotifier::subscribe();
    EXPECT_THAT(notices(),
                ElementsAre("307 A store closes in three days. Trade what you have collected! 03-07 18:00"));
    // front() is the store that caused the notice. Subscribing again has to drop the former notice
    // and not just add new ones, or it would still be listed.
    My::stores().front()->setExchangeAtLogin(false);
    ItemStoreNotifier::subscribe();
    EXPECT_THAT(notices(), IsEmpty());
}

TEST_F(NotifiersTest, CountsWhatGuideMissionsStillGive) {
    auto mission = [](int polygons, GiftType type, bool received) {
        MissionModel* model = MissionModel::create();
        model->setBeginDate(DateTime::min());
        if (received) model->setReceivedDate(DateTime::min());
        GiftItemModel* reward = GiftItemModel::create();
        reward->setType(type)->setQuantity(polygons);
        model->getAchievements().pushBack(reward);
        return model;
    };
    Missions::Levels levels;
    levels[0] = {mission(1000, GiftType::Polygon, false)};
    levels[1] = {mission(5, GiftType::Polygon, false), mission(7, GiftType::Polygon, true)};
    levels[2] = {mission(9, GiftType::Bit, false), mission(20, GiftType::Polygon, false)};
    // 5 and 20 add up to 25. The 1000 of level 0 stay out, as do the 7 already received and the 9
    // that aren't polygons.
    EXPECT_EQ(GuideMissionNotifier::openReward(levels), 25);
}
