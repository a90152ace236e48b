#pragma once

#include "platform/engine/Names.h"

#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}

// In the middle of a list that is empty: why, and what helps. An empty text takes it away. Null without it.
Drelm::Framework::UI::UILayer* showListTips(Node* screen, const std::string& text);
