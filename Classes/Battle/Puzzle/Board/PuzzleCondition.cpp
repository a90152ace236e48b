/*
 * Works out the board's numbers from the battle's PuzzleNode, the statuses in force and the damage
 * table. The one shared instance holds a plain pointer to the node that can be null, so the
 * functions that use it test it first. No result is stored: each call reads the statuses again,
 * and one that starts or ends shows in the next call.
 */
#include "Classes/Battle/Puzzle/Board/PuzzleCondition.h"

#include "Classes/Battle/Common/Damage/DamageCalculator.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Board/ChangeBombRangeStatusNode.h"
#include "Classes/Battle/Common/Status/Board/CrashConditionStatusNode.h"
#include "Classes/Battle/Common/Status/Board/CrashPanelCountStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/ChangePanelRatioStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/InvalidateChangePanelRatioStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

#include <algorithm>

using namespace Battle;

namespace {

constexpr BlockAttribute kColors[] = {BlockAttribute::Red, BlockAttribute::Blue, BlockAttribute::Green,
                                      BlockAttribute::Yellow, BlockAttribute::Heal};
constexpr int kSkill = 1, kAbility = 2;

float burstRange(int count) {
    return DamageCalculator::blockBreakRow(count)[DamageCalculator::kBurstRange];
}

}  // namespace

PuzzleCondition& PuzzleCondition::getInstance() {
    static PuzzleCondition condition;
    return condition;
}

std::vector<float> PuzzleCondition::getBlockGenRatios() const {
    std::vector<float> ratios(6, 0.0f);
    auto ratio = [&](BlockAttribute color) -> float& { return ratios[static_cast<std::size_t>(color)]; };
    if (!puzzleNode) return ratios;
    for (BlockAttribute color : kColors) ratio(color) = puzzleNode->getBlockRatio(color);

    PartyNode* party = PartyNode::ofBattle();
    // Marks the colours that a skill has set. Abilities get a pass of their own afterwards, so the
    // order of the statuses in the party doesn't matter between the two kinds.
    bool settled[6] = {};
    std::vector<ChangePanelRatioStatusNode*> changes;
    if (party) changes = party->GetChildren<ChangePanelRatioStatusNode>();
    // A skill sets a colour's ratio, abilities add to it where no skill does.
    for (auto* change : changes) {
        BlockAttribute color = change->getAttribute();
        if (change->getSkillKindType() != kSkill ||
            hasActiveStatus<InvalidateChangePanelRatioStatusNode>(
                party, [color](const auto& status) { return status.getAttribute() == color; })) {
            continue;
        }
        // With several skills for one colour the last in the list wins.
        ratio(color) = change->getAppearanceRatio();
        settled[static_cast<std::size_t>(color)] = true;
    }
    for (auto* change : changes) {
        BlockAttribute color = change->getAttribute();
        if (change->getSkillKindType() != kAbility || !change->isConditionActive() ||
            settled[static_cast<std::size_t>(color)]) {
            continue;
        }
        // Only the distance from the node's own ratio is added, so abilities pile up: from 0.2,
        // two abilities of 0.3 give 0.2 + 0.1 + 0.1 = 0.4.
        ratio(color) += change->getAppearanceRatio() - puzzleNode->getBlockRatio(color);
    }

    float sum = 0;
    for (float& value : ratios) {
        // Abilities below the node's ratio can push a colour under zero: from 0.2, two of 0.05 end
        // at -0.1, which counts as 0.
        value = std::max(value, 0.0f);
        sum += value;
    }
    // Four colours at 0.2 and one at 0.4 sum to 1.2 and become 1/6 and 1/3. When all are 0 there
    // is nothing to divide by.
    if (sum != 0) {
        for (float& value : ratios) value /= sum;
    }
    return ratios;
}

void PuzzleCondition::resetBlockGenRaitos() {
    if (!puzzleNode) return;
    for (BlockAttribute color : kColors) puzzleNode->setBlockRatio(color, 0.2f);
}

float PuzzleCondition::getBombBurstRangeRate(int value) const {
    if (value <= 0) return 0;
    float rate = burstRange(value);
    for (auto* status : activeStatuses<ChangeBombRangeStatusNode>(PartyNode::currentUnit())) {
        rate *= status->getBombRate();
    }
    return rate;
}

float PuzzleCondition::getChangeBombBurstRangeRate() const {
    float rate = 1;
    for (auto* status : activeStatuses<ChangeBombRangeStatusNode>(PartyNode::currentUnit())) {
        rate *= status->getBombRate();
    }
    return rate;
}

float PuzzleCondition::getBombSizeFromBurstRangeRate(float rate) const {
    // Compares with the bare table, without the statuses' factors. The test is strict: a rate
    // equal to a row's range moves on to the next row.
    for (int count = 1; count < DamageCalculator::kBlockBreakRows; ++count) {
        if (rate < burstRange(count)) return static_cast<float>(count);
    }
    return DamageCalculator::kBlockBreakRows;
}

int PuzzleCondition::getBombCount() const {
    if (!puzzleNode) return 12;
    int count = puzzleNode->getBlockCrashCount();
    UnitNode* unit = PartyNode::currentUnit();
    auto conditions = activeStatuses<CrashConditionStatusNode>(unit);
    for (auto* status : conditions) count += status->getChangedValue();
    // The second kind of status counts only when none of the first is active. It is measured from
    // 6: a create count of 4 shortens the chain by 2.
    if (conditions.empty()) {
        for (auto* status : activeStatuses<CrashPanelCountStatusNode>(unit))
            count += status->getCreateCount() - 6;
    }
    return std::max(count, 1);
}
