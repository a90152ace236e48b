#pragma once

#include <list>

class Block;
class ChainProbe;

// A blast spares jammers and worms unless the unit's statuses let it break them.
void excludeUnbreakable(ChainProbe& probe);

// Takes out of a blast what dimension shields keep from it: the panels under one, and all of them when the
// bomb itself lies under one.
void removeShieldedBlocks(Block* bomb, std::list<Block*>& blast);
