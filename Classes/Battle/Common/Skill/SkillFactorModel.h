#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "Classes/models/Unit/Skill/SkillParserBase.h"
#include "libs/framework/Battle/Model/ModelFactory.h"

namespace Battle {

// One effect of a skill. After two numbers, "priority" and "skill_kind_type" (1 of a skill, 2 of an ability),
// it has the values of its block in the skill's text, as strings.
class SkillFactorModel : public Model {
public:
    static constexpr const char* kTypeName = "SkillFactorModel";
    SkillFactorModel() : Model(kTypeName) {}
    void SetParamFromJsonData(const cJSON* array) override;

    // Change the block's value, or add it.
    virtual void setAnimation(std::string animation) { setText("animation", std::move(animation)); }
    virtual void setTarget(std::string target) { setText("target", std::move(target)); }

    // "priority" must be there already.
    void init(SkillParserBase::Block block);

    std::string getConditionString() const { return GetValue<std::string>("condition"); }
    int getConditionLogic() const;  // as in SkillModelBase; nobody calls it yet
    std::vector<SkillParserBase::Block> getConditionDatas() const;  // nobody calls it yet

private:
    void setText(const char* name, std::string text);
};

using SkillFactorModelFactory = Drelm::Framework::Battle::Model::ModelFactory<SkillFactorModel>;

}  // namespace Battle
