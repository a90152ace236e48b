#include "Classes/Battle/Common/Skill/Gauge/ChargeSkillPointSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Status/Look/TransformStatusNode.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void ChargeSkillPointSkillNode::invoke(CharacterNode* performer) {
    const std::string word = text("target");
    auto targets = TargetingStrategy::findSkillTargets(performer, word, false, false, false);
    if (word != "myself")
        targets.erase(std::remove(targets.begin(), targets.end(), performer), targets.end());
    for (NodeBase* target : targets) {
        if (auto* unit = dynamic_cast<UnitNode*>(target)) charge(*unit, whole("val"));
    }
    showOn(targets, MessageType::SkillPointCharge, getEffectName(), "", 0, true);
}

void ChargeSkillPointSkillNode::charge(UnitNode& unit, long long points) {
    const auto transformations = unit.GetChildren<TransformStatusNode>();
    if (!transformations.empty() && !TotalWarBattleLogic::isTotalWarBattle()) {
        // It is about to become another unit, which gets them.
        TransformStatusNode& transformation = *transformations[0];
        if (!transformation.isTransformCancel() && !transformation.isInvokedNode()) {
            return transformation.setSkillBoost(static_cast<int>(points));
        }
    }
    const Model& model = *unit.GetModel();
    const int skills = static_cast<int>(unit.GetChildren<UnitSkillNodeBase>().size());
    for (int i = 1; i <= skills; ++i) {
        auto gauge = [&](const char* name) {
            return model.GetValue<int>((name + std::to_string(i)).c_str());
        };
        if (unit.isSkillMultiple())
            unit.setSkillPointMultiple(points + gauge("skill_point_multiple_"), i, true);
        unit.setSkillPointChargeGrowth(points + gauge("skill_point_"), i, true);
    }
    unit.setSkillPoint(model.GetValue<int>("skill_point") + points, false);
}

ChargeSkillPointSkillNode::Parameters ChargeSkillPointSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, SkillParameterDefine::getUnitTargetParam(), true),
                      IntegerParameter("val", true, 0),
                      SelectableParameter("animation", true, {"sp_boost_one02", "sp_boost_one03"}));
}

std::string ChargeSkillPointSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    const std::string target = text("target");
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    if (category == SkillCategory::Enemy) {
        Encode::rejectTarget(target, "myself", Encode::encodeEnemySkill);
        return Encode::encodeUnitTarget(target) + "ユニットの" + Encode::encodeSpBoostVal(whole("val"));
    }
    return Encode::encodeCommonTargetDescription(target) + "のスキルターン" +
           Quorvane::Number::toString(whole("val")) + "短縮";
}

}  // namespace Battle
