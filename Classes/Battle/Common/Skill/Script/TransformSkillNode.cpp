#include "Classes/Battle/Common/Skill/Script/TransformSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/Script/PerformerMessage.h"
#include "Classes/Battle/Common/Turn/MessageType.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void TransformSkillNode::invoke(CharacterNode* performer) {
    const int unitId = whole("unit_id"), turn = whole("turn");
    for (NodeBase* target : findTargets(performer)) {
        auto* unit = dynamic_cast<UnitNode*>(target);
        if (!unit) continue;
        giveStatus(performer, unit, [&](Model& status) {
            status.SetValue("animation", text("animation"));
            // Whom to turn back into: each its own self
            status.SetValue("num", unit->getUnitId());
            status.SetValue("num2", unit->getSkinId());
            status.SetValue("index", unit->getIndex());
            status.SetValue("transform_unit_lv", unit->getLv());
            status.SetValue("transform_skill_lv", unit->getUnitSkillLv());
            if (TotalWarBattleLogic::isTotalWarBattle()) status.SetValue("transform_unit_id", unitId);
        });
    }
    Message* message = performerMessage(*this, performer, MessageType::TransformSkill, unitId);
    message->SetValue("turn", turn);
    publishMessage(message);
}

TransformSkillNode::Parameters TransformSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(
        SelectableParameter("target", true,
                            SkillParameterDefine::without(SkillParameterDefine::getUnitTargetParam(),
                                                          {"unit_right", "unit_left", "unit_both"}),
                            true),
        IntegerParameter("turn", true, -1), IntegerParameter("unit_id", true, 1),
        SelectableParameter("animation", true, {"transform01", "transform02"}));
}

std::string TransformSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    Encode::allowOnly(SkillCategory::Unit, category);
    return Encode::encodeCommonTargetDescription(text("target")) + "が" +
           Encode::encodeTurn(whole("turn"), true) + "変身";
}

}  // namespace Battle
