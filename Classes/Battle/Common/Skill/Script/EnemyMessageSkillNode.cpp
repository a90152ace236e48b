/*
 * Serves an enemy's presentation in two ways. Times and the kind of its end are asked for through
 * getters and setEnemyDeadType, while invoke only sends the performer and the animation.
 */
#include "Classes/Battle/Common/Skill/Script/EnemyMessageSkillNode.h"

#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>

namespace Battle {
namespace {

// Used both for the declared parameters and when reading, so the two limits agree.
constexpr float kLongest = 30;

}  // namespace

float EnemyMessageSkillNode::seconds(const char* key, float usual) const {
    // A value of 45 becomes 30. The usual time is returned uncapped when the key is absent.
    return has(key) ? std::min(real(key), kLongest) : usual;
}

void EnemyMessageSkillNode::setEnemyDeadType(CharacterNode* character) const {
    auto* enemy = dynamic_cast<EnemyNode*>(character);
    const std::string type = text("dead_type");
    if (!enemy) return;
    // Any other text, or none, leaves the enemy's dead type as it was.
    if (type == "escape") enemy->setDeadType(EnemyNode::Escaped);
    if (type == "suicide") enemy->setDeadType(EnemyNode::Destroyed);
}

void EnemyMessageSkillNode::invoke(CharacterNode* performer) {
    auto* message = new Message(MessageType::EnemyMessage);
    message->SetValue(MessageParameter::Invoker, performer);
    message->SetValue(MessageParameter::Animation, text("animation"));
    publishMessage(message);
}

EnemyMessageSkillNode::Parameters EnemyMessageSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(FloatParameter("val1", false, 0, kLongest), FloatParameter("val2", false, 0, kLongest),
                      SelectableParameter("dead_type", false, {"escape", "suicide"}),
                      StringParameter("animation", false));
}

}  // namespace Battle
