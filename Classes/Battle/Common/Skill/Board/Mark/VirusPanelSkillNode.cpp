/*
 * Publishes one message that says which panels are infected, how many, and what damage they carry;
 * no status is given and no unit is looked up. Panels are chosen by "target", with "color" as an
 * optional second word. The description names the target's type only and is for enemy skills.
 */
#include "Classes/Battle/Common/Skill/Board/Mark/VirusPanelSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void VirusPanelSkillNode::invoke(CharacterNode*) {
    const std::string target = text("target");
    // Asked once and used twice, so that type and attribute are taken from the same form.
    const bool isColored = has("color");
    auto* message = new Message(MessageType::VirusPanel);
    // Target "normal" with color "block_blue" passes both words. Without a colour the target alone
    // must name the panels.
    message->SetValue(MessageParameter::Target, isColored ? BlockUtility::getBlockType(target, text("color"))
                                                          : BlockUtility::getBlockType(target));
    // Without "color" the target is read as the colour word, so "block_red" gives both the type
    // and the attribute.
    message->SetValue("attribute", BlockUtility::getBlockAttribute(isColored ? text("color") : target));
    message->SetValue(MessageParameter::Count, whole("count"));  // 0 and less: all
    // Without "damage_type" the value "rate" is sent, so the receiver gets this key in any case.
    // It belongs with "val" on the next line.
    message->SetValue(MessageParameter::DamageType, text("damage_type", "rate"));
    message->SetValue("val", real("val"));
    message->SetValue(MessageParameter::Animation, getAnimationId(""));
    publishMessage(message);
}

VirusPanelSkillNode::Parameters VirusPanelSkillNode::getParameters() const {
    using namespace SkillDescription;
    using Define = SkillParameterDefine;
    // The list starts as a copy of the colours and then takes in the types and the nega-pos words,
    // as "target" accepts all three.
    auto panels = Define::getBlockColorParam(true);
    for (const auto& more : {Define::getBlockTypeParam(false), Define::getNegaPosParam()}) {
        panels.insert(panels.end(), more.begin(), more.end());
    }
    return parameters(SelectableParameter("target", true, panels),
                      SelectableParameter("color", false, Define::getBlockColorParam(false)),
                      IntegerParameter("count", true, -1), SelectableParameter("break_count", false, {"1"}));
}

std::string VirusPanelSkillNode::getDescription(SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    const std::string target = text("target");
    // The throw ends the description, although the text is worded as a warning. invoke does not
    // make this test.
    if (target == "magnet") throw std::string("警告: targetにマグネットを指定しても意味がありません");
    return SkillDescriptionEncode::encodeBlockType(target) + "ウイルスパネル";
}

}  // namespace Battle
