#include "Classes/Battle/Common/Status/StatusNodeFactory.h"

#include "Classes/Battle/Common/Status/AbilityLockStatusNode.h"
#include "Classes/Battle/Common/Status/AdditionalAttackStatusNode.h"
#include "Classes/Battle/Common/Status/AllAttackCommandStatusNode.h"
#include "Classes/Battle/Common/Status/AttackSkillAttributeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/AttackSkillBaseStatusNode.h"
#include "Classes/Battle/Common/Status/AttackSkillCommonBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/AttackSkillTribeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/AttackSkillTypeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/AttributeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/BreakCountEnhanceStatusNode.h"
#include "Classes/Battle/Common/Status/ChangeAttributeStatusNode.h"
#include "Classes/Battle/Common/Status/ChangeBlockStatusNode.h"
#include "Classes/Battle/Common/Status/ChangeBombRangeStatusNode.h"
#include "Classes/Battle/Common/Status/ChangeFeverUiStatusNode.h"
#include "Classes/Battle/Common/Status/ChangePanelMaxStatusNode.h"
#include "Classes/Battle/Common/Status/ChangePanelRatioStatusNode.h"
#include "Classes/Battle/Common/Status/ChargePanelStatusNode.h"
#include "Classes/Battle/Common/Status/ChargeStatusNode.h"
#include "Classes/Battle/Common/Status/ColorGainStatusNode.h"
#include "Classes/Battle/Common/Status/CounterStatusNode.h"
#include "Classes/Battle/Common/Status/CrashConditionStatusNode.h"
#include "Classes/Battle/Common/Status/CrashPanelCountStatusNode.h"
#include "Classes/Battle/Common/Status/DamageBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/DamageUpStatusNode.h"
#include "Classes/Battle/Common/Status/DarkPanelStatusNode.h"
#include "Classes/Battle/Common/Status/DelayStatusNode.h"
#include "Classes/Battle/Common/Status/DimensionShieldStatusNodeBase.h"
#include "Classes/Battle/Common/Status/DisBombStatusNode.h"
#include "Classes/Battle/Common/Status/DisHeartStatusNode.h"
#include "Classes/Battle/Common/Status/DisPanelStatusNode.h"
#include "Classes/Battle/Common/Status/DropBlockStatusNode.h"
#include "Classes/Battle/Common/Status/DropFreezeStatusNode.h"
#include "Classes/Battle/Common/Status/DropVirusStatusNode.h"
#include "Classes/Battle/Common/Status/EnemyCounterStatusNode.h"
#include "Classes/Battle/Common/Status/EnemyEnhanceStatusNode.h"
#include "Classes/Battle/Common/Status/EnhanceAllAttackCommandStatusNode.h"
#include "Classes/Battle/Common/Status/EnhanceBlockStatusNode.h"
#include "Classes/Battle/Common/Status/EnhanceFeverStatusNode.h"
#include "Classes/Battle/Common/Status/EnhanceStatusNode.h"
#include "Classes/Battle/Common/Status/ExtraDamageStatusNode.h"
#include "Classes/Battle/Common/Status/ExtraTapStatusNode.h"
#include "Classes/Battle/Common/Status/FeverDropBlockStatusNode.h"
#include "Classes/Battle/Common/Status/FieldAttributeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/FieldDamageUpStatusNode.h"
#include "Classes/Battle/Common/Status/FieldEnhanceStatusNode.h"
#include "Classes/Battle/Common/Status/FieldOstrelAttributeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/FieldRegenerateStatusNode.h"
#include "Classes/Battle/Common/Status/FieldTurnDamageStatusNode.h"
#include "Classes/Battle/Common/Status/FormChangeStatusNode.h"
#include "Classes/Battle/Common/Status/FreqSkillPointStatusNode.h"
#include "Classes/Battle/Common/Status/GutsStatusNode.h"
#include "Classes/Battle/Common/Status/HackingStatusNode.h"
#include "Classes/Battle/Common/Status/HiddenObjectsStatusNode.h"
#include "Classes/Battle/Common/Status/HungupFeverStatusNode.h"
#include "Classes/Battle/Common/Status/HungupStatusNode.h"
#include "Classes/Battle/Common/Status/HurryStatusNode.h"
#include "Classes/Battle/Common/Status/InstantHealStatusNode.h"
#include "Classes/Battle/Common/Status/InvalidateChangeBlockStatusNode.h"
#include "Classes/Battle/Common/Status/InvalidateChangePanelRatioStatusNode.h"
#include "Classes/Battle/Common/Status/InvalidateCrashPanelStatusNode.h"
#include "Classes/Battle/Common/Status/InvalidateDisPanelStatusNode.h"
#include "Classes/Battle/Common/Status/InvalidateDropBlockStatusNode.h"
#include "Classes/Battle/Common/Status/LaserStatusNode.h"
#include "Classes/Battle/Common/Status/MulticolorChainStatusNode.h"
#include "Classes/Battle/Common/Status/NewCounterStatusNode.h"
#include "Classes/Battle/Common/Status/PanelBreakStatusNode.h"
#include "Classes/Battle/Common/Status/PlayBgmStatusNode.h"
#include "Classes/Battle/Common/Status/PoisonStatusNode.h"
#include "Classes/Battle/Common/Status/ProvocationStatusNode.h"
#include "Classes/Battle/Common/Status/RegenerateStatusNode.h"
#include "Classes/Battle/Common/Status/SetBackgroundStatusNode.h"
#include "Classes/Battle/Common/Status/SkillPointBoostStatusNode.h"
#include "Classes/Battle/Common/Status/SleepStatusNode.h"
#include "Classes/Battle/Common/Status/StatusModelBase.h"
#include "Classes/Battle/Common/Status/StatusPanelStatusNode.h"
#include "Classes/Battle/Common/Status/TapTimeLimitStatusNode.h"
#include "Classes/Battle/Common/Status/ToleranceDelayStatusNode.h"
#include "Classes/Battle/Common/Status/ToleranceSkillTurnDelayStatusNode.h"
#include "Classes/Battle/Common/Status/ToleranceStatusNode.h"
#include "Classes/Battle/Common/Status/TransformStatusNode.h"
#include "Classes/Battle/Common/Status/TurnDamageStatusNode.h"
#include "Classes/Battle/Common/Status/VirusCompilerStatusNode.h"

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
