#include "Classes/Battle/Puzzle/Block/BlockConditions.h"

#include "Classes/Battle/Common/Status/PanelBreakStatusNode.h"
#include "Classes/Battle/Common/Status/ToleranceStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

#include <algorithm>

using Battle::BattleManager;
using Battle::hasActiveStatus;
using Battle::PanelBreakStatusNode;
using Battle::PartyNode;
using Battle::ToleranceStatusNode;

namespace {

constexpr int kLaserState = 50;

enum Answer : char { no, yes, rule };

// One row for each kind. Rule: what isTouchBreakTarget says, or its contrary where that is the question. A
// "no" to touch and preview also leaves it to that rule.
struct Rules {
    BlockType type;
    Answer touchable, untouchable, preview, freezesBoard, joinsChain, changeable;
};
constexpr Rules kRules[] = {
    {BlockType::Resonance, no, no, yes, yes, no, no},    {BlockType::Bomb, yes, no, yes, yes, yes, no},
    {BlockType::CrackBomb, yes, no, yes, yes, yes, yes}, {BlockType::Jammer, no, rule, no, yes, no, no},
    {BlockType::TimeBomb, no, rule, no, yes, yes, no},   {BlockType::FixTimeBomb, no, rule, no, yes, yes, no},
    {BlockType::ColorBreak, yes, no, yes, yes, yes, no}, {BlockType::Damage, yes, no, yes, yes, yes, no},
    {BlockType::Magnet, no, rule, no, yes, yes, no},     {BlockType::Paint, no, rule, no, yes, yes, no},
    {BlockType::Durable, yes, no, yes, yes, yes, no},    {BlockType::ColorJammer, no, rule, no, yes, no, no},
    {BlockType::Poison, yes, no, yes, yes, yes, no},     {BlockType::Hacking, yes, no, yes, yes, yes, no},
    {BlockType::Worm, no, rule, no, yes, no, no},        {BlockType::Normal, yes, no, yes, yes, yes, yes},
};

const Rules& rulesOf(BlockType type) {
    static constexpr Rules kNone{BlockType::None, no, no, no, no, no, no};
    for (const Rules& rules : kRules) {
        if (rules.type == type) return rules;
    }
    return kNone;
}

bool isLaserOn() {
    BattleManager* manager = BattleManager::getInstance();
    return manager && manager->getCurrentState().isState(kLaserState);
}

bool hasTolerance(const char* effect) {
    return hasActiveStatus<ToleranceStatusNode>(PartyNode::currentUnit(), [effect](const auto& status) {
        return status.getToleranceCount() != 0 && status.getToleranceEffect() == effect;
    });
}

bool hasPanelBreak(BlockType type, bool (PanelBreakStatusNode::*mode)() const) {
    return hasActiveStatus<PanelBreakStatusNode>(PartyNode::currentUnit(), [=](const auto& status) {
        return (status.*mode)() && status.isTargetBlock(type);
    });
}

template <class Change>
void changeVirusTolerances(BlockType type, Change change) {
    if (type != BlockType::Virus) return;
    for (auto* status : Battle::activeStatuses<ToleranceStatusNode>(PartyNode::currentUnit())) {
        if (status->getToleranceEffect() == "virus" && status->getToleranceCount() > 0) change(*status);
    }
}

template <std::size_t N>
bool contains(const BlockType (&types)[N], BlockType type) {
    return std::find(types, types + N, type) != types + N;
}

constexpr BlockType kDarkOut[] = {BlockType::Normal, BlockType::ColorBreak, BlockType::CrackBomb,
                                  BlockType::Bomb,   BlockType::Resonance,  BlockType::Paint};
constexpr BlockType kDisPanel[] = {BlockType::Normal, BlockType::CrackBomb, BlockType::Resonance};
constexpr BlockType kEnhanceBlock[] = {BlockType::Normal, BlockType::CrackBomb};
constexpr BlockType kStatusEnhanceBlock[] = {
    BlockType::Normal,      BlockType::Bomb,     BlockType::CrackBomb,   BlockType::Jammer,
    BlockType::ColorJammer, BlockType::TimeBomb, BlockType::FixTimeBomb, BlockType::Damage};

}  // namespace

bool BlockConditions::Touch::isTouchBreakTarget(BlockType type) {
    return isLaserOn() || isTouchBreakTargetInLaserBreak(type);
}

bool BlockConditions::Touch::isTouchBreakTargetInLaserBreak(BlockType type) {
    if (type == BlockType::Poison) return hasTolerance("poison");
    if (type == BlockType::Hacking) return hasTolerance("hacking");
    return hasPanelBreak(type, &PanelBreakStatusNode::isTouchBreakable);
}

bool BlockConditions::Touch::isTouchableType(BlockType type) {
    return rulesOf(type).touchable == yes || isTouchBreakTarget(type);
}

bool BlockConditions::Touch::isUnTouchableType(BlockType type) {
    return rulesOf(type).untouchable == rule && !isTouchBreakTarget(type);
}

bool BlockConditions::Touch::isNeedShowCrackPreviewType(BlockType type) {
    return rulesOf(type).preview == yes || isTouchBreakTarget(type);
}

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

void BlockConditions::Touch::checkToleranceCount(BlockType type) {
    changeVirusTolerances(type, [](ToleranceStatusNode& status) {
        status.setToleranceCount(status.getToleranceCount() - 1);
        status.setTapCount(status.getTapCount() - 1);
    });
}

bool BlockConditions::Burst::isBurstBreakTarget(BlockType type) {
    if (type == BlockType::Poison) return hasTolerance("poison");
    if (type == BlockType::Hacking && hasTolerance("hacking")) return true;
    return hasPanelBreak(type, &PanelBreakStatusNode::isBurstBreakable);
}

bool BlockConditions::Burst::isActiveProtectPanelBreakStatusNodes(BlockType) {
    Battle::UnitNode* unit = PartyNode::currentUnit();
    return unit && unit->viewIndex == 1 &&
           hasActiveStatus<PanelBreakStatusNode>(
               unit, [](const auto& status) { return status.getTargetType() == BlockType::None; });
}

bool BlockConditions::Burst::isBurstToleranceTarget(BlockType type) {
    return type == BlockType::Virus && hasTolerance("virus");
}

bool BlockConditions::Physics::isSelectedFrozenType(BlockType type) {
    return rulesOf(type).freezesBoard == yes;
}

bool BlockConditions::NormalChainProbe::isProbeableType(BlockType type) {
    return rulesOf(type).joinsChain == yes;
}

bool BlockConditions::NormalChainProbe::isChangeableType(BlockType type) {
    return type == BlockType::Normal;
}

bool BlockConditions::ChangeBlockSkill::isChangeableToSomeType(BlockType type) {
    return rulesOf(type).changeable == yes;
}

std::vector<BlockType> BlockConditions::DarkOut::getTargetTypes() {
    return {std::begin(kDarkOut), std::end(kDarkOut)};
}
bool BlockConditions::DarkOut::isTargetType(BlockType type) {
    return contains(kDarkOut, type);
}
std::vector<BlockType> BlockConditions::DisPanel::getTargetTypes() {
    return {std::begin(kDisPanel), std::end(kDisPanel)};
}
bool BlockConditions::DisPanel::isTargetType(BlockType type) {
    return contains(kDisPanel, type);
}
std::vector<BlockType> BlockConditions::EnhanceBlock::getTargetTypes() {
    return {std::begin(kEnhanceBlock), std::end(kEnhanceBlock)};
}
bool BlockConditions::EnhanceBlock::isTargetType(BlockType type) {
    return contains(kEnhanceBlock, type);
}
std::vector<BlockType> BlockConditions::StatusEnhanceBlock::getTargetTypes() {
    return {std::begin(kStatusEnhanceBlock), std::end(kStatusEnhanceBlock)};
}
bool BlockConditions::StatusEnhanceBlock::isTargetType(BlockType type) {
    return contains(kStatusEnhanceBlock, type);
}
