#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

// Asks other players to help against a raid boss.
class RescueRequestDialogLayer : public DialogLayer {
public:
    // Null: there is nothing to ask with yet.
    static RescueRequestDialogLayer* showDialogInBattle(int raidDiscoveryId, Node* parent) { return nullptr; }
};
