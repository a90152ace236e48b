#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"

#include <memory>

namespace Battle {
class BattleManager;
}

// A board in the smallest battle there is: one red unit, and no enemies. It stands in the state of the
// player's input, and goes wherever a tap takes it.
class BoardStage : public Battle::BattleSceneBase {
public:
    BoardStage();
    ~BoardStage() override;
    virtual bool init(unsigned long seed);  // of all random streams
    void update(float seconds) override;    // the battle, then the board

    Battle::BattleManager& getBattle() const { return *battle; }
    static Battle::Model* makeModel();  // of that battle

protected:
    virtual std::unique_ptr<Battle::BattleManager> makeBattleManager(Battle::Model* model);

private:
    std::unique_ptr<Battle::BattleManager> battle;
};
