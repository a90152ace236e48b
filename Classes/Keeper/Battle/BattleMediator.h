#pragma once

#include <functional>

class BattleInformationModel;
namespace Drelm::Framework::Battle::Model {
class Model;
}

// Between the battle and the rest of the game.
class BattleMediator {
public:
    using BattleModel = Drelm::Framework::Battle::Model::Model;

    // The report of a battle that has ended.
    static void beginSendResult(BattleModel* battle) {}
    // The battle is over: its screen leaves. The model lives until the battle scene goes.
    static void gotoMain(BattleModel* battle, BattleInformationModel* information, bool autoLoop) {
        if (battleLeft) battleLeft(battle);
    }
    static inline std::function<void(BattleModel* battle)> battleLeft;
};
