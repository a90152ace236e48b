/*
 * Orders panels by rising serial number, equal numbers counting as neither before.
 */
#include "Classes/Battle/Puzzle/Burst/Comparer.h"

#include "Classes/Battle/Puzzle/Block/Block.h"

bool Comparer::blockIdComparer(const Block* a, const Block* b) {
    return a->data.getSerialId() < b->data.getSerialId();
}
