/*
 * Rolls once against "rate" and, if the roll passes, gives the targets a status with "val" and
 * posts a message with the animation. A failed roll ends invoke with neither status nor message.
 * The description refuses crash skills and words enemy and unit skills differently.
 */
#include "Classes/Battle/Common/Skill/Enchant/ChangeBombRangeSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void ChangeBombRangeSkillNode::invoke(CharacterNode* performer) {
    if (!performer) return;
    // "rate" is a fraction and becomes a whole percentage, with the rest cut off: 0.25 gives 25,
    // while 0.005 gives 0.
    const int chance = static_cast<int>(preciseReal("rate") * 100);
    // With a chance of 25 a draw of 24 goes on and a draw of 25 stops. The single roll decides for
    // all targets together.
    if (RandomGenerator::getInstance(RandomKey::Battle)->getRandomInt(100) >= chance) return;
    // getDescription passes the same fallback, "unit_all", so the two must be changed together or
    // the text will name other targets.
    give(aim(text("target", "unit_all")), [this](Model& status) { status.SetValue("val", real("val")); });
    // Posted once for the whole skill, after the statuses are given. It carries the animation and
    // neither the targets nor "val".
    auto* message = new Message(MessageType::ChangeBombRange);
    message->SetValue(MessageParameter::Animation, getAnimationId(""));
    GetManager()->PostMessage(message);
}

ChangeBombRangeSkillNode::Parameters ChangeBombRangeSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, SkillParameterDefine::getUnitTargetParam(), true),
                      FloatParameter("val", true, 0), FloatParameter("rate", true, 0, 1),
                      IntegerParameter("turn", true, -1),
                      SelectableParameter("animation", true, {"bomb_big", "bomb_small"}));
}

std::string ChangeBombRangeSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    const std::string target = text("target", "unit_all");
    const float val = real("val");
    if (category == SkillCategory::Enemy) {
        // The enemy text below doesn't mention its target.
        if (target == "myself")
            throw std::string("エラー: エネミースキルでは、targetに自分自身を設定できない");
        return Encode::encodeTurn(whole("turn"), false) + "ボムの爆風を" +
               Encode::encodeChangeBombRangeEnemyVal(val);
    }
    // Unit skills may only widen the blast: a "val" of 1 or 1.5 passes and 0.5 throws. Enemy
    // skills have returned by now.
    if (val < 1) throw std::string("エラー: ユニットスキルでは、爆風軽減を使用しない");
    return Encode::encodeTurn(whole("turn"), true) + Encode::encodeCommonTargetDescription(target) +
           "にボムの爆風" + Encode::encodeChangeBombRangeUnitVal(val);
}

}  // namespace Battle
