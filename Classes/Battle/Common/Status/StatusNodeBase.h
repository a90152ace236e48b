#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <string>
#include <vector>

namespace Battle {

class AbilitySkillNodeBase;
class CharacterNode;

// A lasting effect: a child of whom or what it acts on, its owner. It counts its turns down by itself, unless
// an ability made it: then it lasts, and only counts while the ability's conditions hold.
//
// The kinds derive from it; most only read their model.
class StatusNodeBase : public NodeBase {
public:
    enum OwnerType { NoOwner = -1, Unit = 0, Enemy = 1, Field = 2 };  // party and board count as units
    enum StatusType { Buff = 0, Debuff = 1 };
    enum SkillKindType { OtherKind = 0, Skill = 1, Ability = 2 };

    static constexpr const char* kTypeName = "StatusNodeBase";
    explicit StatusNodeBase(const char* type = kTypeName) : NodeBase(type) {}
    ~StatusNodeBase() override;
    void Awake() override;

    // Attaching it. False: a tolerance of the target has refused it, and whoever made it destroys it. The
    // target's older statuses of the kind go, unless override is off.
    virtual bool addTo(NodeBase* target, bool override) { return addTo(target, override, true); }
    virtual bool addTo(NodeBase* target, bool override, bool notify);
    virtual bool checkToleranceStatus(NodeBase* target);
    virtual bool checkToleranceDelayStatus(NodeBase* target);
    virtual void checkOverrideStatus(NodeBase* target, bool override);
    virtual void addToTargetNode(NodeBase* target, bool notify);
    virtual bool equals(StatusNodeBase* other) const { return getEffect() == other->getEffect(); }

    // Turns
    int getTurn() const { return number("turn"); }
    virtual void setUpdateTurnState(OwnerType type);
    virtual void setExtraTurn();  // what is put on in the enemies' phase doesn't lose a turn at once
    virtual void updateStatusTurn();
    virtual void updateTurn();
    virtual void onContinuState();
    virtual bool canCureOnContinue() { return getStatusType() == Debuff; }

    // Removing it: when the battle's manager next handles its messages, or at once.
    virtual void deleteNode();
    virtual void deleteNodeImmediately();

    virtual int getStatusType() const { return statusType; }
    virtual int getSkillKindType() const { return number("skill_kind_type"); }
    bool isAbility() const { return getSkillKindType() == Ability; }
    virtual void invoke() {}
    virtual float getValue() const { return real("val"); }
    virtual std::string getEffect() const { return text("effect"); }
    virtual std::string getStatus() const { return text("status"); }

    // Whether it counts now. Only abilities have conditions.
    bool isConditionActive();
    virtual bool checkConditionActive();
    void updateConditionActive();
    void onDecreaseAbilityTurn();

    // Some abilities act at the moment when their conditions come true, as often as those were met.
    bool isEveryTimeCondition() const;
    virtual bool hasCountingCondition();
    int getInvokeCount();             // since the last turn
    int getTotalInvokeCount() const;  // as the conditions remember
    bool invokeAbility(NodeBase* owner, int count);
    virtual void onInvokeAbility(NodeBase* owner, int count) {}
    bool isInvokedAbility() const { return number("invoked_ability") != 0; }
    virtual bool actsByCount() const { return false; }  // for each count, not once a turn

    // The ability behind it
    bool isBugmaxEffect() const { return number("bugmax_effect_id") >= 0; }
    bool isWeaponEffect() const;
    bool isPotentialAbility() const;
    bool isLeaderSkillAbility() const;
    int getWeaponId() const;

    // How it is shown
    virtual std::string getIconName() const { return "ico_Kari.png"; }
    virtual bool shouldHideAbilityIcon(StatusNodeBase* other) { return false; }
    bool isHidingDuplicateAbilityIcon() const { return hidesDuplicateAbilityIcon; }
    virtual std::string getDescription(bool showTurns, bool showCount) { return ""; }
    virtual std::string getDescriptionWithKey(std::string key, bool showTurns, bool showCount);
    virtual std::string getDescriptionWithKey(std::string key, int number, bool showTurns, bool showCount);
    virtual std::string getDescriptionWithKey(std::string key, std::string text, bool showTurns,
                                              bool showCount);
    virtual std::string getTermText(bool showTurns, bool showCount);

protected:
    int number(const char* name) const { return GetModel()->GetValue<int>(name); }
    float real(const char* name) const { return GetModel()->GetValue<float>(name); }
    const std::string& text(const char* name) const { return GetModel()->GetValue<std::string>(name); }

    // Of those on the field: whether the words under "target" name the character.
    bool isFieldTarget(CharacterNode* character) const;
    void postOwnerUpdate();  // displays and party hear that the owner's statuses have changed

    AbilitySkillNodeBase* abilityNode = nullptr;  // found when first asked for; not owned
    bool conditionActive = false;                 // at the last look
    OwnerType ownerType = NoOwner;
    int turnStateId = -1;  // where it counts down
    int statusType = Buff;
    bool hidesDuplicateAbilityIcon = false;

private:
    friend class AbilitySkillNodeBase;  // it may go first
    AbilitySkillNodeBase* findAbility();
    void remember(bool active);  // also for a resumed battle
    void noteCondition(bool active);
    void actForCount(bool hasBegun);
    bool hasCounted() const;
    void post(int messageType);
    template <class Tolerance>
    bool isWithstood(NodeBase* target);
};

using Drelm::Framework::Battle::quickCast;

// The active statuses of a class on a node, in their order. No node has none.
template <class Status>
std::vector<Status*> activeStatuses(const NodeBase* owner) {
    std::vector<Status*> found;
    if (!owner) return found;
    for (NodeBase* child : owner->children()) {
        auto* status = quickCast<Status>(child);
        if (status && status->isConditionActive()) found.push_back(status);
    }
    return found;
}

// Whether one of them answers yes. Nothing is copied: for questions that are asked of every panel.
template <class Status, class Test>
bool hasActiveStatus(const NodeBase* owner, Test&& test) {
    if (!owner) return false;
    for (NodeBase* child : owner->children()) {
        auto* status = quickCast<Status>(child);
        if (status && status->isConditionActive() && test(*status)) return true;
    }
    return false;
}
template <class Status>
bool hasActiveStatus(const NodeBase* owner) {
    return hasActiveStatus<Status>(owner, [](const Status&) { return true; });
}

}  // namespace Battle
