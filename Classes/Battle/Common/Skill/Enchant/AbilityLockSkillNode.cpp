/*
 * Gives the status of this skill to the aimed units, then has the status conditions worked out
 * anew and announces the lock by a message. The parameters and the description read the same
 * "target" and "turn" texts, so a renamed key has to change in both. The description is meant for
 * enemy skills.
 */
#include "Classes/Battle/Common/Skill/Enchant/AbilityLockSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void AbilityLockSkillNode::invoke(CharacterNode*) {
    // The status needs no values from here, hence the empty filler. It is given before the
    // conditions are updated, so that the update can already take it into account.
    give(aim(text("target")), [](Model&) {});
    StatusConditionManager::getInstance()->updateStatusConditions();
    GetManager()->PostMessage(new Message(MessageType::AbilityLock));
}

AbilityLockSkillNode::Parameters AbilityLockSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, SkillParameterDefine::getUnitTargetParam(), true),
                      IntegerParameter("turn", true, -1));
}

std::string AbilityLockSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    Encode::allowOnly(SkillCategory::Enemy, category);
    return Encode::encodeTurn(whole("turn"), false) + Encode::encodeUnitTarget(text("target")) +
           "ユニットにアビリティ無効";
}

}  // namespace Battle
