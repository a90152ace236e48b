/*
 * Checks the lines through one cell by walking each from its first cell in even steps; the board
 * must be square.
 */
#include "Classes/models/Traversal/BoardLines.h"

#include <cmath>

BoardLines BoardLines::through(int cell, const std::vector<bool>& isClear) {
    const int side = static_cast<int>(std::lround(std::sqrt(isClear.size())));
    const auto isWhole = [&](int first, int step) {
        for (int i = 0; i < side; ++i) {
            if (!isClear[static_cast<std::size_t>(first + i * step)]) return false;
        }
        return true;
    };
    BoardLines lines;
    if (side == 0 || cell < 0 || cell >= side * side) return lines;
    const int row = cell / side, column = cell % side;
    if (isWhole(column, side)) lines.vertical = column + 1;
    if (isWhole(row * side, 1)) lines.horizontal = row + 1;
    lines.rightDiagonal = row == column && isWhole(0, side + 1);
    // On a 3 by 3 board this starts at 2 and steps by 2: cells 2, 4 and 6.
    lines.leftDiagonal = row + column == side - 1 && isWhole(side - 1, side - 1);
    return lines;
}
