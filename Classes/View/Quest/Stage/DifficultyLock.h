#pragma once

#include "Classes/models/Guide/UnlockContentsModel.h"
#include "platform/engine/Names.h"

#include <functional>
#include <memory>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}

// The lock on rows "View/Quest_EventItem.ccbi" of a difficulty that isn't open yet.

void showLockCaption(Drelm::Framework::UI::UILayer* row, const std::string& caption);
// It bursts, and touches wait for that: for as long as the answer is held, too. It counts as seen even when
// the screen leaves meanwhile. `done` runs if this was the first time.
std::shared_ptr<void> openLock(Node* screen, Drelm::Framework::UI::UILayer* row,
                               UnlockContentsModel::Function feature, std::function<void()> done);
