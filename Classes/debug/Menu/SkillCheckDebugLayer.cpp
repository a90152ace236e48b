/*
 * Checks the skills of the quest or the party on request and shows the findings in a dialog, and
 * raises the fever gauge by one or ten levels. Both checks take the same path: SkillCheck delivers
 * the skills with their findings, linesOf turns the findings into text, skills without text are
 * dropped, and show() picks its headline by whether anything is left. Nothing is kept between
 * taps.
 */
#include "Classes/debug/Menu/SkillCheckDebugLayer.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/debug/SkillCheck.h"

namespace {

enum Tag { kQuest, kParty, kLevel, kTenLevels, kBack };

// Only what keeps a skill from working or from being described.
std::string linesOf(const SkillCheck::Skill& skill) {
    std::string lines;
    for (const SkillCheck::Finding& one : skill.findings) {
        // Any other kind adds nothing, so the result can be empty although the skill has findings.
        // Both checks test for that before they name the skill.
        if (one.kind == SkillCheck::Finding::Lacks) lines += one.effect + " : " + one.detail + "が未設定\n";
        if (one.kind == SkillCheck::Finding::Refused) lines += one.effect + " : \n" + one.detail + "\n";
    }
    return lines;
}

// The report is placed inside the dialog's markup, below the red headline; an empty one brings the
// good news instead.
void show(const std::string& report) {
    DialogLayer::showOKDialog(
        report.empty()
            ? "<font size = \"28\">非推奨のスキル設定はありません</font>"
            : "<font size = \"28\" color = \"red\">非推奨のスキル設定があります</font>\n\n" + report,
        nullptr, nullptr, true, false);
}

void levelUpFever(int levels) {
    auto* scene = Battle::BattleSceneBase::getInstance();
    // Without a battle scene or its footer the tap does nothing.
    if (scene && scene->getFooterLayer()) scene->getFooterLayer()->debugLevelUpFeverGauge(levels);
}

}  // namespace

void SkillCheckDebugLayer::nodeSetting() {
    const Size size = getContentSize();
    setLabel("《 スキル設定チェック 》", 30, {20, size.height - 60});
    setLabelButton("▷ クエスト", {40, size.height - 110}, kQuest)->setScale(0.8f);
    setLabelButton("▷ パーティ", {300, size.height - 110}, kParty)->setScale(0.8f);
    setLabel("《 フィーバー設定 》", 30, {20, size.height - 170});
    setLabelButton("▷ Lv1UP", {40, size.height - 220}, kLevel)->setScale(0.8f);
    setLabelButton("▷ Lv10UP", {300, size.height - 220}, kTenLevels)->setScale(0.8f);
    setLabelButton("もどる", {size.width * 0.5f - 75, 20}, kBack);
    shrinkToFit();
}

void SkillCheckDebugLayer::didTapButtonCallBack(Ref* sender, int tag) {
    switch (tag) {
        case kQuest:
            return checkQuest();
        case kParty:
            return checkParty();
        case kLevel:
            return levelUpFever(1);
        case kTenLevels:
            return levelUpFever(10);
        case kBack:
            return returnMainDebugLayer();
        default:
            return;
    }
}

void SkillCheckDebugLayer::checkQuest() {
    std::string report;
    for (const SkillCheck::Skill& skill : SkillCheck::findInQuest()) {
        const std::string lines = linesOf(skill);
        // The owner is printed as the enemy skill's id here, but as the unit's name in checkParty.
        if (!lines.empty()) report += "enemy_skill_id:" + skill.owner + "\n" + lines + "\n\n";
    }
    show(report);
}

void SkillCheckDebugLayer::checkParty() {
    std::string report;
    for (const SkillCheck::Skill& skill : SkillCheck::findInParty()) {
        const std::string lines = linesOf(skill);
        const char* kind =
            skill.category == Battle::SkillCategory::Crash ? "(クラッシュスキル)\n" : "(通常スキル)\n";
        if (!lines.empty()) report += "ユニット名:" + skill.owner + kind + lines + "\n\n";
    }
    show(report);
}
