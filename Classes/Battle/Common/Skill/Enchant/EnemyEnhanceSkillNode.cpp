/*
 * Carries out skills by which enemies strengthen, hurry or delay enemies. The base class's
 * invoke() picks the maker from the effect word and reaches the overrides here. Each of them finds
 * its targets, gives them a status and then sends a message with the same targets. For
 * "freq_turn", canInvokeSkill() also makes sure beforehand that some enemy can be chosen.
 */
#include "Classes/Battle/Common/Skill/Enchant/EnemyEnhanceSkillNode.h"

#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Hindrance/HurryStatusNode.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

// In the real choice this draws, as all players' devices do; a preview must not.
bool EnemyEnhanceSkillNode::canInvokeSkill(CharacterNode* performer) {
    if (!EnchantSkillNode::canInvokeSkill(performer)) return false;
    if (getEffectName() != "freq_turn") return true;
    const auto* enemy = dynamic_cast<EnemyNode*>(performer);
    // A performer that is not an EnemyNode counts as not previewing and takes the second path.
    const Nodes targets = enemy && enemy->isPreviewingSkill()
                              ? getFreeTargets<EnemyNode, HurryStatusNode>(currentEnemies(), performer)
                              : getSelectableTargets<EnemyNode, HurryStatusNode>(currentEnemies(), performer);
    return !targets.empty();
}

// Leaner than the base maker: it knows no field and sends no dummy effect, so the usual message
// goes out even when there are no targets.
void EnemyEnhanceSkillNode::makeEnhance(std::string status) {
    CharacterNode* performer = findPerformer();
    const char* effect = dynamic_cast<EnemyNode*>(performer) ? "enemy_enhance" : "enhance";
    const Nodes targets = aim(text("target"));
    give(targets, [&](Model& model) {
        model.SetValue("effect", effect);
        model.SetValue("status", status);
        model.SetValue("val", real("val"));
        model.SetValue("calc", text("calc", "mul"));
    });
    sendEnhanceEffectMessage(performer, targets);
}

void EnemyEnhanceSkillNode::makeHurry() {
    std::vector<EnemyNode*> enemies = currentEnemies();
    // Works on a local copy of the list, so dropping the dead before the choice leaves the
    // battle's own enemies as they are.
    enemies.erase(std::remove_if(enemies.begin(), enemies.end(),
                                 [](const EnemyNode* enemy) { return !enemy->isAlive(); }),
                  enemies.end());
    const Nodes targets = getSelectableTargets<EnemyNode, HurryStatusNode>(enemies, findPerformer());
    give(targets, [&](Model& model) {
        model.SetValue("effect", "enhance");
        model.SetValue("status", "freq_turn");
        model.SetValue("val", real("val"));
    });
    sendEffectMessage(MessageType::EnemyToEnemyEnhance, targets);
}

void EnemyEnhanceSkillNode::makeDelay() {
    const Nodes targets = aim(text("target"));
    auto fill = [&](Model& model) {
        model.SetValue("effect", "enhance");
        model.SetValue("status", "freq_turn");
        model.SetValue("val", real("val"));
        // Both makers store "enhance" with "freq_turn"; the option, which is "delay" whenever
        // invoke() leads here, tells this status from a hurrying one.
        model.SetValue("option", text("option"));
    };
    give(targets, fill, false);
    sendEffectMessage(MessageType::EnemyTurnDelay, targets);
}

}  // namespace Battle
