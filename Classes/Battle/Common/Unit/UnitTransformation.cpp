/*
 * Turns a party unit into another one in place: the node stays, while its figures, skills and
 * abilities are exchanged. applyTo first clears away the old abilities, then writes the new
 * figures, limits the party's hit points, swaps the skills, adds the new abilities and empties the
 * gauges. The rest happens in a callback after the abilities have worked, which may be some frames
 * later. Growth that the player has earned is carried over, and abilities from weapons and bugs
 * stay on the unit.
 */
#include "Classes/Battle/Common/Unit/UnitTransformation.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/AbilitySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/BombSkillNodeBase.h"
#include "Classes/Battle/Common/Skill/ReplaceSkill.h"
#include "Classes/Battle/Common/Skill/SkillModelBase.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Common/Unit/UnitWriter.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/Skill/CrashSkillModel.h"
#include "Classes/models/Unit/Skill/LeaderSkillModel.h"
#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "platform/engine/base/Log.h"

#include <algorithm>
#include <set>

namespace Battle {
namespace {

constexpr int kNoUnit = 2;  // "invoker_type" of those that an enemy has made

// What the player has made of the unit stays.
void keepGrowth(::UnitModel& source, const Model& unit) {
    const auto old = [&](const char* name) { return unit.GetValue<int>(name); };
    source.setHpPlusCount(old("max_hp_plus_count"));
    source.setAttackPlusCount(old("attack_plus_count"));
    source.setHealPlusCount(old("heal_plus_count"));
    source.setDefensePlusCount(old("defense_plus_count"));
    source.setPlusLimit(old("plus_limit"));
    source.setBug(old("bug"));
    source.setPotentialPoint(old("potential_points"));
    source.setPotentialBug(old("potential_bug"));
}

// With all its effects and lines.
void addSkill(UnitNode& unit, SkillModelBase* model) {
    auto* battle = unit.GetManager();
    battle->AddChildNow(&unit, battle->CreateNodeTree(model));
}

}  // namespace

bool UnitTransformation::isPossible() const {
    if (::UnitModel::createFromId(unitId, level)) return true;
    engine::log(engine::LogPriority::error, "battle", "There is no unit %d of level %d to become", unitId,
                level);
    return false;
}

void UnitTransformation::applyTo(UnitNode& unit) const {
    // Nothing has been touched yet, so a failed lookup leaves unit and party as they were.
    if (!isPossible()) return;
    ::UnitModel* source = ::UnitModel::createFromId(unitId, level);
    PartyNode* party = PartyNode::ofBattle();
    Model& model = *unit.GetModel();
    // Read before anything changes, as the callback builds the final hit points on this number.
    const long long hpBefore = party->getCurrentHp();
    removeAbilities(unit);

    // Has to come before writeFigures, while the model still holds the old unit's max_hp. From
    // 4000 to 5500 the gain is 1500.
    const long long hpGain = source->getHp() - model.GetValue<long long>("max_hp");
    // The old counts go into the source first, because the source is what writeFigures works from.
    keepGrowth(*source, model);
    if (skinId > 0) source->setCurrentSkin(::UnitSkinModel::createFromId(skinId, 0));
    if (::SkillModel* skill = source->getSkill()) skill->setLevel(skillLevel);
    UnitWriter::writeFigures(model, *source);
    model.SetValue("skill_level", skillLevel);
    // Asked after the new figures are in, so that the party doesn't go into the new abilities with
    // more than its maximum, or its over-heal maximum if that applies.
    const long long hpCap = std::min(
        party->getCurrentHp(), party->isStayOverHealed() ? party->getOverHealMaxHp() : party->getMaxHp());

    party->GetModel()->SetValue("hp", hpCap);

    // makeSkills is handed the unit's model, so the figures and skill_level must be in it by now.
    replaceSkills(unit, *source);
    addAbilities(unit, *source);
    unit.resetSkillPoint();
    // The gauges have just been emptied, so this leaves the plain one at skillPoints or at its
    // maximum, whichever is lower. The gauges of several skills and of stages get nothing.
    if (!isBack) unit.setSkillPoint(unit.GetModel()->GetValue<int>("skill_point") + skillPoints, false);

    // The abilities may change the party's hit points: that counts on top.
    unit.invokeAbilityWithCallback([=, isBack = isBack, hpChanged = hpChanged, unit = &unit] {
        // The callback may outlive this object, so isBack and hpChanged are captured as copies.
        // Another member used in here needs the same, or [=] would capture the this pointer
        // instead.
        auto* conditions = StatusConditionManager::getInstance();
        if (!isBack) conditions->onSkillInvoke(unit);
        conditions->onTransform(unit);
        const long long now = party->getCurrentHp();
        // What the abilities changed is now - hpCap. With 9000 before, a cap of 8000, 8500 now and
        // a gain of 1000, the party gets 8500 - 8000 + 9000 + 1000 = 10500. A lower maximum counts
        // as a gain of 0, not as a loss.
        party->setCurrentHp(now - hpCap + hpBefore + std::max(hpGain, 0LL));
        if (hpChanged && (now == hpCap || party->isStayOverHealed())) hpChanged();
    });
}

// Its own, but for those of its weapons and bugs, and what they have put on others.
void UnitTransformation::removeAbilities(UnitNode& unit) const {
    auto* battle = unit.GetManager();
    if (!TotalWarBattleLogic::isTotalWarBattle()) {
        PartyNode* party = PartyNode::ofBattle();
        std::vector<NodeBase*> owners;
        for (UnitNode* other : party->getUnitList()) owners.push_back(other);
        owners.push_back(BattleNode::getInstance()->getPuzzleNode());
        owners.push_back(party);
        for (NodeBase* owner : owners) {
            if (!owner) continue;
            for (auto* status : owner->GetChildren<StatusNodeBase>()) {
                const Model& model = *status->GetModel();
                // The index alone isn't enough: a status made by an enemy can have the same
                // invoker_index as this unit, and it has to stay.
                if (status->isAbility() && model.GetValue<int>("invoker_type") != kNoUnit &&
                    model.GetValue<int>("invoker_index") == unit.getIndex()) {
                    battle->DestroyNodeNow(status);
                }
            }
        }
    }
    for (auto* ability : unit.GetChildren<AbilitySkillNodeBase>()) {
        if (!ability->isBugmaxEffect() && !ability->isWeaponAbility()) battle->DestroyNodeNow(ability);
    }
}

void UnitTransformation::replaceSkills(UnitNode& unit, ::UnitModel& source) {
    // Stays empty if the new unit has no crash skill; replaceSkills is called with the empty list
    // all the same.
    std::vector<SkillModelBase*> crashSkill;
    if (::CrashSkillModel* skill = source.getCrashSkill()) {
        crashSkill.push_back(UnitWriter::makeCrashSkill(*skill));
    }
    // The namespace is needed: inside the class the plain name means this member, which hides the
    // template.
    Battle::replaceSkills<UnitSkillNodeBase>(unit, UnitWriter::makeSkills(*unit.GetModel(), source));
    Battle::replaceSkills<BombSkillNodeBase>(unit, crashSkill);
}

void UnitTransformation::addAbilities(UnitNode& unit, ::UnitModel& source) {
    // Statuses find their ability by its index: those that the unit keeps have theirs already.
    std::set<int> taken;
    for (const auto* ability : unit.GetChildren<AbilitySkillNodeBase>())
        taken.insert(ability->getSkillIndex());
    int index = -1;
    // One counter serves abilities, potentials and leader skill alike, so no index is given twice.
    // With 0 and 2 taken it yields 1, 3, 4. It relies on removeAbilities having run, which frees
    // the old indexes.
    const auto nextIndex = [&] {
        do {
            ++index;
        } while (taken.count(index));
        return index;
    };
    for (::AbilityModel* ability : source.getValidAbilities()) {
        addSkill(unit, UnitWriter::makeAbility(*ability, nextIndex()));
    }
    for (::PotentialAbilityModel* potential : source.getValidPotentials()) {
        // A passive potential is skipped before nextIndex is called and so uses up no index.
        if (!potential->isPassive()) addSkill(unit, UnitWriter::makePotential(*potential, nextIndex()));
    }
    ::LeaderSkillModel* leader = unit.isLeaderSkillActive() ? source.getLeaderSkill() : nullptr;
    if (!leader || leader->getLeaderSkillAbilities().empty()) return;
    // Reached only with an active leader skill that has abilities, so its texts are set together
    // with them.
    unit.GetModel()->SetValue("leader_skill_name", leader->getLeaderSkillName());
    unit.GetModel()->SetValue("leader_skill_comment", leader->getLeaderSkillComment());
    for (const std::string& text : leader->getLeaderSkillAbilities()) {
        addSkill(unit, UnitWriter::makeLeaderSkillAbility(text, nextIndex()));
    }
}

}  // namespace Battle
