#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <string>
#include <vector>

namespace Battle {

// A lasting effect: a child of whom or what it acts on. The kinds derive from it; most only read their model.
class StatusNodeBase : public NodeBase {
public:
    static constexpr const char* kTypeName = "StatusNodeBase";
    explicit StatusNodeBase(const char* type = kTypeName) : NodeBase(type) {}

    virtual int getSkillKindType() const {
        return number("skill_kind_type");
    }  // 1 by a skill, 2 by an ability
    bool isAbility() const { return getSkillKindType() == 2; }
    // Those of abilities only count while their condition holds.
    bool isConditionActive() { return checkConditionActive(); }
    virtual bool checkConditionActive() { return true; }

    virtual float getValue() const { return real("val"); }
    virtual std::string getEffect() const { return text("effect"); }
    virtual std::string getStatus() const { return text("status"); }
    int getTurn() const { return number("turn"); }

    // Attaches a new status, unless its target doesn't tolerate it: then it stays the caller's.
    virtual bool addTo(NodeBase* target, bool override);
    virtual void deleteNode();  // when the battle's manager next handles its messages

protected:
    int number(const char* name) const { return GetModel()->GetValue<int>(name); }
    float real(const char* name) const { return GetModel()->GetValue<float>(name); }
    const std::string& text(const char* name) const { return GetModel()->GetValue<std::string>(name); }
};

// The active statuses of a class on a node, in their order. No node has none.
template <class Status>
std::vector<Status*> activeStatuses(const NodeBase* owner) {
    std::vector<Status*> found;
    if (!owner) return found;
    for (NodeBase* child : owner->children()) {
        auto* status = dynamic_cast<Status*>(child);
        if (status && status->isConditionActive()) found.push_back(status);
    }
    return found;
}

// Whether one of them answers yes. Nothing is copied: for questions that are asked of every panel.
template <class Status, class Test>
bool hasActiveStatus(const NodeBase* owner, Test&& test) {
    if (!owner) return false;
    for (NodeBase* child : owner->children()) {
        auto* status = dynamic_cast<Status*>(child);
        if (status && status->isConditionActive() && test(*status)) return true;
    }
    return false;
}
template <class Status>
bool hasActiveStatus(const NodeBase* owner) {
    return hasActiveStatus<Status>(owner, [](const Status&) { return true; });
}

}  // namespace Battle
