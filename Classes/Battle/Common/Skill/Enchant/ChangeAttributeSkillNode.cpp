/*
 * Gives the aimed targets a status that holds the performer's index and the attribute found by
 * findAttribute, then announces it with an enhance message. The target list is worked out once in
 * invoke and used for both steps, so the message names the same nodes that were given the status.
 * The text is built from the "turn" and "color" settings and is meant for enemy skills.
 */
#include "Classes/Battle/Common/Skill/Enchant/ChangeAttributeSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void ChangeAttributeSkillNode::invoke(CharacterNode* performer) {
    // The status callback below reads performer->getIndex(), so a null performer has to leave
    // before anything is given.
    if (!performer) return;
    const Nodes targets = aim(text("target"));
    give(targets, [&](Model& status) {
        status.SetValue("index", performer->getIndex());
        status.SetValue("attribute", findAttribute());
    });
    sendEnhanceEffectMessage(performer, targets);
}

ChangeAttributeSkillNode::Parameters ChangeAttributeSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, SkillParameterDefine::getEnemyTargetParam(), true),
                      IntegerParameter("turn", true, -1),
                      SelectableParameter("color", true, SkillParameterDefine::getColorParam(false, false)),
                      SelectableParameter("animation", false,
                                          {"change_attribute_red", "change_attribute_blue",
                                           "change_attribute_green", "change_attribute_yellow"}));
}

std::string ChangeAttributeSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    // Called for its check alone, ahead of the text, since it hands nothing back that is used.
    Encode::allowOnly(SkillCategory::Enemy, category);
    return Encode::encodeTurn(whole("turn"), false) + Encode::encodeUnitAttribute(text("color")) + "に変化";
}

}  // namespace Battle
