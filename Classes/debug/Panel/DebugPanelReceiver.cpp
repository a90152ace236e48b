/*
 * Receives the messages of the debug pages while a battle runs and changes the panels on the
 * board. The constructor registers onMessage() with the Any state and the destructor takes it away
 * again. A message that has "frozen_setting" goes to protect(); for others targetsOf() chooses the
 * panels, which either get or lose the virus or are rewritten by fill() as another kind. What a
 * message contains, not a separate command, decides which of these happens.
 */
#include "Classes/debug/Panel/DebugPanelReceiver.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Effect/MessageValues.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"

#include <algorithm>
#include <vector>

using namespace Battle;

namespace {

using Blocks = std::vector<Block*>;

bool has(const Message& message, const char* name) {
    return message.GetParamaer(name);
}

// The pages send int or short.
int number(const Message& message, const char* name, int absent = 0) {
    // Tries int first, then short, then the fallback. The fallback passes through short, so it
    // must fit in 16 bits; the ones used here are 0, 2 and 3.
    return valueOr<int>(message, name, valueOr<short>(message, name, static_cast<short>(absent)));
}

// Compares in world space, since the given point is in world space and a panel's position is
// relative to its parent. Of two panels equally far away the earlier one wins; without panels the
// result is null.
Block* nearest(const Blocks& blocks, Vec2 world) {
    auto distance = [world](const Block* block) {
        return (block->getParent()->convertToWorldSpace(block->getPosition()) - world).length();
    };
    const auto found = std::min_element(blocks.begin(), blocks.end(), [&](const Block* a, const Block* b) {
        return distance(a) < distance(b);
    });
    return found == blocks.end() ? nullptr : *found;
}

// The first rule that fits wins: "change_all" of 1 takes every panel even if a position is given,
// then comes the panel nearest to the position, then the first Normal one. The result can be
// empty, and the callers' loops then do nothing.
Blocks targetsOf(const BlockManager& manager, const Message& message) {
    const Blocks all = manager.getBlocks([](Block*) { return true; });
    if (number(message, "change_all") == 1) return all;
    if (has(message, "position")) {
        Block* block = nearest(all, valueOr(message, "position", Vec2()));
        return block ? Blocks{block} : Blocks();
    }
    const Blocks plain = manager.getBlocks(BlockType::Normal);
    return plain.empty() ? Blocks() : Blocks{plain.front()};
}

// How much of what a panel of the kind has: see BlockData.
void fill(BlockData& record, const Message& message) {
    const BlockType type = record.getType();
    unsigned value = 0;
    int turns = 0;
    // The same name serves different purposes: "count" is the value of a bomb, but the turns of a
    // TimeBomb. A TimeBomb sent with damage 500 and no count gets value 500 and 3 turns.
    switch (type) {
        case BlockType::Bomb:
        case BlockType::CrackBomb:
            value = static_cast<unsigned>(number(message, "count"));
            break;
        case BlockType::TimeBomb:
        case BlockType::FixTimeBomb:
        case BlockType::Worm:
            value = static_cast<unsigned>(number(message, "damage"));
            turns = number(message, "count", 3);
            break;
        case BlockType::Poison:
            value = static_cast<unsigned>(number(message, "valList01"));
            turns = number(message, "valList02");
            break;
        default:
            value = static_cast<unsigned>(number(message, "val"));
            // Without a count a Magnet gets 3 turns, a Paint 2 and the remaining kinds 0.
            turns = number(message, "count",
                           type == BlockType::Magnet  ? 3
                           : type == BlockType::Paint ? 2
                                                      : 0);
            break;
    }
    record.setBlockValue(value);
    record.setCountDown(static_cast<unsigned>(turns));
    record.setStartedCountDown(0);
    // Without an attribute in the message the panel keeps the one it has, whereas a missing unit
    // sets the index to 0.
    if (has(message, "attribute")) record.setAttribute(static_cast<unsigned>(number(message, "attribute")));
    record.setUnitIndex(number(message, "unit"));
}

}  // namespace

// The battle manager must exist by now. The state keeps a pointer to this object, which is why the
// destructor has to undo the registration.
DebugPanelReceiver::DebugPanelReceiver() {
    BattleManager::getInstance()
        ->GetState(StateId::Any)
        ->SetDelegatorM(State::PhaseMessage, this, &DebugPanelReceiver::onMessage);
}

DebugPanelReceiver::~DebugPanelReceiver() {
    // The manager may be gone before this object, hence the check.
    if (auto* battle = BattleManager::getInstance()) battle->removeDelegateFromAllStates(this);
}

void DebugPanelReceiver::onMessage(Message* message) {
    auto* scene = BattleSceneBase::getInstance();
    PuzzleLayer* board = scene ? scene->getPuzzleLayer() : nullptr;
    if (message->GetType() != MessageType::DebugBlocks || !board) return;
    // Only the presence of the name counts here: a value of 0 also leads to protect(), where it
    // thaws.
    if (has(*message, "frozen_setting")) return protect(*board, *message);
    for (Block* block : targetsOf(*board->getBlockManager(), *message)) {
        if (has(*message, "virus_setting")) {
            const bool on = number(*message, "enable") == 1;
            // Switching the virus off passes 0 whatever "val" says. The panel keeps its kind,
            // because the loop goes on before the type is set.
            block->setVirusStatus(on, on ? valueOr(*message, "val", 0.0f) : 0, 0);
            continue;
        }
        // The type has to be set before fill(), which chooses by the record's type, and the
        // appearance comes last because it depends on both.
        block->data.setType(valueOr(*message, "block_type", BlockType::Normal));
        fill(block->data, *message);
        block->updateAppearance();
    }
}

void DebugPanelReceiver::protect(PuzzleLayer& board, const Message& message) {
    const bool on = number(message, "frozen_setting") == 1;
    Blocks blocks = targetsOf(*board.getBlockManager(), message);
    // A count replaces the chosen targets by panels that aren't yet in the wanted state. With two
    // frozen and five free panels, freezing 3 takes three of the five; asking for 9 takes all
    // five.
    if (has(message, "frozen_target_count")) {
        blocks =
            board.getBlockManager()->getBlocks([on](Block* block) { return block->isFrozenStatus() != on; });
        const auto most = static_cast<std::size_t>(number(message, "frozen_target_count"));
        if (blocks.size() > most) blocks.resize(most);
    }
    for (Block* block : blocks) block->setFrozenStatus(on ? 1 : 0);
}
