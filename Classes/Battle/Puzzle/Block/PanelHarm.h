#pragma once

class Block;

// Whether a damage, hacking or poison panel that breaks now harms the party; else it is only cleared away.
bool harmsParty(Block* block);
