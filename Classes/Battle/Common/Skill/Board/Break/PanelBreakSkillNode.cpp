/*
 * Gives units a status that lets them break certain special panels. invoke() finds the targets,
 * gives them the statuses, shows the effect and finally posts a message that the ability has been
 * handed out. Nothing is stored in the node, and no panel count is involved.
 */
#include "Classes/Battle/Common/Skill/Board/Break/PanelBreakSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void PanelBreakSkillNode::invoke(CharacterNode* performer) {
    const auto types = getSerialSkillParams("block_type");
    const auto targets = findTargets(performer);
    for (NodeBase* target : targets) {
        // A status model holds a single "block_type", so each type needs its own: 2 targets and 3
        // types make 6 statuses. Without targets or types none is given, yet both messages below
        // still go out.
        for (const std::string& type : types) {
            giveStatus(performer, target, [&](Model& status) {
                status.SetValue("block_type", type);
                status.SetValue("option", text("break_type", "all"));
            });
        }
    }
    sendEnhanceEffectMessage(performer, targets);
    // Posted after the loop, so whoever reacts to it comes after the statuses were given.
    GetManager()->PostMessage(new Message(MessageType::PanelBreak));
}

PanelBreakSkillNode::Parameters PanelBreakSkillNode::getParameters() const {
    using namespace SkillDescription;
    // The four keys share one set of words and differ only in that the first is required.
    const auto type = [](const char* key, bool required) {
        return SelectableParameter(key, required, {"freeze", "time_bomb", "jammer", "damage"});
    };
    return parameters(SelectableParameter("target", true, SkillParameterDefine::getUnitTargetParam(), true),
                      type("block_type01", true), type("block_type02", false), type("block_type03", false),
                      type("block_type04", false),
                      SelectableParameter("break_type", false, {"all", "touch", "burst"}),
                      IntegerParameter("turn", true, -1));
}

std::string PanelBreakSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    // The category is checked before any key is read, as the wording below speaks only of units.
    Encode::allowOnly(SkillCategory::Unit, category);
    return Encode::encodeTurn(whole("turn"), true) + Encode::encodeUnitTarget(text("target")) + "ユニットに" +
           Encode::encodePanelBreakBlockType(getSerialSkillParams("block_type")) + "パネルブレイクを付与";
}

}  // namespace Battle
