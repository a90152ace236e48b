#pragma once

class BattleInformationModel;

namespace Battle {

// What the rules ask of the scene that shows them: who else fights along. The newest scene answers; in a
// battle that one plays alone, nobody does.
class BattleRoom {
public:
    static BattleRoom* getInstance() { return newest; }  // null outside a battle
    virtual BattleInformationModel* getBattleInformationModel() const { return nullptr; }
    virtual void onCoopPartyRotate() {}  // while it is still the last one's turn

protected:
    BattleRoom() { newest = this; }
    ~BattleRoom() {
        if (newest == this) newest = nullptr;
    }

private:
    static inline BattleRoom* newest = nullptr;
};

}  // namespace Battle
