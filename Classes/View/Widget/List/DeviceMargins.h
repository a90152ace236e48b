#pragma once

#include "platform/engine/Names.h"

#include <initializer_list>

namespace Drelm::Framework::UI {
class UILayer;
}

// What a phone keeps free at the upper and lower edge of its screen, for its camera or its own bar.

// Lifts a list's place off the lower edge. Returns the room for the list, which ends below the upper one.
Size fitBetweenMargins(Node* place);
// The same for a place under a header of its own, "headers": that is lowered as far as its highest point,
// "header_area", reaches into the upper margin. Returns by how much.
float lowerHeader(Drelm::Framework::UI::UILayer* layout, Node* place);
Size fitAboveMargin(Node* place);
// Moves the named parts of a layout off the edge that they belong to.
void keepOffEdges(Drelm::Framework::UI::UILayer* layout, std::initializer_list<const char*> upper,
                  std::initializer_list<const char*> lower);
// A background drawn for 720 x 1136 grows with larger windows.
void coverWindow(Node* background);
