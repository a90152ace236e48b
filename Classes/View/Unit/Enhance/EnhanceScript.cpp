#include "Classes/View/Unit/Enhance/EnhanceScript.h"

#include "Classes/Keeper/Unit/TutorialEnhanceKeepers.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Mission/MissionModel.h"
#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Player/My.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/LocalizedPicture.h"

using Function = TutorialModel::Function;
using Quorvane::Localized;

namespace {

constexpr auto kCounted = AchievementCriterionType::UnitEnhanceCount;

bool all(const UnitModel*) {
    return true;
}
bool raisesSkills(const UnitModel* unit) {
    return unit->getLimitbreakTarget() == LimitbreakTargetStatus::Skill;
}
bool raisesPlusValues(const UnitModel* unit) {
    return unit->getLimitbreakTarget() != LimitbreakTargetStatus::None && !raisesSkills(unit);
}

std::string text(const char* key) {
    return Localized::textOf("UnitEnhanceView", key);
}

// A guide mission asks for just this lesson: the menu mustn't ask for it again before the list comes anew.
void endFirstLesson() {
    for (const auto& [level, missions] : My::missions().ofGuideMissionsSortedByLevel()) {
        for (MissionModel* mission : missions) {
            if (mission->getAchievementCriterionType() != kCounted || !mission->isActive() ||
                mission->getProgress() + 1 != mission->getProgressMax())
                continue;
            mission->setCompletedDate(Quorvane::DateTime::now(true));
            mission->save();
        }
    }
    congratulate(Localized::textOf("MissionView", "TUTORIAL_CONGRATULATIONS"),
                 Quorvane::localizedPicture("06_Unit/Tutorial_Mission_04_after.png"), [] {
                     MissionModel* mission = My::challengingGuideMission();
                     if (!mission || mission->getAchievementCriterionType() != kCounted) return;
                     mission->setMissionId(-1);
                     DefaultTransition::transitTo(TransitViews::GuideMission, DefaultTransition::kAlone);
                 });
}

std::vector<EnhanceScript> makeScripts() {
    using Round = EnhanceScript::Round;
    std::vector<EnhanceScript> scripts;

    EnhanceScript levels{Function::Enhance, "TutorialUnitEnhanceView", "TUTORIAL_DIALOG_MESSAGE",
                         "TUTORIAL_SKIP"};
    levels.start = {"TUTORIAL_1"};
    levels.lend = TutorialUnitEnhanceKeeper::prepare1st;
    levels.isOffered = all;
    Round byUnit;
    byUnit.before = {{"TUTORIAL_2"}};
    byUnit.side = EnhanceScript::Units;
    byUnit.sideWords = {"TUTORIAL_3"};
    byUnit.choice = {"TUTORIAL_4"};
    byUnit.lend = TutorialUnitEnhanceKeeper::prepare2nd;
    Round byStack;
    byStack.before = {{"TUTORIAL_5"}, {"TUTORIAL_6"}};
    byStack.sideWords = {"TUTORIAL_7"};
    byStack.choice = {"TUTORIAL_8"};
    byStack.amount = {"TUTORIAL_9"};
    byStack.count = EnhanceScript::kAll;
    levels.rounds = {byUnit, byStack};
    levels.end = endFirstLesson;
    scripts.push_back(levels);

    EnhanceScript skill{Function::SkillLevel, "TutorialSkillEnhanceView", "TUTORIAL_DIALOG_MESSAGE_SKILL",
                        "TUTORIAL_SKIP_SKILL"};
    skill.start = {"TUTORIAL_SKILL_1", "bgi_Tutorial_SkillLvel1"};
    skill.lend = TutorialSkillEnhanceKeeper::prepare;
    skill.isOffered = raisesSkills;
    skill.switches = {SelectMaterialType::Skill};
    Round primer;
    primer.before = {{"TUTORIAL_SKILL_2"}};
    primer.choice = {"TUTORIAL_SKILL_3", "bgi_Tutorial_SkillLvel2", false};
    primer.count = EnhanceScript::kAll;
    skill.rounds = {primer};
    skill.end = [] {
        congratulate(text("TUTORIAL_SKILL_4"), "10_tutorial/Forced_tutorial/bgi_Tutorial_SkillLvel3.png");
    };
    scripts.push_back(skill);

    EnhanceScript values{Function::LimitBreak, "TutorialLimitbreakEnhanceView",
                         "TUTORIAL_DIALOG_MESSAGE_LIMITBREAK", "TUTORIAL_SKIP_LIMITBREAK"};
    values.start = {"TUTORIAL_LIMITBREAK_1", "bgi_Tutorial_AppleChange1", false};
    values.lend = TutorialLimitbreakEnhanceKeeper::prepare1st;
    values.isOffered = raisesPlusValues;
    values.switches = {SelectMaterialType::Attack, SelectMaterialType::Hp, SelectMaterialType::Heal,
                       SelectMaterialType::Rainbow};
    Round ten;
    ten.before = {{"TUTORIAL_LIMITBREAK_2"}};
    ten.choice = {"TUTORIAL_LIMITBREAK_3", "bgi_Tutorial_AppleChange3", false};
    ten.amount = {"TUTORIAL_LIMITBREAK_4"};
    ten.count = 10;
    Round toTheTop;
    toTheTop.before = {{"TUTORIAL_LIMITBREAK_5", "bgi_Tutorial_AppleChange5"}};
    toTheTop.isChosenBySwitch = true;
    toTheTop.choice = {"TUTORIAL_LIMITBREAK_6"};
    toTheTop.lend = TutorialLimitbreakEnhanceKeeper::prepare2nd;
    toTheTop.lit = "AfterPlusAttack";
    Round limit;
    limit.before = {{"TUTORIAL_LIMITBREAK_7", "bgi_Tutorial_AppleChange2", false}};
    limit.choice = {"TUTORIAL_LIMITBREAK_8"};
    Round again;
    again.before = {{"TUTORIAL_LIMITBREAK_9"}};
    values.rounds = {ten, toTheTop, limit, again};
    values.end = [] {
        congratulate(text("TUTORIAL_LIMITBREAK_10"),
                     "10_tutorial/Forced_tutorial/bgi_Tutorial_AppleChange4.png");
    };
    scripts.push_back(values);

    EnhanceScript abilities{Function::BugUp, "TutorialAbilityUnlockView",
                            "TUTORIAL_DIALOG_MESSAGE_ABILITY_UNLOCK", "TUTORIAL_SKIP_ABILITY_UNLOCK"};
    abilities.start = {"TUTORIAL_ABILITY_UNLOCK_1"};
    abilities.lend = TutorialAbilityUnlockKeeper::prepare1st;
    abilities.isOffered = all;
    Round relative;
    relative.before = {{"TUTORIAL_ABILITY_UNLOCK_2"}};
    relative.side = EnhanceScript::Units;
    relative.choice = {"TUTORIAL_ABILITY_UNLOCK_3", "bgi_Tutorial_OpenAbility"};
    relative.lend = TutorialAbilityUnlockKeeper::prepare2nd;
    Round stranger;
    stranger.before = {{"TUTORIAL_ABILITY_UNLOCK_4", "bgi_Tutorial_OpenAbility2", false}};
    stranger.side = EnhanceScript::Units;
    abilities.rounds = {relative, stranger};
    abilities.end = [] {};
    scripts.push_back(abilities);
    return scripts;
}

}  // namespace

const EnhanceScript* EnhanceScript::of(Function lesson) {
    static const auto* scripts = new std::vector<EnhanceScript>(makeScripts());
    for (const EnhanceScript& script : *scripts) {
        if (script.lesson == lesson) return &script;
    }
    return nullptr;
}
