#include "Classes/Battle/Common/Status/StatusNodeFactory.h"

#include "Classes/Battle/Common/Status/Attack/AdditionalAttackStatusNode.h"
#include "Classes/Battle/Common/Status/Attack/AllAttackCommandStatusNode.h"
#include "Classes/Battle/Common/Status/Attack/AttackSkillBaseStatusNode.h"
#include "Classes/Battle/Common/Status/Attack/EnhanceAllAttackCommandStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/AttackSkillAttributeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/AttackSkillCommonBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/AttackSkillTribeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/AttackSkillTypeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/AttributeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/DamageBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/FieldAttributeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/FieldOstrelAttributeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Board/ChangeBlockStatusNode.h"
#include "Classes/Battle/Common/Status/Board/ChangeBombRangeStatusNode.h"
#include "Classes/Battle/Common/Status/Board/ChargePanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/ColorGainStatusNode.h"
#include "Classes/Battle/Common/Status/Board/CrashConditionStatusNode.h"
#include "Classes/Battle/Common/Status/Board/CrashPanelCountStatusNode.h"
#include "Classes/Battle/Common/Status/Board/DarkPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/DimensionShieldStatusNodeBase.h"
#include "Classes/Battle/Common/Status/Board/DisBombStatusNode.h"
#include "Classes/Battle/Common/Status/Board/DisHeartStatusNode.h"
#include "Classes/Battle/Common/Status/Board/DisPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/EnhanceBlockStatusNode.h"
#include "Classes/Battle/Common/Status/Board/InvalidateChangeBlockStatusNode.h"
#include "Classes/Battle/Common/Status/Board/InvalidateCrashPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/InvalidateDisPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/LaserStatusNode.h"
#include "Classes/Battle/Common/Status/Board/MulticolorChainStatusNode.h"
#include "Classes/Battle/Common/Status/Board/PanelBreakStatusNode.h"
#include "Classes/Battle/Common/Status/Board/StatusPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/TapTimeLimitStatusNode.h"
#include "Classes/Battle/Common/Status/Board/VirusCompilerStatusNode.h"
#include "Classes/Battle/Common/Status/Counter/CounterStatusNode.h"
#include "Classes/Battle/Common/Status/Counter/EnemyCounterStatusNode.h"
#include "Classes/Battle/Common/Status/Counter/NewCounterStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/ChangePanelMaxStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/ChangePanelRatioStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/DropBlockStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/DropFreezeStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/DropVirusStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/FeverDropBlockStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/InvalidateChangePanelRatioStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/InvalidateDropBlockStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/BreakCountEnhanceStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/DamageUpStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/EnemyEnhanceStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/EnhanceFeverStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/ExtraDamageStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/ExtraTapStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/FieldDamageUpStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/FieldEnhanceStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/FreqSkillPointStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/SkillPointBoostStatusNode.h"
#include "Classes/Battle/Common/Status/GutsStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/AbilityLockStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/ChargeStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/DelayStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HackingStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HungupFeverStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HungupStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HurryStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/ProvocationStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "Classes/Battle/Common/Status/InstantHealStatusNode.h"
#include "Classes/Battle/Common/Status/Look/ChangeAttributeStatusNode.h"
#include "Classes/Battle/Common/Status/Look/ChangeFeverUiStatusNode.h"
#include "Classes/Battle/Common/Status/Look/FormChangeStatusNode.h"
#include "Classes/Battle/Common/Status/Look/HiddenObjectsStatusNode.h"
#include "Classes/Battle/Common/Status/Look/PlayBgmStatusNode.h"
#include "Classes/Battle/Common/Status/Look/SetBackgroundStatusNode.h"
#include "Classes/Battle/Common/Status/Look/TransformStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/FieldRegenerateStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/FieldTurnDamageStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/PoisonStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/RegenerateStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/TurnDamageStatusNode.h"
#include "Classes/Battle/Common/Status/StatusModelBase.h"
#include "Classes/Battle/Common/Status/Tolerance/ToleranceDelayStatusNode.h"
#include "Classes/Battle/Common/Status/Tolerance/ToleranceSkillTurnDelayStatusNode.h"
#include "Classes/Battle/Common/Status/Tolerance/ToleranceStatusNode.h"

#include <string_view>
#include <unordered_map>

namespace Battle {
namespace {

using Maker = StatusNodeBase* (*)();

template <class Status>
StatusNodeBase* make() {
    return new Status;
}

// By the words under "effect". Several words may share a class that tells them apart.
const std::unordered_map<std::string_view, Maker>& makers() {
    static const std::unordered_map<std::string_view, Maker> table = {
        {"regenerate", make<RegenerateStatusNode>},
        {"field_regenerate", make<FieldRegenerateStatusNode>},
        {"virus_compiler", make<VirusCompilerStatusNode>},
        {"reduction", make<AttributeBarrierStatusNode>},
        {"field_reduction", make<FieldAttributeBarrierStatusNode>},
        {"field_reduction_ostrel", make<FieldOstrelAttributeBarrierStatusNode>},
        {"invalidate_change_block", make<InvalidateChangeBlockStatusNode>},
        {"invalidate_change_panel_ratio", make<InvalidateChangePanelRatioStatusNode>},
        {"invalidate_drop_block", make<InvalidateDropBlockStatusNode>},
        {"virus", make<TurnDamageStatusNode>},
        {"field_virus", make<FieldTurnDamageStatusNode>},
        {"poison", make<PoisonStatusNode>},
        {"sleep", make<SleepStatusNode>},
        {"hacking", make<HackingStatusNode>},
        {"hungup", make<HungupStatusNode>},
        {"instant_change_block", make<ChangeBlockStatusNode>},
        {"instant_attack", make<AttackSkillBaseStatusNode>},
        {"pursuit", make<AdditionalAttackStatusNode>},
        {"instant_heal", make<InstantHealStatusNode>},
        {"counter", make<CounterStatusNode>},
        {"enhance_fever_status", make<EnhanceFeverStatusNode>},
        {"hungup_fever", make<HungupFeverStatusNode>},
        {"counter_new", make<NewCounterStatusNode>},
        {"enemy_counter", make<EnemyCounterStatusNode>},
        {"dis_heart", make<DisHeartStatusNode>},
        {"dis_panel", make<DisPanelStatusNode>},
        {"dis_bomb", make<DisBombStatusNode>},
        {"dark", make<DarkPanelStatusNode>},
        {"charge", make<ChargeStatusNode>},
        {"change_panel_ratio", make<ChangePanelRatioStatusNode>},
        {"panel_max", make<ChangePanelMaxStatusNode>},
        {"tolerance", make<ToleranceStatusNode>},
        {"tolerance_delay", make<ToleranceDelayStatusNode>},
        {"enhance_crash", make<CrashPanelCountStatusNode>},
        {"degrade_crash", make<CrashPanelCountStatusNode>},
        {"crash_condition", make<CrashConditionStatusNode>},
        {"time_limit", make<TapTimeLimitStatusNode>},
        {"drop_block", make<DropBlockStatusNode>},
        {"barrier_attack_skill_color", make<AttackSkillAttributeBarrierStatusNode>},
        {"barrier_attack_skill_common", make<AttackSkillCommonBarrierStatusNode>},
        {"barrier_attack_skill_tribe", make<AttackSkillTribeBarrierStatusNode>},
        {"barrier_attack_skill_type", make<AttackSkillTypeBarrierStatusNode>},
        {"change_attribute", make<ChangeAttributeStatusNode>},
        {"change_bomb_range", make<ChangeBombRangeStatusNode>},
        {"attack_command", make<AllAttackCommandStatusNode>},
        {"enhance_attack_command", make<EnhanceAllAttackCommandStatusNode>},
        {"panel_break", make<PanelBreakStatusNode>},
        {"invalidate_dis_panel", make<InvalidateDisPanelStatusNode>},
        {"freq_sp_turn", make<FreqSkillPointStatusNode>},
        {"enhance_sp_boost", make<SkillPointBoostStatusNode>},
        {"damage_up", make<DamageUpStatusNode>},
        {"field_damage_up", make<FieldDamageUpStatusNode>},
        {"drop_freeze", make<DropFreezeStatusNode>},
        {"break_count_enhance_unit", make<BreakCountEnhanceStatusNode>},
        {"damage_barrier", make<DamageBarrierStatusNode>},
        {"ability_lock", make<AbilityLockStatusNode>},
        {"invalidate_crash_panel", make<InvalidateCrashPanelStatusNode>},
        {"play_bgm", make<PlayBgmStatusNode>},
        {"provocation", make<ProvocationStatusNode>},
        {"fever_drop_block", make<FeverDropBlockStatusNode>},
        {"set_background", make<SetBackgroundStatusNode>},
        {"laser", make<LaserStatusNode>},
        {"form_change", make<FormChangeStatusNode>},
        {"hidden_objects", make<HiddenObjectsStatusNode>},
        {"show_objects", make<HiddenObjectsStatusNode>},
        {"enhance_block", make<EnhanceBlockStatusNode>},
        {"multicolor_chain", make<MulticolorChainStatusNode>},
        {"color_gain", make<ColorGainStatusNode>},
        {"transform", make<TransformStatusNode>},
        {"charge_panel", make<ChargePanelStatusNode>},
        {"guts", make<GutsStatusNode>},
        {"drop_virus", make<DropVirusStatusNode>},
        {"status_panel", make<StatusPanelStatusNode>},
        {"dimension_shield", make<DimensionShieldStatusNodeBase>},
        {"change_fever_ui", make<ChangeFeverUiStatusNode>},
        {"tolerance_skill_turn_delay", make<ToleranceSkillTurnDelayStatusNode>},
        {"extra_damage", make<ExtraDamageStatusNode>},
        {"enhance", make<EnhanceStatusNode>},
        {"field_enhance", make<FieldEnhanceStatusNode>},
        {"enemy_enhance", make<EnemyEnhanceStatusNode>},
    };
    return table;
}

// What raises or lowers a value, unless it is the number of taps or of turns
StatusNodeBase* makeEnhancement(const Model& model) {
    const auto& status = model.GetValue<std::string>("status");
    if (status == "action") {
        return model.GetValue<std::string>("effect") == "enhance" ? make<ExtraTapStatusNode>()
                                                                  : make<EnemyExtraTapStatusNode>();
    }
    if (status != "freq_turn") return nullptr;
    return model.GetValue<std::string>("option") == "delay" ? make<DelayStatusNode>()
                                                            : make<HurryStatusNode>();
}

}  // namespace

const char* StatusNodeFactory::GetType() const {
    return StatusNodeBase::kTypeName;
}

NodeBase* StatusNodeFactory::Create(DefaultManager* manager, Model* model) const {
    if (!dynamic_cast<StatusModelBase*>(model)) return nullptr;
    const auto& effect = model->GetValue<std::string>("effect");
    StatusNodeBase* status = nullptr;
    if (effect == "enhance" || effect == "enemy_enhance") status = makeEnhancement(*model);
    if (!status) {
        const auto found = makers().find(effect);
        if (found == makers().end()) return nullptr;
        status = found->second();
    }
    return start(status, manager, model);
}

NodeBase* StatusNodeFactory::ImplicitCreate() const {
    return new StatusNodeBase;
}

}  // namespace Battle
