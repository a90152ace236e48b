#include "Classes/models/TotalWar/TotalWarCorpsModel.h"

#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/TotalWar/ListLookup.h"
#include "Classes/models/TotalWar/TotalWarLogic.h"
#include "Classes/models/TotalWar/TotalWarSettingModel.h"
#include "libs/Quorvane/Text/Number.h"

#include <algorithm>

using StatusType = TotalWarUnionStatusType;

TotalWarCorpsModel* TotalWarCorpsModel::create() {
    auto* model = new TotalWarCorpsModel;
    model->init();
    model->autorelease();
    return model;
}

void TotalWarCorpsModel::init() {
    const int count = TotalWarSettingModel::getInstance()->getMaxTeamCount();
    for (int number = 1; number <= count; ++number) teams.pushBack(TotalWarTeamModel::create(number));
}

int TotalWarCorpsModel::getUnionUnitCount() {
    auto* settings = TotalWarSettingModel::getInstance();
    return settings->getMaxUnionCount() * settings->getMaxTeamCount();
}

TotalWarTeamModel* TotalWarCorpsModel::getTeamsFromIndex(int index) const {
    return elementAt(teams, index);
}

TotalWarTeamModel* TotalWarCorpsModel::getTeamsFromTeamNo(int teamNo) const {
    return elementWith(teams, &TotalWarTeamModel::teamNo, teamNo);
}

TotalWarUnionUnitModel* TotalWarCorpsModel::getUnionUnitModelFromUninNo(int unionNo) {
    for (TotalWarTeamModel* team : teams) {
        if (auto* unit = team->getUnionUnitFromUnionNo(unionNo)) return unit;
    }
    return nullptr;
}

void TotalWarCorpsModel::setUnionUnit(int unionNo, SlotType slot, UnitModel* unit) {
    if (auto* unionUnit = getUnionUnitModelFromUninNo(unionNo)) unionUnit->setUnitFromSlotType(slot, unit);
}

bool TotalWarCorpsModel::isConfiguredSlot(int unionNo, SlotType slot) {
    auto* unionUnit = getUnionUnitModelFromUninNo(unionNo);
    return unionUnit && unionUnit->getUnitSeqNoFromSlotType(slot) != 0;
}

// ---- Resetting, and sharing out ----

void TotalWarCorpsModel::initialize() {
    empty();
    recalcAssignStatus(getUnionUnitCount());
}

void TotalWarCorpsModel::empty() {
    corpsName = Quorvane::Number::format(corpsNo, TotalWarSettingModel::getInstance()->getDefaultCorpsName());
    for (TotalWarTeamModel* team : teams) {
        for (TotalWarUnionUnitModel* unit : team->getUnionUnits()) {
            unit->initUnionUnit();
            unit->initAssignWeight();
        }
    }
}

void TotalWarCorpsModel::copyFrom(const TotalWarCorpsModel& other) {
    corpsNo = other.corpsNo;
    corpsName = other.corpsName;
    for (std::size_t team = 0; team < std::min(teams.size(), other.teams.size()); ++team) {
        const auto &from = other.teams[team]->getUnionUnits(), &to = teams[team]->getUnionUnits();
        for (std::size_t i = 0; i < std::min(from.size(), to.size()); ++i) to[i]->copyFrom(*from[i]);
    }
}

void TotalWarCorpsModel::initAssignWeight() {
    for (TotalWarTeamModel* team : teams) {
        for (TotalWarUnionUnitModel* unit : team->getUnionUnits()) unit->initAssignWeight();
    }
    recalcAssignStatus(getUnionUnitCount());
}

void TotalWarCorpsModel::recalcAssignStatus(int count, bool isFolderReadAgain) {
    std::vector<TotalWarUnionUnitModel*> units;
    for (int number = 1; number <= count; ++number) {
        if (auto* unit = getUnionUnitModelFromUninNo(number)) units.push_back(unit);
    }
    auto* logic = TotalWarLogic::getInstance();
    std::int64_t totals[4];
    logic->calcTotalStatusInFolder(isFolderReadAgain);
    logic->getTotalStatusInFolder(totals);
    for (int i = 0; i < 4; ++i) {
        const auto type = static_cast<StatusType>(i);
        int sum = 0;
        for (auto* unit : units) sum += unit->getStatusAssignFromStatusType(type).weight;
        for (auto* unit : units) {
            TotalWarStatusAssign& assign = unit->getStatusAssignFromStatusType(type);
            assign.value = TotalWarLogic::calcAssignStatusByWeight(
                static_cast<float>(totals[i]), static_cast<float>(sum), static_cast<float>(assign.weight));
        }
    }
    for (auto* unit : units) unit->calcTotalStatus();
}

int TotalWarCorpsModel::getFeverChangeUnitId(int teamIndex) {
    TotalWarTeamModel* team = getTeamsFromIndex(teamIndex);
    if (!team) return 0;
    std::vector<int> ids;
    for (TotalWarUnionUnitModel* unit : team->getUnionUnits()) {
        const std::vector<int> own = unit->getFeverChangeUnitIdList();
        ids.insert(ids.end(), own.begin(), own.end());
    }
    if (ids.empty()) return 0;
    const int drawn =
        RandomGenerator::getInstance(RandomKey::Battle)->getRandomInt(static_cast<int>(ids.size()));
    return ids[static_cast<std::size_t>(drawn)];
}
