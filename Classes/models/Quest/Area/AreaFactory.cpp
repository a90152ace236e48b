// How quests stand in the tables, and how a row becomes an area of its kind.
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "Classes/models/Quest/Area/LockAreaModel.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Quest/Area/RankingAreaModel.h"
#include "Classes/models/Quest/Area/TotalWarAreaModel.h"
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Quest/Area/WeeklyAreaModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <cstdlib>

using Quorvane::DateTime;
using Quorvane::SQLiteManager;

namespace {

// The columns of a quest's row, in their order. Empty dates have another meaning in each kind.
#define COLUMNS(COLUMN)                                              \
    COLUMN(QuestId, "a.quest_id")                                    \
    COLUMN(Type, "a.quest_type")                                     \
    COLUMN(AttributeRed, "a.attribute_red")                          \
    COLUMN(AttributeBlue, "a.attribute_blue")                        \
    COLUMN(AttributeGreen, "a.attribute_green")                      \
    COLUMN(AttributeYellow, "a.attribute_yellow")                    \
    COLUMN(Name, "coalesce(h.name, '')")                             \
    COLUMN(Detail, "coalesce(h.detail, '')")                         \
    COLUMN(WebUrl, "coalesce(h.web_url, '')")                        \
    COLUMN(Options, "coalesce(a.options, '')")                       \
    COLUMN(PayLimitTime, "a.pay_limit_time")                         \
    COLUMN(LockQuestTypeId, "a.lock_quest_type_id")                  \
    COLUMN(PreviewStart, "coalesce(a.preview_start_date, '')")       \
    COLUMN(PreviewEnd, "coalesce(a.preview_end_date, '')")           \
    COLUMN(MaxThreeUnits, "a.max_three_units")                       \
    COLUMN(HelpMyself, "a.help_myself")                              \
    COLUMN(LimitConsumed, "a.crack_limit_count_consumed")            \
    COLUMN(CompletableTime, "a.completable_time")                    \
    COLUMN(TileType, "coalesce(a.tile_type, '')")                    \
    COLUMN(EventStart, "coalesce(c.start_date, '')")                 \
    COLUMN(EventEnd, "coalesce(c.end_date, '')")                     \
    COLUMN(WeeklyStart, "coalesce(d.start_date, '')")                \
    COLUMN(WeeklyEnd, "coalesce(d.end_date, '')")                    \
    COLUMN(GuerillaStart, "coalesce(f.start_date, '')")              \
    COLUMN(GuerillaEnd, "coalesce(f.end_date, '')")                  \
    COLUMN(OpenRemainingDays, "coalesce(c.open_remaining_days, 0)")  \
    COLUMN(EventStageSort, "coalesce(b.stage_sort, 'desc')")         \
    COLUMN(WeeklyStageSort, "coalesce(d.stage_sort, 'desc')")        \
    COLUMN(EventPriority, "coalesce(b.priority, 0)")                 \
    COLUMN(WeeklyPriority, "coalesce(d.priority, 0)")                \
    COLUMN(EventImage, "coalesce(b.image_filename, '')")             \
    COLUMN(WeeklyImage, "coalesce(d.image_filename, '')")            \
    COLUMN(TabNo, "coalesce(b.tab_no, -1)")                          \
    COLUMN(SeparateType, "coalesce(b.separate_type, '')")            \
    COLUMN(StoreId, "coalesce(b.store_id, -1)")                      \
    COLUMN(MissionCategoryId, "coalesce(a.mission_category_id, -1)") \
    COLUMN(Sunday, "coalesce(d.sun, 0)")                             \
    COLUMN(Monday, "coalesce(d.mon, 0)")                             \
    COLUMN(Tuesday, "coalesce(d.tue, 0)")                            \
    COLUMN(Wednesday, "coalesce(d.wed, 0)")                          \
    COLUMN(Thursday, "coalesce(d.thu, 0)")                           \
    COLUMN(Friday, "coalesce(d.fri, 0)")                             \
    COLUMN(Saturday, "coalesce(d.sat, 0)")                           \
    COLUMN(NeedRank, "coalesce(e.need_rank, 0)")                     \
    COLUMN(ValidStart, "coalesce(e.valid_start_date, '')")           \
    COLUMN(ValidEnd, "coalesce(e.valid_end_date, '')")               \
    COLUMN(LockCount, "coalesce(f.lock_count, 1)")                   \
    COLUMN(NewCount, "coalesce(f.new_count, 0)")                     \
    COLUMN(UnclearCount, "coalesce(f.unclear_count, 0)")             \
    COLUMN(ClearCount, "coalesce(f.clear_count, 0)")                 \
    COLUMN(UnlockedTime, "coalesce(f.unlocked_time, 0)")             \
    COLUMN(MessageTermCalc, "coalesce(i.message_term_calc, '')")     \
    COLUMN(MessageTermResult, "coalesce(i.message_term_result, '')") \
    COLUMN(RankingImage, "coalesce(i.image_filename, '')")           \
    COLUMN(RaidId, "coalesce(j.raid_id, 0)")                         \
    COLUMN(Introduction, "coalesce(k.detail, '')")                   \
    COLUMN(StageCount, "coalesce(l.stage_count, 0)")                 \
    COLUMN(ReachLimit, "coalesce(f.reach_limit, 0)")                 \
    COLUMN(StoryChapterId, "coalesce(o.story_quest_chapter_id, -1)") \
    COLUMN(TotalWarId, "coalesce(p.total_war_id, 0)")

// COLUMNS is expanded twice, here to indexes and below to SQL, so a column's index and its place
// in the SELECT move together. Some code also counts on neighbours: the seven days stand in a row
// from kSunday, and the end of each opening stands right after its start.
enum Column {
#define COLUMN(name, sql) k##name,
    COLUMNS(COLUMN)
#undef COLUMN
        kColumnCount
};
// Adding or dropping a column stops the build here until the number follows. Only the count is
// checked, so a changed order passes unnoticed.
static_assert(kColumnCount == 60);

// Each entry brings its own comma in front, giving ",a.quest_id,a.quest_type" and so on. The
// selects therefore begin at kSelected + 1 to skip the first comma.
constexpr const char* kSelected =
#define COLUMN(name, sql) "," sql
    COLUMNS(COLUMN)
#undef COLUMN
    ;

// What has several rows a quest is summed up before the join, and the schedules, which no index leads to,
// come last: in another order all quests take four times as long. ONE stands where one quest's rows are
// enough.
#define PROGRESS                                                                          \
    "SELECT u.quest_id, max(u.start_date) start_date, max(u.end_date) end_date, "         \
    "sum(u.completed IS NULL OR u.completed = 'reset') lock_count, "                      \
    "sum(s.stage_id IS NOT NULL AND u.completed = 'new') new_count, "                     \
    "sum(s.stage_id IS NOT NULL AND u.completed = 'unclear') unclear_count, "             \
    "sum(s.stage_id IS NOT NULL AND u.completed = 'clear') clear_count, "                 \
    "max(u.unlocked_time) unlocked_time, min(coalesce(u.is_reach_limit, 0)) reach_limit " \
    "FROM usr.player_quests u LEFT JOIN mst.stages s ON u.quest_id = s.quest_id "         \
    "AND u.stage_id = s.stage_id AND s.valid_flg >= 3 AND s.is_deleted != 1 "
// Left joins keep a quest that has no row in a side table, and coalesce in COLUMNS then supplies
// the default. Schedules are not summed up, so a quest with three of them gives three rows. In
// PROGRESS the stage conditions stand in ON, not WHERE: a player's row whose stage is not valid
// still counts for lock_count but for none of the other counts. The text ends inside the WHERE
// clause, so whoever uses it goes on with "AND".
#define JOINS(ONE) \
    " FROM mst.quests a "                                                                                 \
    "LEFT JOIN mst.event_quests b ON a.quest_id = b.quest_id "                                            \
    "LEFT JOIN mst.weekly_quests d ON a.quest_id = d.quest_id "                                           \
    "LEFT JOIN mst.ranking_expanded_quests e ON a.quest_id = e.quest_id "                                 \
    "LEFT JOIN (" PROGRESS ONE("u.") " GROUP BY u.quest_id) f ON a.quest_id = f.quest_id "                \
    "LEFT JOIN mst.quests_i18n h ON a.quest_id = h.quest_id AND h.language = ?1 "                         \
    "LEFT JOIN mst.ranking_quests_i18n i ON a.quest_id = i.quest_id AND i.language = ?1 "                 \
    "LEFT JOIN (SELECT quest_id, max(raid_id) raid_id FROM mst.raid_expanded_stages " ONE("")             \
    " GROUP BY quest_id) j ON a.quest_id = j.quest_id "                                                   \
    "LEFT JOIN mst.quest_introductions_i18n k ON a.quest_introduction_id = k.quest_introduction_id "      \
    "AND k.language = ?1 "                                                                                \
    "LEFT JOIN usr.player_available_stage_counts l ON a.quest_id = l.quest_id "                           \
    "LEFT JOIN mst.story_quest_groups o ON a.quest_id = o.quest_id "                                      \
    "LEFT JOIN (SELECT quest_id, max(total_war_id) total_war_id FROM mst.total_war_expanded_stages "      \
    ONE("") " GROUP BY quest_id) p ON a.quest_id = p.quest_id "                                           \
    "LEFT JOIN mst.quest_schedules c ON a.quest_id = c.quest_id "                                         \
    "WHERE a.valid_flg >= 3 "
// OF_ONE("u.") becomes "WHERE u.quest_id = ?2", which narrows the inner selects before they are
// grouped and not only the outer one.
#define OF_ONE(table) "WHERE " table "quest_id = ?2"
// Leaves the inner selects whole. No ?2 remains in the statement then, and only the language is
// bound.
#define OF_ALL(table) ""

// Brings a quest's schedules together, earliest first. scheduleOf in AreaLists.cpp depends on
// this: its first match is the earliest passing schedule and its fallback the latest one.
constexpr const char* kOrder = " ORDER BY a.quest_id, c.start_date";

// Reads a row by its columns. What is no number is 0.
class AreaRow {
public:
    explicit AreaRow(const AreaModel::Row& values) : values(values) {}

    const std::string& text(Column column) const { return values[column]; }
    // Reads the leading digits only, so "12abc" is 12, and an empty text counts as 0 just like a
    // real zero.
    int number(Column column) const { return std::atoi(text(column).c_str()); }
    // Strictly 1: a flag of 2 counts as unset. Where any other number than 0 should count, the
    // caller compares number() itself.
    bool isOne(Column column) const { return number(column) == 1; }
    // The caller says what an empty date means, for instance DateTime::min() for long past or
    // DateTime::unlimited() for never reached.
    DateTime date(Column column, const DateTime& otherwise) const {
        return text(column).empty() ? otherwise : DateTime::fromString(text(column));
    }

private:
    // A reference, not a copy, so an AreaRow must not outlive the row it was made from.
    const AreaModel::Row& values;
};

// Event quests of the lesson.
bool isInLesson(int questId) {
    // Both ends belong to it. The condition kNormal in AreaLists.cpp names the same ids in SQL, so
    // the two have to change together.
    return questId >= 53 && questId <= 57;
}

WeeklyAreaModel* makeWeekly(const AreaRow& row) {
    auto* area = WeeklyAreaModel::create();
    for (int day = 0; day < 7; ++day) {
        // Day 0 is read from kSunday and day 3 from kWednesday, which holds only while the columns
        // follow the order of DayOfWeek. Without a weekly row all seven are 0 and no day is
        // available.
        area->setAvailable(Quorvane::DayOfWeek(day), row.isOne(Column(kSunday + day)));
    }
    return area;
}

GuerillaAreaModel* makeGuerilla(const AreaRow& row) {
    auto* area = GuerillaAreaModel::create();
    // Two windows are at work: the view comes from the master schedule, while start and end, set
    // later in createInstance, come from the player's own rows. Without a schedule both ends of
    // the view are DateTime::min().
    area->setViewOpen(row.date(kEventStart, DateTime::min()));
    area->setViewClose(row.date(kEventEnd, DateTime::min()));
    return area;
}

LockAreaModel* makeLock(const AreaRow& row) {
    auto* area = LockAreaModel::create();
    area->setUnlockLimit(row.number(kPayLimitTime));
    area->setCategoryId(row.number(kLockQuestTypeId));
    // The greatest unlocked_time among the player's rows for this quest, or 0 when there are none.
    area->setUnlockedCount(row.number(kUnlockedTime));
    return area;
}

RankingAreaModel* makeRanking(const AreaRow& row) {
    auto* area = RankingAreaModel::create();
    area->setNeedRank(row.number(kNeedRank));
    // These dates come from the ranking's own table, not from the schedule that gives the area its
    // start and end.
    area->setViewOpen(row.date(kValidStart, DateTime::min()));
    area->setViewClose(row.date(kValidEnd, DateTime::min()));
    area->setBanner(row.text(kRankingImage));
    area->setMessageForCalculating(row.text(kMessageTermCalc));
    area->setMessageForResult(row.text(kMessageTermResult));
    return area;
}

RaidAreaModel* makeRaid(const AreaRow& row) {
    auto* area = RaidAreaModel::create();
    area->setRaidId(row.number(kRaidId));
    // The id goes in first because loadExpanded takes no argument and has only the area to work
    // from. When it fails, the null travels through makeOfKind and createInstance, and the quest
    // is missing from the lists. A quest without raid stages arrives here with id 0.
    if (!area->loadExpanded()) return nullptr;
    area->setMessageForCalculating(row.text(kMessageTermCalc));
    area->setMessageForResult(row.text(kMessageTermResult));
    return area;
}

TotalWarAreaModel* makeTotalWar(const AreaRow& row) {
    auto* area = TotalWarAreaModel::create();
    area->m_totalWarId = row.number(kTotalWarId);
    // As with raids, a failed load means no area at all rather than a half filled one.
    if (!area->loadExpanded()) return nullptr;
    area->m_messageForCalculating = row.text(kMessageTermCalc);
    area->m_messageForResult = row.text(kMessageTermResult);
    return area;
}

// With what only its kind has. Null when the quest lacks what its kind needs.
AreaModel* makeOfKind(QuestType type, const AreaRow& row) {
    // There is no default: a type without a case ends in the null below. An unknown word in the
    // table does not get there, since toType has already turned it into Normal.
    switch (type) {
        case QuestType::Tutorial:
        case QuestType::Normal:
            return AreaModel::create();
        case QuestType::Event:
        case QuestType::RaidEncount:
        case QuestType::Loop:
        case QuestType::Accessor:
        case QuestType::DailyAccessor:
            // The lesson's ids matter only among these types. Quest 55 with the type normal is
            // still a plain AreaModel.
            if (isInLesson(row.number(kQuestId))) return EventTutorialAreaModel::create();
            return EventAreaModel::create();
        case QuestType::Guerilla:
            return makeGuerilla(row);
        case QuestType::Weekly:
        case QuestType::WeeklyAccessor:
            return makeWeekly(row);
        case QuestType::Lock:
        case QuestType::LockEvent:
            return makeLock(row);
        case QuestType::Ranking:
            return makeRanking(row);
        case QuestType::Raid:
            return makeRaid(row);
        case QuestType::Traversal:
            return TraversalAreaModel::create();
        case QuestType::TotalWar:
            return makeTotalWar(row);
    }
    return nullptr;
}

void fillEvent(EventAreaModel* area, QuestType type, const AreaRow& row) {
    // Both weekly types take their order, priority and image from the weekly table, and all others
    // from the event table. A quest missing from its table gets descending order, priority 0 and
    // no image.
    const bool isWeekly = type == QuestType::Weekly || type == QuestType::WeeklyAccessor;
    const bool isRanked =
        type == QuestType::Ranking || type == QuestType::Raid || type == QuestType::TotalWar;
    area->setStageSortOrder(AreaModel::toSortOrder(row.text(isWeekly ? kWeeklyStageSort : kEventStageSort)));
    area->setPriority(row.number(isWeekly ? kWeeklyPriority : kEventPriority));
    area->setImageFilename(row.text(isWeekly ? kWeeklyImage : kEventImage));
    area->setStoreId(row.number(kStoreId));
    // Ranked kinds stop here and keep the separate type and display group they were created with.
    if (isRanked) return;
    area->setSeparateType(AreaModel::toQuestSeparateType(row.text(kSeparateType)));
    // Weekly and guerilla quests have a separate type but no tab. For the rest, a missing event
    // row gives tab -1, which toDisplayGroup makes None.
    if (!isWeekly && type != QuestType::Guerilla)
        area->setDisplayGroup(AreaModel::toDisplayGroup(row.number(kTabNo)));
}

// Where the dates of its opening stand.
Column startColumn(QuestType type) {
    // Names only the start; createInstance adds 1 for the end, so each pair must stay adjacent in
    // COLUMNS. Guerilla dates are the latest among the player's rows, the others come from master
    // tables.
    if (type == QuestType::Guerilla) return kGuerillaStart;
    return type == QuestType::Weekly || type == QuestType::WeeklyAccessor ? kWeeklyStart : kEventStart;
}

}  // namespace

std::vector<AreaModel::Row> AreaModel::selectValues(SQLiteManager* db, int questId) {
    // Built once, at the first call. The language is bound anew each time, so a change of language
    // needs no new text.
    static const std::string one =
        std::string("SELECT ") + (kSelected + 1) + JOINS(OF_ONE) + "AND a.quest_id = ?2" + kOrder;
    // A negative id stands for all quests, and the condition "1" is true for every row.
    if (questId < 0) return selectValuesWhere(db, "1");
    return db->getValuesForKeys(one, {Quorvane::Internal::DeviceWrapper::getLanguage(), questId});
}

std::vector<AreaModel::Row> AreaModel::selectValuesWhere(SQLiteManager* db, const std::string& condition) {
    static const std::string all = std::string("SELECT ") + (kSelected + 1) + JOINS(OF_ALL);
    // The condition is pasted in as SQL and may use the aliases of JOINS, but no parameter beyond
    // ?1. The brackets matter: kNormal contains an OR, which would otherwise let in rows that fail
    // the valid_flg test.
    return db->getValuesForKeys(all + "AND (" + condition + ")" + kOrder,
                                {Quorvane::Internal::DeviceWrapper::getLanguage()});
}

AreaModel* AreaModel::createInstance(const Row& masterRow) {
    // A traversal quest made this way gives takeBoard an empty row, and its answer decides between
    // the area and null.
    return createInstance(masterRow, {});
}

AreaModel* AreaModel::createInstance(const Row& masterRow, const Row& traversalRow) {
    const AreaRow row(masterRow);
    const QuestType type = toType(row.text(kType));
    // The kind comes first because the class of the object decides much of what follows: the
    // meaning of missing dates, the event fields and the board. Null means the row makes no area,
    // so callers have to check.
    AreaModel* area = makeOfKind(type, row);
    if (!area) return nullptr;
    auto* event = dynamic_cast<EventAreaModel*>(area);

    area->areaId = row.number(kQuestId);
    area->type = type;
    area->red = row.isOne(kAttributeRed);
    area->blue = row.isOne(kAttributeBlue);
    area->green = row.isOne(kAttributeGreen);
    area->yellow = row.isOne(kAttributeYellow);
    area->name = row.text(kName);
    area->description = row.text(kDetail);
    area->detailPageUrl = row.text(kWebUrl);
    area->options = row.text(kOptions);
    area->introduction = row.text(kIntroduction);
    // The two defaults differ on purpose: with no dates at all the preview has begun long ago and
    // never ends.
    area->setPreviewStart(row.date(kPreviewStart, DateTime::min()));
    area->setPreviewEnd(row.date(kPreviewEnd, DateTime::unlimited()));
    // Without a schedule events are long over, and normal quests have yet to open.
    const DateTime never = event ? DateTime::min() : DateTime::unlimited();
    area->setStart(row.date(startColumn(type), never));
    // When only the end is missing, the kinds part ways: an event with a start but no end is
    // already over, while a normal quest stays open from its start on.
    area->setEnd(row.date(Column(startColumn(type) + 1), never));
    // With no progress rows the counts are 1, 0, 0 and 0, which toStatus makes None, and
    // isAvailable then refuses the area.
    area->status = toStatus(row.number(kLockCount), row.number(kNewCount), row.number(kUnclearCount),
                            row.number(kClearCount));
    area->threeMembers = row.isOne(kMaxThreeUnits);
    area->helperType = toHelperType(row.number(kHelpMyself));
    area->availableStageCount = row.number(kStageCount);
    if (event) fillEvent(event, type, row);
    // Total war areas leave early, and the fields below keep the values they were created with.
    if (type == QuestType::TotalWar) return area;

    area->openRemainingDays = row.number(kOpenRemainingDays);
    // New stages alone do not count: a quest with 3 new and no unclear or cleared stage has not
    // been entered.
    area->entered = row.number(kUnclearCount) > 0 || row.number(kClearCount) > 0;
    area->missionCategoryId = row.number(kMissionCategoryId);
    // PROGRESS takes the minimum over the player's rows, so this is true only when every one of
    // them has reached its limit.
    area->reachLimit = row.number(kReachLimit) > 0;
    area->completableTimes = toCompletableTimes(row.text(kCompletableTime));
    area->tileType = toTileType(row.text(kTileType));
    area->storyChapterId = row.number(kStoryChapterId);
    // The board and the area are the same object. A row that takeBoard turns down makes the whole
    // quest null.
    if (auto* board = dynamic_cast<TraversalAreaModel*>(area))
        return board->takeBoard(traversalRow) ? area : nullptr;
    area->limitConsumedOnCrack = row.number(kLimitConsumed) != 0;
    return area;
}
