#include "Classes/Battle/Common/Skill/Board/CrashConditionSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

void CrashConditionSkillNode::invoke(CharacterNode* performer) {
    const auto targets = findTargets(performer);
    for (NodeBase* target : targets) {
        giveStatus(performer, target,
                   [this](Model& status) { status.SetValue("val", static_cast<float>(whole("val"))); });
    }
    sendEnhanceEffectMessage(performer, targets);
}

CrashConditionSkillNode::Parameters CrashConditionSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, SkillParameterDefine::getUnitTargetParam(), true),
                      IntegerParameter("turn", true, -1), IntegerParameter("val", true, -46, 46),
                      SelectableParameter("animation", true,
                                          {"enemy_crash_extend", "crash_panel_reduce03",
                                           "crash_panel_reduce04", "crash_panel_reduce05"}));
}

std::string CrashConditionSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    const int turn = whole("turn"), change = whole("val");
    if (category == SkillCategory::Enemy) {
        if (text("target") == "myself") {
            throw std::string("エラー: エネミースキルでは、targetに自分自身を設定できない");
        }
        return Encode::encodeTurn(turn, false) + "CP生成" + Encode::encodeCrashConditionVal(change);
    }
    if (change >= 0) throw std::string("エラー: ユニットスキルでは、CP生成延長を使用しない");
    return Encode::encodeTurn(turn, true) + Encode::encodeCommonTargetDescription(text("target")) +
           "のCP生成" + Encode::encodeCrashConditionVal(change);
}

}  // namespace Battle
