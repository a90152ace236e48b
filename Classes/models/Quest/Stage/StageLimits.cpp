// Who may enter a stage.
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Storage/Words.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/String.h"

#include <algorithm>
#include <cstdlib>

using Quorvane::SQLiteManager;

namespace {

constexpr Word<UnitColor> kColors[] = {
    {"red", UnitColor::Red},
    {"green", UnitColor::Green},
    {"blue", UnitColor::Blue},
    {"yellow", UnitColor::Yellow},
};

}  // namespace

// Gives the value as text, because limits are stored as text. An unknown kind gives "", which
// equals no named value: "=" then fails and "!=" holds.
std::string StageModel::StageLimitComparer::getValue(UnitModel* unit) const {
    if (limitType == "cost") return std::to_string(unit->getCost());
    if (limitType == "rare") return std::to_string(unit->getRarity());
    if (limitType == "tribe") return unit->getTribe();
    if (limitType == "type") return unit->getType();
    // A colour outside the table is compared as "colorless", so a limit can name that word as
    // well.
    if (limitType == "color") return wordOf(kColors, unit->getColor(), "colorless");
    if (limitType == "bug") return std::to_string(unit->getBug());
    return "";
}

bool StageModel::StageLimitComparer::compareCore(const std::string& unitValue,
                                                 const std::string& limitPiece) const {
    // Equality goes by the text, so tribes and numbers share it, and "5" differs from "05".
    if (limitOperator == "=") return unitValue == limitPiece;
    if (limitOperator == "!=") return unitValue != limitPiece;
    // Order goes by number: as text "10" would come before "9". An operator that none of these
    // lines knows lets nothing through.
    const int value = std::atoi(unitValue.c_str()), limit = std::atoi(limitPiece.c_str());
    if (limitOperator == ">") return value > limit;
    if (limitOperator == ">=") return value >= limit;
    if (limitOperator == "<") return value < limit;
    if (limitOperator == "<=") return value <= limit;
    return false;
}

// One piece of the limit is enough, but what is forbidden all of them exclude. So with a unit's two tribes.
bool StageModel::StageLimitComparer::compare(UnitModel* unit) const {
    std::vector<std::string> values = {getValue(unit)};
    if (limitType == "tribe" && unit->getSubTribe() != "none") values.push_back(unit->getSubTribe());
    // Says which answer ends the search. For the limit tribe != "dragon,god", one hit on either of
    // the unit's tribes returns false at once, and without a hit the end returns true. For cost =
    // "10,20", a unit of cost 20 fails the first piece and passes with the second.
    const bool isOneEnough = limitType == "tribe" ? limitOperator == "=" : limitOperator != "!=";
    for (const std::string& piece : Quorvane::String::separate(limitValue, ',')) {
        for (const std::string& value : values) {
            if (compareCore(value, piece) == isOneEnough) return isOneEnough;
        }
    }
    return !isOneEnough;
}

bool StageModel::selectStageLimits(SQLiteManager* db) {
    const auto [questId, stage] = getPlayedStage();
    // Cleared first, so a second call replaces the limits. Those outside their period aren't
    // loaded at all, and `compare` knows nothing of dates.
    stageLimits.clear();
    for (const Row& row : db->getValuesForKeys(
             "SELECT limit_type, operator, value FROM mst.stage_limits WHERE quest_id = ?1 AND stage_id = ?2 "
             "AND start_date <= ?3 AND end_date >= ?3 AND is_deleted != 1 ORDER BY limit_type, operator",
             {questId, stage, Quorvane::DateTime::now(true).toString()})) {
        stageLimits.push_back({row[0], row[1], row[2]});
    }
    // Set even when no row came, so a stage without limits isn't queried again by `canEntry`.
    stageLimitsLoaded = true;
    return true;
}

bool StageModel::canEntry(UnitModel* unit) {
    if (!stageLimitsLoaded) selectStageLimits(SQLiteManager::getInstance());
    // Each limit must hold; with none, every unit may enter.
    return std::all_of(stageLimits.begin(), stageLimits.end(),
                       [unit](const StageLimitComparer& limit) { return limit.compare(unit); });
}

std::set<int> StageModel::getRestrictedWeaponCategories() {
    if (!restrictedWeaponCategories.empty()) return restrictedWeaponCategories;
    // A missing category becomes -1, which below stands for all categories. Zero is an ordinary
    // category.
    for (const Row& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT coalesce(accessor_category_id, -1) FROM mst.stage_restrict_accessors "
             "WHERE quest_id = ? AND stage_id = ? AND is_deleted != 1",
             {areaId, stageId})) {
        const int category = RowReader(row).number();
        if (category >= 0) {
            restrictedWeaponCategories.insert(category);
        } else {
            // `merge` skips ids that are already in the set, so rows that name single categories
            // may stand beside this one.
            restrictedWeaponCategories.merge(WeaponModel::getWeaponCategoryIds());
        }
    }
    return restrictedWeaponCategories;
}
