#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "Classes/Battle/Common/Skill/SkillInvocation.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Battle {

class StatusModelBase;
class StatusNodeBase;
struct DamageInfo;
enum class SkillCategory : int;
namespace SkillDescription {
class Parameter;
}

// An effect of a skill. This one does nothing. Its model has the values of its block in the skill's text; it
// reads them at each use and keeps nothing between two.
//
// Which word makes which class stands in tables, see SkillEffectRow.h.
class SkillFactorNode : public NodeBase, public ISkillNode {
public:
    static constexpr const char* kTypeName = "SkillFactorNode";
    explicit SkillFactorNode(const char* type = kTypeName) : NodeBase(type) {}

    void invoke(CharacterNode* performer) override {}
    virtual bool canInvokeSkill(CharacterNode* performer) { return true; }
    virtual bool isIgnoreAbilityLock() { return false; }
    virtual int getSkillInvokeType() const { return 2; }  // 1: it changes how often its target acts

    // Values of the block. What isn't a number counts as 0.
    bool has(const char* key) const;
    std::string text(const char* key, const std::string& usual = "") const;
    int whole(const char* key, int usual = 0) const;
    long long bigWhole(const char* key, long long usual = 0) const;
    float real(const char* key, float usual = 0) const;
    double preciseReal(const char* key, double usual = 0) const;
    virtual std::string getEffectName() const { return text("effect"); }
    // Those of key, key01, key02 ... up to the first gap.
    virtual std::vector<std::string> getSerialSkillParams(const std::string& key) const;
    virtual int findAttribute() const;                      // of "color": 1 to 4, 0 for others
    virtual std::string getAnimationId(std::string usual);  // the block's, if there is such an animation
    virtual std::string getNoEffectMessage() const { return text("no_effect_msg"); }
    int getPriority() const;       // -1: none
    int getSkillKindType() const;  // as in StatusNodeBase

    // What it belongs to
    virtual int getLevelupValue() const;  // percent
    virtual CharacterNode* findPerformer(bool enemy) const;
    CharacterNode* findPerformer() const;  // unit or enemy
    long long getInvokeId() const;         // the same for all messages of one use; -1 outside a skill

    // All whom "target" names; see TargetingStrategy.
    std::vector<NodeBase*> findTargets(CharacterNode* performer, const std::string& usual = "") const;
    // Whom "target" names, for effects that know only one or all.
    virtual std::vector<CharacterNode*> findTargetList(bool enemy) const;

    // Tells the battle, which takes the message over. Seconds.
    virtual void publishMessage(Message* message);
    virtual void publishMessage(Message* message, float delay);
    virtual void playSkillEffectAnimation(CharacterNode* performer, std::vector<DamageInfo>& records,
                                          std::string target);

    // Shows something on each of them, in one message; nothing without a target. The effect's animation tells
    // what, else these two words.
    void showOn(const std::vector<NodeBase*>& targets, int messageType, const std::string& effect,
                const std::string& status, float delay = 0, bool alsoForNobody = false);

    // Puts a status of this effect on somebody. It has the block's word and turns; `fill` writes the rest
    // into its model. It may take the place of older ones. Null when it was refused, and is gone again.
    StatusNodeBase* giveStatus(CharacterNode* performer, NodeBase* holder,
                               const std::function<void(Model& status)>& fill, bool replaces = true,
                               bool notify = true);
    // The first half of it: also writes down whose status it is. Not attached yet.
    virtual NodeBase* createStatusNode(CharacterNode* performer, StatusModelBase* model);

    // For the check of skill texts. An effect tells its keys (see Description/SkillParameters.h) and writes a
    // phrase about itself (see Description/SkillDescriptionEncode.h), or throws a std::string that says what
    // is wrong with its text.
    using Parameters = std::vector<std::unique_ptr<SkillDescription::Parameter>>;
    virtual Parameters getParameters() const;
    virtual std::string getDescription(SkillCategory category) const { return ""; }
    // Asked of the first of several effects with the same name: one phrase for all of them. Without one, each
    // describes itself.
    virtual std::string describeGroup(const std::vector<SkillFactorNode*>& group,
                                      SkillCategory category) const {
        return "";
    }

protected:
    bool isAttack = false;  // it considers who provokes

private:
    template <class Node>
    Node* findAncestor() const {
        for (NodeBase* node = GetParent(); node; node = node->GetParent()) {
            if (auto* found = dynamic_cast<Node*>(node)) return found;
        }
        return nullptr;
    }
};

}  // namespace Battle
