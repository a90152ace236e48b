// The panel's skills: what a leader brings to his team, the unit's own skill and its crash skill.
#include "Classes/View/Unit/Detail/PartStack.h"
#include "Classes/View/Unit/Detail/UnitDetailLayer.h"
#include "Classes/models/Unit/Skill/CrashSkillModel.h"
#include "Classes/models/Unit/Skill/LeaderSkillModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/Skill/SkillTurns.h"
#include "libs/framework/CCBI/CCBManager.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Layer = UnitDetailView::UnitDetailLayer;

namespace {

constexpr float kBelow = 15, kGap = 5;

std::string numbered(const char* name, std::size_t number) {
    return std::string(name) + "_" + std::to_string(number);
}

// In the background of a section, if that is high enough for it.
void showPicture(Drelm::Framework::UI::UILayer* content, const char* name, float y, const char* band,
                 const char* words) {
    constexpr float kAround = 10;
    Node* picture = content->GetUIComponent(name);
    const float own = picture->getContentSize().height;
    const float room = content->GetUIComponent(band)->getContentSize().height +
                       content->GetUIComponent(words)->getContentSize().height + kAround;
    picture->setPositionY(y + own / 2);
    picture->setVisible(own < room);
}

// The further skills or stages, their layouts number them from 2, stand between skill and crash skill.
void stack(Drelm::Framework::UI::UILayer* content, std::size_t last) {
    constexpr float kBetween = 10;
    PartStack parts(content, kBelow);
    parts.add("txt_Description_CSkill", 0);
    parts.add("category_name_area_cskill", 0);
    showPicture(content, "cskill_girl", kGap, "category_name_area_cskill", "txt_Description_CSkill");
    showPicture(content, "skill_dragon", parts.getHeight(), "category_name_area_skill",
                "txt_Description_Skill");
    parts.leave(kBetween);
    for (std::size_t i = last; i > 1; --i) {
        parts.add(numbered("txt_Description_Skill", i), 0);
        parts.add(numbered("category_name_area_skill", i), kGap);
    }
    parts.add("txt_Description_Skill", 0);
    parts.add("category_name_area_skill", kGap);
    parts.finish();
}

}  // namespace

Node* Layer::createLeaderSkillContent() {
    const LeaderSkillModel* skill = unit->getLeaderSkill();
    auto* section =
        skill
            ? CCBManager::getInstance()->readFile<UILayer>("View/Unit_Detail_Content_Close_LeaderSkill.ccbi")
            : nullptr;
    if (!section) return Node::create();
    section->setText("txt_Name_LeaderSkill", skill->getLeaderSkillName());
    section->setText("txt_Description_LeaderSkill", skill->getLeaderSkillComment());
    PartStack parts(section, kBelow);
    parts.add("txt_Description_LeaderSkill", 0);
    parts.add("category_name_area_LeaderSkill", kGap);
    parts.finish();
    return section;
}

// Skill and crash skill in a layout that has room for further ones.
Layer::UILayer* Layer::readSkills(const char* file) {
    skillContent = CCBManager::getInstance()->readFile<UILayer>(file);
    if (const SkillModel* skill = unit->getSkill()) {
        const SkillTurns turns(unit);
        skillContent->setText("txt_Name_Skill", skill->getName());
        skillContent->setText("txt_Skill_Level", turns.getLevel());
        skillContent->setText("txt_Turn", std::to_string(turns.of(skill)));
        skillContent->setText("txt_Description_Skill", skill->getDescription());
    }
    if (const CrashSkillModel* crash = unit->getCrashSkill()) {
        skillContent->setText("txt_Name_CSkill", crash->getName());
        skillContent->setText("txt_Description_CSkill", crash->getDescription());
    }
    return skillContent;
}

// A skill that grows while the player lets it charge on: a stage tells how many turns more it takes.
Node* Layer::createSkillCSkillContent() {
    constexpr std::size_t kMostStages = 5;
    const auto stages = unit->getChargeGrowthSkill();
    const std::size_t last = stages.size() < 2 ? 1 : std::min(stages.size(), kMostStages);
    UILayer* section = readSkills(last > 1 ? "View/Unit_Detail_Content_Close_Skill_And_CSkill_3.ccbi"
                                           : "View/Unit_Detail_Content_Close_Skill_And_CSkill.ccbi");
    const SkillTurns turns(unit);
    const int first = unit->getSkill() ? turns.of(unit->getSkill()) : 0;
    for (std::size_t i = 2; i <= last; ++i) {
        const SkillModel* stage = stages[i - 1];
        section->setText(numbered("charge_level", i), SkillTurns::stageName(i - 1));
        section->setText(numbered("txt_Turn", i), std::to_string(turns.of(stage) - first));
        section->setText(numbered("txt_Description_Skill", i), stage->getDescription());
    }
    stack(section, last);
    return section;
}

Node* Layer::createSkillCSkillContentMultiple() {
    constexpr std::size_t kMostSkills = 4;
    const auto skills = unit->getMultipleSkill();
    const std::size_t last = std::min(skills.size(), kMostSkills);
    UILayer* section = readSkills("View/Unit_Detail_Content_Close_Skill_And_CSkill_2.ccbi");
    const SkillTurns turns(unit);
    for (std::size_t i = 2; i <= last; ++i) {
        const SkillModel* skill = skills[i - 1];
        section->setText(numbered("txt_Name_Skill", i), skill->getName());
        section->setText(numbered("txt_Skill_Level", i), turns.getLevel());
        section->setText(numbered("txt_Turn", i), std::to_string(turns.of(skill)));
        section->setText(numbered("txt_Description_Skill", i), skill->getDescription());
    }
    stack(section, last);
    return section;
}
