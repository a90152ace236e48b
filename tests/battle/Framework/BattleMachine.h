// A small battle for the framework's tests: two states, three kinds of node, and a diary of what happens.
#pragma once

#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/ModelFactory.h"
#include "libs/framework/Battle/Node/NodeFactory.h"

#include <gtest/gtest.h>

namespace battletest {

using namespace Drelm::Framework::Battle;
using Drelm::Framework::Battle::Node::NodeBase;
using Drelm::Framework::Battle::Node::NodeFactory;

// Being inline, this is one string for the whole test program, so entries of an earlier test stay
// in it until somebody takes them. Entries are parted by one space, with none in front of the
// first.
inline std::string diary;
inline void note(const std::string& entry) {
    diary += (diary.empty() ? "" : " ") + entry;
}
// Hands over the entries and leaves an empty diary, so each call gives just what was noted since
// the last one.
inline std::string takeDiary() {
    return std::exchange(diary, {});
}

// The destructor can still read its name, because the parameters belong to the base class, which
// is destroyed after this body has run.
class FighterModel : public Model::Model {
public:
    static constexpr const char* kTypeName = "TestFighterModel";
    explicit FighterModel(const char* name = "") : Model(kTypeName) { SetValue("PRAM_UNIQUE_NAME", name); }
    ~FighterModel() override { note("~" + GetValue<std::string>("PRAM_UNIQUE_NAME") + "Model"); }
    std::string name() const { return GetValue<std::string>("PRAM_UNIQUE_NAME"); }
};

// Writes down the hooks and whatever it hears in state 1.
class FighterNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "TestFighterNode";
    FighterNode() : NodeBase(kTypeName) {}
    // Uses the node's own copy of the name and not the model. A node that was never woken has an
    // empty name and notes a bare "~".
    ~FighterNode() override { note("~" + name); }

    void Awake() override {
        name = GetModel()->GetValue<std::string>("PRAM_UNIQUE_NAME");
        note(name + ":Awake");
    }
    // Each fighter listens to state 1, so a machine with fighters needs a state with that number.
    void Init() override {
        note(name + ":Init");
        GetManager()->GetState(1)->SetDelegatorM(State::PhaseMessage, this, &FighterNode::hear);
    }
    void InitWithChildren() override { note(name + ":Children" + std::to_string(children().size())); }
    // The cast is unchecked: a fighter may only be hung below another fighter.
    void OnAddToParent(NodeBase* parent) override {
        note(name + ":to" + static_cast<FighterNode*>(parent)->name);
    }
    void OnRemoveFromParent(NodeBase*) override { note(name + ":off"); }

    // Notes first and calls back afterwards, so "X70" stands before whatever the callback sets
    // off.
    void hear(Message* message) {
        note(name + std::to_string(message->GetType()));
        if (onMessage) onMessage(message->GetType());
    }

    std::string name;
    std::function<void(int type)> onMessage;
};

class DiaryState : public State {
public:
    // Here and below the letter is noted before the base class runs, which puts it ahead of the
    // entries of the listeners called from there.
    void OnBegin() override { note("B"), State::OnBegin(); }
    void OnUpdate(float dt) override { note("U"), State::OnUpdate(dt); }
    void OnMessage(Message* m) override { note("M" + std::to_string(m->GetType())), State::OnMessage(m); }
    void OnMessageConsumed(Message* m) override {
        note("C" + std::to_string(m->GetType())), State::OnMessageConsumed(m);
    }
    void OnEnd() override { note("E"), State::OnEnd(); }
    void OnExit() override { note("X"), State::OnExit(); }
};

class Machine : public DefaultManager {
public:
    using DefaultManager::collapsedMessageTypes;
    using DefaultManager::collapseResetMessageTypes;
    using DefaultManager::currentState;
    using DefaultManager::DefaultManager;
    using DefaultManager::states;

    void post(int type) { PostMessage(new Message(type)); }
    // Drops older entries first, so the result holds this one frame only.
    std::string update() {
        takeDiary();
        Update(0.016f);
        return takeDiary();
    }
    FighterNode* find(const char* name) { return static_cast<FighterNode*>(FindNodeByUniqueName(name)); }
    // The new node hangs nowhere yet. The caller has to attach it or destroy it.
    FighterNode* make(const char* name) {
        return static_cast<FighterNode*>(CreateNodeTree(new FighterModel(name)));
    }
};

// The Director outlives the single test, so the pair is added once per process, however many
// fixtures ask for it.
inline void registerFighter() {
    static bool done = false;
    if (std::exchange(done, true)) return;
    Director::GetInstance()->AddFactoryPair(new NodeFactory<FighterNode>,
                                            new Model::ModelFactory<FighterModel>);
}

}  // namespace battletest
