#include "Classes/Battle/Common/Skill/SkillFactorNodeFactory.h"

#include "Classes/Battle/Common/Skill/SkillFactorModel.h"
#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

const char* SkillFactorNodeFactory::GetType() const {
    return SkillFactorNode::kTypeName;
}

NodeBase* SkillFactorNodeFactory::Create(DefaultManager* manager, Model* model) const {
    return dynamic_cast<SkillFactorModel*>(model) ? start(ImplicitCreate(), manager, model) : nullptr;
}

NodeBase* SkillFactorNodeFactory::ImplicitCreate() const {
    return new SkillFactorNode;
}

}  // namespace Battle
