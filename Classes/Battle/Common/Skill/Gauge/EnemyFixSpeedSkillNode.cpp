#include "Classes/Battle/Common/Skill/Gauge/EnemyFixSpeedSkillNode.h"

#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Status/Hindrance/DelayStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HurryStatusNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

namespace Battle {

void EnemyFixSpeedSkillNode::invoke(CharacterNode* performer) {
    const int turn = whole("turn");
    const auto targets = TargetingStrategy::findSkillTargets(performer, text("target"), false, false, false);
    for (NodeBase* target : targets) {
        if (auto* enemy = dynamic_cast<EnemyNode*>(target)) {
            DelayStatusNode::deleteStatuses(enemy);
            HurryStatusNode::deleteStatuses(enemy);
            enemy->setMaxTurn(turn);
            enemy->resetTurn(true);
        } else if (auto* unit = dynamic_cast<UnitNode*>(target)) {
            const int skills = static_cast<int>(unit->GetChildren<UnitSkillNodeBase>().size());
            for (int i = 1; i <= skills; ++i) unit->setSkillPointMultiple(turn, i, true);
            unit->setSkillPoint(turn, false);
        }
    }
    const bool isOnEnemies = !targets.empty() && dynamic_cast<EnemyNode*>(targets[0]);
    showOn(targets, isOnEnemies ? MessageType::EnemyToEnemyEnhance : MessageType::EnemyToUnitEnhance,
           getEffectName(), "");
}

EnemyFixSpeedSkillNode::Parameters EnemyFixSpeedSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, SkillParameterDefine::getEnemyTargetParam(), true),
                      IntegerParameter("turn", true, -1));
}

std::string EnemyFixSpeedSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    Encode::allowOnly(SkillCategory::Enemy, category);
    return "自身の行動頻度を変更";
}

}  // namespace Battle
