#pragma once

#include "Classes/Battle/Common/Enemy/EnemyStateDataNode.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

// An enemy. Its forms are its children.
class EnemyNode : public CharacterNode {
public:
    static constexpr const char* kTypeName = "EnemyNode";
    EnemyNode() : CharacterNode(kTypeName) {}

    std::vector<std::string> getSkillAnimationIds() const { return {}; }  // see EffectResourceManager
    EnemyStateDataNode* getCurrentStateData() const {
        auto forms = GetChildren<EnemyStateDataNode>();
        auto index = static_cast<std::size_t>(GetModel()->GetValue<int>("state_index"));
        return index < forms.size() ? forms[index] : nullptr;
    }
    long long getHp() const override {
        EnemyStateDataNode* form = getCurrentStateData();
        return form ? form->getHp() : 0;
    }
};

}  // namespace Battle
