#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/State.h"

class Block;
class PuzzleLayer;

// Turns panels into what the debug pages ask for: the one nearest to a point, all of them, or any plain one.
class DebugPanelReceiver : public Drelm::Framework::Battle::IStateDelegate {
public:
    DebugPanelReceiver();
    ~DebugPanelReceiver();

private:
    void onMessage(Battle::Message* message);
    void protect(PuzzleLayer& board, const Battle::Message& message);
};
