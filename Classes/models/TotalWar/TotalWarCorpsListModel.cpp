#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"

#include "Classes/models/TotalWar/ListLookup.h"
#include "Classes/models/TotalWar/TotalWarLogic.h"
#include "Classes/models/TotalWar/TotalWarSettingModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"

#include <algorithm>

using engine::lookup;
using engine::Value;
using engine::ValueMap;
using engine::ValueVector;
using SlotType = TotalWarUnionSlotType;
using StatusType = TotalWarUnionStatusType;

namespace {

constexpr const char* kSlotKeys[] = {"main",     "skill",    "cskill",   "ability1", "ability2",
                                     "ability3", "ability4", "ability5", "ability6", "accessor"};
constexpr const char* kWeightKeys[] = {"weight_hp", "weight_attack", "weight_heal", "weight_defense"};

using Folder = std::map<int, UnitModel*>;  // by number

void readUnionUnit(const ValueMap& text, const Folder& folder, TotalWarUnionUnitModel& unit) {
    unit.unionNo = lookup(text, "union_no").asInt();
    unit.name = lookup(text, "union_unit_name").asString();
    for (int i = 0; i < 4; ++i) {
        unit.setStatusAssignFromStatusType(static_cast<StatusType>(i), lookup(text, kWeightKeys[i]).asInt(),
                                           0);
    }
    const ValueMap& units = lookup(text, "union_unit").asMap();
    for (int i = 0; i < static_cast<int>(SlotType::ALL); ++i) {
        const auto found = folder.find(lookup(units, kSlotKeys[i]).asInt());
        if (found != folder.end()) unit.setUnitFromSlotType(static_cast<SlotType>(i), found->second);
    }
}

void updateUnionUnit(const ValueMap& text, TotalWarUnionUnitModel& unit) {
    for (int i = 0; i < 4; ++i) {
        const Value& weight = lookup(text, kWeightKeys[i]);
        if (!weight.isNull())
            unit.setStatusAssignFromStatusType(static_cast<StatusType>(i), weight.asInt(), 0);
    }
    const ValueMap& units = lookup(text, "union_unit").asMap();
    for (int i = 0; i < static_cast<int>(SlotType::ALL); ++i) {
        const Value& seq = lookup(units, kSlotKeys[i]);
        if (seq.isNull()) continue;
        unit.setUnitFromSlotType(static_cast<SlotType>(i),
                                 seq.asInt() == 0 ? nullptr : UnitModel::createFromSeq(seq.asInt()));
    }
}

ValueMap describeUnionUnit(TotalWarUnionUnitModel& unit) {
    ValueMap places;
    for (int i = 0; i < static_cast<int>(SlotType::ALL); ++i)
        places[kSlotKeys[i]] = unit.getUnitSeqNoFromSlotType(static_cast<SlotType>(i));
    ValueMap text{{"union_no", unit.unionNo},
                  {"union_unit_name", unit.name},
                  {"total_hp", unit.getTotalHP()},
                  {"total_attack", unit.getTotalAttack()},
                  {"total_heal", unit.getTotalHeal()},
                  {"total_defense", unit.getTotalDefense()},
                  {"union_unit", places}};
    for (int i = 0; i < 4; ++i)
        text[kWeightKeys[i]] = unit.getStatusAssignFromStatusType(static_cast<StatusType>(i)).weight;
    return text;
}

}  // namespace

std::map<int, bool> TotalWarCorpsListModel::m_existsChange;

TotalWarCorpsListModel* TotalWarCorpsListModel::create() {
    auto* model = new TotalWarCorpsListModel;
    model->init();
    model->autorelease();
    return model;
}

void TotalWarCorpsListModel::init() {
    auto* settings = TotalWarSettingModel::getInstance();
    for (int number = 1; number <= settings->getMaxCorpsCount(); ++number) {
        TotalWarCorpsModel* one = TotalWarCorpsModel::create();
        one->corpsNo = number;
        one->corpsName = Quorvane::Number::format(number, settings->getDefaultCorpsName());
        corps.pushBack(one);
    }
}

TotalWarCorpsModel* TotalWarCorpsListModel::getCorpsFromIndex(int index) const {
    return elementAt(corps, index);
}

TotalWarCorpsModel* TotalWarCorpsListModel::getCorpsFromCorpsNo(int corpsNo) const {
    return elementWith(corps, &TotalWarCorpsModel::corpsNo, corpsNo);
}

bool TotalWarCorpsListModel::isExistsChange() {
    return std::any_of(m_existsChange.begin(), m_existsChange.end(),
                       [](auto& change) { return change.second; });
}

void TotalWarCorpsListModel::copyCorpsForm(int from, int to) {
    TotalWarCorpsModel* source = getCorpsFromIndex(from);
    TotalWarCorpsModel* target = getCorpsFromIndex(to);
    if (!source || !target) return;
    target->corpsName =
        Quorvane::String::format(source->corpsName, Quorvane::Localized::textOf("TotalWar", "CORPS_COPY"));
    int teamIndex = 0;
    for (TotalWarTeamModel* team : source->getTeams()) {
        TotalWarTeamModel* targetTeam = target->getTeamsFromIndex(teamIndex++);
        int unitIndex = 0;
        for (TotalWarUnionUnitModel* unit : team->getUnionUnits()) {
            auto* targetUnit = targetTeam ? targetTeam->getUnionUnitFromIndex(unitIndex++) : nullptr;
            if (!targetUnit) break;
            for (int i = 0; i < static_cast<int>(SlotType::ALL); ++i) {
                const auto slot = static_cast<SlotType>(i);
                targetUnit->setUnitSlot(slot, unit->getUnitSeqNoFromSlotType(slot));
            }
            targetUnit->setMainUnitStatus(unit->getMainUnitStatus());
            for (int i = 0; i < 4; ++i) {
                const auto type = static_cast<StatusType>(i);
                targetUnit->getStatusAssignFromStatusType(type) = unit->getStatusAssignFromStatusType(type);
            }
        }
    }
}

ValueMap TotalWarCorpsListModel::getCurrentCorpsCharacterIdList() {
    ValueMap ids;
    TotalWarCorpsModel* current = getCorpsFromIndex(currentCorpsIndex);
    if (!current) return ids;
    for (TotalWarTeamModel* team : current->getTeams()) {
        ValueVector own;
        for (TotalWarUnionUnitModel* unionUnit : team->getUnionUnits()) {
            if (UnitModel* unit = unionUnit->getUnitFromSlotType(SlotType::MAIN))
                own.emplace_back(unit->getId());
        }
        if (!own.empty()) ids[std::to_string(team->teamNo)] = own;
    }
    return ids;
}

void TotalWarCorpsListModel::setCorpsFromResponse(const ValueVector& corpsTexts) {
    // One reading serves all places and the figures that are shared out.
    const auto units = UnitModel::getUnitsInFolder();
    TotalWarLogic::getInstance()->calcTotalStatus(units);
    Folder folder;
    for (UnitModel* unit : units) folder.emplace_hint(folder.end(), unit->getSeq(), unit);

    for (TotalWarCorpsModel* one : corps) one->empty();
    for (const Value& corpsText : corpsTexts) {
        const ValueMap& text = corpsText.asMap();
        TotalWarCorpsModel* one = getCorpsFromCorpsNo(lookup(text, "corps_no").asInt());
        if (!one) continue;
        one->corpsName = lookup(text, "corps_name").asString();
        for (const Value& teamText : lookup(text, "teams").asVector()) {
            auto* team = one->getTeamsFromTeamNo(lookup(teamText.asMap(), "team_no").asInt());
            if (!team) continue;
            int index = 0;
            for (const Value& unitText : lookup(teamText.asMap(), "union_units").asVector()) {
                auto* unit = team->getUnionUnitFromIndex(index++);
                if (unit) readUnionUnit(unitText.asMap(), folder, *unit);
            }
        }
    }
    for (TotalWarCorpsModel* one : corps) {
        one->recalcAssignStatus(TotalWarCorpsModel::getUnionUnitCount(), false);
        m_existsChange[one->corpsNo] = false;
    }
}

void TotalWarCorpsListModel::updateCorps(const ValueMap& corpsText) {
    TotalWarCorpsModel* one = getCorpsFromCorpsNo(lookup(corpsText, "corps_no").asInt());
    if (!one) return;
    one->corpsName = lookup(corpsText, "corps_name").asString();
    for (const Value& teamText : lookup(corpsText, "teams").asVector()) {
        auto* team = one->getTeamsFromTeamNo(lookup(teamText.asMap(), "team_no").asInt());
        if (!team) continue;
        for (const Value& unitText : lookup(teamText.asMap(), "union_units").asVector()) {
            auto* unit = team->getUnionUnitFromUnionNo(lookup(unitText.asMap(), "union_no").asInt());
            if (unit) updateUnionUnit(unitText.asMap(), *unit);
        }
    }
    one->recalcAssignStatus(TotalWarCorpsModel::getUnionUnitCount());
}

ValueMap TotalWarCorpsListModel::describeCorps(const TotalWarCorpsModel& corps) {
    ValueVector teams;
    for (const TotalWarTeamModel* team : corps.getTeams()) {
        ValueVector unionUnits;
        for (TotalWarUnionUnitModel* unit : team->getUnionUnits())
            unionUnits.emplace_back(describeUnionUnit(*unit));
        teams.emplace_back(ValueMap{{"team_no", team->teamNo}, {"union_units", unionUnits}});
    }
    return {{"corps_no", corps.corpsNo}, {"corps_name", corps.corpsName}, {"teams", teams}};
}
