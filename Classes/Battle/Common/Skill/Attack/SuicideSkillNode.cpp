/*
 * Takes a share of hit points from the performer or from named targets, without an attack function
 * or a defence step of its own. The records are worked out, added as damage to the performer's
 * side, stamped with an animation and sent off in a SuicideSkillDamage message. For enemies, those
 * that fall can be marked as escaped in between.
 */
#include "Classes/Battle/Common/Skill/Attack/SuicideSkillNode.h"

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void SuicideSkillNode::onExecuteDamageFixed(CharacterNode* performer) {
    std::vector<CharacterNode*> targets;
    // Nodes that are not characters are left out, since the damage calls take characters.
    for (NodeBase* node : findTargets(performer, "myself")) {
        if (auto* character = dynamic_cast<CharacterNode*>(node)) targets.push_back(character);
    }
    DamageController& damage = *BattleManager::getInstance()->getDamageController();
    // A share, not a percentage: 0.25 stands for a quarter.
    const double rate = preciseReal("val");
    std::vector<DamageInfo> records;
    if (dynamic_cast<EnemyNode*>(performer)) {
        records = damage.doGravityTargetHp(performer, targets, rate);
        damage.AddSkillDamageToEnemy(records, false, false, false);
        // This has to follow AddSkillDamageToEnemy, because isAlive is what tells who fell by the
        // damage. Survivors keep their dead type, and so does everyone when "dead_type" is not
        // "escape".
        for (CharacterNode* target : targets) {
            auto* enemy = dynamic_cast<EnemyNode*>(target);
            if (enemy && !enemy->isAlive() && text("dead_type") == "escape") {
                enemy->setDeadType(EnemyNode::Escaped);
            }
        }
    } else {
        // Any performer that is not an enemy lands here, and the loss goes to the party, where
        // "dead_type" plays no part.
        records = damage.doGravityTargetHpToParty(performer, targets, rate);
        damage.AddSkillDamageToParty(records, false, false, true, "normal", false);
    }
    const std::string id = getAnimationId("");
    // All records share one animation id, empty if the effect names none. It is set before the
    // records are moved into the message, after which they must not be read.
    for (DamageInfo& record : records) record.animationId = id;
    auto* message = new Message(MessageType::SuicideSkillDamage);
    message->SetValue(MessageParameter::DamageInfos, std::move(records));
    publishMessage(message);
}

SuicideSkillNode::Parameters SuicideSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, SkillParameterDefine::getEnemyTargetParam(), true),
                      FloatParameter("val", true, 0, 1),
                      SelectableParameter("dead_type", false, {"escape", "suicide"}),
                      SelectableParameter("animation", false, {"enemy_suicide"}));
}

std::string SuicideSkillNode::getDescription(SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    return "";
}

}  // namespace Battle
