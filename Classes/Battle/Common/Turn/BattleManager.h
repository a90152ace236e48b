#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "Classes/Battle/Common/Turn/StateSnapshot.h"
#include "libs/framework/Battle/DefaultManager.h"

namespace Battle {

// The state machine of one battle.
class BattleManager : public DefaultManager {
public:
    enum MessageType { kNextState = 3 };

    explicit BattleManager(Model* battleModel);
    ~BattleManager() override;

    static BattleManager* getInstance();  // null outside a battle

    // Posts the request: the state changes when the manager next handles its messages.
    void goToNextState();
    bool isNextStateRequested() const;
    StateSnapshot getCurrentState() const;
    std::string getCurrentStateName() const;
    void removeDelegateFromAllStates(IStateDelegate* delegate);

protected:
    bool IsMessageHeld(Message* message) override;
    void HandleMessage(Message* message) override;
    void NotifyStateOfMessage(Message* message) override;

private:
    static std::map<int, State*> createStates();
    int requestingStateId = -2;
};

}  // namespace Battle
