// Who and what earns more points in an event.
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Storage/Words.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"

#include <algorithm>
#include <cstdlib>

using Quorvane::Localized;
using Quorvane::SQLiteManager;
using Quorvane::String;
using BonusTarget = DefragEventModel::BonusTarget;
using Bonuses = std::vector<DefragEventModel::Bonus>;

namespace {

// Each kind of condition, and the key of its name.
struct Condition {
    const char* word;
    BonusTarget target;
    const char* key;
};
// The words are matched exactly as the condition column spells them. toTarget and
// encodeBonusTarget both read this table. A new target also needs a case in getValue or compare
// and one in encodeBonus, since their defaults give an empty string.
constexpr Condition kConditions[] = {
    {"character_cost", BonusTarget::Cost, "CHARACTER_COST"},
    {"character_color", BonusTarget::Color, "CHARACTER_COLOR"},
    {"character_base_character_id", BonusTarget::BaseCharacter, "CHARACTER_ID"},
    {"character_tribe", BonusTarget::Tribe, "CHARACTER_TRIBE"},
    {"character_type", BonusTarget::Type, "CHARACTER_TYPE"},
    {"stage_difficulty_id", BonusTarget::StageDifficulty, "DIFFICULTY"},
    {"quest_id", BonusTarget::Quest, "QUEST_ID"},
};

// The pointer leads into the constant table, so it stays valid; null means that the word is
// unknown.
const Condition* conditionOf(const std::string& word) {
    for (const Condition& row : kConditions) {
        if (row.word == word) return &row;
    }
    return nullptr;
}

std::string text(const std::string& key) {
    return Localized::textOf("DefragEventModel", key);
}

// Text that does not begin with a number gives 0, so such a threshold equals an id of 0.
int numberOf(const std::string& text) {
    return std::atoi(text.c_str());
}

// Copies the matches in their old order, so the lists keep the order of the condition ids.
template <class Test>
Bonuses only(const Bonuses& all, Test test) {
    Bonuses chosen;
    std::copy_if(all.begin(), all.end(), std::back_inserter(chosen), test);
    return chosen;
}

}  // namespace

bool DefragEventModel::selectBonuses(SQLiteManager* db) {
    // Emptied first, so that a second call replaces the list and does not double it.
    bonuses.clear();
    for (const auto& row : db->getValuesForKeys(
             "SELECT condition, threshold, operator, point FROM mst.defrag_ops_point_conditions "
             "WHERE defrag_ops_schedule_id = ? ORDER BY defrag_ops_point_condition_id",
             {id})) {
        // The cells are taken one after the other: the reads below must keep the order of the
        // columns in the SELECT.
        RowReader in(row);
        Bonus bonus;
        bonus.target = Bonus::toTarget(in.text());
        bonus.threshold = in.text();
        bonus.comparison = in.text();
        bonus.point = in.bigNumber();
        bonuses.push_back(bonus);
    }
    // Set even when no row was found, so an event without bonuses is not asked for again on each
    // call.
    areBonusesLoaded = true;
    return true;
}

// The reference is to the member itself, and selectBonuses rewrites what it shows. The list
// belongs to the id at the time of loading; after setId it takes a call of selectBonuses to renew
// it.
const Bonuses& DefragEventModel::getBonuses() {
    if (!areBonusesLoaded) selectBonuses(SQLiteManager::getInstance());
    return bonuses;
}

Bonuses DefragEventModel::getUnitBonuses() {
    return only(getBonuses(), [](const Bonus& bonus) { return bonus.target == BonusTarget::BaseCharacter; });
}

Bonuses DefragEventModel::getQuestBonuses() {
    return only(getBonuses(), [](const Bonus& bonus) { return bonus.target == BonusTarget::Quest; });
}

Bonuses DefragEventModel::getOtherBonuses() {
    return only(getBonuses(), [](const Bonus& bonus) {
        return bonus.target != BonusTarget::BaseCharacter && bonus.target != BonusTarget::Quest;
    });
}

// All bonuses that fit are added up. With 20 points for a cost >= 10 and 30 for red, a red unit of
// cost 12 earns 50.
long long DefragEventModel::getBonusPoint(UnitModel* unit) {
    long long points = 0;
    for (const Bonus& bonus : getBonuses()) {
        // Conditions on stages are left out before compare: getValue has only an empty string for
        // them, which would equal an empty threshold.
        const bool isOfStages =
            bonus.target == BonusTarget::StageDifficulty || bonus.target == BonusTarget::Quest;
        if (!isOfStages && bonus.compare(unit)) points += bonus.point;
    }
    return points;
}

long long DefragEventModel::getBonusPoint(StageModel* stage) {
    long long points = 0;
    for (const Bonus& bonus : getBonuses()) {
        const int wanted = numberOf(bonus.threshold);
        // A quest condition is matched with the area id of the stage. Both kinds are compared as
        // numbers, and a stage that meets both earns both.
        if ((bonus.target == BonusTarget::StageDifficulty && wanted == stage->getDifficultyId()) ||
            (bonus.target == BonusTarget::Quest && wanted == stage->getAreaId()))
            points += bonus.point;
    }
    return points;
}

// A word that is not in the table counts as Type, so its threshold is then compared with the
// unit's type.
BonusTarget DefragEventModel::Bonus::toTarget(const std::string& condition) {
    const Condition* row = conditionOf(condition);
    return row ? row->target : BonusTarget::Type;
}

// Gives the value as text, in the form in which the threshold is stored, so that compare can match
// them directly. Tribe is absent because a unit may have two; compare handles it before it comes
// here.
std::string DefragEventModel::Bonus::getValue(UnitModel* unit) const {
    switch (target) {
        case BonusTarget::Cost:
            return std::to_string(unit->getCost());
        case BonusTarget::Color:
            return UnitModel::fromColor(unit->getColor());
        case BonusTarget::BaseCharacter:
            return std::to_string(unit->getBaseUnitId());
        case BonusTarget::Type:
            return unit->getType();
        default:
            return "";
    }
}

bool DefragEventModel::Bonus::compare(UnitModel* unit) const {
    if (target == BonusTarget::Tribe) {
        // A second tribe of "none" stands for no tribe, so it must not match a threshold "none".
        // The first tribe has no such exception.
        const std::string second = unit->getSubTribe();
        return unit->getTribe() == threshold || (second != "none" && second == threshold);
    }
    const std::string value = getValue(unit);
    // Only a cost heeds the operator; the other targets must be equal whatever it says. Equality
    // is one of text: "12" matches "12" but not "012".
    if (target != BonusTarget::Cost || comparison == "=") return value == threshold;
    // Compared as numbers, because as text "9" would come after "12".
    if (comparison == ">=") return numberOf(value) >= numberOf(threshold);
    // An operator other than the three earns nothing.
    return comparison == "<=" && numberOf(value) <= numberOf(threshold);
}

// ---- In words ----

std::string DefragEventModel::encodeBonusTarget(const std::string& condition) {
    // Here an unknown word gives an empty text, whereas toTarget would take it for Type.
    const Condition* row = conditionOf(condition);
    return row ? text(row->key) : "";
}

std::string DefragEventModel::encodeBonus(const Bonus& bonus) {
    constexpr Word<const char*> kColors[] = {
        {"red", "COLOR_RED"}, {"blue", "COLOR_BLUE"}, {"green", "COLOR_GREEN"}, {"yellow", "COLOR_YELLOW"}};
    switch (bonus.target) {
        case BonusTarget::Cost: {
            // With "=" or an unknown operator this part stays empty.
            const std::string than = bonus.comparison == "<="   ? text("LESS_THAN_EQUAL")
                                     : bonus.comparison == ">=" ? text("GRATER_THAN_EQUAL")
                                                                : "";
            return String::format(bonus.threshold, than, text("COST"));
        }
        case BonusTarget::Color: {
            // A colour outside the table gives null, and then the name is left empty instead of
            // being looked up.
            const char* key = valueOfWord<const char*>(kColors, bonus.threshold, nullptr);
            return String::format(key ? Localized::textOf("UnitColor", key) : std::string(), text("COLOR"));
        }
        case BonusTarget::Tribe:
            return String::format(UnitModel::toTribeName(bonus.threshold), text("TRIBE"));
        case BonusTarget::Type:
            return String::format(UnitModel::toTypeName(bonus.threshold), text("TYPE"));
        case BonusTarget::StageDifficulty:
            return encodeStageDifficulty(numberOf(bonus.threshold));
        // Characters and quests get no words here, so callers must be ready for an empty text.
        default:
            return "";
    }
}

std::string DefragEventModel::encodeStageDifficulty(int difficultyId) {
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT type FROM mst.stage_difficulties WHERE stage_difficulty_id = ?", {difficultyId});
    // The type column holds the key of the localized name; an unknown difficulty gives an empty
    // text.
    return rows.empty() ? "" : text(rows.front()[0]);
}
