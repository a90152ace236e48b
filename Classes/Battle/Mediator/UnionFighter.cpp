/*
 * Puts one fighter together from a main unit and up to nine givers, each found by its slot in the
 * union. The constructor does all the work: the main unit takes the union's figures, then a skill,
 * a crash skill, single abilities and weapons from the givers. What the unit itself can't hold,
 * such as the names, choices and stages, stays in the fighter for the party's writer. Without a
 * main unit the rest is skipped, so callers must check unit first.
 */
#include "Classes/Battle/Mediator/UnionFighter.h"

#include "Classes/models/TotalWar/TotalWarUnionUnitModel.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "Classes/models/Unit/WeaponSlot.h"

using Slot = TotalWarUnionSlotType;

UnionFighter::UnionFighter(TotalWarUnionUnitModel& source) {
    const auto unitIn = [&source](Slot slot) {
        // A sequence number of 0 means an empty slot and gives null.
        const int seq = source.getUnitSeqNoFromSlotType(slot);
        return seq == 0 ? nullptr : UnitModel::createFromSeq(seq);
    };
    unit = unitIn(Slot::MAIN);
    if (!unit) return;
    unit->setHp(source.getTotalHP());
    unit->setAttack(source.getTotalAttack());
    unit->setHeal(source.getTotalHeal());
    unit->setDefense(source.getTotalDefense());

    // The main unit's own values come first, and takeSkill replaces them only if it really takes a
    // skill.
    choices = unit->getMultipleSkill();
    stages = unit->getChargeGrowthSkill();
    if (UnitModel* giver = unitIn(Slot::SKILL)) takeSkill(*giver);
    if (UnitModel* giver = unitIn(Slot::CSKILL)) takeCrashSkill(*giver);
    // A name still empty here means that no giver supplied one, so the main unit's own is used.
    if (skillName.empty() && unit->getSkill()) skillName = unit->getSkill()->getName();
    if (crashSkillName.empty() && unit->getCrashSkill()) crashSkillName = unit->getCrashSkill()->getName();

    // Its own abilities don't count, only one of each giver: the first of the first, the second of the
    // second.
    constexpr Slot kAbilities[] = {Slot::ABILITY1, Slot::ABILITY2, Slot::ABILITY3,
                                   Slot::ABILITY4, Slot::ABILITY5, Slot::ABILITY6};
    for (std::size_t place = 0; place < std::size(kAbilities); ++place) {
        UnitModel* giver = unitIn(kAbilities[place]);
        if (!giver) continue;
        const engine::Vector<AbilityModel*> all = giver->getValidAbilities();
        // A giver with too few abilities adds nothing: two abilities in the third slot give none,
        // as 2 is not below 2.
        if (place < all.size()) abilities.pushBack(all[place]);
    }
    // Must come before setAbilities, because it adds the weapons' abilities to the same list.
    if (UnitModel* giver = unitIn(Slot::ACCESSOR)) takeWeapons(*giver);
    unit->setAbilities(abilities);
}

int UnionFighter::skin() const {
    const UnitSkinModel* worn = unit->getCurrentSkin();
    return worn ? worn->getSkinId() : 0;
}

// It works as the giver's does, and the main unit speaks.
void UnionFighter::takeSkill(UnitModel& giver) {
    SkillModel* theirs = giver.getSkill();
    SkillModel* skill = theirs ? SkillModel::create(theirs->getId()) : nullptr;
    // Leaves before anything is changed, so the main unit keeps its own skill.
    if (!skill) return;
    choices = giver.getMultipleSkill();
    stages = giver.getChargeGrowthSkill();
    skillName = theirs->getName();
    skill->setLevel(theirs->getLevel());
    skill->setSkinId(skin());
    skill->getSerifs() = unit->getSkill() ? unit->getSkill()->getSerifs() : engine::Vector<SerifModel*>();
    unit->setSkill(skill);
    unit->setSkillId(skill->getId());
    unit->setSkillLevel(skill->getLevel());
}

// This one the giver calls out.
void UnionFighter::takeCrashSkill(UnitModel& giver) {
    CrashSkillModel* theirs = giver.getCrashSkill();
    CrashSkillModel* skill = theirs ? CrashSkillModel::create(theirs->getId()) : nullptr;
    if (!skill) return;
    crashSkillName = theirs->getName();
    skill->setSkinId(skin());
    skill->getSerifs() = theirs->getSerifs();
    unit->setCrashSkill(skill);
    unit->setCrashSkillId(skill->getId());
}

void UnionFighter::takeWeapons(UnitModel& giver) {
    unit->setWeaponSlots(giver.getWeaponSlots());
    for (AbilityModel* ability : giver.getAbilities()) {
        // Only the abilities that weapons bring are taken, not the giver's own.
        if (ability->weaponMarker == 1) abilities.pushBack(ability);
    }
}
