#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/State.h"

namespace Battle {

class BattleManager;

// Plays the parts of a battle that aren't there yet: it ends their states after the time that they would
// take, so that every battle can be played from its start to its end. Who adds such a part deletes its lines
// in the table.
class StateStandIns : public IStateDelegate {
public:
    explicit StateStandIns(BattleManager& battle, bool isShown = false);  // on a scene

private:
    void endState();
    void beginPartyRotate();

    BattleManager& battle;
};

}  // namespace Battle
