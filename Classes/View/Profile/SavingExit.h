#pragma once

#include "platform/engine/Names.h"

#include <memory>

namespace engine {
class Action;
}

// A member of a screen that the server hears of before it goes. Touches wait between `begin` and one of the
// other two.
class SavingExit {
public:
    SavingExit();
    ~SavingExit();
    void begin(Node* screen, engine::Action* go, engine::Action* stay);
    void saved();
    // The screen stays, and the next try saves all of it again. Who is refused twice goes without: what the
    // server doesn't want would hold him for ever, and the next login brings what it has.
    void failed(Node* screen, int code);

private:
    RefPtr<engine::Action> proceed, cancel;
    std::shared_ptr<void> loading;
    int refusals = 0;
};
