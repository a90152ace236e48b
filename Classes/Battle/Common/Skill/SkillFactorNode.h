#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <memory>
#include <string>
#include <vector>

namespace Battle {

class CharacterNode;
enum class SkillCategory : int;
namespace SkillDescription {
class Parameter;
}

// An effect of a skill. This one does nothing. Its model has the values of its block in the skill's text.
class SkillFactorNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "SkillFactorNode";
    explicit SkillFactorNode(const char* type = kTypeName) : NodeBase(type) {}

    virtual void invoke(CharacterNode* performer) {}
    virtual bool canInvokeSkill(CharacterNode* performer) { return true; }
    virtual std::string getAnimationId(std::string usual);
    virtual bool isIgnoreAbilityLock() { return false; }

    // Values of the block. What isn't a number counts as 0.
    std::string text(const char* key, const std::string& usual = "") const;
    int whole(const char* key, int usual = 0) const;
    float real(const char* key, float usual = 0) const;
    virtual std::string getEffectName() const { return text("effect"); }
    // Those of key, key01, key02 ... up to the first gap.
    virtual std::vector<std::string> getSerialSkillParams(const std::string& key) const;

    // For the check of skill texts. An effect tells its keys (see Description/SkillParameters.h) and writes a
    // phrase about itself (see Description/SkillDescriptionEncode.h), or throws a std::string that says what
    // is wrong with its text.
    virtual std::vector<std::unique_ptr<SkillDescription::Parameter>> getParameters() const;
    virtual std::string getDescription(SkillCategory category) const { return ""; }
    // Asked of the first of several effects with the same name: one phrase for all of them. Without one, each
    // describes itself.
    virtual std::string describeGroup(const std::vector<SkillFactorNode*>& group,
                                      SkillCategory category) const {
        return "";
    }
};

}  // namespace Battle
