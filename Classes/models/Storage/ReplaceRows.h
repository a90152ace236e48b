#pragma once

#include "platform/engine/base/Value.h"

#include <string>

// Writes rows of several columns each, given one after the other, with a hundred to a statement. False at the
// first statement that fails; the rows before it stay.
bool replaceRows(const std::string& tableAndColumns, int columns, const engine::ValueVector& values);
