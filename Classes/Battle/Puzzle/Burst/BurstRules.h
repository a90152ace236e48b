#pragma once

#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"
#include "platform/engine/Names.h"

#include <vector>

class Block;
struct BurstBlockInfo;

// What all ways of breaking panels have in common.

// Appends the record of a panel that has burst; `count` grows with those that leave the board. Colour breaks
// and paint panels are armed now. False, and nothing happens, when the panel hasn't burst. The cracker is
// what the panel's crackedBy was before: bursting may have wiped it.
bool recordBurst(Block* block, BlockType cracker, std::vector<BurstBlockInfo>& records, int& count);

// Whether nothing more is to be waited for: it has gone, is armed, or stays.
bool hasBurst(Block* block);

// A panel that heals an enemy shows it.
void showColorGain(Block* block);

// Hacking panels among these take taps from the unit in front.
void countTapHack(const std::vector<RefPtr<Block>>& burst);
