// What the new form can do: a list of its skills in four sections, each with a tab that leads there.
#include "Classes/View/Unit/Awakening/AwakeDetailView.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/Skill/CrashSkillModel.h"
#include "Classes/models/Unit/Skill/LeaderSkillModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/Skill/SkillTurns.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

#include <algorithm>
#include <cmath>

using Drelm::Framework::UI::UILayer;
using Quorvane::Number;
using View = UnitAwakeningView::AwakeDetailView;

namespace {

// In the names of tabs, of their buttons and of the rows' captions.
constexpr const char* kSections[] = {"Leaderskill", "skill", "cskill", "ability"};
// The first four index kSections, tops and the sections of initSkills alike, so their order must
// agree in all of them. Stage lies beyond: it is a kind of row inside the skill section, without a
// tab or caption of its own.
enum { Leader, Skill, Crash, Ability, Stage };
using Rows = std::vector<UILayer*>;

std::string text(const char* key) {
    return Quorvane::Localized::textOf("UnitAwakeningView", key);
}

// As high as its description.
UILayer* makeRow(int kind, const std::string& name, const std::string& description) {
    constexpr float kBelow = 10, kUnderBand = 6;
    auto* row = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Unit_Arousal_ScrollItem.ccbi");
    // Stage matches none of the four, so its row hides all their captions and shows "charge"
    // instead.
    for (int other = Leader; other <= Ability; ++other) row->setShown(kSections[other], other == kind);
    row->setShown("charge", kind == Stage);
    row->setShown("ability_lock", false);
    row->setText("name", name);
    row->setText("comment", description);
    // Read after the text is set, since the height comes from the words. Example: 41.3 becomes 42,
    // the band then stands at 10 + 42 + 6 = 58, and with a band 30 high the row is 88 high.
    const float words = std::ceil(row->GetUIComponent("comment")->getContentSize().height);
    Node* band = row->GetUIComponent("band");
    band->setPositionY(kBelow + words + kUnderBand);
    row->setContentSize(
        Size(row->getContentSize().width, band->getPositionY() + band->getContentSize().height));
    return row;
}

Rows leaderRows(UnitModel& unit) {
    const LeaderSkillModel* skill = unit.getLeaderSkill();
    return skill ? Rows{makeRow(Leader, skill->getLeaderSkillName(), skill->getLeaderSkillComment())}
                 : Rows();
}

UILayer* skillRow(const SkillTurns& turns, const SkillModel& skill) {
    UILayer* row = makeRow(Skill, skill.getName(), skill.getDescription());
    row->setText("skill_title", Quorvane::String::format(turns.getLevel(), text("DETAIL_SKILL_LEVEL")));
    row->setText("skill_turn", Number::format(turns.of(&skill), text("DETAIL_SKILL_TURN")));
    return row;
}

// Several skills, or one, perhaps with stages: how many turns more each of them takes.
Rows skillRows(UnitModel& unit) {
    // Counts the first stage too, which has the ordinary skill row, so at most five stage rows
    // follow it.
    constexpr std::size_t kMostStages = 6;
    const SkillTurns turns(&unit);
    Rows rows;
    for (const SkillModel* skill : unit.getMultipleSkill()) rows.push_back(skillRow(turns, *skill));
    // Several skills take precedence over stages. With neither these nor a single skill the
    // section stays empty.
    if (!rows.empty() || !unit.getSkill()) return rows;
    const std::vector<SkillModel*> stages = unit.getChargeGrowthSkill();
    const SkillModel* first = stages.empty() ? unit.getSkill() : stages.front();
    rows.push_back(skillRow(turns, *first));
    for (std::size_t i = 1; i < std::min(stages.size(), kMostStages); ++i) {
        UILayer* row = makeRow(Stage, SkillTurns::stageName(i), stages[i]->getDescription());
        // Measured from the first stage, not from the one before. With costs of 8, 11 and 15 the
        // rows say 3 and 7 turns more.
        row->setText("charge_turn", Number::format(stages[i]->getCost() - first->getCost(),
                                                   "+" + text("DETAIL_SKILL_TURN")));
        rows.push_back(row);
    }
    return rows;
}

Rows crashRows(UnitModel& unit) {
    const CrashSkillModel* skill = unit.getCrashSkill();
    return skill ? Rows{makeRow(Crash, skill->getName(), skill->getDescription())} : Rows();
}

// A veil over those that the new form can't use yet, and what opens them.
void showLock(UILayer* row, const AbilityModel& ability, const UnitModel& unit) {
    const auto type = ability.getUnlockType();
    const bool byBugs = type == AbilityModel::UnlockType::Bug;
    const int has = byBugs ? unit.getBug() : unit.getLevel(), needs = ability.getUnlockValue();
    // Reaching the value is enough: a need of 50 is met at level 50. Abilities with another kind
    // of condition get no veil here.
    if ((!byBugs && type != AbilityModel::UnlockType::Level) || has >= needs) return;
    row->setShown("ability_lock", true);
    row->setText("txt_Open", Number::format(needs, text(byBugs ? "OPENS_WITH_BUGS" : "OPENS_AT_LEVEL")));
    Node* veil = row->GetUIComponent("ability_lock_bo");
    // The veil is stretched to the height that makeRow worked out, so this can't come before the
    // description is in place.
    veil->setContentSize(Size(veil->getContentSize().width, row->getContentSize().height));
    row->GetUIComponent("ability_lock_info")->setPositionY(row->GetUIComponent("band")->getPositionY());
}

Rows abilityRows(UnitModel& unit) {
    Rows rows;
    for (const AbilityModel* ability : unit.getAbilities()) {
        UILayer* row = makeRow(Ability, ability->getName(), ability->getDescription());
        // Added before the title is written, so that the size is this ability's number, counted
        // from 1.
        rows.push_back(row);
        row->setText("ability_title",
                     Number::format(static_cast<int>(rows.size()), text("DETAIL_ABILITY_TITLE")));
        showLock(row, *ability, unit);
    }
    return rows;
}

}  // namespace

// Stacks the rows of all sections in one scrolled node and notes in tops where each section
// begins, for the tabs to jump to and for followSkills to search. awakedUnit and layout must be
// there already, as neither is checked.
void View::initSkills() {
    const Rows sections[] = {leaderRows(*awakedUnit), skillRows(*awakedUnit), crashRows(*awakedUnit),
                             abilityRows(*awakedUnit)};
    Node *place = layout->GetUIComponent("scroll_anchor"), *content = Node::create();
    const Size room = place->getContentSize();
    float height = 0;
    // Heights grow upwards, so the last row of the last section is placed first, at 0. Until the
    // loop after this one, tops holds each section's upper edge as seen from the bottom.
    for (std::size_t i = tops.size(); i-- > 0;) {  // from the lower edge
        for (auto row = sections[i].rbegin(); row != sections[i].rend(); ++row) {
            content->addChild(*row);
            (*row)->setPosition(0, height);
            height += (*row)->getContentSize().height;
        }
        tops[i] = height;
    }
    // Turns them into distances from the top, which is how the scroll offset counts. Sections 100,
    // 200, 50 and 150 high first give 500, 400, 200 and 150, and now 0, 100, 300 and 350. An empty
    // section shares its value with the one below it.
    for (float& top : tops) top = height - top;
    content->setContentSize(Size(room.width, height));

    skills = Quorvane::ScrollView::create(room, content);
    skills->setDirection(engine::ScrollDirection::vertical);
    skills->setGLContentOffset(Vec2());
    skills->setScrolledCallback([this] { followSkills(); });
    auto* bar = Quorvane::ScrollBar::create(skills);
    bar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    bar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    bar->setMargin(Vec2(-14, 0));
    place->addChild(bar);

    for (std::size_t i = 0; i < tops.size(); ++i) {
        // The index is captured by value, so each button keeps its own section after the loop has
        // ended.
        layout->whenTapped(std::string("tabbutton_") + kSections[i], [this, i] {
            showTab(i);
            skills->setGLContentOffset(Vec2(0, tops[i]));
        });
    }
    layout->setShown("tabbutton_leader_gray", sections[Leader].empty());
    layout->setShown("tabbutton_ability_gray", sections[Ability].empty());
    // A unit without a leader skill starts on the skill tab, since the leader section would have
    // nothing to show.
    showTab(sections[Leader].empty() ? Skill : Leader);
}

void View::showTab(std::size_t current) {
    for (std::size_t i = 0; i < tops.size(); ++i)
        layout->setShown(std::string("tab_") + kSections[i], i == current);
}

// The last section that has come to the upper edge.
void View::followSkills() {
    const float y = skills->getGLContentOffset().y;
    // The search needs tops in ascending order, which initSkills ensures. With 0, 100, 300 and 350
    // an offset of 120 finds 300, and one step back is the skill section. Of sections with the
    // same top the last wins, so an empty one gives way to its successor. An offset above the
    // first top leaves the tab as it is.
    const auto below = std::upper_bound(tops.begin(), tops.end(), y);
    if (below != tops.begin()) showTab(static_cast<std::size_t>(below - tops.begin()) - 1);
}
