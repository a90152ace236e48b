#pragma once

namespace engine {
class Node;
}

// What keeps a union unit out of battle, drawn on the middle of its place: 1 a character stands in it twice,
// 2 a unit is missing, 3 both, as `TotalWarUnionUnitModel::isValid` says. 0 takes the mark away.
void showInvalidMark(engine::Node* place, int fault);
