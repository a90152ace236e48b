#pragma once

#include <list>

class Block;

// Takes out of a blast what dimension shields keep from it: the panels under one, and all of them when the
// bomb itself lies under one.
void removeShieldedBlocks(Block* bomb, std::list<Block*>& blast);
