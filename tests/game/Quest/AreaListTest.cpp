#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/Notification/QuestReservationNotifier.h"
#include "Classes/View/Quest/Area/EventScheduleAreaListView.h"
#include "Classes/View/Quest/Area/LockAreaCategoryView.h"
#include "Classes/View/Quest/Area/LockAreaListView.h"
#include "Classes/View/Quest/Area/QuestTimes.h"
#include "Classes/View/Quest/Area/StoryAreaCategoryView.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/android/AndroidHost.h"
#include "platform/engine/text/Label.h"
#include "tests/game/Quest/QuestRows.h"

#include <gmock/gmock.h>

#include <algorithm>

using testing::ElementsAre;

namespace {

class AreaListTest : public QuestRows {
protected:
    struct Hourly : GuerillaAreaModel {
        bool isAvailable() override { return false; }
        bool isVisible() override { return true; }
    };
    template <class View>
    struct Open : View {
        using View::rows;
        using View::tableView;
    };

    AreaListTest() { Drelm::Framework::CCBI::CCBIAutoLoader::Init(); }
    ~AreaListTest() override {
        My::quests().clear();
        My::previewQuests().clear();
        app->scene()->removeAllChildren();
    }

    static AreaModel* event(int id, int priority, const std::string& section = "event",
                            const char* start = "2020-06-01 00:00:00") {
        quest(id, "event");
        schedule(id, start, "2020-06-30 00:00:00");
        stage(id, 1, "new");
        insert("mst.event_quests (quest_id, priority, separate_type)",
               std::to_string(id) + ", " + std::to_string(priority) + ", " + quoted(section));
        return AreaModel::create(id);
    }
    template <class View>
    Open<View>* show(AreaListKeeper::AreaListType type, int unitId = -1) {
        keeper->setAreaListType(type);
        auto* list = engine::make<Open<View>>(keeper.get(), unitId);
        app->scene()->addChild(list);
        app->stepSeconds(1);
        return list;
    }
    static void touch(EventAreaListView* list, const std::string& button) {
        list->OnTouchEnded(nullptr, AppBox::find(list, button));
    }

    RefPtr<AreaListKeeper> keeper = AreaListKeeper::create(BattleInformationModel::create());
};

}  // namespace

// Open ones by priority, then those that were played enough today, then closed hours: in whatever order they
// came.
TEST_F(AreaListTest, WhatCanBePlayedComesFirst) {
    AreaModel* open = event(1007, -5);
    event(1001, 5);
    event(1010, 3);
    run("UPDATE usr.player_quests SET is_reach_limit = 1 WHERE quest_id IN (1001, 1010)");
    auto closed = RefPtr<Hourly>::adopt(new Hourly);
    closed->setType(QuestType::Guerilla);
    closed->setAreaId(1005);
    std::vector<RefPtr<AreaModel>> areas = {open, AreaModel::create(1001), AreaModel::create(1010), closed};
    std::vector<int> order = {0, 1, 2, 3};
    do {
        My::quests().clear();
        for (int i : order) My::quests().pushBack(areas[i]);
        keeper->setAreaListType(AreaListKeeper::AreaListType::Event);
        EventAreaListView::create(keeper, -1);
        std::vector<int> ids;
        for (const AreaModel* area : keeper->areas) ids.push_back(area->getAreaId());
        ASSERT_THAT(ids, ElementsAre(1007, 1001, 1010, 1005));
    } while (std::next_permutation(order.begin(), order.end()));
}

TEST_F(AreaListTest, TabsLeadToTheirSections) {
    for (auto [id, section] :
         {std::pair(1001, "event"), std::pair(1002, "collabo"), std::pair(1003, "other"),
          std::pair(1004, "event"), std::pair(1005, "collabo"), std::pair(1006, "event")}) {
        My::quests().pushBack(event(id, 0, section));
    }
    auto* list = show<EventAreaListView>(AreaListKeeper::AreaListType::Event);
    ASSERT_EQ(list->rows.size(), 9u);
    auto placeOf = [&](const char* tab) {
        touch(list, tab);
        return list->tableView->getGLContentOffset().y;
    };
    EXPECT_EQ(placeOf("btn_center"), 616);
    EXPECT_TRUE(AppBox::find(list, "tab_center")->isVisible());
    // The last section is short: the list ends before it comes to the top.
    EXPECT_EQ(placeOf("btn_right"), 1908 - list->tableView->getViewSize().height);
    EXPECT_TRUE(AppBox::find(list, "tab_right")->isVisible());
    EXPECT_FALSE(AppBox::find(list, "tab_center")->isVisible());
    EXPECT_EQ(placeOf("btn_left"), 0);
}

TEST_F(AreaListTest, AUnitLeavesOnlyWhereItIsFound) {
    for (int id : {1001, 1002, 1003}) My::quests().pushBack(event(id, 0));
    insert("mst.awake_material_habitats (character_id, quest_id, stage_id)", "7, 1002, 1");
    auto* list = show<EventAreaListView>(AreaListKeeper::AreaListType::Event, 7);
    EXPECT_EQ(list->rows.size(), 2u) << "and the section's line";
    EXPECT_EQ(list->rows.back()->getAreaId(), 1002);
}

TEST_F(AreaListTest, RemindersGoRoundAndShowWhatIsStored) {
    using Reminder = PushNotificationQuestScheduleModel;
    AreaModel* coming = event(1001, 0, "event", "2020-06-05 00:00:00");
    coming->setTileType(QuestTileType::Event);
    insert("mst.quests_i18n (quest_id, language, name)", "1001, 'en', 'Soon'");
    My::previewQuests().pushBack(coming);
    auto* list = show<EventScheduleAreaListView>(AreaListKeeper::AreaListType::EventSchedule);
    QuestReservationNotifier::setEnabled(true);
    for (auto [button, stored] :
         {std::pair("notset", QuestPushStatus::Next), std::pair("next", QuestPushStatus::Repeat),
          std::pair("repeat", QuestPushStatus::NotSet)}) {
        ASSERT_TRUE(AppBox::find(list, button)->isVisible()) << button;
        touch(list, button);
        EXPECT_EQ(Reminder::create(1001)->getQuestPushStatus(), stored) << button;
    }
    run("ALTER TABLE usr.player_push_notification_quest_schedules RENAME TO gone");
    touch(list, "notset");
    EXPECT_TRUE(AppBox::find(list, "notset")->isVisible());
    run("ALTER TABLE usr.gone RENAME TO player_push_notification_quest_schedules");

    // Whoever wants none at all is asked first.
    QuestReservationNotifier::setEnabled(false);
    touch(list, "notset");
    app->stepSeconds(1);
    app->tapText("No");
    app->stepSeconds(1);
    EXPECT_EQ(Reminder::create(1001)->getQuestPushStatus(), QuestPushStatus::NotSet);
    EXPECT_FALSE(QuestReservationNotifier::isEnabled());
}

TEST_F(AreaListTest, TimesAreToldInTheirLargestUnit) {
    const struct {
        Quorvane::TimeSpan span;
        const char* text;
    } cases[] = {{{45, Quorvane::TimeUnits::Days}, "Left: 45 d"},
                 {{1, Quorvane::TimeUnits::Months}, "Left: 1 mo"},
                 {{-3, Quorvane::TimeUnits::Minutes}, "Left: 0 s"}};
    for (const auto& c : cases) EXPECT_EQ(AreaListView::getRemainingTimeString(c.span), c.text);
    EXPECT_EQ(AreaListView::getPeriodText(date("2020-06-03 12:30:00")), "Jun 03 (Wed) 12:30");
    // A player further west is still in the day before.
    auto differ = [](int seconds) {
        engine::AndroidHost::getInstance().define("jp/morrowick/Quorvane/DeviceHelper", "getTimeDifference",
                                                  "()I", [=](const auto&) { return seconds; });
    };
    differ(-3600);
    EXPECT_EQ(AreaListView::getPeriodText(date("2020-06-03 00:30:00")), "Jun 02 (Tue) 23:30");
    EXPECT_EQ(toPlayersHour("02:00:00"), "01:00");
    differ(0);
    const AreaModel* coming = event(1001, 0, "event", "2020-06-05 15:00:00");
    EXPECT_EQ(periodOf(*coming, "EVENT_SCHEDULE_TERM"), "Jun 05 (Fri) 15:00 to Jun 30 (Tue) 00:00");
    AreaModel* endless = event(1002, 0, "event", "2020-06-05 15:00:00");
    endless->setEnd(Quorvane::DateTime::unlimited());
    EXPECT_EQ(periodOf(*endless, "EVENT_SCHEDULE_TERM"), "Jun 05 (Fri) 15:00");
}

// "At 13:00" alone would be over already.
TEST_F(AreaListTest, HoursOfAnotherDayNameTheDay) {
    for (const char* slot : {"midnight", "morning", "noon", "night"}) {
        run(std::string("DELETE FROM mst.") + slot + "_guerilla_times");
        insert(std::string("mst.") + slot + "_guerilla_times", "1, '13:00:00', '13:59:59'");
    }
    quest(1001, "guerilla");
    schedule(1001, "2020-06-01 00:00:00", "2020-06-06 23:59:59");
    stage(1001, 1, "new");
    insert("mst.guerilla_quests", "1, 1001, 'noon'");
    auto* hourly = dynamic_cast<GuerillaAreaModel*>(AreaModel::create(1001));
    ASSERT_TRUE(hourly);
    EXPECT_EQ(nextHoursOf(*hourly), "13:00 to 13:59");
    EXPECT_EQ(whyClosed(*hourly), "It opens at 13:00.");
    now("2020-06-03 14:30:00");
    EXPECT_EQ(nextHoursOf(*hourly), "Jun 04 (Thu) 13:00 to 13:59");
    EXPECT_EQ(whyClosed(*hourly), "It opens on Jun 4 at 13:00.");
}

// ---- The story ----

namespace {

class StoryListTest : public AreaListTest {
protected:
    struct Story : StoryAreaCategoryView {
        using StoryAreaCategoryView::table;
        void touch(long row) { table->getDelegate()->tableCellTouched(table, table->cellAtIndex(row)); }
    };

    void SetUp() override {
        AreaListTest::SetUp();
        for (const char* table :
             {"story_quest_chapters", "story_quest_chapters_i18n", "story_quest_groups"}) {
            run(std::string("DELETE FROM mst.") + table);
        }
    }
    // With one quest of one stage, which may follow another quest.
    static void chapter(int id, const char* name, const char* start, const std::string& progress,
                        int after = 0) {
        const std::string number = std::to_string(id), questId = std::to_string(1000 + id);
        insert("mst.story_quest_chapters (story_quest_chapter_id, display_order, start_date, end_date)",
               number + ", " + number + ", " + quoted(start) + ", '2030-01-01 00:00:00'");
        insert("mst.story_quest_chapters_i18n (story_quest_chapter_id, language, name)",
               number + ", 'en', " + quoted(name));
        insert("mst.story_quest_groups (quest_id, story_quest_chapter_id)", questId + ", " + number);
        event(1000 + id, 0);
        run("DELETE FROM usr.player_quests WHERE quest_id = " + questId);
        stage(1000 + id, 1, progress);
        if (after == 0) return;
        run("UPDATE mst.stages SET prev_quest_id = " + std::to_string(1000 + after) +
            ", prev_stage_id = 1 WHERE quest_id = " + questId);
    }
    Story* story() {
        auto* view = engine::make<Story>(keeper.get(), true);
        app->scene()->addChild(view);
        app->stepSeconds(1);
        return view;
    }
    static std::vector<std::string> namesOf(Story* view) {
        view->table->setViewSize(Size(640, 2000));
        view->table->reloadData();
        std::vector<std::string> names;
        for (long i = 0; auto* cell = view->table->cellAtIndex(i); ++i) {
            auto* name = dynamic_cast<engine::Label*>(AppBox::find(cell, "remaining"));
            names.push_back(name ? name->getString() : "coming");
        }
        return names;
    }
};

}  // namespace

TEST_F(StoryListTest, OpenChaptersFollowTheNextOne) {
    chapter(1, "A", "2020-01-01 00:00:00", "clear");
    chapter(2, "B", "2020-01-01 00:00:00", "new");
    chapter(3, "C", "2020-01-01 00:00:00", "", 2);
    chapter(4, "D", "2020-06-06 00:00:00", "");
    Story* view = story();
    EXPECT_EQ(view->table->getContentOffset().y, -406);
    view->touch(0);
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("Clear \"B\" first."));
    app->pressBack();
    app->stepSeconds(1);
    EXPECT_THAT(namesOf(view), ElementsAre("C", "B", "A"));

    // Without a next one, the one that opens soon.
    run("UPDATE mst.stages SET prev_quest_id = NULL WHERE quest_id = 1003");
    EXPECT_THAT(namesOf(story()), ElementsAre("coming", "B", "A"));

    // When it begins, its quests may still be unknown.
    run("DELETE FROM mst.story_quest_groups WHERE story_quest_chapter_id = 4");
    view = story();
    now("2020-06-06 00:00:01");
    view->touch(0);
    EXPECT_THAT(namesOf(view), ElementsAre("coming", "B", "A"));
}

TEST_F(StoryListTest, ANewChapterOpensOnce) {
    auto* application = Quorvane::MyBase::application();
    chapter(1, "A", "2020-01-01 00:00:00", "clear");
    chapter(2, "B", "2020-01-01 00:00:00", "new", 1);
    application->addPendingEvents("UNLOCK_STORY_CHAPTER", Value(ValueVector{Value(2)}));
    Story* view = story();
    EXPECT_TRUE(TouchInterceptor::isIntercepted());
    EXPECT_TRUE(AppBox::find(view, "OFF")->isVisible());
    app->stepSeconds(3);
    EXPECT_FALSE(TouchInterceptor::isIntercepted()) << TouchInterceptor::describeOwners();
    EXPECT_FALSE(AppBox::find(view, "OFF")->isVisible());
    EXPECT_FALSE(application->hasPendingEvents("UNLOCK_STORY_CHAPTER"));
}

// ---- Locked quests ----

TEST_F(AreaListTest, OwnedKeysAreShownAndExplained) {
    auto own = [](const char* code, int count) {
        ItemModel* item = ItemModel::createFromCode(code, false);
        item->setCount(count);
        My::items().pushBack(item);
    };
    auto* keys = LockAreaCategoryView::LockKeys::create();
    app->scene()->addChild(keys);
    keys->OnTouchEnded(nullptr, nullptr);
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("no keys"));
    app->pressBack();
    app->stepSeconds(1);
    own("garden_key", 3);
    own("whetstone", 2);
    keys->OnTouchEnded(nullptr, nullptr);
    app->stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(),
                testing::AllOf(testing::HasSubstr("x3"), Not(testing::HasSubstr("x2"))));
    app->tapText("x3");
    app->stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("You have 3"));
    app->pressBack();
    app->stepSeconds(1);
    app->pressBack();
    My::items().clear();
}

// The notice above the quests goes with the last one that may be opened for nothing.
TEST_F(AreaListTest, TheLastFreeUnlockTakesTheNoticeAlong) {
    struct Locks : LockAreaListView {
        using LockAreaListView::tableView;
    };
    My::player()->setRank(5);
    My::player()->setCountOfFreeUnlockable(1);
    for (int id : {1001, 1002, 1003}) {
        quest(id, "lock");
        schedule(id, "2020-06-01 00:00:00", "2020-06-30 00:00:00");
        stage(id, 1, "new");
        My::quests().pushBack(AreaModel::create(id));
    }
    keeper->setAreaListType(AreaListKeeper::AreaListType::Lock);
    auto* list = engine::make<Locks>(keeper.get());
    app->scene()->addChild(list);
    app->stepSeconds(1);
    auto heightOfAll = [&] { return list->tableView->getContentSize().height - 20; };
    auto questAt = [&](long row) {
        list->tableView->getDelegate()->tableCellTouched(list->tableView, list->tableView->cellAtIndex(row));
        AreaModel* chosen = keeper->getSelectedArea();
        return chosen ? chosen->getAreaId() : 0;
    };
    EXPECT_EQ(heightOfAll(), 130 + 3 * 275);
    EXPECT_EQ(questAt(0), 0);
    My::player()->setCountOfFreeUnlockable(0);
    list->nodeActivated(true);
    EXPECT_EQ(heightOfAll(), 3 * 275);
    EXPECT_EQ(questAt(0), 1003);
}
