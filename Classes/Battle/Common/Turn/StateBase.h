#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/State.h"

#include <map>

namespace Battle {

// A state of a battle. It does no battle work, it only decides where the battle goes next: to its usual next
// state, unless a message or the battle's situation say otherwise. All of them stand in States.cpp.
class StateBase : public State {
public:
    StateBase(int id, const char* stateName, int usualNext);

    int getId() const { return id; }
    // Asked at each request for the next state. The state's own id: not yet.
    virtual int GetNext() { return next; }

    void OnBegin() override;
    void OnMessage(Message* message) override;
    void OnEnd() override;
    void OnExit() override;

    // A message whose type is a state's code makes that state the next.
    static int getMessageCode(int stateId);  // 20000 for an unknown state; nobody calls it yet

protected:
    virtual void beforeBegin() {}
    virtual void afterBegin() {}  // has the last word, whatever those that listen have posted
    virtual void beforeMessage(const Message& message) {}

    int next;

private:
    bool selectNextByMessageCode(int messageType);

    const int id, usualNext;
};

// All states of a battle by their id, new ones. The caller owns them.
std::map<int, State*> createBattleStates();

// The last of the states that part a turn: tells whom an attack or a death belongs to. 1 from a battle's
// start.
int getLastMainStateId();

}  // namespace Battle
