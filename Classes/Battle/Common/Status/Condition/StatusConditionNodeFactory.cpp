/*
 * Turns a condition's model into a node by looking up its keyword in a fixed table of creation
 * functions. Create checks the model's class, picks the keyword, finds the row, and only then
 * constructs the node and hands it with the manager and model to start. A model of another class
 * or an unknown keyword gives null.
 */
#include "Classes/Battle/Common/Status/Condition/StatusConditionNodeFactory.h"

#include "Classes/Battle/Common/Status/Condition/AttackConditions.h"
#include "Classes/Battle/Common/Status/Condition/ClockConditions.h"
#include "Classes/Battle/Common/Status/Condition/GroupingConditions.h"
#include "Classes/Battle/Common/Status/Condition/PanelConditions.h"
#include "Classes/Battle/Common/Status/Condition/PresenceConditions.h"
#include "Classes/Battle/Common/Status/Condition/StateConditions.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionModel.h"

#include <algorithm>

namespace Battle {
namespace {

// A constructor's address can't be taken, so each class gets a plain function that the table can
// point to.
template <class Condition>
NodeBase* make() {
    return new Condition;
}

// By the word under "condition"
constexpr struct {
    // Compared whole and with case. Several words may share a class: "floor" and "boss_floor" both
    // make a FloorChangeConditionNode. A new kind of condition needs a row here, or Create returns
    // null for it.
    const char* keyword;
    NodeBase* (*create)();
} kConditions[] = {
    {"enclose", make<EncloseConditionNode>},
    {"turn", make<TurnEncloseConditionNode>},
    {"always", make<StatusConditionAlwaysNode>},
    {"panel_chain", make<ChainCountConditionNode>},
    {"every_panel_chain", make<EveryTimeChainCountConditionNode>},
    {"panel_total", make<TotalTapCountConditionNode>},
    {"hp_rate", make<HpConditionNode>},
    {"unit_attack_target", make<AttackConditionNode>},
    {"enemy_attack_damage", make<AttackDamageConditionNode>},
    {"every_enemy_attack_damage", make<EveryAttackDamageConditionNode>},
    {"just_enemy_attack_damage", make<JustAttackDamageConditionNode>},
    {"active_unit", make<IndexConditionNode>},
    {"index", make<IndexConditionNode>},
    {"quest_id", make<QuestIdConditionNode>},
    {"fever_start", make<FeverConditionNode>},
    {"fever_gauge", make<FeverGaugeConditionNode>},
    {"skill_start", make<SkillConditionNode>},
    {"floor", make<FloorChangeConditionNode>},
    {"boss_floor", make<FloorChangeConditionNode>},
    {"every_turn", make<EveryTurnConditionNode>},
    {"save_every_turn", make<EveryTurnConditionNode>},
    {"every_floor", make<EveryFloorConditionNode>},
    {"save_every_floor", make<EveryFloorConditionNode>},
    {"with_unit", make<WithUnitConditionNode>},
    {"with_enemy", make<WithEnemyConditionNode>},
    {"stack_every_turn", make<StackEveryTurnConditionNode>},
    {"battle_start", make<BattleStartConditionNode>},
    {"with_field", make<WithFieldStatusConditionNode>},
};

}  // namespace

const char* StatusConditionNodeFactory::GetType() const {
    return StatusConditionNodeBase::kTypeName;
}

NodeBase* StatusConditionNodeFactory::Create(DefaultManager* manager, Model* model) const {
    if (!dynamic_cast<StatusConditionModel*>(model)) return nullptr;
    // A block without "condition" becomes a group, as if it said "enclose". This default applies
    // only when the key is absent; a word that is present but unknown is not replaced.
    const std::string keyword =
        model->GetParam("condition") ? model->GetValue<std::string>("condition") : "enclose";
    // For "hp_rate" the search stops at the row whose function makes an HpConditionNode.
    auto row = std::find_if(std::begin(kConditions), std::end(kConditions),
                            [&](const auto& condition) { return keyword == condition.keyword; });
    // The end of the table is tested before the row is used, so nothing is allocated for an
    // unknown word.
    return row == std::end(kConditions) ? nullptr : start(row->create(), manager, model);
}

NodeBase* StatusConditionNodeFactory::ImplicitCreate() const {
    return new StatusConditionNodeBase;
}

}  // namespace Battle
