#include "Classes/Battle/Common/Unit/UnitWriter.h"

#include "Classes/Battle/Common/Skill/AbilitySkillModelBase.h"
#include "Classes/Battle/Common/Skill/BombSkillModelBase.h"
#include "Classes/Battle/Common/Skill/ReplaceSkill.h"
#include "Classes/Battle/Common/Skill/SkillSerifModel.h"
#include "Classes/Battle/Common/Skill/UnitSkillModelBase.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/Skill/CrashSkillModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/Model/ModelFactory.h"

namespace Battle {
namespace {

SkillModelBase* makeSpoken(const char* kind, ::UnitSkillText& source,
                           const engine::Vector<::SerifModel*>& lines) {
    SkillModelBase* skill =
        makeSkill(kind, source.getEffectParameter(), source.getName(), source.getDescription());
    auto& factories = Drelm::Framework::Battle::Director::GetInstance()->GetModelFactoryLibrary();
    for (const ::SerifModel* line : lines) {
        Model* serif = factories.Create(SkillSerifModel::kTypeName);
        serif->SetValue("serifId", line->getSerifId());
        serif->SetValue("serif", line->getSerif());
        serif->SetValue("frame", line->getFrame());
        skill->AddChild(serif);
    }
    return skill;
}

}  // namespace

void UnitWriter::writeFigures(Model& unit, ::UnitModel& source) {
    unit.SetValue("name", source.getName());
    unit.SetValue("unit_id", source.getId());
    unit.SetValue("base_unit_id", source.getBaseUnitId());
    unit.SetValue("level", source.getLevel());
    unit.SetValue("max_level", source.getLevelMax());
    unit.SetValue("attribute", static_cast<int>(source.getColor()));
    unit.SetValue("rarity", source.getRarity());
    unit.SetValue("tribe_main", source.getTribe());
    unit.SetValue("tribe_main_name", source.getTribeName());
    unit.SetValue("tribe_sub", source.getSubTribe());
    unit.SetValue("tribe_sub_name", source.getSubTribeName());
    unit.SetValue("type", source.getType());
    unit.SetValue("type_name", source.getTypeName());
    unit.SetValue("plus_limit", source.getPlusLimit());
    unit.SetValue("experience", source.getExperience());
    unit.SetValue("cost", source.getCost());
    ::UnitSkinModel* skin = source.getCurrentSkin();
    unit.SetValue("skin_id", skin ? skin->getSkinId() : 0);

    const struct {
        const char* name;
        long long base;
        int plus, plusCount, buff;
    } figures[] = {
        {"max_hp", source.getHp(), source.getHpPlusValue(), source.getHpPlusCount(),
         source.getHpBuffByPotential()},
        {"attack", source.getAttack(), source.getAttackPlusValue(), source.getAttackPlusCount(),
         source.getAttackBuffByPotential()},
        {"heal", source.getHeal(), source.getHealPlusValue(), source.getHealPlusCount(),
         source.getHealBuffByPotential()},
        {"defense", source.getDefense(), source.getDefensePlusValue(), source.getDefensePlusCount(),
         source.getDefenseBuffByPotential()},
    };
    for (const auto& figure : figures) {
        const std::string name = figure.name;
        unit.SetValue(name.c_str(), figure.base);
        unit.SetValue((name + "_plus").c_str(), figure.plus);
        unit.SetValue((name + "_plus_count").c_str(), figure.plusCount);
        unit.SetValue((name + "_buff_by_potential").c_str(), figure.buff);
    }
    unit.SetValue("hp", source.getHp());

    ::SkillModel* skill = source.getSkill();
    unit.SetValue("skill_level", skill ? skill->getLevel() : 1);
}

std::vector<SkillModelBase*> UnitWriter::makeSkills(Model& unit, ::UnitModel& source) {
    return makeSkills(unit, source.getSkill(), source.getMultipleSkill(), source.getChargeGrowthSkill());
}

std::vector<SkillModelBase*> UnitWriter::makeSkills(Model& unit, ::SkillModel* skill,
                                                    std::vector<::SkillModel*> choices,
                                                    std::vector<::SkillModel*> stages) {
    constexpr std::size_t kChoices = 4, kStages = 5;
    if (!skill) {
        for (const char* name : {"max_skill_point", "is_skill_multiple", "is_skill_charge_growth"})
            unit.SetValue(name, 0);
        return {};
    }
    const int cost = skill->getCostCalculate(), saved = skill->getCost() - cost;
    if (choices.size() > kChoices) choices.resize(kChoices);
    if (stages.size() > kStages) stages.resize(kStages);
    const bool isMultiple = choices.size() > 1, isGrowing = !isMultiple && stages.size() > 1;
    std::vector<::SkillModel*> list = isMultiple ? choices : stages;
    if (list.empty()) list = {skill};

    unit.SetValue("max_skill_point", cost);
    unit.SetValue("is_skill_multiple", isMultiple ? 1 : 0);
    unit.SetValue("is_skill_charge_growth", isGrowing ? 1 : 0);
    const auto writeCosts = [&](const std::string& name, std::size_t gauges, bool areTheirs) {
        for (std::size_t i = 0; i < gauges; ++i) {
            const int own = areTheirs && i < list.size() ? list[i]->getCost() - saved : i == 0 ? cost : 0;
            unit.SetValue((name + std::to_string(i + 1)).c_str(), own);
        }
    };
    writeCosts("max_skill_point_multiple_", kChoices, isMultiple);
    writeCosts("max_skill_point_", kStages, isGrowing);

    std::vector<SkillModelBase*> models;
    const bool isStronger = skill->getLevelupType() == SkillLevelupType::PowerUp;
    for (::SkillModel* one : list) {
        auto* model = makeSpoken(UnitSkillModelBase::kTypeName, *one, skill->getSerifs());
        model->SetValue("skill_level_up_value", isStronger ? skill->getLevelupValue() : 0);
        models.push_back(model);
        model->SetValue("skill_index", static_cast<int>(models.size()));
    }
    return models;
}

SkillModelBase* UnitWriter::makeCrashSkill(::CrashSkillModel& source) {
    return makeSpoken(BombSkillModelBase::kTypeName, source, source.getSerifs());
}

SkillModelBase* UnitWriter::makeAbility(::AbilityModel& source, int index) {
    SkillModelBase* ability = makeSkill(AbilitySkillModelBase::kTypeName, source.getParameter(),
                                        source.getName(), source.getDescription());
    ability->SetValue("skill_index", index);
    ability->SetValue("is_weapon_ability", source.weaponMarker);
    ability->SetValue("weapon_id", source.weaponId);
    if (source.weaponMarker) ability->SetValue("probability", source.probability);
    return ability;
}

SkillModelBase* UnitWriter::makePotential(::AbilityModel& potential, int index) {
    SkillModelBase* ability = makeAbility(potential, index);
    ability->SetValue("ignore_ability_lock", 1);
    ability->SetValue("is_potential_ability", 1);
    ability->SetValue("weapon_id", 0);
    return ability;
}

SkillModelBase* UnitWriter::makeLeaderSkillAbility(const std::string& text, int index) {
    SkillModelBase* ability = makeSkill(AbilitySkillModelBase::kTypeName, text, "", "");
    ability->SetValue("skill_index", index);
    ability->SetValue("ignore_ability_lock", 1);
    ability->SetValue("is_leader_skill_ability", 1);
    return ability;
}

}  // namespace Battle
