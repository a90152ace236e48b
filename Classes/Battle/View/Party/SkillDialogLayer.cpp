/*
 * Shows a dialog over the battle in which a unit's skill is confirmed, chosen among several, or
 * cancelled. init loads one of two layouts, fills it for a single skill, a skill that grows in
 * stages or a set of skills, and then opens it to touches. The unit's invoke skill index carries
 * the choice: filling the dialog sets it for the latter two kinds, a tap may change it, and
 * cancelling puts it back to 0. stateOf derives from the unit whether the skill can be used, and
 * updateDialog turns the dialog's state into labels, a warning and the look of the invoke button.
 * Taps arrive in OnTouchEnded by button tag, and both answers end in close, which takes effect
 * once.
 */
#include "Classes/Battle/View/Party/SkillDialogLayer.h"

#include "Classes/Battle/Common/Skill/Attack/SpendSkillNode.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Status/Hindrance/HackingStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HungupStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Party/TutorialSkillDialogLayer.h"
#include "Classes/Battle/View/Party/UnitThumbnail.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/TextRules.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UINodeButton;
using engine::Label;
using engine::Sprite;

namespace Battle {
namespace {

// With kChoice at 10, skills 1 to 4 get the tags 11 to 14, clear of 0 and 1. OnTouchEnded takes 10
// off again to get the skill's number.
constexpr int kCancel = 0, kInvoke = 1, kChoice = 10;  // tags; a skill's number is added to the last
constexpr int kMostSkills = 4;
constexpr std::uint8_t kVeil = 150, kDisabled = 128;

std::string textOf(const char* key) {
    return Quorvane::Localized::textOf("BattleScene", key);
}

std::string numbered(const char* name, int number) {
    return name + std::to_string(number);
}

void moveUp(Node* node, float way) {
    if (node) node->setPositionY(node->getPositionY() + way);
}

// A gauge whose maximum is 0 counts as not full; without that test 0 of 0 points would pass as
// full.
bool isFull(UnitNode* unit, const std::string& gauge) {
    const int most = unit->GetModel()->GetValue<int>(("max_" + gauge).c_str());
    return most != 0 && unit->GetModel()->GetValue<int>(gauge.c_str()) >= most;
}

bool isOfSeveral(const UnitNode& unit) {  // skills, or stages
    return unit.isSkillMultiple() || unit.isSkillChargeGrowth();
}

// With several skills or stages, one that is ready is enough. For a single skill a maximum of 0
// would pass here, which is why stateOf rules that out first.
bool isCharged(const UnitNode& unit) {
    if (unit.isSkillMultiple()) return unit.multipleSkillOkNum() > 0;
    if (unit.isSkillChargeGrowth()) return unit.chargeGrowthSkillOkNum() > 0;
    const Model* model = unit.GetModel();
    return model->GetValue<int>("skill_point") >= model->GetValue<int>("max_skill_point");
}

}  // namespace

// Until the tutorial battle is completed the player gets the tutorial's own kind of dialog.
SkillDialogLayer* SkillDialogLayer::create(UnitNode* unit) {
    if (!My::player()->isTutorialBattleCompleted()) return engine::make<TutorialSkillDialogLayer>(unit);
    return engine::make<SkillDialogLayer>(unit);
}

bool SkillDialogLayer::init(UnitNode* unit) {
    if (!unit || !initWithColor(engine::Color4B(0, 0, 0, kVeil))) return false;
    // Cleared here, so a caller has to set its callback after the dialog is created.
    invokeCallBack = nullptr;
    unitNode = unit;
    colourNames = {"none", "fire", "wood", "aqua", "elec"};
    // Must come before everything below: the helpers that fill the dialog use dialogLayer without
    // testing it.
    if (!readLayout(unit->isSkillMultiple() ? "View/BattleSkillMultipleDialog.ccbi"
                                            : "View/BattleSkillDialog.ccbi")) {
        return false;
    }
    addButton("invokeSkill", kInvoke);
    addButton("cancellSkill", kCancel);
    setPlayerImage(unit);
    if (unit->isSkillMultiple()) {
        setMultipleSkill();
    } else if (unit->isSkillChargeGrowth()) {
        setChargeGrowthSkill();
    } else {
        setSingleSkill(unit->getSkillName(), unit->getSkillComment());
    }
    // Comes last because its updateDialog shows a state that, for several skills or stages,
    // depends on the index chosen above.
    open();
    return true;
}

bool SkillDialogLayer::readLayout(const char* file) {
    dialogLayer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
    if (!dialogLayer) return false;
    const Size window = engine::Director::getInstance()->getWinSize();
    dialogLayer->setPosition(window.width / 2, window.height / 2);
    addChild(dialogLayer);
    return true;
}

void SkillDialogLayer::open() {
    // Touches are taken one by one and swallowed, so that those the dialog claims do not go on to
    // what lies beneath it.
    setTouchMode(engine::TouchMode::oneByOne);
    setSwallowsTouches(true);
    setTouchEnabled(true);
    updateDialog();
    scheduleUpdate();
}

// ---- Parts of the layout ----

void SkillDialogLayer::setText(const std::string& name, const std::string& text) {
    // A name that the layout lacks is passed over, here as in the other helpers, so the same code
    // can serve layouts with different parts.
    if (auto* label = dialogLayer->GetUIComponent<Label>(name)) label->setString(text);
}

// A long one in the next smaller letters that fit.
void SkillDialogLayer::setSkillName(const std::string& name, const std::string& text) {
    constexpr float kRoom = 372, kStep = 3, kSmallest = 15;
    setText(name, text);
    auto* label = dialogLayer->GetUIComponent<Label>(name);
    // Takes 3 off the size until the name is at most 372 wide. From 24 it may go through 21 and 18
    // to 15, where it stops even if the name is still too wide.
    while (label && label->getContentSize().width > kRoom && label->getSystemFontSize() > kSmallest)
        label->setSystemFontSize(label->getSystemFontSize() - kStep);
}

void SkillDialogLayer::show(const std::string& name, bool on) {
    if (Node* part = dialogLayer->GetUIComponent(name)) part->setVisible(on);
}

void SkillDialogLayer::addButton(const std::string& name, int tag) {
    Node* button = dialogLayer->GetUIComponent(name);
    if (!button) return;
    // The tag is how OnTouchEnded tells the buttons apart, since they all report to this one
    // delegate.
    button->setTag(tag);
    dialogLayer->AddInputDelegate(name, this);
}

void SkillDialogLayer::enableButton(const std::string& name, bool on) {
    if (auto* button = dialogLayer->GetUIComponent<UINodeButton>(name)) button->setTouchEnabled(on);
}

void SkillDialogLayer::setPlayerImage(UnitNode* unit) {
    UILayer* thumbnail = dialogLayer->GetChildLayer("skillUser");
    if (thumbnail) showUnitThumbnail(thumbnail, unit);
}

// ---- One skill ----

// The dialog grows upwards with its text.
void SkillDialogLayer::setSingleSkill(const std::string& name, const std::string& comment) {
    setSkillName("skillName", name);
    setText("skillComment", comment);
    auto* label = dialogLayer->GetUIComponent<Label>("skillComment");
    if (!label) return;
    const Size room = label->getContentSize();
    // A height of 0 lets the label grow as tall as its wrapped text, so that the height needed can
    // be compared with the room in the layout.
    label->setDimensions(room.width, 0);
    const float more = label->getContentSize().height - room.height;
    if (more <= 0) {
        // The text fits: the label gets its fixed height back and nothing moves.
        label->setDimensions(room.width, room.height);
        return;
    }
    // With room for 100 and a text of 160, more is 60: each background grows by 60 and moves up
    // 30, which leaves its lower edge in place if it is anchored at its middle. The parts at the
    // top move up the full 60.
    for (const char* back : {"back_ground_1", "back_ground_2"}) {
        Node* part = dialogLayer->GetUIComponent(back);
        if (!part) continue;
        moveUp(part, more / 2);
        part->setContentSize(Size(part->getContentSize().width, part->getContentSize().height + more));
    }
    for (const char* part : {"line", "skillName", "skillComment"})
        moveUp(dialogLayer->GetUIComponent(part), more);
    moveUp(dialogLayer->GetChildLayer("skillUser"), more / 2);
}

void SkillDialogLayer::setChargeGrowthSkill() {
    const int stages = static_cast<int>(unitNode->GetChildren<UnitSkillNodeBase>().size());
    int reached = 0;
    for (int stage = 1; stage <= stages; ++stage) {
        // There is no break, so the highest full stage wins: with stages 1 and 2 of 3 full,
        // reached ends as 2.
        if (isFull(unitNode, numbered("skill_point_", stage))) reached = stage;
    }
    unitNode->setInvokeSkillIndex(reached);
    // With no stage full the index stays 0, which stateOf reports as NotReady, but the first stage
    // is still described.
    const int shown = std::max(reached, 1);
    setSingleSkill(unitNode->getSkillName(shown), unitNode->getSkillComment(shown));
}

// ---- Several skills ----

void SkillDialogLayer::setMultipleSkill() {
    // The layout has places for four skills; the loop hides those that the unit does not fill.
    const int skills =
        std::min(kMostSkills, static_cast<int>(unitNode->GetChildren<UnitSkillNodeBase>().size()));
    int chosen = 0;
    for (int skill = 1; skill <= kMostSkills; ++skill) {
        const std::string button = numbered("btn_skill_", skill);
        if (skill > skills) {
            show(numbered("skill_", skill), false);
            enableButton(button, false);
            continue;
        }
        const std::string gauge = numbered("skill_point_multiple_", skill);
        const int points = unitNode->GetModel()->GetValue<int>(gauge.c_str());
        const int most = unitNode->GetModel()->GetValue<int>(("max_" + gauge).c_str());
        setSkillName(numbered("skillName_", skill), unitNode->getSkillName(skill));
        setText(numbered("skillComment_", skill), unitNode->getSkillComment(skill));
        setText(numbered("txt_turn_num_", skill), std::to_string(points) + "/" + std::to_string(most));
        const bool isReady = isFull(unitNode, gauge);
        // The singular text is for exactly one turn left. At 3 of 5 points the counter reads 3/5
        // and the plural text is filled with 2.
        const char* left = most - points == 1 ? "SKILL_TURN_LEFT" : "SKILL_TURNS_LEFT";
        setText(numbered("txt_left_", skill),
                isReady ? "" : Quorvane::text::fill(textOf(left), {most - points}));
        show(numbered("node_inactive_", skill), !isReady);
        show(numbered("ico_active_", skill), isReady);
        // A skill that is not full gets neither tag nor delegate from here, so it cannot be
        // chosen. The first full one is chosen beforehand; if none is, chosen stays 0 and no frame
        // shows.
        if (isReady) {
            addButton(button, kChoice + skill);
            if (chosen == 0) chosen = skill;
        } else {
            enableButton(button, false);
        }
    }
    unitNode->setInvokeSkillIndex(chosen);
    frameSkill(chosen);
    setText("txt_title", textOf("SKILL_DIALOG_TITLE"));
    for (int skill = 1; skill <= kMostSkills; ++skill)
        setText(numbered("txt_turn_title_", skill), textOf("SKILL_TURN_TITLE"));
    // The attribute's number is the index into colourNames, so the order of that list matters; at
    // throws for a number outside 0 to 4.
    const std::string& colour = colourNames.at(static_cast<std::size_t>(unitNode->getAttribute()));
    if (auto* frame = dialogLayer->GetUIComponent<Sprite>("img_title_frame"))
        frame->setTexture("21_MultiSkill/ws_under_" + colour + ".png");
    if (auto* title = dialogLayer->GetUIComponent<Sprite>("img_title"))
        title->setTexture("21_MultiSkill/ws_text_" + colour + ".png");
}

void SkillDialogLayer::frameSkill(int chosen) {
    for (int skill = 1; skill <= kMostSkills; ++skill) show(numbered("img_frame_", skill), skill == chosen);
}

// ---- Whether it can be used ----

SkillDialogLayer::DialogState SkillDialogLayer::stateOf(UnitNode& unit) {
    // The order decides what is reported: these three conditions come before charge, and charge
    // before cost. A unit that is both asleep and uncharged therefore gives Sleep.
    if (unit.GetChild<HungupStatusNode>()) return Hungup;
    if (unit.GetChild<SleepStatusNode>()) return Sleep;
    if (unit.GetChild<HackingStatusNode>()) return Hacking;
    const Model* model = unit.GetModel();
    if (model->GetValue<int>("max_skill_point") == 0 || !isCharged(unit)) return NotReady;
    // Charged, but no skill or stage is chosen yet, so there is nothing to invoke.
    if (isOfSeveral(unit) && model->GetValue<int>("invoke_skill_index") == 0) return NotReady;
    return SpendSkillNode::isAffordable(unit) ? Ready : TooExpensive;
}

// Can be negative for a single skill with more points than its maximum; updateDialog shows that as
// 0.
int SkillDialogLayer::getMissingCharge() const {
    if (unitNode->isSkillMultiple()) return unitNode->getSkillTurnMultiple();
    if (unitNode->isSkillChargeGrowth()) return unitNode->getSkillTurn();
    const Model* model = unitNode->GetModel();
    return model->GetValue<int>("max_skill_point") - model->GetValue<int>("skill_point");
}

void SkillDialogLayer::updateDialog() {
    // In the order of the states from Hungup on, as state - Hungup is the index. A state added at
    // or after Hungup needs its text at the same place here.
    constexpr const char* kWarnings[] = {"SKILL_WARNIG_DEBUF_HUNGUP", "SKILL_WARNIG_DEBUF_SLEEP",
                                         "SKILL_WARNIG_DEBUF_HACKING", "SKILL_WARNING_HP"};
    const int state = getDialogState();
    // NotReady has two causes. If a skill or stage is charged and merely none is chosen, the count
    // of missing turns stays hidden, though the invoke button is still disabled.
    const bool isUncharged = state == NotReady && !(isOfSeveral(*unitNode) && isCharged(*unitNode));
    show("labels", isUncharged);
    if (isUncharged) setText("count", std::to_string(std::max(0, getMissingCharge())));
    show("warningLabel", state >= Hungup);
    if (state >= Hungup) setText("warningLabel", textOf(kWarnings[state - Hungup]));
    enableButton("invokeSkill", state == Ready);
    if (Node* button = dialogLayer->GetUIComponent("invokeSkill"))
        button->setOpacity(state == Ready ? 255 : kDisabled);
}

// ---- Answers ----

void SkillDialogLayer::OnTouchEnded(Touch*, Node* button) {
    if (closing || !button) return;
    const int tag = button->getTag();
    if (tag > kChoice) {
        unitNode->setInvokeSkillIndex(tag - kChoice);
        frameSkill(tag - kChoice);
    } else if (tag == kInvoke) {
        // The callback may drop the last other reference to this dialog; keep holds it alive until
        // close is done.
        const RefPtr<SkillDialogLayer> keep(this);
        if (invokeCallBack) invokeCallBack(unitNode);
        // Naming the class calls this very version, past any override in a derived dialog.
        // Cancelling below uses the plain call instead.
        SkillDialogLayer::close();  // whatever else keeps it open
    } else if (tag == kCancel) {
        // Undoes the choice made when the dialog was filled or by a later tap, so the unit is left
        // with no skill picked.
        unitNode->setInvokeSkillIndex(0);
        close();
    }
}

void SkillDialogLayer::close() {
    if (closing) return;
    // Set before the callback, so that a close called from within it returns at once and
    // closeCallBack runs only once. OnTouchEnded also ignores taps from here on.
    closing = true;
    if (closeCallBack) closeCallBack();
    runAction(engine::RemoveSelf::create());
}

}  // namespace Battle
