#include "Classes/Battle/Common/Skill/Board/Drop/DropVirusSkillNode.h"

#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

void DropVirusSkillNode::invoke(CharacterNode* performer) {
    giveStatus(performer, PuzzleNode::getInstance(), [this](Model& status) {
        status.SetValue("block_type", text("block_type"));
        status.SetValue("color", text("block_color"));
        status.SetValue("count", 1);
        status.SetValue("rate", real("rate"));
        status.SetValue("val", real("val"));
        status.SetValue("animation", getAnimationId(""));
        status.SetValue("vals", text("damage_type", "rate"));
    });
    sendPartyEnhanceEffectMessage(performer);
}

DropVirusSkillNode::Parameters DropVirusSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(
        IntegerParameter("turn", true, -1),
        SelectableParameter("block_type", true, SkillParameterDefine::getBlockTypeParam(true)),
        SelectableParameter("block_color", false, SkillParameterDefine::getBlockColorParam(false)),
        FloatParameter("rate", true, 0.01f, 1), SelectableParameter("animation", false, {"drop_virus"}));
}

std::string DropVirusSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    Encode::allowOnly(SkillCategory::Enemy, category);
    if (text("block_type") == "magnet") throw std::string("エラー: マグネットパネルは利用不可");
    return Encode::encodeTurn(whole("turn"), false) + Encode::encodeInvokeRate(real("rate")) +
           Encode::encodeBlock(text("block_color"), text("block_type"), 0) + "パネルがウイルス状態でドロップ";
}

}  // namespace Battle
