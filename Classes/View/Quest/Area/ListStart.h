#pragma once

#include "platform/engine/Names.h"

#include <functional>

class ResponsiveTableView;

// How the lists of quests and stages begin.

// Calls back once the list of quests isn't on its way, at once when it isn't now. Until then the screen shows
// that it loads.
void whenQuestsAreThere(Node* screen, std::function<void()> then);

// The rows come in, after them their bonuses one by one, then what more units with all their bugs have
// brought.
void enterQuestRows(Node* screen, ResponsiveTableView* table);
