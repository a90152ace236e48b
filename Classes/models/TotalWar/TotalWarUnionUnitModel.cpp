/*
 * Combines units by their folder numbers and works out what the result is worth. A main unit put
 * in by `setUnitFromSlotType` sets the main figures, `calcTotalStatus` takes the base figures from
 * them, and the totals add the share of the folder's strength held in `statusAssigns`. Only
 * numbers are kept for the places, so questions about tags and abilities load the units anew,
 * while `isValid` needs just the map from `readFolder`. `create` runs `init` first, and the places
 * it enters are the ones that later loops go through.
 */
#include "Classes/models/TotalWar/TotalWarUnionUnitModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/TotalWar/TotalWarSettingModel.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/Skill/SkillValue.h"
#include "Classes/models/Unit/UnitTag.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Number.h"

#include <algorithm>
#include <cmath>
#include <set>

using engine::lookup;
using engine::Value;
using SlotType = TotalWarUnionSlotType;
using StatusType = TotalWarUnionStatusType;
using UnitTag = UnitModel::UnitTag;

namespace {

int abilityIndex(SlotType slot) {
    // ABILITY1 gives 0 and ABILITY6 gives 5, as lists of abilities count from 0.
    return static_cast<int>(slot) - static_cast<int>(SlotType::ABILITY1);
}

std::int64_t thirdOf(std::int64_t value) {
    // Rounded up: 100 / 3 is 33.3 and gives 34.
    return static_cast<std::int64_t>(std::ceil(static_cast<float>(value) / 3.0f));
}

}  // namespace

TotalWarUnionUnitModel* TotalWarUnionUnitModel::create() {
    auto* model = new TotalWarUnionUnitModel;
    model->init();
    model->autorelease();
    return model;
}

void TotalWarUnionUnitModel::init() {
    slotUnits.clear();
    // ALL itself is no place: the loop ends with ACCESSOR.
    for (int slot = 0; slot < static_cast<int>(SlotType::ALL); ++slot) {
        slotUnits[static_cast<SlotType>(slot)] = 0;
    }
    statusAssigns.clear();
    for (StatusType type : {StatusType::HP, StatusType::ATTACK, StatusType::HEAL, StatusType::DEFENSE}) {
        statusAssigns[type] = {};
    }
}

void TotalWarUnionUnitModel::initUnionUnit() {
    baseHp = baseAttack = baseHeal = baseDefense = 0;
    // Sets the places to 0 but keeps their entries, which `isValid` needs to notice what is
    // missing.
    for (auto& slot : slotUnits) slot.second = 0;
    mainUnitStatus = {};
    name = Quorvane::Number::format(unionNo, TotalWarSettingModel::getInstance()->getDefaultUnionUnitName());
}

void TotalWarUnionUnitModel::initAssignWeight() {
    const int weight = TotalWarSettingModel::getInstance()->getDefaultStatusWeight();
    // The shares drop to 0 until somebody assigns them again by the new weights.
    for (auto& assign : statusAssigns) assign.second = {weight, 0};
}

void TotalWarUnionUnitModel::copyFrom(const TotalWarUnionUnitModel& other) {
    unionNo = other.unionNo;
    name = other.name;
    baseHp = other.baseHp;
    baseAttack = other.baseAttack;
    baseHeal = other.baseHeal;
    baseDefense = other.baseDefense;
    slotUnits = other.slotUnits;
    mainUnitStatus = other.mainUnitStatus;
    statusAssigns = other.statusAssigns;
}

// ---- Its places ----

void TotalWarUnionUnitModel::setUnitFromSlotType(SlotType slot, UnitModel* unit) {
    // Unlike `setUnitSlot`, which stores only the number, this also renews the figures when the
    // main place changes.
    slotUnits[slot] = unit ? unit->getSeq() : 0;
    if (slot != SlotType::MAIN) return;
    if (unit) {
        setMainUnitStatus(
            {unit->getHpTotal(), unit->getAttackTotal(), unit->getHealTotal(), unit->getDefenseTotal()});
    } else {
        setMainUnitStatus({});
    }
}

UnitModel* TotalWarUnionUnitModel::getUnitFromSlotType(SlotType slot) {
    const int seq = slotUnits[slot];
    return seq ? UnitModel::createFromSeq(seq) : nullptr;
}

void TotalWarUnionUnitModel::setMainUnitStatus(const TotalWarBaseStatus& status) {
    mainUnitStatus = status;
    calcTotalStatus();
}

void TotalWarUnionUnitModel::calcTotalStatus() {
    baseHp = thirdOf(mainUnitStatus.hp);
    baseAttack = thirdOf(mainUnitStatus.attack);
    baseHeal = thirdOf(mainUnitStatus.heal);
    // Defence counts in full, the other three by a third: 1000 each become 334, 334, 334 and 1000.
    baseDefense = mainUnitStatus.defense;
}

void TotalWarUnionUnitModel::setStatusAssignFromStatusType(StatusType type, int weight, std::int64_t value) {
    auto found = statusAssigns.find(type);
    // A type without an entry is ignored, whereas `operator[]` would add it.
    if (found != statusAssigns.end()) found->second = {weight, value};
}

TotalWarUnionUnitModel::Folder TotalWarUnionUnitModel::readFolder() {
    Folder folder;
    for (const auto& row : Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT folder_unit_no, character_id FROM usr.folders")) {
        RowReader reader(row);
        // Read on its own first: in a single assignment the right side would be evaluated before
        // the key, and the two cells would change places.
        const int seq = reader.number();
        folder[seq] = reader.number();
    }
    return folder;
}

int TotalWarUnionUnitModel::isValid(const Folder& folder) {
    // Separate bits, so that both can be reported: character 7 as main and as first ability, with
    // no skill unit, gives 1 | 2 = 3.
    constexpr int kTwice = 1, kIncomplete = 2;
    int faults = 0;
    std::set<int> characters;
    for (const auto& [slot, seq] : slotUnits) {
        // 0 and a number that has left the folder both count as an empty place.
        const auto unit = seq ? folder.find(seq) : folder.end();
        if (unit != folder.end()) {
            if (!characters.insert(unit->second).second) faults |= kTwice;
        } else if (slot <= SlotType::CSKILL) {
            // Only main, skill and crash skill get here; abilities and weapons may stay empty.
            faults |= kIncomplete;
        }
    }
    return faults;
}

// ---- What it can do ----

engine::Vector<UnitTag*> TotalWarUnionUnitModel::getUnitTags() {
    engine::Vector<UnitTag*> tags;
    for (const auto& place : slotUnits) {
        const SlotType slot = place.first;
        if (slot == SlotType::MAIN || slot == SlotType::ACCESSOR) continue;
        UnitModel* unit = getUnitFromSlotType(slot);
        if (!unit) continue;
        const auto lent = slot == SlotType::SKILL    ? unit->getUnitTagsForSkill(true)
                          : slot == SlotType::CSKILL ? unit->getUnitTagsForCSkill(true)
                                                     : unit->getUnitTagsForAbility(abilityIndex(slot), true);
        for (UnitTag* tag : lent) {
            // Tags count as the same by their description; the first one found stays.
            const bool isKnown = std::any_of(tags.begin(), tags.end(), [&](const UnitTag* other) {
                return other->description == tag->description;
            });
            if (!isKnown) tags.pushBack(tag);
        }
    }
    return tags;
}

std::vector<int> TotalWarUnionUnitModel::getFeverChangeUnitIdList() {
    std::vector<int> ids;
    for (const auto& place : slotUnits) {
        const SlotType slot = place.first;
        if (slot < SlotType::ABILITY1 || slot > SlotType::ABILITY6) continue;
        UnitModel* unit = getUnitFromSlotType(slot);
        if (!unit) continue;
        const auto& abilities = unit->getAbilities();
        const auto index = static_cast<std::size_t>(abilityIndex(slot));
        // A unit may have fewer abilities than its place asks for.
        if (index >= abilities.size()) continue;
        const engine::ValueMap text = Battle::SkillValue(abilities[index]->getParameter()).asValueMap();
        const Value& effects = lookup(text, "effects");
        // Parameters without a list of effects are passed over.
        if (effects.getType() != Value::Type::vector) continue;
        for (const Value& effect : effects.asVector()) {
            if (effect.getType() == Value::Type::map &&
                lookup(effect.asMap(), "effect").asString() == "change_fever_ui") {
                ids.push_back(unit->getId());
            }
        }
    }
    return ids;
}
