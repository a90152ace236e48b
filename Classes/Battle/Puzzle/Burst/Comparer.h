#pragma once

class Block;

// The order in which chains are told: by the panels' numbers.
class Comparer {
public:
    static bool blockIdComparer(const Block* a, const Block* b);
};
