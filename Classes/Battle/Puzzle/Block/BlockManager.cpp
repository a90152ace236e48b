/*
 * Keeps the panels of a board in a map sorted by serial number and answers questions about them,
 * runs their countdowns and explosions, and steers their physics bodies. Queries copy pointers out
 * of the map, so their order is repeatable and the caller may change the board while walking the
 * result. Saving and restoring the awake state go together as a pair around work that disturbs
 * resting bodies. Removing a panel also cuts the links that other panels and the panel itself
 * hold.
 */
#include "Classes/Battle/Puzzle/Block/BlockManager.h"

#include "Classes/Battle/Common/Settings.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <box2d/box2d.h>

#include <algorithm>

namespace {

bool isIdle(const Block* block) {
    return block->getCurrentState() == Block::BlockState::Idle;
}

// The order in which time bombs and worms are asked.
constexpr BlockType kGimmickTypes[] = {BlockType::TimeBomb, BlockType::FixTimeBomb, BlockType::Worm};

bool canAct(Block* block, int kind) {
    return isIdle(block) && block->isGimmick() && block->canGimmickAction(kind);
}

bool isGimmickType(BlockType type) {
    return std::find(std::begin(kGimmickTypes), std::end(kGimmickTypes), type) != std::end(kGimmickTypes);
}

}  // namespace

BlockManager::BlockManager()
    : velocityThreshold(Settings::GetInstance()->Get("block_velocity_threshold", 0.01f)) {}

// Takes the first entry afresh each round, since removeBlock erases it. The loop ends only if each
// key equals the serial id of its panel.
BlockManager::~BlockManager() {
    while (!blocks.empty()) removeBlock(blocks.begin()->second);
}

// The one query that doesn't filter by state: a predicate that wants idle panels must test for it.
std::vector<Block*> BlockManager::getBlocks(const std::function<bool(Block*)>& predicate) const {
    std::vector<Block*> found;
    for (auto& [id, block] : blocks) {
        if (predicate(block)) found.push_back(block);
    }
    return found;
}

std::vector<Block*> BlockManager::getBlocks(BlockAttribute attribute) const {
    if (attribute == BlockAttribute::None) return {};
    // Wrapped in a vector to reach the overload for lists; a bare attribute would call this method
    // again.
    return getBlocks(std::vector{attribute});
}

std::vector<Block*> BlockManager::getBlocks(const std::vector<BlockAttribute>& attributes) const {
    return getBlocks([&](Block* block) {
        return isIdle(block) && std::find(attributes.begin(), attributes.end(), block->getBlockAttribute()) !=
                                    attributes.end();
    });
}

std::vector<Block*> BlockManager::getBlocks(BlockType type) const {
    if (type == BlockType::None) return {};
    return getBlocks([type](Block* block) { return isIdle(block) && block->getBlockType() == type; });
}

// Keeps the order of `among` and any duplicates in it, and doesn't ask whether the panels are on
// this board.
std::vector<Block*> BlockManager::getBlocksInRange(BlockAttribute attribute,
                                                   const std::vector<Block*>& among) {
    std::vector<Block*> found;
    if (attribute == BlockAttribute::None) return found;
    std::copy_if(among.begin(), among.end(), std::back_inserter(found), [attribute](Block* block) {
        return isIdle(block) && block->getBlockAttribute() == attribute;
    });
    return found;
}

std::vector<Block*> BlockManager::getBlocksInRange(BlockType type, const std::vector<Block*>& among) {
    std::vector<Block*> found;
    if (type == BlockType::None) return found;
    std::copy_if(among.begin(), among.end(), std::back_inserter(found),
                 [type](Block* block) { return isIdle(block) && block->getBlockType() == type; });
    return found;
}

std::vector<Block*> BlockManager::getBadStatusBlocks() const {
    return getBlocks(
        [](Block* block) { return isIdle(block) && BlockUtility::isBadStatusBlock(block->getBlockType()); });
}

Block* BlockManager::findBlockById(int serialId) const {
    auto found = blocks.find(serialId);
    return found == blocks.end() ? nullptr : found->second;
}

bool BlockManager::canBlockGimmickAction(BLOCK_GIMMICK kind) const {
    if (kind != COUNT_DOWN && kind != EXPLODE) return false;
    return std::any_of(blocks.begin(), blocks.end(), [kind](const auto& entry) {
        return isGimmickType(entry.second->getBlockType()) && canAct(entry.second, kind);
    });
}

std::vector<Block*> BlockManager::startBlockGimmickAction(BLOCK_GIMMICK kind) {
    std::vector<Block*> started;
    if (kind != COUNT_DOWN && kind != EXPLODE) return started;
    // The loop runs over a copied list, and canAct is asked only when a panel's turn comes, after
    // the earlier ones have started.
    for (Block* block : getBlocks([](Block* b) { return isGimmickType(b->getBlockType()); })) {
        if (!canAct(block, kind)) continue;
        block->startGimmickAction(kind);
        started.push_back(block);
    }
    // One pass counts once, however many panels started. The check of the kind above keeps the
    // index within the two counters.
    if (!started.empty()) ++gimmickActionCounts[static_cast<std::size_t>(kind)];
    return started;
}

std::vector<Block*> BlockManager::getBlockGimmickActionList(BLOCK_GIMMICK kind) const {
    std::vector<Block*> found;
    if (kind != COUNT_DOWN && kind != EXPLODE) return found;
    // Grouped by kind, then by number: with a worm 3 and a time bomb 7 the answer is 7, 3, whereas
    // startBlockGimmickAction takes 3 first.
    for (BlockType type : kGimmickTypes) {
        for (Block* block : getBlocks(type)) {
            if (canAct(block, kind)) found.push_back(block);
        }
    }
    return found;
}

bool BlockManager::isAllBlocksStopGimmick() const {
    return std::none_of(blocks.begin(), blocks.end(),
                        [](const auto& entry) { return entry.second->isPlayingGimmick(); });
}

void BlockManager::setFallingVelocity(b2Body* body) {
    if (!body || body->GetType() == b2_staticBody) return;
    float battleSpeed = engine::Director::getInstance()->getScheduler()->getTimeScale();
    // Replaces the whole velocity, so sideways motion is lost as well. At a time scale of 2 the
    // panel falls at 0.36.
    body->SetLinearVelocity({0, -0.18f * battleSpeed});  // wakes it, unless it is 0
}

void BlockManager::updateSetLinearVelocity() {
    for (auto& [id, block] : blocks) setFallingVelocity(block->data.body);
}

void BlockManager::moveTo(b2World* newWorld) {
    world = newWorld;
    for (auto& [id, block] : blocks) block->moveTo(newWorld);
}

void BlockManager::wakeUpAllBlocks() {
    for (auto& [id, block] : blocks) {
        if (!block->data.body) continue;
        // Explicit, because the velocity set next wouldn't wake the body at a time scale of 0.
        block->data.body->SetAwake(true);
        setFallingVelocity(block->data.body);
    }
}

void BlockManager::sleepDownAllBlocks() {
    for (auto& [id, block] : blocks) {
        if (block->data.body) block->data.body->SetAwake(false);  // and stops it
    }
}

void BlockManager::saveAwakeState() {
    // Only the outermost save takes the list. Two nested saves bring the depth to 2; the first
    // restore lowers it to 1 and returns, the second reaches 0 and acts.
    if (awakeStateDepth++ > 0) return;
    awakeBlocks.clear();
    for (auto& [id, block] : blocks) {
        if (block->data.body && block->data.body->IsAwake()) awakeBlocks.push_back(block);
    }
}

void BlockManager::restoreAwakeState() {
    if (--awakeStateDepth > 0) return;
    // Both lists are in the order of the numbers.
    auto awake = awakeBlocks.begin();
    // Walks map and list side by side. With panels 1, 2, 3 and a saved 1 and 3, only 2 is put to
    // sleep. This counts on the saved panels still being in the map, as the cursor moves on only
    // at a match. A saved panel that has since fallen asleep isn't woken.
    for (auto& [id, block] : blocks) {
        if (awake != awakeBlocks.end() && *awake == block) {
            ++awake;
        } else if (block->data.body && block->data.body->IsAwake()) {
            block->data.body->SetAwake(false);
        }
    }
    awakeBlocks.clear();
}

bool BlockManager::isAllBlocksStop() const {
    return areAllSlowerThan(velocityThreshold);
}

bool BlockManager::areAllSlowerThan(float speed) const {
    return std::all_of(blocks.begin(), blocks.end(), [speed](const auto& entry) {
        b2Body* body = entry.second->data.body;
        // Panels without a body count as resting, and so does an empty board. The comparison is
        // strict: a speed of exactly the threshold is still moving.
        return !body || body->GetLinearVelocity().Length() < speed;
    });
}

void BlockManager::update(float seconds) {
    updateBlocks(seconds);
    updateGeneration(seconds);
}

void BlockManager::updateBlocks(float seconds) {
    // Walks the map itself, so a panel's update must not erase that panel from it.
    for (auto& [id, block] : blocks) block->update(seconds);
}

void BlockManager::removeBlock(Block* block) {
    auto entry = blocks.find(block->data.getSerialId());
    // The pointer is compared too, so that a different panel under the same number isn't erased.
    // On a mismatch the error is logged and the rest of the cleanup still runs.
    if (entry != blocks.end() && entry->second == block) {
        blocks.erase(entry);
    } else {
        engine::logAssertion("BlockManager::removeBlock: panel %d isn't on this board",
                             block->data.getSerialId());
    }
    // chainParent is a bare pointer; left alone it would point at a panel that has gone.
    for (auto& [id, other] : blocks) {
        if (other->chainParent == block) other->chainParent = nullptr;
    }
    block->destroyBody();
    block->manager = nullptr;
    // Last, as nothing here touches the panel afterwards.
    block->removeFromParent();
}

void BlockManager::forgetBlocks() {
    // The member is emptied before the first body is destroyed, so anything that looks at the
    // board meanwhile finds no panels. Nodes stay with their parent, unlike in removeBlock.
    for (auto& [id, block] : std::exchange(blocks, {})) {
        block->destroyBody();
        block->manager = nullptr;
    }
}
