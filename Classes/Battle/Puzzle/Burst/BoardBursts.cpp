// Bursts, and new panels for those that went: parts of PuzzleLayer.
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Board/ColorGainStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockKind.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "Classes/Battle/Puzzle/Block/Bomb/BombBlockCore.h"
#include "Classes/Battle/Puzzle/Board/ChargePanel.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/RemainBurstController.h"
#include "Classes/Battle/Puzzle/Burst/SequentialBurstController.h"
#include "Classes/Battle/Puzzle/Burst/WaitBurstController.h"
#include "Classes/Battle/Puzzle/Fever/FeverBurstController.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>
#include <set>

using Battle::BlockData;

namespace {

constexpr float kRefillSeconds = 0.8f, kFirstFillSeconds = 1.5f;
constexpr float kBetweenExplosions = 1;
constexpr int kUsualBlockMax = 46;
constexpr int kMostArmed = 20;  // they go off one after the other: a tap must end

// Bits of BurstBlockInfo::burstStatus
constexpr std::uint16_t kCounts = 1 << 0;  // in the tap's attack and heal
// Set by markAsUseless() along with clearing kCounts; sealed crack bombs lose kCounts alone.
constexpr std::uint16_t kSealed = 1 << 1;
constexpr std::uint16_t kUsable = 1 << 4;

// Other bits stay as they are: 17, which is kCounts and kUsable, becomes 18. The cast is needed
// because bit operations widen the value to int.
void markAsUseless(BurstBlockInfo& record) {
    record.burstStatus = static_cast<std::uint16_t>((record.burstStatus & ~kCounts) | kSealed);
}

}  // namespace

// Has to run before any other burst method, as they use currentController and the map unchecked.
// The layer listens to each controller; Wait is the current one while nothing bursts.
void PuzzleLayer::initBurstControllers() {
    auto add = [this](ControllerType type, std::unique_ptr<BurstControllerBase> controller) {
        controller->addListener(this);
        burstControllers[type] = std::move(controller);
    };
    add(ControllerType::Wait, std::make_unique<WaitBurstController>(this));
    add(ControllerType::Sequential, std::make_unique<SequentialBurstController>(this));
    add(ControllerType::RemainBurst, std::make_unique<RemainBurstController>(this));
    add(ControllerType::Fever, std::make_unique<FeverBurstController>());
    currentController = getBurstController(ControllerType::Wait);
}

// The map keeps ownership. at() throws for a type that initBurstControllers() hasn't added.
BurstControllerBase* PuzzleLayer::getBurstController(ControllerType type) const {
    return burstControllers.at(type).get();
}

SequentialBurstController* PuzzleLayer::getSequentialBurstController() const {
    return static_cast<SequentialBurstController*>(getBurstController(ControllerType::Sequential));
}

bool PuzzleLayer::isBurstRunning() const {
    return !currentController->isBurstFinished();
}

void PuzzleLayer::unlockBurstLicense() {
    // The licence is set before the hook runs, so the hook already finds it granted.
    currentController->setBurstLicense(true);
    currentController->OnBurstLicenseUnlock();
}

// Picks the controller by the kind of panel; kinds not named here, bombs among them, go to the
// sequential one. A null block is ignored.
void PuzzleLayer::startBurst(Block* block) {
    if (!block) return;
    ControllerType type = ControllerType::Sequential;
    switch (block->getBlockType()) {
        case BlockType::RemainBurst:
        case BlockType::RemainColorBreak:
        case BlockType::RemainPaint:
            type = ControllerType::RemainBurst;
            break;
        case BlockType::Fever:
            type = ControllerType::Fever;
            break;
        default:
            break;
    }
    // Switched before the crack starts, because isBurstRunning() and onAllBlockBurstEnd() ask the
    // current controller.
    currentController = getBurstController(type);
    currentController->startFirstCrack(block);
}

void PuzzleLayer::onBlockBurst(Block* block) {
    // Only panels left waiting by a burst get one of their own later. Each adds to armedInTap,
    // which canArm() and refillBlocks() hold against kMostArmed.
    if (block->getCurrentState() != Block::BlockState::Waiting) return;
    burstWaitQueue.push_back(block);
    ++armedInTap;
}

bool PuzzleLayer::canArm(const Block* block) {
    const auto* board = dynamic_cast<const PuzzleLayer*>(block->getParent());
    // A block whose parent isn't a PuzzleLayer has no count to check and may arm.
    return !board || board->armedInTap < kMostArmed;
}

// Closes one burst: orders new panels, works out what each record is worth, stores the records for
// the tap, then fires the next waiting panel or publishes the lot.
void PuzzleLayer::onAllBlockBurstEnd(const std::vector<BurstBlockInfo>& bursts, int count) {
    // They have burst, too, but stay.
    for (ChargePanel* panel : chargePanels) {
        if (!panel->isCharged()) continue;
        panel->setCharged(false);
        // Staying panels need no replacement: of 10 that burst, 2 of them charged, 8 are to be
        // refilled.
        --count;
    }
    refillBlocks(count);
    playFeverBackgroundWhiteout(false);
    std::vector<BurstBlockInfo> records = bursts;
    // Runs before the flags are changed, so the enemies' statuses see the records as the
    // controller gave them. classifyBursts() needs the answer.
    const bool isColorGained = countColorGain(records);
    clearSealedBurstFlags(records, BlockConditions::DisPanel::getTargetTypes());
    classifyBursts(records, isColorGained);
    // Comes after classifyBursts(), which may give a jammer the current unit's colour; that colour
    // is then told as well.
    tellChainColors(records);
    burstInfos.insert(burstInfos.end(), records.begin(), records.end());
    heldBlock = nullptr;
    // Both positions belong to the controller that has just finished, so they are read before Wait
    // takes its place.
    lastBurstPosition = currentController->getBlockBurstPos();
    lastHealBurstPosition = currentController->getHealBlockBurstPos();
    currentController = getBurstController(ControllerType::Wait);
    fireNextWaitingBlock();
    stepWorldOnce();
}

// Each colour that a tap or an explosion has broken is a chain of its own.
void PuzzleLayer::tellChainColors(const std::vector<BurstBlockInfo>& records) {
    auto* battle = Battle::BattleManager::getInstance();
    if (!battle) return;
    // The set reduces the records to one message per colour: three red and two blue panels give
    // two messages.
    std::set<BlockAttribute> colors;
    for (const BurstBlockInfo& record : records) {
        if (record.has(BurstBlockInfo::Broken) && record.attribute != BlockAttribute::None)
            colors.insert(record.attribute);
    }
    for (BlockAttribute color : colors) {
        auto* message = new Battle::Message(Battle::MessageType::ChainColor);
        message->SetValue("attribute", static_cast<int>(color));
        battle->PostMessage(message);
    }
}

void PuzzleLayer::fireNextWaitingBlock() {
    // Counted reference: the panel has to outlive the delay below even if it leaves the board
    // meanwhile.
    RefPtr<Block> next;
    while (!next && !burstWaitQueue.empty()) {
        // Panels that have gone since they were queued are dropped without a burst. When none is
        // left, the tap is over.
        if (burstWaitQueue.front()->isOnBoard()) next = burstWaitQueue.front();
        burstWaitQueue.pop_front();
    }
    if (!next) {
        publishBursts();
        return;
    }
    auto fire = [this, next] {
        // Checked again, since the panel may have left during the wait; the next in the queue then
        // takes its turn.
        if (!next->isOnBoard()) {
            fireNextWaitingBlock();
            return;
        }
        startBurst(next);
        stepWorldOnce();
    };
    // A real second, where the battle plays itself at double speed.
    const float speed = Battle::TotalWarBattleLogic::isTotalWarOnlyAutoPlay()
                            ? engine::Director::getInstance()->getScheduler()->getTimeScale()
                            : 1;
    // At a time scale of 2 the delay is 2 scaled seconds, which pass in one real second.
    runLater(kBetweenExplosions * speed, fire);
}

// One message for a tap and all explosions that it led to.
void PuzzleLayer::publishBursts() {
    // While a skill or an effect holds the battle in the player's input, nobody would hear of it.
    const auto* held = Battle::BattleManager::getInstance();
    if (tapUnderWay && held && held->getCurrentState().isState(Battle::StateId::PlayerInput) &&
        held->isNextStateRequested()) {
        // Nothing has been cleared yet, so the next try finds the tap and its records unchanged.
        runLater(0, [this] { publishBursts(); });
        return;
    }
    // The tap's state is reset before anyone is told, and the exchange empties burstInfos, so the
    // next tap starts with no records of this one.
    tapUnderWay = false;
    armedInTap = 0;
    std::vector<BurstBlockInfo> records = std::exchange(burstInfos, {});
    for (BurstBlockInfo& record : records) record.block = nullptr;  // most have left the board
    if (auto* battle = Battle::BattleManager::getInstance()) {
        auto* message = new Battle::Message(Battle::MessageType::BlockBurstEnd);
        message->SetValue("burst_infos", records);
        // The stored positions are in the board's own coordinates; the receivers get world
        // coordinates.
        message->SetValue("last_burst_pos", convertToWorldSpace(lastBurstPosition));
        message->SetValue("last_heal_burst_pos", convertToWorldSpace(lastHealBurstPosition));
        battle->PostMessage(message);
    }
    if (auto* scene = Battle::BattleSceneBase::getInstance()) scene->onBurstBlocks(records);
}

// Enemies take what panels of their colour give.
bool PuzzleLayer::countColorGain(const std::vector<BurstBlockInfo>& records) {
    auto* battle = Battle::BattleNode::getInstance();
    auto* area = battle ? battle->getAreaNode() : nullptr;
    auto* floor = area ? area->getCurrentFloor() : nullptr;
    if (!floor) return false;
    bool isGained = false;
    for (Battle::EnemyNode* enemy : floor->getEnemies()) {
        if (enemy->getHp() <= 0) continue;
        // Each living enemy starts from the full records, but its own statuses share them: the
        // second one sees only what the first has left over.
        std::vector<BurstBlockInfo> remaining = records;
        for (auto* gain : Battle::activeStatuses<Battle::ColorGainStatusNode>(enemy)) {
            gain->calcBreakCount(remaining);
            remaining = gain->getBurstBlockInfo();
            // True as soon as a living enemy has such a status, even if none of the panels matched
            // it.
            isGained = true;
        }
    }
    return isGained;
}

void PuzzleLayer::classifyBursts(std::vector<BurstBlockInfo>& records, bool isColorGained) {
    using Touch = BlockConditions::Touch;
    using Burst = BlockConditions::Burst;
    Battle::UnitNode* current = Battle::PartyNode::currentUnit();
    for (BurstBlockInfo& record : records) {
        BlockType type = record.blockType, cracker = record.crackerType;
        // Repaints before the flags are judged; the record itself still goes through the checks
        // below.
        if (type == BlockType::RemainPaint) renewPaintedBlocks();
        if (type == BlockType::Bomb && BombBlockCore::isSealed(record.unitIndex, record.value)) {
            // Without kUsable the record is marked useless at the end of this pass.
            record.burstStatus &= static_cast<std::uint16_t>(~kUsable);
        }

        // Kinds with another rule than IfBroken count however they went. The rest count only if
        // the cracker was one that breaks them, which the cases below decide.
        bool isWanted = BlockRules::of(type).count != BlockRules::IfBroken;
        bool isBreakTarget = false;
        if (cracker == BlockType::Normal) {
            isBreakTarget = !isWanted && Touch::isTouchBreakTarget(type);
        } else if (cracker == BlockType::CrackBomb || cracker == BlockType::RemainBurst ||
                   cracker == BlockType::RemainColorBreak) {
            // Colour jammers follow the rule for taps even when an explosion reaches them.
            isBreakTarget = !isWanted && (type == BlockType::ColorJammer ? Touch::isTouchBreakTarget(type)
                                                                         : Burst::isBurstBreakTarget(type));
        } else if (cracker == BlockType::Laser) {
            isBreakTarget = type != BlockType::Paint;
        }
        // Done after clearSealedBurstFlags(), so the jammer is checked for seals under its former
        // colour.
        if (type == BlockType::Jammer && isBreakTarget && current) record.attribute = current->getAttribute();
        // Needs the block pointer, which publishBursts() clears later. A panel marked as gained
        // counts as taken only if a living enemy has a gain status.
        bool isTaken = record.block && record.block->data.colorGained && isColorGained;
        if ((!isWanted && !isBreakTarget) || !(record.burstStatus & kUsable) || isTaken)
            markAsUseless(record);
    }
}

void PuzzleLayer::renewPaintedBlocks() {
    for (Block* block : blockManager->getBlocks([](Block* b) { return b->data.painted; })) {
        // Panels that are still paint keep their mark and are looked at again next time.
        if (block->getBlockType() == BlockType::Paint || block->getBlockType() == BlockType::RemainPaint)
            continue;
        block->updateAppearance();
        // Status marks go on after the redraw, which could otherwise cover or replace them.
        applyBlockStatusMarks(block);
        block->data.painted = false;
    }
}

// A panel loses its worth only if both its colour and its kind are sealed. Crack bombs are checked
// apart, against the colours sealed for bombs.
void PuzzleLayer::clearSealedBurstFlags(std::vector<BurstBlockInfo>& records,
                                        const std::vector<BlockType>& types) {
    auto contains = [](const auto& list, auto value) {
        return std::find(list.begin(), list.end(), value) != list.end();
    };
    auto sealed = puzzleNode->getDisPanelAttributes(nullptr, false);
    auto sealedBombs = puzzleNode->getDisBombAttributes();
    for (BurstBlockInfo& record : records) {
        if (contains(sealed, record.attribute) && contains(types, record.blockType)) markAsUseless(record);
        if (record.blockType == BlockType::CrackBomb && contains(sealedBombs, record.attribute)) {
            record.burstStatus &= static_cast<std::uint16_t>(~kCounts);
        }
    }
}

void PuzzleLayer::refillBlocks(int count) {
    int most = blockManager->getBlockMax();
    // Negative if reserve and board together exceed the limit. With a limit of 46, no reserve and
    // 48 panels on the board, room is -2, and a request for 5 shrinks to 3.
    int room = most - blockManager->getReserveCount() - static_cast<int>(blockManager->allBlocks().size());
    // Panels that have burst still lie on the board here, so the count isn't cut to the room.
    count = std::min(room < 0 ? count + room : count, most);
    if (count <= 0) return;
    // Once a tap has armed its limit, only normal panels are asked for, so the refill brings no
    // new explosions into it.
    const BlockType type = armedInTap < kMostArmed ? BlockType::None : BlockType::Normal;
    blockManager->startGenerateBlock(kRefillSeconds, blockManager->generateRandomBlockDataList(count, type));
}

void PuzzleLayer::generateInitialBlocks() {
    const int most = blockManager->getBlockMax();
    // The stored panels come first; only the gap up to the limit is filled with random ones.
    blockManager->generateBlocks(puzzleNode->getBlocks());
    // Panels of an unknown kind go with the next frame.
    const auto& blocks = blockManager->allBlocks();
    const auto staying = std::count_if(blocks.begin(), blocks.end(),
                                       [](const auto& entry) { return !entry.second->canDestroy(); });
    // With a limit of 46 and 40 stored panels, 2 of them about to go, 38 stay and 8 are generated.
    const int missing = most - static_cast<int>(staying);
    if (missing > 0) {
        blockManager->startGenerateBlock(kFirstFillSeconds,
                                         blockManager->generateRandomBlockDataList(missing, BlockType::None));
    }
    if (auto* scene = Battle::BattleSceneBase::getInstance()) {
        // The wider frame is shown only for a limit above the usual 46.
        scene->setPuzzleLayerExpansionVisible(most > kUsualBlockMax);
    }
}
