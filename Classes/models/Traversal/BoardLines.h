#pragma once

#include <vector>

// The lines of a board that a newly cleared cell has completed. Cells count from 0, row by row.
struct BoardLines {
    int vertical = 0, horizontal = 0;  // the column and the row, from 1 on; 0: none
    bool rightDiagonal = false;        // from the first cell to the last one
    bool leftDiagonal = false;

    static BoardLines through(int cell, const std::vector<bool>& isClear);
    bool isAny() const { return vertical || horizontal || rightDiagonal || leftDiagonal; }
};
