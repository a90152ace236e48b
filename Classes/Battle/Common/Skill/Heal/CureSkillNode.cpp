#include "Classes/Battle/Common/Skill/Heal/CureSkillNode.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

std::vector<StatusNodeBase*> CureSkillNode::findNodes(const std::string& badStatus) {
    std::vector<NodeBase*> holders;
    if (PartyNode* party = PartyNode::ofBattle()) {
        holders = {party, BattleNode::getInstance()->getPuzzleNode()};
        for (UnitNode* unit : party->getUnitList()) holders.push_back(unit);
    }
    auto isMeant = [&](StatusNodeBase* status) {
        if (badStatus != "all") return status->getEffect() == badStatus;
        const auto* enhancement = dynamic_cast<EnhanceStatusNode*>(status);
        return !status->isAbility() && (status->getStatusType() == StatusNodeBase::Debuff ||
                                        (enhancement && enhancement->isDegraded()));
    };
    std::vector<StatusNodeBase*> found;
    for (NodeBase* holder : holders) {
        if (!holder) continue;
        for (auto* status : holder->GetChildren<StatusNodeBase>()) {
            if (isMeant(status)) found.push_back(status);
        }
    }
    return found;
}

void CureSkillNode::invoke(CharacterNode* performer) {
    const std::string badStatus = text("bad_status");
    for (StatusNodeBase* status : findNodes(badStatus)) status->deleteNode();
    auto* message = new Message(MessageType::Cure);
    message->SetValue(MessageParameter::Animation, getAnimationId(""));
    message->SetValue(MessageParameter::Invoker, performer);
    message->SetValue("bad_status", badStatus);
    publishMessage(message);
}

CureSkillNode::Parameters CureSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(
        SelectableParameter("bad_status", true, {"virus", "sleep", "hungup", "dark", "dis_heart"}),
        SelectableParameter("animation", true, {"cure01", "dark_heal"}));
}

std::string CureSkillNode::getDescription(SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Unit, category);
    return SkillDescriptionEncode::encodeAbnormalTargetEffect(text("bad_status")) + "解除";
}

}  // namespace Battle
