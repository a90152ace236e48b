/*
 * Builds the statuses that strengthen or weaken, shield, heal over time, change how often one
 * acts, add damage or shift the panel ratio. A typical maker aims, lets give() fill the model of
 * each status from the skill's texts, and then sends a message so that the effect is shown. Field
 * forms aim at "field" and keep the written target inside the status instead. The hurry, delay and
 * extra damage makers send no message themselves.
 */
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/Enchant/EnchantSkillNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void EnchantSkillNode::makeEnhance(std::string status) {
    CharacterNode* performer = findPerformer();
    const bool isOnField = getEffectName() == "field_enhance";
    // The field comes first, whoever performs; after that the performer's side decides between the
    // two names.
    const char* effect = isOnField                             ? "field_enhance"
                         : dynamic_cast<EnemyNode*>(performer) ? "enemy_enhance"
                                                               : "enhance";
    const Nodes targets = aim(isOnField ? "field" : text("target"));
    give(targets, [&](Model& model) {
        model.SetValue("effect", effect);
        model.SetValue("target", text("target"));
        model.SetValue("status", status);
        model.SetValue("val", real("val"));
        model.SetValue("calc", text("calc", "mul"));
        model.SetValue("option", text("option"));
        model.SetValue("name", text("name"));
    });
    if (isOnField) {
        sendEffectMessage(MessageType::FieldEnchant, targets);
    } else if (targets.empty() && dynamic_cast<UnitNode*>(performer)) {
        sendDummyEffectToEnemy();
    } else {
        sendEnhanceEffectMessage(performer, targets);
    }
}

void EnchantSkillNode::makeBarrier() {
    // Covers both field words, field_reduction and field_reduction_ostrel.
    const bool isOnField = getEffectName() != "reduction";
    const Nodes targets = aim(isOnField ? "field" : text("target"));
    give(targets, [&](Model& model) {
        model.SetValue("target", text("target"));
        model.SetValue("color", text("color", "all"));
        // Stored under "option", while "target" above holds who is protected.
        model.SetValue("option", text("reduction_target"));
        model.SetValue("val", real("val"));
        model.SetValue("name", text("name"));
    });
    if (isOnField) {
        sendEffectMessage(MessageType::FieldEnchant, targets);
    } else {
        sendEnhanceEffectMessage(findPerformer(), targets);
    }
}

// Stores a base amount as "val" and the number from the text as "rate". With 10000 maximum HP,
// five units and a text value of 0.1, each unit gets val 2000 and rate 0.1, so the products add up
// to 1000, a tenth of the HP.
void EnchantSkillNode::makeRegenerate() {
    const bool isOnField = getEffectName() == "field_regenerate";
    auto* unit = dynamic_cast<UnitNode*>(findPerformer());
    const PartyNode* party = PartyNode::ofBattle();
    const std::string type = text("type", unit ? "heal_ratio" : "hp_ratio");
    float base = 1;  // "fix": the rate is the amount
    if (type != "fix") {
        // The performer's own heal counts only if it is a unit and the type is not hp_ratio. An
        // enemy with heal_ratio therefore falls back to the party's maximum HP, which also keeps
        // the null unit from being used.
        const bool isByHeal = unit && type != "hp_ratio";
        base = static_cast<float>(isByHeal ? unit->getHeal() : party->getMaxHpWithoutRecalculation());
    }
    // All units together give what one text promises.
    if (!isOnField) base /= static_cast<float>(party->getUnitList().size());

    const Nodes targets = aim(isOnField ? "field" : text("target", "unit_all"));
    give(targets, [&](Model& model) {
        model.SetValue("target", text("target", "unit_all"));
        model.SetValue("val", base);
        model.SetValue("rate", real("val"));
        model.SetValue("option", type);
        model.SetValue("name", text("name"));
    });
    int message = MessageType::SkillPointCharge;
    if (isOnField) message = MessageType::FieldEnchant;
    sendEffectMessage(message, targets);
}

// --- How often one acts: on the performer itself

void EnchantSkillNode::makeHurry() {
    if (CharacterNode* performer = findPerformer()) {
        give({performer}, [&](Model& model) {
            model.SetValue("effect", "enhance");
            model.SetValue("status", "freq_turn");
            model.SetValue("val", real("val"));
        });
    }
}

void EnchantSkillNode::makeDelay() {
    if (CharacterNode* performer = findPerformer()) {
        give({performer}, [&](Model& model) {
            model.SetValue("effect", "enhance");
            model.SetValue("status", "freq_turn");
            model.SetValue("val", real("val"));
            // The option is what sets this status apart from the one makeHurry() gives.
            model.SetValue("option", text("option"));
        });
    }
}

// --- Others

void EnchantSkillNode::makeExtraDamage() {
    std::vector<std::string> kinds = getSerialSkillParams("type");  // of skills
    const auto all = std::count(kinds.begin(), kinds.end(), "all");
    // "all" already covers the other kinds, so they are dropped and just the "all" entries stay,
    // as many as were written: skill, all, crash_skill becomes one "all", while two of them remain
    // two statuses.
    if (all > 0) kinds.assign(static_cast<std::size_t>(all), "all");
    for (NodeBase* target : aim(text("target"))) {
        for (const std::string& kind : kinds) {
            // One status for every pair of target and kind, so three targets and two kinds make
            // six.
            give({target}, [&](Model& model) {
                model.SetValue("status", kind);
                model.SetValue("val", real("val"));
                model.SetValue("animation", text("animation"));
            });
        }
    }
}

void EnchantSkillNode::makeChangePanelRatio() {
    PartyNode* party = PartyNode::ofBattle();
    give({party}, [&](Model& model) {
        model.SetValue("val", real("val"));
        model.SetValue("status", text("block_type"));
    });
    // The status sits on the party, but the effect is shown on its units, so the message gets
    // their list.
    const auto units = party->getUnitList();
    sendEnhanceEffectMessage(findPerformer(), {units.begin(), units.end()});
}

}  // namespace Battle
