/*
 * Builds a panel in which a developer picks sample conditions and a sample effect, edits their
 * text, and gives the result to a unit as its ability. The arrows change an index into the sample
 * tables, and the update methods then copy that sample into the caption and the edit box, over
 * whatever was typed there. On ok() the texts in the boxes, not the indices, are joined into one
 * JSON string and made into a skill model. Only when that model has children are the party's and
 * the board's old ability statuses removed, the unit's abilities replaced and the abilities of the
 * whole party invoked again. The widgets are created in init(), so the other methods need it to
 * have succeeded.
 */
#include "Classes/debug/Skill/AbilitySettingLayer.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/AbilitySkillModelBase.h"
#include "Classes/Battle/Common/Skill/AbilitySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/ReplaceSkill.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "platform/engine/base/Json.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/EditBox.h"
#include "platform/engine/widget/Menu.h"

#include <memory>

namespace Battle {
namespace {

constexpr float kLeft = 27;

// Moves an index by a step and wraps it round. A step of -1 becomes the largest std::size_t, and
// the unsigned sum wraps back to one less; adding count first keeps index 0 from falling below
// zero. With 5 entries, 0 and -1 give (0 + 5 - 1) % 5 = 4, while 4 and +1 give 10 % 5 = 0. The
// count must not be 0, and a step back must not be larger than index + count.
std::size_t stepped(std::size_t index, int by, std::size_t count) {
    return (index + count + static_cast<std::size_t>(by)) % count;
}

// Of all the party, and of the board.
void removeAbilityStatuses() {
    PartyNode* party = PartyNode::ofBattle();
    // The board is included because statuses that come from abilities can hang on it as well as on
    // the party node and the units. A null entry in this list is skipped below.
    std::vector<NodeBase*> owners{BattleNode::getInstance()->getPuzzleNode(), party};
    for (UnitNode* unit : party->getUnitList()) owners.push_back(unit);
    for (NodeBase* owner : owners) {
        if (!owner) continue;
        for (StatusNodeBase* status : owner->GetChildren<StatusNodeBase>()) {
            // Statuses that did not come from an ability, such as those left by skills used in the
            // battle, stay as they are.
            if (status->isAbility()) BattleManager::getInstance()->DestroyNodeNow(status);
        }
    }
}

}  // namespace

// The base class goes first, and when it refuses, nothing of this panel is added. The effect's
// label and box have to exist before updateAbilityParamNode() at the end, which writes to both of
// them.
bool AbilitySettingLayer::init(SkillNodeBase* ability) {
    if (!SkillSettingLayerBase::init(ability)) return false;
    const auto addLabel = [this](const char* text, float x, float y, float size) {
        addChild(makeLabel(text, {x, y}, size));
    };
    const auto addBox = [this](const char* text, Vec2 place, Size size) {
        engine::EditBox* box = makeEditBox(text, place, size);
        addChild(box, kAbove);
        return box;
    };
    addLabel("【アビリティ設定】", 110, 855, 35);
    addLabel("[ver]", kLeft, 774, 30);
    verEditBox = addBox("1.8.0", {192, 774}, {275, 35});
    addLabel("[conditions]", kLeft, 711, 30);
    addLabel("[condition_logic]", kLeft + 160, 711, 30);
    logicEditBox = addBox("and", {422, 711}, {70, 35});
    // The rows start on different samples: conditions[0] on index 1, which is blank, and
    // conditions[1] on index 0. An untouched panel therefore yields a single condition, the one
    // from the lower row.
    addCondition(conditions[0], 657);
    addCondition(conditions[1], 549);
    addLabel("[effects]", kLeft, 441, 30);
    effectLabel = makeLabel("", {110, 387}, 20);
    addChild(effectLabel);
    addSteps(387, [this](int by) {
        // Capturing this is enough to keep the index between presses, as it is a member; the size
        // is asked for anew at each press.
        effect = stepped(effect, by, abilityEffectSamples().size());
        updateAbilityParamNode();
    });
    effectEditBox = addBox("", {kLeft, 333}, {450, 35});
    updateAbilityParamNode();
    return true;
}

// Makes one menu for -1 at the left and one for +1 at the right, both at height y. The inner
// lambda holds its own copy of step, since the parameter is gone by the time a button is pressed.
void AbilitySettingLayer::addSteps(float y, std::function<void(int)> step) {
    for (const int by : {-1, 1}) {
        addChild(makeLabelMenu(makeLabel(by < 0 ? "<<" : ">>", {}, 30), {by < 0 ? 55.0f : 495.0f, y},
                               [step, by] { step(by); }),
                 kAbove);
    }
}

// Lays out a row: the sample's name between the arrows at y, and its text box 54 below. The lambda
// keeps a reference to the condition, so the argument has to live as long as the buttons do; the
// elements of the member array conditions meet this, a local Condition would not. The row is
// filled at the end, when both of its widgets exist.
void AbilitySettingLayer::addCondition(Condition& condition, float y) {
    condition.caption = makeLabel("", {110, y}, 20);
    addChild(condition.caption, kAbove);
    condition.text = makeEditBox("", {kLeft, y - 54}, {450, 35});
    addChild(condition.text, kAbove);
    addSteps(y, [&condition](int by) {
        condition.sample = stepped(condition.sample, by, abilityConditionSamples().size());
        updateConditionText(condition);
    });
    updateConditionText(condition);
}

// Replaces the box's text, so an edit made by hand is lost at the next press of an arrow in that
// row. The other row is left alone.
void AbilitySettingLayer::updateConditionText(const Condition& condition) {
    const SkillSample& sample = abilityConditionSamples()[condition.sample];
    condition.caption->setString(sample.name);
    condition.text->setText(sample.text);
}

// Shows the chosen effect in two places, the one-line box and the base class's text view, so that
// both start from the same sample. Stepping to another effect overwrites the one-line box.
void AbilitySettingLayer::updateAbilityParamNode() {
    constexpr float kViewHeight = 200;
    const SkillSample& sample = abilityEffectSamples()[effect];
    effectLabel->setString(sample.name);
    effectEditBox->setText(sample.text);
    showSkillText(sample.text, kViewHeight);
}

// ---- What comes of it ----

std::string AbilitySettingLayer::getAbilityParam() const {
    // The base class's edited text takes precedence; what stands in the one-line box counts only
    // when that text is empty.
    const std::string edited = getEditedText();
    return edited.empty() ? effectEditBox->getText() : edited;
}

// Reads the boxes as they are now, so edits by hand are included. Blank rows are left out before
// joining: with "" above and "[condition:boss_floor]" below the result has no stray comma, and
// with two filled rows a single comma stands between them. A sample that itself lists two
// conditions adds both to the same list.
std::string AbilitySettingLayer::getAbilityText() const {
    std::string all;
    for (const Condition& condition : conditions) {
        const std::string text = condition.text->getText();
        if (!text.empty()) all += (all.empty() ? "" : ",") + text;
    }
    // ok() takes the empty string as a sign to do nothing, so it must not be replaced by a JSON
    // object with empty conditions. An empty effect is not caught here but later, by the look at
    // the model's children.
    if (all.empty()) return "";
    // The typed texts go through jsonQuoted() because they are free text: a quote or backslash in
    // them would otherwise end the JSON string early. The literals around them therefore bring no
    // quotes for the values. The logic box is passed on as typed, without a check that it says
    // "and" or "or".
    return "{\"ver\":" + engine::jsonQuoted(verEditBox->getText()) +
           ",\"type\":\"ability\",\"effects\":" + engine::jsonQuoted(getAbilityParam()) +
           ",\"conditions\":" + engine::jsonQuoted(all) +
           ",\"logic\":" + engine::jsonQuoted(logicEditBox->getText()) + ",\"priority\":1}";
}

// Without a condition or an effect nothing changes, and the panel stays.
void AbilitySettingLayer::ok() {
    // The unit is found through the skill the panel was opened for, so this comes before the
    // replacement, and old is not used after it. With no skill, or with a parent that is not a
    // UnitNode, there is nobody to give the ability to and the panel just closes.
    SkillNodeBase* old = getSkill();
    auto* unit = old ? dynamic_cast<UnitNode*>(old->GetParent()) : nullptr;
    if (!unit) return close();
    const std::string text = getAbilityText();
    if (text.empty()) return;
    // Held by a unique_ptr so that the early return below frees the model.
    std::unique_ptr<SkillModelBase> ability(makeSkill(AbilitySkillModelBase::kTypeName, text,
                                                      effectLabel->getString(), effectEditBox->getText()));
    // The last point at which nothing in the battle has been touched. A text that gives no
    // children leaves the unit with its old abilities and the panel open for another try.
    if (ability->children().empty()) return;
    ability->SetValue("skill_index", 0);
    // Has to come before the abilities are invoked again, or the old statuses would remain beside
    // the new ones.
    removeAbilityStatuses();
    // release() gives up ownership here, so the model must not be used through this pointer
    // afterwards.
    replaceSkills<AbilitySkillNodeBase>(*unit, {ability.release()});
    // The whole party and not just the changed unit, since removeAbilityStatuses() cleared the
    // ability statuses of all its members.
    for (UnitNode* other : PartyNode::ofBattle()->getUnitList()) other->invokeAbility();
    // Comes after the invocations so that it sees the statuses they have just put in place.
    StatusConditionManager::getInstance()->updateStatusConditions();
    close();
}

}  // namespace Battle
