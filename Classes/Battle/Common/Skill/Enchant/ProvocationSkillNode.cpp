/*
 * Gives its targets a status that carries the skill's "rate", then has the base class tell the
 * display. Aiming, the common status values and the choice of message all come from
 * EnchantSkillNodeBase.
 */
#include "Classes/Battle/Common/Skill/Enchant/ProvocationSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void ProvocationSkillNode::invoke(CharacterNode* performer) {
    const Nodes targets = aim(text("target"));
    // The base fills in effect, turns and animation first, so this callback adds only what is
    // particular to this status.
    give(targets, [this](Model& status) { status.SetValue("rate", real("rate")); });
    sendEnhanceEffectMessage(performer, targets);
}

ProvocationSkillNode::Parameters ProvocationSkillNode::getParameters() const {
    using namespace SkillDescription;
    // "myself" is the one target on offer, so performer and target stand on the same side when the
    // message type is chosen.
    return parameters(SelectableParameter("target", true, {"myself"}), IntegerParameter("turn", true, -1),
                      FloatParameter("rate", true, 0, 1),
                      SelectableParameter("animation", false, {"provocation"}));
}

std::string ProvocationSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    Encode::allowOnly(SkillCategory::Unit, category);
    return Encode::encodeTurn(whole("turn"), true) + "インサイト";
}

}  // namespace Battle
