#pragma once

#include "Classes/debug/Menu/DebugLayer.h"

#include <functional>

namespace Battle {
class IDebugBattleSceneBase;
}

// The menu over a battle that is being debugged: switches, quick changes of hit points and gauges, and the
// way to all other pages.
class MainDebugLayer : public DebugLayer {
public:
    // The scene hears when the menu closes; null for one without debug tools.
    static MainDebugLayer* create(Battle::IDebugBattleSceneBase* scene);
    void nodeSetting() override;
    void didTapButtonCallBack(Ref* sender, int tag) override;
    void didControlCallBack(Ref* sender, ControlEvent event, int tag) override;

    // By a part of all hit points. The party never dies of it; enemies change in the player's input only.
    virtual void dotRecoveryToParty(float part);
    virtual void dotDamageToParty(float part);
    virtual void dotDamageToEnemy(float part);
    virtual void dotRecoveryToEnemy(float part);

private:
    void changeEnemies(float part, bool isDamage);
    void killEnemies();
    void destroyRaid();
    void restartBattle();

    Battle::IDebugBattleSceneBase* scene = nullptr;
};
