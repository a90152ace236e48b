/*
 * Gives the targets a status with the new unit and skin, then posts a message with the same two
 * numbers. The status comes first, so it is in place when the message is posted.
 */
#include "Classes/Battle/Common/Skill/Script/FormChangeSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {
namespace {

constexpr int kFormChange = 26;  // what breaks a crash panel has the same number, but other values

}  // namespace

void FormChangeSkillNode::invoke(CharacterNode* performer) {
    // A missing id becomes -1 and is passed on like that, in the status and in the message.
    const int unitId = whole("unit_id", -1), skinId = whole("skin_id", -1);
    // Without a performer nobody can give a status, but the message still goes out, with a null
    // invoker.
    if (performer) {
        const auto targets = findTargets(performer);
        for (NodeBase* target : targets) {
            giveStatus(performer, target, [&](Model& status) {
                status.SetValue("num", unitId);
                status.SetValue("num2", skinId);
            });
        }
        // Sent once for all targets, after each has been given its status.
        sendEnhanceEffectMessage(performer, targets);
    }
    auto* message = new Message(kFormChange);
    message->SetValue(MessageParameter::Invoker, performer);
    message->SetValue("unit_id", unitId);
    message->SetValue("skin_id", skinId);
    GetManager()->PostMessage(message);
}

FormChangeSkillNode::Parameters FormChangeSkillNode::getParameters() const {
    using namespace SkillDescription;
    // Both ids are declared as text, though invoke reads them as whole numbers.
    return parameters(IntegerParameter("turn", true, -1),
                      SelectableParameter("target", true, SkillParameterDefine::getEnemyTargetParam()),
                      StringParameter("unit_id", false), StringParameter("skin_id", false));
}

}  // namespace Battle
