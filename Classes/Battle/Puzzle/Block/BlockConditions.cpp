/*
 * Answers what may happen to a kind of panel when it is tapped, blasted, chained or marked. Fixed
 * answers come from the BlockRules entry of the kind; the others also ask the active statuses of
 * PartyNode::currentUnit(), and touch asks whether the battle is in its laser state. The helpers
 * at the top put these questions, and the public methods combine them. The virus tolerance
 * counters are the one thing changed here: taps are counted up first and later paid for from the
 * tolerance.
 */
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"

#include "Classes/Battle/Common/Status/Board/PanelBreakStatusNode.h"
#include "Classes/Battle/Common/Status/Tolerance/ToleranceStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockKind.h"

#include <algorithm>

using Battle::BattleManager;
using Battle::hasActiveStatus;
using Battle::PanelBreakStatusNode;
using Battle::PartyNode;
using Battle::ToleranceStatusNode;

namespace {

// Without a battle manager the laser counts as off.
bool isLaserOn() {
    BattleManager* manager = BattleManager::getInstance();
    return manager && manager->getCurrentState().isState(Battle::StateId::Laser);
}

// Any count but 0 passes, even one below zero, whereas changeVirusTolerances touches only counts
// above zero.
bool hasTolerance(const char* effect) {
    return hasActiveStatus<ToleranceStatusNode>(PartyNode::currentUnit(), [effect](const auto& status) {
        return status.getToleranceCount() != 0 && status.getToleranceEffect() == effect;
    });
}

// mode picks the question, touch or burst. One and the same status has to say yes to it and also
// name the type; two statuses that each meet one half don't add up.
bool hasPanelBreak(BlockType type, bool (PanelBreakStatusNode::*mode)() const) {
    return hasActiveStatus<PanelBreakStatusNode>(PartyNode::currentUnit(), [=](const auto& status) {
        return (status.*mode)() && status.isTargetBlock(type);
    });
}

// Applies change to every active virus tolerance, not just the first. One whose count has come
// down to 0 is left out from then on.
template <class Change>
void changeVirusTolerances(BlockType type, Change change) {
    if (type != BlockType::Virus) return;
    for (auto* status : Battle::activeStatuses<ToleranceStatusNode>(PartyNode::currentUnit())) {
        if (status->getToleranceEffect() == "virus" && status->getToleranceCount() > 0) change(*status);
    }
}

// Lists the kinds whose number in the given BlockRules field isn't 0, lowest number first: with 2
// for one kind and 1 for another, the second leads. Kinds with equal numbers come in no fixed
// order, as std::sort doesn't keep it.
std::vector<BlockType> targetsOf(int BlockRules::*place) {
    std::vector<BlockType> types;
    // BlockType is one byte, so this tries every value it can have, named or not; BlockRules::of
    // has to accept them all.
    for (int type = 0; type < 256; ++type) {
        if (BlockRules::of(static_cast<BlockType>(type)).*place)
            types.push_back(static_cast<BlockType>(type));
    }
    std::sort(types.begin(), types.end(),
              [=](BlockType a, BlockType b) { return BlockRules::of(a).*place < BlockRules::of(b).*place; });
    return types;
}

}  // namespace

bool BlockConditions::Touch::isTouchBreakTarget(BlockType type) {
    return isLaserOn() || isTouchBreakTargetInLaserBreak(type);
}

// Poison and hacking depend on a tolerance alone; panel break statuses aren't asked about them.
bool BlockConditions::Touch::isTouchBreakTargetInLaserBreak(BlockType type) {
    if (type == BlockType::Poison) return hasTolerance("poison");
    if (type == BlockType::Hacking) return hasTolerance("hacking");
    return hasPanelBreak(type, &PanelBreakStatusNode::isTouchBreakable);
}

bool BlockConditions::Touch::isTouchableType(BlockType type) {
    return BlockRules::of(type).touch == BlockRules::Free || isTouchBreakTarget(type);
}

// Not the opposite of isTouchableType: a kind whose rule is Shown or Ignored, and that nothing
// lets the finger break, is neither. While the laser is on, no kind is untouchable.
bool BlockConditions::Touch::isUnTouchableType(BlockType type) {
    return BlockRules::of(type).touch == BlockRules::Barred && !isTouchBreakTarget(type);
}

bool BlockConditions::Touch::isNeedShowCrackPreviewType(BlockType type) {
    const BlockRules::Touch touch = BlockRules::of(type).touch;
    return touch == BlockRules::Shown || touch == BlockRules::Free || isTouchBreakTarget(type);
}

// The laser lets every kind through, not only viruses.
bool BlockConditions::Touch::isTouchToleranceTarget(BlockType type) {
    if (isLaserOn()) return true;
    return type == BlockType::Virus &&
           hasActiveStatus<ToleranceStatusNode>(PartyNode::currentUnit(), [](const auto& status) {
               return status.isValidToleranceVirusPanel();
           });
}

void BlockConditions::Touch::initToleranceTapCount(BlockType type) {
    changeVirusTolerances(type, [](ToleranceStatusNode& status) { status.setTapCount(0); });
}

void BlockConditions::Touch::checkToleranceTapCount(BlockType type) {
    changeVirusTolerances(type,
                          [](ToleranceStatusNode& status) { status.setTapCount(status.getTapCount() + 1); });
}

// Pays for one counted tap. With a tolerance of 3 and two taps counted, two calls leave a
// tolerance of 1 and no taps.
void BlockConditions::Touch::checkToleranceCount(BlockType type) {
    changeVirusTolerances(type, [](ToleranceStatusNode& status) {
        status.setToleranceCount(status.getToleranceCount() - 1);
        status.setTapCount(status.getTapCount() - 1);
    });
}

bool BlockConditions::Burst::isBurstBreakTarget(BlockType type) {
    if (type == BlockType::Poison) return hasTolerance("poison");
    // Unlike with touch, hacking without a tolerance goes on to the panel break statuses.
    if (type == BlockType::Hacking && hasTolerance("hacking")) return true;
    return hasPanelBreak(type, &PanelBreakStatusNode::isBurstBreakable);
}

// The type passed in plays no part. What counts is a status aimed at None, which stands for frozen
// panels, on a unit whose viewIndex is 1.
bool BlockConditions::Burst::isActiveProtectPanelBreakStatusNodes(BlockType) {
    Battle::UnitNode* unit = PartyNode::currentUnit();
    return unit && unit->viewIndex == 1 &&
           hasActiveStatus<PanelBreakStatusNode>(
               unit, [](const auto& status) { return status.getTargetType() == BlockType::None; });
}

bool BlockConditions::Burst::isBurstToleranceTarget(BlockType type) {
    return type == BlockType::Virus && hasTolerance("virus");
}

// Every kind counts except those that touch ignores.
bool BlockConditions::Physics::isSelectedFrozenType(BlockType type) {
    return BlockRules::of(type).touch != BlockRules::Ignored;
}

bool BlockConditions::NormalChainProbe::isProbeableType(BlockType type) {
    return BlockRules::of(type).joinsChain;
}

bool BlockConditions::NormalChainProbe::isChangeableType(BlockType type) {
    return type == BlockType::Normal;
}

bool BlockConditions::ChangeBlockSkill::isChangeableToSomeType(BlockType type) {
    return BlockRules::of(type).isChangeable;
}

// For this and the three subjects below, one number in BlockRules does two jobs: 0 means the kind
// is no target, and anything else is its place in the list. So getTargetTypes and isTargetType
// agree.
std::vector<BlockType> BlockConditions::DarkOut::getTargetTypes() {
    return targetsOf(&BlockRules::darkOut);
}
bool BlockConditions::DarkOut::isTargetType(BlockType type) {
    return BlockRules::of(type).darkOut != 0;
}
std::vector<BlockType> BlockConditions::DisPanel::getTargetTypes() {
    return targetsOf(&BlockRules::seal);
}
bool BlockConditions::DisPanel::isTargetType(BlockType type) {
    return BlockRules::of(type).seal != 0;
}
std::vector<BlockType> BlockConditions::EnhanceBlock::getTargetTypes() {
    return targetsOf(&BlockRules::enhancement);
}
bool BlockConditions::EnhanceBlock::isTargetType(BlockType type) {
    return BlockRules::of(type).enhancement != 0;
}
std::vector<BlockType> BlockConditions::StatusEnhanceBlock::getTargetTypes() {
    return targetsOf(&BlockRules::mark);
}
bool BlockConditions::StatusEnhanceBlock::isTargetType(BlockType type) {
    return BlockRules::of(type).mark != 0;
}
