#include "Classes/Battle/Puzzle/Burst/RemainBurstController.h"

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockKind.h"
#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "Classes/Battle/Puzzle/Block/Bomb/ColorBreakBlockCore.h"
#include "Classes/Battle/Puzzle/Board/PuzzleCondition.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/BlockNumber.h"
#include "Classes/Battle/Puzzle/Burst/BurstRules.h"
#include "Classes/Battle/Puzzle/Burst/ChainProbe.h"
#include "Classes/Battle/Puzzle/Burst/Comparer.h"
#include "Classes/Battle/Puzzle/Burst/PaintProbe.h"
#include "Classes/Battle/Puzzle/Burst/RadiusDecision.h"
#include "Classes/Battle/Puzzle/Burst/ShieldedBlast.h"
#include "Classes/Battle/Puzzle/Burst/SomeAttributeDecision.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/effect/ParticleSystem.h"

#include <algorithm>
#include <utility>

using BlockState = Block::BlockState;
using Burst = BlockConditions::Burst;

namespace {

constexpr int kNumberZ = 702, kStrikeZ = 900, kPalvestrinZ = 1010;
constexpr float kAfterLastStrike = 0.2f, kStrikeEffectSeconds = 1;
constexpr float kPaintReach = 90 * 0.9f;  // for each step of the count-down
constexpr unsigned kPaintedBombValue = 8;

float rangeRate(const Block* bomb) {
    return PuzzleCondition::getInstance().getBombBurstRangeRate(static_cast<int>(bomb->data.getBlockValue()));
}

// It takes the hit, and stays on the board.
void crackWithoutBurst(Block* block) {
    block->crack();
    block->setBomBreak(false);
    block->resetChain();
}

// The colours of a paint panel are bits of its value: red to heal, then crash panels and jammers. Painted
// panels change their looks when the burst has ended.
void paintBlock(Block* block, int color) {
    constexpr int kBomb = 5;
    Battle::BlockData& data = block->data;
    data.painted = true;
    if (color < kBomb) {
        data.setType(BlockType::Normal);
        data.setAttribute(static_cast<unsigned>(color + 1));
    } else if (color == kBomb) {
        const auto* unit = Battle::PartyNode::currentUnit();
        data.setType(BlockType::Bomb);
        data.setUnitIndex(unit ? unit->getIndex() : 0);
        data.setBlockValue(kPaintedBombValue);
    } else {
        data.setType(BlockType::Jammer);
    }
}

}  // namespace

RemainBurstController::RemainBurstController(PuzzleLayer* board) : BurstControllerBase(board) {}
RemainBurstController::~RemainBurstController() = default;

void RemainBurstController::initBurstParameters() {
    phase = Phase::Idle;
    markedBlocks.clear();
    burstBlocks.clear();
    struckBlocks.clear();
    brokenFrozenBlocks.clear();
    burstInfos.clear();
    burstCount = 0;
}

void RemainBurstController::startFirstCrack(Block* block) {
    initBurstParameters();
    firstBlock = block;
    firedType = block->getBlockType();
    crackableBlock(block);
}

void RemainBurstController::crackableBlock(Block* block) {
    if (!isBurstLicense()) {
        if (phase == Phase::Idle) phase = Phase::WaitingForLicense;
        setBurstWait(true);
        OnBurstWaitEvent();
        return;
    }
    setBurstWait(false);
    phase = Phase::Running;
    if (!block->isOnBoard()) return;
    block->crackedBy = firedType;
    switch (firedType) {
        case BlockType::RemainBurst:
            crackSPBombBurstBlock(block);
            break;
        case BlockType::RemainColorBreak:
            crackColorBreakBlock(block);
            break;
        case BlockType::RemainPaint:
            crackPaintBlock(block);
            break;
        default:
            break;
    }
    block->onCheckCrackable();
}

void RemainBurstController::OnBurstLicenseUnlock() {
    setBurstLicense(true);
    setBurstWait(false);
    if (phase == Phase::WaitingForLicense) crackableBlock(firstBlock);
}

void RemainBurstController::update(float seconds) {
    if (phase != Phase::Running) return;
    if (seconds > 0) {
        for (const RefPtr<Block>& block : burstBlocks) {
            if (block->isOnBoard() && block->getCurrentState() == BlockState::Cracked) burstBlock(block);
        }
    }
    if (isAllBurstEnd()) reportBursts();
}

void RemainBurstController::noteReachedBlock(Block* block) {
    showColorGain(block);
    if (Burst::isBurstBreakableFreezePanel() && block->isFrozenStatus() && !block->isDurableStatus() &&
        block->isBreakable()) {
        brokenFrozenBlocks.push_back({block->getBlockAttribute(), block->getBlockType()});
    }
}

void RemainBurstController::crackSPBombBurstBlock(Block* bomb) {
    bomb->crack();
    ChainProbe probe;
    probe.excludeTypes = {BlockType::RemainBurst, BlockType::RemainColorBreak, BlockType::RemainPaint};
    std::list<Block*> reached = probeBlast(bomb, rangeRate(bomb), probe);

    std::list<Block*> further;
    for (Block* block : reached) {
        if (block->getBlockType() != BlockType::CrackBomb) continue;
        if (block->isFrozenStatus() && !Burst::isBurstBreakableFreezePanel()) continue;
        further.splice(further.end(), crackableCrackBombBlock(block));
    }
    reached.splice(reached.end(), further);
    reached.sort(Comparer::blockIdComparer);
    reached.unique();
    for (Block* block : reached) {
        if (!block->canDestroy()) crackInBlast(block);
    }
}

std::list<Block*> RemainBurstController::probeBlast(Block* bomb, float rate, ChainProbe& probe) {
    excludeUnbreakable(probe);
    RadiusDecision decision(rate * Block::BombExplosiveRange, true);
    std::list<Block*> blast = probe.probeBlocks(bomb, &decision);
    markedBlocks.insert(markedBlocks.end(), blast.begin(), blast.end());
    removeShieldedBlocks(bomb, blast);
    return blast;
}

std::list<Block*> RemainBurstController::crackableCrackBombBlock(Block* bomb) {
    ChainProbe probe;
    probe.excludeTypes = {BlockType::RemainBurst, BlockType::RemainColorBreak};
    const bool isSealed = Battle::PuzzleNode::getInstance()->isDisBombAttribute(bomb->getBlockAttribute());
    std::list<Block*> blast = probeBlast(bomb, isSealed ? 0 : rangeRate(bomb), probe);
    blast.push_back(bomb);

    std::list<Block*> further;
    const bool breaksIce = Burst::isActiveProtectPanelBreakStatusNodes(BlockType::CrackBomb);
    for (Block* block : blast) {
        if (block == bomb || block->getBlockType() != BlockType::CrackBomb) continue;
        if (!block->isFrozenStatus() || breaksIce) {
            further.splice(further.end(), crackableCrackBombBlock(block));
        }
    }
    blast.splice(blast.end(), further);
    blast.sort(Comparer::blockIdComparer);
    blast.unique();
    blast.remove_if([breaksIce](Block* block) {
        if (!block->isBreakable() || block->isDurableStatus()) {
            crackWithoutBurst(block);
            return true;
        }
        if (block->isFrozenStatus() && breaksIce) block->crack();  // the ice only
        return false;
    });
    return blast;
}

void RemainBurstController::crackInBlast(Block* block) {
    noteReachedBlock(block);
    if (Burst::isBurstBreakableFreezePanel() && !block->isDurableStatus()) block->data.setFrozenCount(0);
    if (block != firstBlock) {
        if (block->isFrozenStatus() || block->isDurableStatus() || !block->isBreakable()) {
            crackWithoutBurst(block);
            return;
        }
        block->crack();
        block->crackedBy = firedType;
    }
    burstBlocks.push_back(block);
}

void RemainBurstController::crackColorBreakBlock(Block* colorBreak) {
    ColorBreakInfo strikes;
    strikes.block = colorBreak;
    if (colorBreak->getCurrentState() == BlockState::Waiting && !colorBreak->isFrozenStatus()) {
        ChainProbe probe;
        probe.excludeTypes = {BlockType::RemainBurst, BlockType::Resonance, BlockType::RemainColorBreak,
                              BlockType::Jammer,      BlockType::Magnet,    BlockType::RemainPaint};
        excludeUnbreakable(probe);
        SomeAttributeDecision decision;
        for (Block* block : probe.probeBlocks(colorBreak, &decision)) {
            markedBlocks.push_back(block);
            noteReachedBlock(block);
            if (block != colorBreak) strikes.blocks.push_back(block);
        }
    }
    isStriking = true;
    startColorBreakEffect(
        strikes, [this](Block* target) { strike(target); },
        [this](const ColorBreakInfo& info) {
            auto* carrier = Node::create();
            ownerLayer->addChild(carrier);
            carrier->runAction(engine::Sequence::create(
                engine::DelayTime::create(kAfterLastStrike),
                engine::CallFunc::create([this, panel = info.block] { onBurstColorBreak(panel); }),
                engine::RemoveSelf::create()));
        });
    colorBreak->crack();
}

void RemainBurstController::strike(Block* target) {
    if (target->isDurableStatus() || (target->isFrozenStatus() && !Burst::isBurstBreakableFreezePanel())) {
        crackWithoutBurst(target);
        return;
    }
    struckBlocks.push_back(target);
    if (target->isFrozenStatus()) target->setFrozenStatus(0);
    if (target->getCurrentState() != BlockState::Idle) return;
    target->crack();
    target->crackedBy = firedType;
    if (Node* sparks = addParticles("CatchEng", target)) strikeEffects.push_back(sparks);
    if (!ColorBreakBlockCore::isPalvestrinActing()) return;
    using Drelm::Framework::UI::UILayer;
    auto* flash = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/effect/skl_palvestrin.ccbi");
    if (!flash) return;
    flash->setPosition(target->getPosition());
    flash->setScale(target->getScale());
    flash->setRemoveByComplete(true);
    ownerLayer->addChild(flash, kPalvestrinZ);
}

Node* RemainBurstController::addParticles(const char* kind, Block* block) {
    if (block->getBlockAttribute() == BlockAttribute::None) return nullptr;
    auto* particles = engine::ParticleSystem::create(
        std::string("asset/images/effect/pfx_CB_") + kind + "_" +
        BlockResourceManager::getElementWord(block->getBlockAttribute()) + ".plist");
    particles->setPosition(block->getPosition());
    particles->setScale(block->getScale());
    ownerLayer->addChild(particles, kStrikeZ);
    return particles;
}

void RemainBurstController::onBurstColorBreak(Block* colorBreak) {
    for (const RefPtr<Node>& effect : std::exchange(strikeEffects, {})) effect->removeFromParent();
    for (const RefPtr<Block>& target : std::exchange(struckBlocks, {})) {
        if (!target->isOnBoard()) continue;
        if (Node* shards = addParticles("SameBreak", target)) {
            shards->runAction(engine::Sequence::create(engine::DelayTime::create(kStrikeEffectSeconds),
                                                       engine::RemoveSelf::create()));
        }
        if (target->getBlockType() == BlockType::CrackBomb) {
            burstColorBreakCrackBomb(target);
        } else {
            crackToBurst(target);
        }
    }
    crackToBurst(colorBreak);
    isStriking = false;
}

void RemainBurstController::burstColorBreakCrackBomb(Block* bomb) {
    for (Block* block : crackableCrackBombBlock(bomb)) {
        if (block != bomb) block->crackedBy = BlockType::CrackBomb;
        crackToBurst(block);
    }
}

void RemainBurstController::crackToBurst(Block* block) {
    if (!block->isOnBoard()) return;
    if (block->isFrozenStatus()) {
        crackWithoutBurst(block);
        return;
    }
    if (block->getCurrentState() == BlockState::Idle) {
        const BlockType cracker = block->crackedBy;
        block->crack();
        block->crackedBy = cracker == BlockType::None ? firedType : cracker;
    }
    if (burstBlock(block)) burstBlocks.push_back(block);
}

void RemainBurstController::crackPaintBlock(Block* paint) {
    const float radius = static_cast<float>(paint->data.getCountDown()) * kPaintReach;
    const unsigned colors = paint->data.getBlockValue();
    if (burstBlock(paint)) burstBlocks.push_back(paint);

    RadiusDecision decision(radius, true);
    PaintProbe probe;
    const auto sectors = PaintProbe::decisionPaintedRange(paint, probe.probeBlocks(paint, &decision), radius);
    int color = 0;
    for (const std::list<Block*>& sector : sectors) {
        while (!(colors >> color & 1)) ++color;
        for (Block* block : sector) {
            if (BlockRules::of(block->getBlockType()).isPaintable) paintBlock(block, color);
        }
        ++color;
    }
}

bool RemainBurstController::burstBlock(Block* block) {
    const BlockType cracker = block->crackedBy;
    showNumber(block);
    // Paint panels don't crack.
    if (block->getCurrentState() == BlockState::Cracked || block->getBlockType() == BlockType::RemainPaint) {
        block->burst();
    }
    if (!recordBurst(block, cracker, burstInfos, burstCount)) return false;
    notifyBlockBurst(block);
    return true;
}

void RemainBurstController::showNumber(Block* block) {
    auto* scene = Battle::BattleSceneBase::getInstance();
    BlockNumber* number = scene && !BlockNumber::isChainOption() ? BlockNumber::create() : nullptr;
    if (!number) return;
    number->setPosition(ownerLayer->convertToWorldSpace(block->getPosition()));
    scene->addChild(number, kNumberZ);
    number->showNewNumberResult(Battle::DamageController::blockToCountRelativeValue(block),
                                block->getBlockAttribute() == BlockAttribute::Heal, false, -1);
    blockNumbers.push_back(number);
}

bool RemainBurstController::isAllBurstEnd() const {
    return !isStriking && std::all_of(burstBlocks.begin(), burstBlocks.end(),
                                      [](const RefPtr<Block>& block) { return hasBurst(block); });
}

// Where the attack, or the healing, starts from.
Vec2 RemainBurstController::findBurstPos(bool isHeal) const {
    std::list<Block*> blocks;
    for (const RefPtr<Block>& block : burstBlocks) {
        const BlockAttribute color = block->getBlockAttribute();
        if (color != BlockAttribute::None && (color == BlockAttribute::Heal) == isHeal) {
            blocks.push_back(block);
        }
    }
    const Block* farthest = BlockUtility::getChainFarthestBlock(firstBlock, blocks);
    if (!farthest) farthest = firstBlock;
    return farthest ? farthest->getPosition() : Vec2();
}

void RemainBurstController::reportBursts() {
    for (const RefPtr<Block>& block : markedBlocks) {
        if (block->getCurrentState() == BlockState::Idle) block->resetChain();
    }
    if (!brokenFrozenBlocks.empty()) {
        auto kinds = ownerLayer->getBrokenBlockKinds();
        kinds.insert(kinds.end(), brokenFrozenBlocks.begin(), brokenFrozenBlocks.end());
        ownerLayer->setBrokenBlockKinds(std::move(kinds));
    }
    notifyAllBlockBurstEnd(burstInfos, burstCount);
    for (const RefPtr<Block>& block : burstBlocks) {
        if (block->getCurrentState() == BlockState::BurstEnd) block->coercionDestroy();
    }
    countTapHack(burstBlocks);
    for (const RefPtr<BlockNumber>& number : std::exchange(blockNumbers, {})) number->close();
    initBurstParameters();
    firstBlock = nullptr;
}
