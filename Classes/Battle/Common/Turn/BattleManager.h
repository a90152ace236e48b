#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "Classes/Battle/Common/Turn/StateBase.h"
#include "Classes/Battle/Common/Turn/StateSnapshot.h"
#include "Classes/Battle/Common/Turn/Timer.h"
#include "libs/framework/Battle/DefaultManager.h"

#include <functional>
#include <memory>
#include <string>

namespace Battle {

class DamageController;

// The state machine of one battle, and the owner of all that lives as long as the battle: its nodes, its
// messages and the damage controller.
//
// To go on: post what happened (TurnMessage.h), then call goToNextState. The state asked answers where to
// (States.cpp), and the battle changes in a later update, once nobody locks the transition.
class BattleManager : public DefaultManager, public TimerListener {
public:
    explicit BattleManager(Model* battleModel);  // takes it over
    ~BattleManager() override;

    static BattleManager* getInstance();  // null outside a battle
    static void destroyInstance();        // harmless without one; nobody calls it yet

    void Update(float seconds) override;

    // A request that a state answers with "not yet" is dropped.
    void goToNextState();
    // ... and the third update has come too. More than 0 seconds, in the battle's time.
    void goToNextStateAfter(float seconds);
    bool isNextStateTimerRunning() const { return stateTimer.IsCounting(); }
    // Whether it was asked since this state began; also when that request was dropped.
    bool isNextStateRequested() const;

    // A new state is in its Begin phase until its first update, a frame later.
    StateSnapshot getCurrentState() const;
    std::string getCurrentStateName() const;
    void removeDelegate(int stateId, IStateDelegate* delegate);
    void removeDelegateFromAllStates(IStateDelegate* delegate);

    DamageController* getDamageController() const { return damageController.get(); }

    // Holds the battle in its state until the last copy is gone. For callbacks: one that is never called
    // gives it back, too. Null outside a battle.
    static std::shared_ptr<void> holdState();

    void OnTimer(int id) override;

    // For whoever watches: called for each new state, before anybody acts in it.
    std::function<void()> stateBegins;
    bool isTransitionLocked() const { return transitionLockCount > 0; }

protected:
    void OnStateBegins() override {
        requestingStateId = kNoState;
        if (stateBegins) stateBegins();
    }
    bool IsMessageHeld(Message* message) override;
    void HandleMessage(Message* message) override;
    void NotifyStateOfMessage(Message* message) override;

private:
    static constexpr int kNoState = -2;
    int requestingStateId = kNoState;
    Timer stateTimer{0, this};
    int updatesUntilAdvance = 0;  // 0: no timed advance waits
    std::unique_ptr<DamageController> damageController;
    std::shared_ptr<char> life = std::make_shared<char>();  // what holds the state may live longer
};

}  // namespace Battle
