/*
 * Spends the chosen materials on a unit and brings the device in line with the server's answer.
 * enhance() writes down what is spent, and successEnhance() takes off exactly that, whatever has
 * been chosen since. The grown unit is handled beside the old one, because the guide's count and
 * the list of levels need both. The delegate comes last, when result and levels can be read.
 */
#include "Classes/Keeper/Unit/UnitEnhanceKeeper.h"

#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/Keeper/Unit/OwnUnits.h"
#include "Classes/Keeper/Unit/TutorialEnhanceKeepers.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Mission/MissionModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Storage/Transaction.h"

#include <algorithm>
#include <cstdlib>

using engine::Value;
using engine::ValueMap;
using engine::ValueVector;

namespace {

constexpr int kCantStore = -9999;

// Such materials are sent as a unit id with a count; the others go singly, by folder number.
bool isStack(const UnitModel* unit) {
    return unit->isEnhanceMaterial() || unit->isAwakeMaterial();
}

// The last matching effect decides, not the highest: "super_success" followed by "big_success"
// gives 2. Without a match it stays 1, a plain success.
int resultOf(const std::vector<Quorvane::Fields>& effects) {
    int result = 1;
    for (const Quorvane::Fields& effect : effects) {
        if (effect.text() == "big_success") result = 2;
        if (effect.text() == "super_success") result = 3;
    }
    return result;
}

// The guide shows it at once; the server counts for itself.
void countForGuide(int levelBefore, int levelNow) {
    constexpr int kWanted = 30;
    MissionModel* mission = My::challengingGuideMission();
    // Only crossing the line counts: from 29 to 31 adds one, from 30 to 35 nothing, since the unit
    // was there already.
    if (!mission || mission->getMissionId() <= 0 || levelBefore >= kWanted || levelNow < kWanted ||
        mission->getAchievementCriterionType() != AchievementCriterionType::UnitCountGeLevel30)
        return;
    mission->setProgress(std::min(mission->getProgress() + 1, mission->getProgressMax()));
}

}  // namespace

UnitEnhanceKeeper* UnitEnhanceKeeper::create() {
    if (UnitEnhanceKeeper* lesson = createEnhanceKeeperFor(TutorialModel::getRunningFunction()))
        return lesson;
    return engine::make<UnitEnhanceKeeper>();
}

void UnitEnhanceKeeper::load() {
    reloadFolder();
    reloadMaterialFolder();
    if (delegate) delegate->successLoad();
}

void UnitEnhanceKeeper::enhance() {
    // Needs a base unit. The map built here is used twice, as the request and as the list of what
    // to take off afterwards.
    ValueVector units;
    ValueMap stacks;
    for (const UnitModel* unit : materials) {
        if (isStack(unit))
            stacks[std::to_string(unit->getId())] = unit->getCount();
        else
            units.push_back(unit->getSeq());
    }
    const ValueMap spent{{"folder_unit_no", baseUnit->getSeq()},
                         {"units", std::move(units)},
                         {"reinforced_material", stacks.empty() ? Value(ValueVector()) : Value(stacks)}};
    send(
        "unit/enhance", spent,
        [this, before = baseUnit, spent](const Fields& answer) { successEnhance(answer, before, spent); },
        [this](int code) {
            if (delegate) delegate->failEnhance(code);
        });
}

void UnitEnhanceKeeper::successEnhance(const Fields& answer, UnitModel* before, const ValueMap& spent) {
    UnitModel* grown = readGrownUnit(answer.part("enhanced"), before);
    if (!grown) {  // the next login brings all
        if (delegate) delegate->failFatally(kCantStore);
        return;
    }
    // Begun only now, so the early return above leaves bits, materials and the last result
    // untouched.
    Quorvane::Transaction writes;
    if (answer.has("bits")) My::player()->setBit(answer.number("bits"));
    if (answer.has("bugmax_units_count")) applyBugmaxCount(answer.number("bugmax_units_count"));
    countForGuide(before->getLevel(), grown->getLevel());
    showGrown(before, grown);
    enhanceResult = resultOf(answer.list("effect"));
    bool isStored = grown->save();
    exchange.endedAutoEnhance = false;
    // Each removal is tried even after a failure, as &= always evaluates its right side.
    for (const Value& seq : spent.at("units").asVector()) isStored &= removeUnit(seq.asInt(), exchange);
    // The ids became text to serve as keys, and turn back into numbers here.
    for (const auto& [id, count] : spent.at("reinforced_material").asMap())
        isStored &= takeMaterials(std::atoi(id.c_str()), count.asInt());
    isStored &= endExchange(answer, exchange, writes);
    if (!delegate) return;
    if (isStored)
        delegate->successEnhance();
    else
        delegate->failFatally(kCantStore);
}

void UnitEnhanceKeeper::showGrown(UnitModel* before, UnitModel* grown) {
    enhancedLevels.clear();
    // From level 5 to 8 this lists 5, 6, 7 and 8, if each step is one level, and then the grown
    // unit itself. With no level gained, the old unit and the grown one remain, so the list still
    // has a beginning and an end.
    for (UnitModel* step = before; step && step->getLevel() <= grown->getLevel(); step = step->getNextLevel())
        enhancedLevels.pushBack(step);
    enhancedLevels.pushBack(grown);
    for (std::size_t i = 0; i < My::folder().size(); ++i) {
        if (My::folder()[i]->getSeq() == grown->getSeq()) My::folder().replace(i, grown);
    }
    // If another unit has been chosen while the request ran, that choice stays.
    if (baseUnit == before) baseUnit = grown;
}
