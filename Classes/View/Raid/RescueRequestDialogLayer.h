#pragma once

#include "Classes/View/Dialog/StandInDialog.h"

class RaidModel;

// Asks other players to help against a raid boss.
// Stand-in: only its name shows; nobody is asked.
class RescueRequestDialogLayer : public DialogLayer {
public:
    static RescueRequestDialogLayer* showDialog(RaidModel* raid, Node* parent) {
        return showStandInDialog<RescueRequestDialogLayer>("RescueRequestDialogLayer", parent);
    }
    // Null: there is nothing to ask with yet.
    static RescueRequestDialogLayer* showDialogInBattle(int raidDiscoveryId, Node* parent) { return nullptr; }

    void setEnabledAllButton(bool enabled) {}
    void setEnabledFriendButton(bool enabled) {}
};
