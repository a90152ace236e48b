#pragma once

#include "platform/engine/Names.h"

#include <string>

namespace engine {
class EditBox;
class NineSlice;
}  // namespace engine

// A field for one line of the player's, as large as its place.
engine::EditBox* addTextField(Node* place, const std::string& placeholder, int maxLength, float fontSize = 22,
                              engine::NineSlice* plate = nullptr);
