/*
 * Finds which bonuses of a quest are in effect at the moment. Dated, weekly and additional bonuses
 * are read from their tables when first needed and kept in the model's vectors; each later call
 * only compares them with the clock. A dated bonus goes before a weekly one, and the result is
 * then combined with the beginners' bonuses. The balloon texts and the free schedules are not
 * kept: they are queried on every call.
 */
#include "Classes/models/Quest/Area/AreaBonus.h"
#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <algorithm>

using engine::Vector;
using Quorvane::DateTime;
using Quorvane::SQLiteManager;
using Quorvane::Time;

AreaModel::Bonus* AreaModel::Bonus::create() {
    auto* model = new Bonus;
    model->autorelease();
    return model;
}

Quorvane::TimeSpan AreaModel::Bonus::getTimeRemaining() const {
    return end.getTimeSpan();
}

AreaModel::AutomaticBonus* AreaModel::AutomaticBonus::create() {
    auto* model = new AutomaticBonus;
    model->autorelease();
    return model;
}

DateTime AreaModel::AutomaticBonus::getEnd() const {
    // The row holds only a time of day, so the end is that time on today's date.
    return DateTime::from(DateTime::now(true), end);
}

Quorvane::TimeSpan AreaModel::AutomaticBonus::getTimeRemaining() const {
    return end.getTimeSpan();
}

// ---- The tables ----

// Rows: group, start, end, type, value. An empty date is none.
Vector<AreaModel::Bonus*> AreaModel::bonusesOf(const std::vector<Row>& rows) {
    Vector<Bonus*> bonuses;
    for (const Row& row : rows) {
        auto* bonus = Bonus::create();
        RowReader next(row);
        bonus->group = toBonusType(next.text());
        bonus->start = DateTime::fromString(next.text());
        bonus->end = DateTime::fromString(next.text());
        bonus->type = toCampaignBonusType(next.text());
        bonus->value = next.real();
        bonuses.pushBack(bonus);
    }
    return bonuses;
}

// The constant first column stands where the additional bonuses have their group, so that
// bonusesOf can read both results in the same order.
Vector<AreaModel::Bonus*> AreaModel::selectBonuses(SQLiteManager* db, int questId) {
    return bonusesOf(db->getValuesForKeys(
        "SELECT '', start_date, end_date, bonus_type, bonus_value FROM mst.quest_bonuses "
        "WHERE quest_id = ? ORDER BY priority DESC, start_date DESC",
        {questId}));
}

Vector<AreaModel::Bonus*> AreaModel::selectAdditionalBonuses(SQLiteManager* db, int questId) {
    return bonusesOf(db->getValuesForKeys(
        "SELECT \"group\", start_date, end_date, bonus_type, bonus_value FROM mst.quest_additional_bonuses "
        "WHERE quest_id = ? ORDER BY priority DESC, start_date DESC",
        {questId}));
}

Vector<AreaModel::AutomaticBonus*> AreaModel::selectAutomaticBonuses(SQLiteManager* db, int questId) {
    Vector<AutomaticBonus*> bonuses;
    for (const Row& row : db->getValuesForKeys(
             "SELECT visibility, start_time, end_time, bonus_type, bonus_value FROM "
             "mst.automatic_quest_bonuses WHERE quest_id = ? ORDER BY priority DESC, start_time DESC",
             {questId})) {
        auto* bonus = AutomaticBonus::create();
        RowReader next(row);
        // The weekday is taken from the column named visibility.
        bonus->day = toDayOfWeek(next.text());
        bonus->start = Time::fromStringUTC(next.text());
        bonus->end = Time::fromStringUTC(next.text());
        bonus->type = toCampaignBonusType(next.text());
        bonus->value = next.real();
        bonuses.pushBack(bonus);
    }
    return bonuses;
}

// ---- Those of today ----

AreaModel::Bonus* AreaModel::getBonus() {
    // A filled vector is not read again, so later changes to the table do not show in this model.
    // A quest without rows leaves it empty and is queried on each call.
    if (bonuses.empty()) bonuses = selectBonuses(SQLiteManager::getInstance(), areaId);
    const DateTime now = DateTime::now(true);
    for (Bonus* bonus : bonuses) {
        // Both ends count as inside. The rows come sorted by priority and then by latest start, so
        // when two overlap, the first match is the one with the higher priority.
        if (bonus->start <= now && now <= bonus->end) return bonus;
    }
    // Callers get an object of type None instead of null, so they can ask for its type without a
    // check.
    return Bonus::create();
}

AreaModel::AutomaticBonus* AreaModel::getAutomaticBonus() {
    if (automaticBonuses.empty())
        automaticBonuses = selectAutomaticBonuses(SQLiteManager::getInstance(), areaId);
    const DateTime now = DateTime::now(true);
    const Time time = now.getTime();
    for (AutomaticBonus* bonus : automaticBonuses) {
        // The day and both times are tested against the same reading of the clock. A start later
        // than its end would match at no time, so a period has to lie within one day.
        if (bonus->day == now.getDayOfWeek() && bonus->start <= time && time <= bonus->end) return bonus;
    }
    return AutomaticBonus::create();
}

AreaModel::IQuestBonus* AreaModel::getQuestBonus() {
    IQuestBonus* bonus = getBonus();
    // The weekly bonuses are looked at only if no dated one applies, or if the dated one is itself
    // of type None. The result may still be of type None, but is not null.
    return bonus->getType() == CampaignBonusType::None ? getAutomaticBonus() : bonus;
}

Vector<AreaModel::Bonus*> AreaModel::getBeginnerBonuses() {
    if (additionalBonuses.empty())
        additionalBonuses = selectAdditionalBonuses(SQLiteManager::getInstance(), areaId);
    const DateTime now = DateTime::now(true);
    Vector<Bonus*> current;
    for (Bonus* bonus : additionalBonuses) {
        // Unlike getBonus, this collects every match, so several beginners' bonuses can be in
        // effect together.
        if (bonus->group == BonusType::Beginners && bonus->start <= now && now <= bonus->end)
            current.pushBack(bonus);
    }
    return current;
}

// Beginners' bonuses hide the quest's own, but for one of the same type: there both count.
Vector<AreaModel::IQuestBonus*> AreaModel::getTotalBonuses() {
    IQuestBonus* own = getQuestBonus();
    Vector<IQuestBonus*> total;
    for (Bonus* bonus : getBeginnerBonuses()) total.pushBack(bonus);
    if (own->getType() == CampaignBonusType::None) return total;
    if (total.empty()) return {own};
    auto isAlike = [own](const IQuestBonus* bonus) { return bonus->getType() == own->getType(); };
    const auto alike = std::find_if(total.begin(), total.end(), isAlike);
    if (alike == total.end()) return total;
    // The sum goes into a new object because both parts belong to the kept vectors: adding to one
    // of them would raise its value again on each call. If the quest's own bonus is worth 2 and
    // the beginners' one of that type 1.5, the entry becomes 3.5 in the same position, ends when
    // the quest's own does, and the other entries stay as they are.
    auto* sum = Bonus::create();
    sum->end = own->getEnd();
    sum->type = own->getType();
    sum->value = own->getValue() + (*alike)->getValue();
    total.replace(static_cast<std::size_t>(alike - total.begin()), sum);
    return total;
}

std::vector<std::string> AreaModel::getBonusTexts() {
    std::vector<std::string> texts;
    // A missing start or end date leaves that side open. The current time is bound as text once
    // and used for both comparisons.
    for (const Row& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT message FROM mst.quest_balloons_i18n WHERE language = ?1 AND quest_id = ?2 "
             "AND (start_date <= ?3 OR start_date IS NULL) AND (end_date >= ?3 OR end_date IS NULL) "
             "ORDER BY quest_balloon_id",
             {Quorvane::Internal::DeviceWrapper::getLanguage(), areaId, DateTime::now(true).toString()})) {
        texts.push_back(row[0]);
    }
    return texts;
}

bool AreaModel::isFreeBugmaxBonusEnabled(int playerRank) {
    return isFreeBugmaxBonusEnabled(playerRank, DateTime::now(true));
}

// A schedule holds for everybody, for low ranks, for one quest, or for low ranks in one quest.
bool AreaModel::isFreeBugmaxBonusEnabled(int playerRank, DateTime at) {
    // Quests of these types are refused before the schedules are read, so even one that holds for
    // everybody does not apply to them.
    switch (getType()) {
        case QuestType::Tutorial:
        case QuestType::Ranking:
        case QuestType::Raid:
        case QuestType::RaidEncount:
        case QuestType::Loop:
            return false;
        default:
            break;
    }
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT is_all, coalesce(rank_less_than, 0), coalesce(quest_id, 0) FROM mst.bug_bonus_free_schedules "
        "WHERE start_date <= ?1 AND end_date >= ?1",
        {at.toString()});
    return std::any_of(rows.begin(), rows.end(), [&](const Row& row) {
        RowReader next(row);
        if (next.number() > 0) return true;
        // Both values come from the same reader, so their order here must be that of the columns.
        // Missing ones arrive as 0, which means no limit of that kind.
        const int highestRank = next.number(), questId = next.number();
        const bool isForRank = playerRank <= highestRank;
        // For a player of rank 15, a row with rank 20 and no quest applies in every quest, and one
        // with rank 20 and quest 7 only in quest 7. A row with quest 7 and no rank applies there
        // at any rank. One with neither does not apply, since 15 is above 0.
        return questId == areaId ? isForRank || highestRank <= 0 : isForRank && questId <= 0;
    });
}
