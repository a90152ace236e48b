/*
 * Lists the effects that act on the board, pairing the name of each with a function that makes its
 * node. The rows hold no state and are put together anew on each call of boardEffects. Most rows
 * use makeEffect with the node's class; the two healing rows use makeBreakHeal, because their
 * class needs to be told how to heal. BlockBreakDamageSkillNode comes from the header under
 * Board/Break, not from the one of the same name directly under Skill, so keep the full path when
 * touching the includes.
 */
#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakAttackFixSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakAttackSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakDamageSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakEnchantSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakHealSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakOnlySkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Break/PanelBreakSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Change/BombPanelScalingSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Change/ChangeBlockSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Change/ChangeCrashPanelSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Change/ExchangeBlockSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Change/PanelScalingSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/ChargePanelSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/CrashConditionSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/CrashPanelCountSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/DimensionShieldSkillNodeBase.h"
#include "Classes/Battle/Common/Skill/Board/Drop/DropBlockSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Drop/DropFreezeSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Drop/DropVirusSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Drop/FeverDropBlockSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Drop/InvalidateChangePanelRatioSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Drop/InvalidateDropBlockSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/LaserSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Mark/DarkPanelSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Mark/DisBombSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Mark/DisHeartSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Mark/DisPanelSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Mark/EnhanceBlockSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Mark/InvalidateCrashPanelSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Mark/PanelFrozenSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Mark/StatusPanelSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/Mark/VirusPanelSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/MulticolorChainSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/ReleaserSkillNode.h"
#include "Classes/Battle/Common/Skill/Board/TapTimeLimitSkillNode.h"
#include "Classes/Battle/Common/Skill/SkillEffectRow.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {
namespace {

// A maker receives a Model and nothing else, which leaves no argument for the healing method. As a
// template parameter the method becomes part of the function itself: makeBreakHeal<Ratio> and
// makeBreakHeal<Fix> are two separate functions, and each fits a row. The Model stays unnamed
// because nothing is read from it here. A further healing method needs its own row below, with its
// own instance of this template.
template <BlockBreakHealSkillNode::HealMethod method>
SkillFactorNode* makeBreakHeal(const Model&) {
    // The node is handed out as a raw pointer and not kept here, so whoever calls the maker has to
    // take care of it.
    return new BlockBreakHealSkillNode(method);
}

}  // namespace

// Several names may lead to one class. Seven make a ChangeBlockSkillNode, from "change_block" to
// "force_change_durable", four a BlockBreakEnchantSkillNode, and "enhance_crash" and
// "degrade_crash" share CrashPanelCountSkillNode. Such rows differ in nothing but the name, so a
// change to one of these classes reaches all its effects. The strings are keys: keep their
// spelling, "break_enchance_unit" included, or effects that use them will no longer match.
// "dimension_shield" makes DimensionShieldSkillNodeBase itself, so that class must not become
// abstract.
SkillEffectRows boardEffects() {
    return {
        {"change_block", makeEffect<ChangeBlockSkillNode>},
        {"special_block", makeEffect<ChangeBlockSkillNode>},
        {"force_change_block", makeEffect<ChangeBlockSkillNode>},
        {"force_change_magnet", makeEffect<ChangeBlockSkillNode>},
        {"change_range_block", makeEffect<ChangeBlockSkillNode>},
        {"force_change_paint", makeEffect<ChangeBlockSkillNode>},
        {"force_change_durable", makeEffect<ChangeBlockSkillNode>},
        {"change_crash_panel", makeEffect<ChangeCrashPanelSkillNode>},
        {"charge_panel", makeEffect<ChargePanelSkillNode>},
        {"crash_condition", makeEffect<CrashConditionSkillNode>},
        {"enhance_crash", makeEffect<CrashPanelCountSkillNode>},
        {"degrade_crash", makeEffect<CrashPanelCountSkillNode>},
        {"dark", makeEffect<DarkPanelSkillNode>},
        {"dimension_shield", makeEffect<DimensionShieldSkillNodeBase>},
        {"dis_panel", makeEffect<DisPanelSkillNode>},
        {"dis_bomb", makeEffect<DisBombSkillNode>},
        {"dis_heart", makeEffect<DisHeartSkillNode>},
        {"drop_block", makeEffect<DropBlockSkillNode>},
        {"drop_freeze", makeEffect<DropFreezeSkillNode>},
        {"drop_virus", makeEffect<DropVirusSkillNode>},
        {"enhance_block", makeEffect<EnhanceBlockSkillNode>},
        {"exchange_block", makeEffect<ExchangeBlockSkillNode>},
        {"fever_drop_block", makeEffect<FeverDropBlockSkillNode>},
        {"invalidate_change_panel_ratio", makeEffect<InvalidateChangePanelRatioSkillNode>},
        {"invalidate_crash_panel", makeEffect<InvalidateCrashPanelSkillNode>},
        {"invalidate_drop_block", makeEffect<InvalidateDropBlockSkillNode>},
        {"laser", makeEffect<LaserSkillNode>},
        {"multicolor_chain", makeEffect<MulticolorChainSkillNode>},
        {"panel_break", makeEffect<PanelBreakSkillNode>},
        {"panel_freeze", makeEffect<PanelFrozenSkillNode>},
        {"releaser", makeEffect<ReleaserSkillNode>},
        {"status_panel", makeEffect<StatusPanelSkillNode>},
        {"time_limit", makeEffect<TapTimeLimitSkillNode>},
        {"panel_virus", makeEffect<VirusPanelSkillNode>},
        {"break_attack", makeEffect<BlockBreakAttackSkillNode>},
        {"break_attack_fix", makeEffect<BlockBreakAttackFixSkillNode>},
        {"damage_block_break", makeEffect<BlockBreakDamageSkillNode>},
        {"break_block_only", makeEffect<BlockBreakOnlySkillNode>},
        {"scale_bomb", makeEffect<BombPanelScalingSkillNode>},
        {"crash_growth", makeEffect<PanelScalingSkillNode>},
        {"break_enchance_unit", makeEffect<BlockBreakEnchantSkillNode>},
        {"break_enchance_enemy", makeEffect<BlockBreakEnchantSkillNode>},
        {"break_degrade_unit", makeEffect<BlockBreakEnchantSkillNode>},
        {"break_degrade_enemy", makeEffect<BlockBreakEnchantSkillNode>},
        {"break_heal_ratio", makeBreakHeal<BlockBreakHealSkillNode::Ratio>},
        {"break_heal_fix", makeBreakHeal<BlockBreakHealSkillNode::Fix>},
    };
}

}  // namespace Battle
