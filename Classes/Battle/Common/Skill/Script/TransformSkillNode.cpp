/*
 * Gives units a status that holds all that is needed to change them into another unit and to bring
 * them back, then publishes one message for the display. For each target, invoke has giveStatus
 * fill the status with the unit's own ids and levels, and in the total war also with those of the
 * unit that lends it the skill. Units that took the status are gathered as damage records, whose
 * value is the new unit's id.
 */
#include "Classes/Battle/Common/Skill/Script/TransformSkillNode.h"

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Status/Look/TransformStatusNode.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/models/TotalWar/TotalWarCorpsModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {
namespace {

// Whom to turn back into: each its own self, however many forms it has had since.
void keepSelf(Model& status, const UnitNode& unit) {
    // A unit that is already changed no longer shows its own ids, so they are copied from the
    // status it bears. Say unit 10 became 20 and is now to become 30: getUnitId() gives 20, but
    // the former status has 10 under "num", and 10 is what the new status gets too.
    const auto* former = unit.GetChild<TransformStatusNode>();
    const struct {
        const char* name;
        int now;
    } self[] = {{"num", unit.getUnitId()},
                {"num2", unit.getSkinId()},
                {"transform_unit_lv", unit.getLv()},
                {"transform_skill_lv", unit.getUnitSkillLv()}};
    // The same names serve to read the former status and to write the new one. That is what lets
    // the first values pass through a whole chain of changes, so a key must not be renamed on one
    // side only.
    for (const auto& [name, now] : self) {
        status.SetValue(name, former ? former->GetModel()->GetValue<int>(name) : now);
    }
}

// In the total war a unit turns back into whoever lends it the skill.
void keepUnionUnit(Model& status, const UnitNode& unit) {
    // Each step of the way may be missing: no corps, no team at this index, no union unit, or
    // nobody in its skill slot. Then the status goes without the lender's values. The unit's index
    // is lowered by one for the lookup, so the unit with index 1 asks for union unit 0.
    TotalWarCorpsModel* corps = TotalWarBattleLogic::getCorps();
    TotalWarTeamModel* team = corps ? corps->getTeamsFromIndex(TotalWarBattleLogic::getTeamIndex()) : nullptr;
    auto* unionUnit = team ? team->getUnionUnitFromIndex(unit.getIndex() - 1) : nullptr;
    ::UnitModel* lender = unionUnit ? unionUnit->getUnitFromSlotType(TotalWarUnionSlotType::SKILL) : nullptr;
    if (!lender) return;
    status.SetValue("transform_skill_unit_id", lender->getId());
    status.SetValue("transform_unit_lv_total_war", lender->getLevel());
    // A lender without a skill still leaves its id and level; just the skill level is left unset.
    if (::SkillModel* skill = lender->getSkill()) {
        status.SetValue("transform_skill_lv_total_war", skill->getLevel());
    }
}

}  // namespace

void TransformSkillNode::invoke(CharacterNode* performer) {
    const int unitId = whole("unit_id"), turn = whole("turn");
    std::vector<DamageInfo> changed;
    for (NodeBase* target : findTargets(performer)) {
        // The records and keepSelf need a unit, so targets of another kind are passed over.
        auto* unit = dynamic_cast<UnitNode*>(target);
        if (!unit) continue;
        const bool isTaken = giveStatus(performer, unit, [&](Model& status) {
            status.SetValue("animation", text("animation"));
            status.SetValue("index", unit->getIndex());
            keepSelf(status, *unit);
            // These come on top of the unit's own values from keepSelf, not instead of them.
            if (TotalWarBattleLogic::isTotalWarBattle()) {
                status.SetValue("transform_unit_id", unitId);
                keepUnionUnit(status, *unit);
            }
        });
        // A target that did not take the status must not be shown as changed, so it gets no
        // record.
        if (!isTaken) continue;
        DamageInfo record;
        record.invoker = performer;
        record.target = unit;
        record.value = unitId;
        record.animationId = text("animation");
        changed.push_back(record);
    }
    // Published even if nobody changed; the list of records is then empty.
    auto* message = new Message(MessageType::TransformSkill);
    message->SetValue(MessageParameter::DamageInfos, changed);
    message->SetValue(MessageParameter::Effect, getEffectName());
    message->SetValue("turn", turn);
    publishMessage(message);
}

TransformSkillNode::Parameters TransformSkillNode::getParameters() const {
    using namespace SkillDescription;
    using Define = SkillParameterDefine;
    return parameters(
        SelectableParameter("target", true, Define::withoutNeighbors(Define::getUnitTargetParam()), true),
        IntegerParameter("turn", true, -1), IntegerParameter("unit_id", true, 1),
        SelectableParameter("animation", true, {"transform01", "transform02"}));
}

std::string TransformSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    // Unlike the guts effects, which are for enemies, this one is described for units' skills.
    Encode::allowOnly(SkillCategory::Unit, category);
    return Encode::encodeCommonTargetDescription(text("target")) + "が" +
           Encode::encodeTurn(whole("turn"), true) + "変身";
}

}  // namespace Battle
