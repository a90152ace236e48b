#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

// A skill of a unit or an enemy. Its children are its effects, then its spoken lines. Each kind of skill has
// a class of its own below this one.
class SkillModelBase : public Model {
public:
    static constexpr const char* kTypeName = "SkillModelBase";
    explicit SkillModelBase(const char* type = kTypeName) : Model(type) {}
    void InitModelParams() override;

    // Fills the model from its text in the master data (see SkillParserBase) and adds its effects.
    virtual void init(const char* text);

private:
    void addEffects(const std::string& text, int kind);
};

}  // namespace Battle
