/*
 * Lets a tester choose a skill and edit its text. debugSkills owns the skills, and showSkills
 * points at those whose category is switched on; effectIndex counts in showSkills, and both the
 * category flags and the index are kept in DebugSetting for the next time. Category switches, the
 * id search and the text file change the lists, after which the scroll list and the value rows are
 * built again. A change to debugSkills makes the pointers in showSkills invalid, so showSkills
 * must be refilled before it is read.
 */
#include "Classes/debug/Skill/SkillSettingLayer.h"

#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "Classes/debug/DebugSetting.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/EditBox.h"
#include "platform/engine/widget/Menu.h"

#include <algorithm>
#include <cstdlib>

using Quorvane::StringUtil;

namespace Battle {
namespace {

constexpr const char* kIndex = "DebugEffectIndex";

// In the order of their values.
constexpr struct {
    // The position in this table is the value of DebugSkillCategory, and also the tag of the
    // toggle button. A new category needs its row at the matching place.
    const char *name, *flag;
} kCategories[] = {{"攻撃", "DebugCategoryAttack"},   {"回復", "DebugCategoryHeal"},
                   {"バフ", "DebugCategoryEnhance"},  {"パズル", "DebugCategoryPuzzle"},
                   {"その他", "DebugCategoryOthers"}, {"テキスト", "DebugCategoryText"}};

const char* flagOf(DebugSkillCategory category) {
    return kCategories[static_cast<std::size_t>(category)].flag;
}

bool isShown(DebugSkillCategory category) {
    return DebugSetting::getInstance()->loadFlagData(flagOf(category));
}

}  // namespace

bool SkillSettingLayer::init(SkillNodeBase* skill) {
    if (!SkillSettingLayerBase::init(skill)) return false;
    debugSkills = getSamples();
    addCategories();
    addChild(makeLabel("ID検索", {55, 774}, 14));
    searchIdEditBox = makeEditBox("", {110, 774}, {300, 35});
    addChild(searchIdEditBox, kAbove);
    addChild(makeLabelMenu(makeLabel("<検索！>", {}, 19), {478, 774}, [this] { searchSkillById(); }), kAbove);
    skillNameLabel = makeLabel("", {27, 729}, 20);
    addChild(skillNameLabel);
    skillEditBox = makeEditBox("", {27, 693}, {500, 35});
    addChild(skillEditBox, kAbove);
    addChild(makeLabelMenu(makeLabel("<<", {}, 24), {450, 729}, [this] { prevEffect(); }), kAbove);
    addChild(makeLabelMenu(makeLabel(">>", {}, 24), {505, 729}, [this] { nextEffect(); }), kAbove);
    if (isShown(DebugSkillCategory::Text)) loadSkillText();
    // Read after the file's skills were added and before the rows are shown. The stored index may
    // come from a longer list; updateSkillParamNode() turns one out of range into 0.
    effectIndex = DebugSetting::getInstance()->loadIntData(kIndex);
    updateShowSkills();
    updateSkillParamNode();
    updateSkillScroll();
    return true;
}

// ---- Which skills there are ----

void SkillSettingLayer::addCategories() {
    int category = 0;
    for (const auto& one : kCategories) {
        // Three in a row, two rows: category 4 has column 4 % 3 = 1, so it stands at x = 220, y =
        // 819.
        const float x = 55 + 165 * static_cast<float>(category % 3), y = category < 3 ? 864 : 819;
        addChild(makeLabel(one.name, {x, y}, 14));
        auto* button = makeToggleButton(
            isShown(static_cast<DebugSkillCategory>(category)), {x + 55, y},
            static_cast<engine::ControlHandler>(&SkillSettingLayer::onChangeToggleValue), category, 0.3f);
        if (button) addChild(button, kAbove);
        ++category;
    }
}

void SkillSettingLayer::onChangeToggleValue(Ref* sender, engine::ControlEvent) {
    const auto* button = static_cast<ToggleButton*>(sender);
    const auto category = static_cast<DebugSkillCategory>(button->getTag());
    // Saved first, because updateShowSkills() asks the stored flags and not the buttons.
    DebugSetting::getInstance()->saveDebugData(flagOf(category), button->isOn());
    // Switching the text category on reads the file again, so an edited file is taken up without
    // opening the panel anew.
    if (category == DebugSkillCategory::Text && button->isOn()) loadSkillText();
    updateShowSkills();
    // The old index counted in another list, so the choice goes back to the first skill.
    updateEffectIndex(0);
    updateSkillScroll();
}

void SkillSettingLayer::updateShowSkills() {
    showSkills.clear();
    for (const DebugSkillInfo& skill : debugSkills) {
        if (isShown(skill.category)) showSkills.push_back(&skill);
    }
}

// It takes the place of all others, whatever is switched on.
void SkillSettingLayer::searchSkillById() {
    // atoi gives 0 for text that is no number, so that is looked up as id 0. If nothing is found,
    // the lists stay as they are.
    const DebugSkillInfo found = findSkill(std::atoi(searchIdEditBox->getText().c_str()));
    if (found.skillText.empty()) return;
    // The samples are dropped here, so a later category switch filters what is left and doesn't
    // bring them back. showSkills must follow at once, as its old pointers are now invalid.
    debugSkills = {found};
    showSkills = {&debugSkills.front()};
    updateSkillParamNode();
    updateSkillScroll();
}

// In place of what was read before.
void SkillSettingLayer::loadSkillText() {
    const std::string path = engine::Files::cachesPath() + getFileName();
    const std::string text = Quorvane::File::isExist(path) ? Quorvane::File::read(path) : "";
    if (text.empty()) return;
    // Erasing and adding below move the skills in memory, so the pointers go first. The callers
    // fill them again with updateShowSkills().
    showSkills.clear();
    debugSkills.erase(
        std::remove_if(debugSkills.begin(), debugSkills.end(),
                       [](const auto& skill) { return skill.category == DebugSkillCategory::Text; }),
        debugSkills.end());
    for (const std::string& line : StringUtil::split(text, '\n')) {
        const std::vector<std::string> parts = StringUtil::split(line, '@');
        if (parts.empty()) continue;
        // "a@b" gives the text a with the name b. A line without "@", or with more than one, keeps
        // its first part as the text and has no name.
        debugSkills.push_back({parts.size() == 2 ? parts[1] : "", parts[0], DebugSkillCategory::Text});
    }
}

void SkillSettingLayer::updateSkillScroll() {
    constexpr float kRow = 40, kViewWidth = 500, kViewHeight = 240;
    if (skillScrollView) skillScrollView->removeFromParent();
    skillScrollView = nullptr;
    if (showSkills.empty()) return;
    // Three skills give 3 * 40 + 20 = 140, with button tops at 130, 90 and 50.
    const float height = kRow * static_cast<float>(showSkills.size()) + 20;
    auto* list = engine::ColorLayer::create({245, 245, 245, 255}, kWidth, height);
    float top = height;
    int index = 0;
    for (const DebugSkillInfo* skill : showSkills) {
        auto* label = makeLabel(skill->name, {}, 35);
        label->setAnchorPoint(Vec2());
        auto* button = ResponsiveUINodeButton::Create();
        button->setContentSize(label->getContentSize());
        button->setAnchorPoint(Vec2(0, 1));
        button->setPosition(0, top - 10);
        // Lets a drag that starts on a row reach the scroll view as well.
        button->setSwallowsTouches(false);
        // The index is the row's place in showSkills, so this list has to be rebuilt whenever
        // showSkills changes.
        button->AddTouchEndDelegate([this, index] { updateEffectIndex(index); });
        button->addChild(label);
        list->addChild(button);
        top -= kRow;
        ++index;
    }
    skillScrollView = Quorvane::ScrollView::create(Size(kViewWidth, kViewHeight), list);
    skillScrollView->setDirection(engine::ScrollDirection::vertical);
    skillScrollView->setPosition(25, 430);
    // Brings the top of the list to the top of the view: ten skills are 420 high, which gives 240
    // - 420 = -180.
    skillScrollView->setContentOffset(Vec2(0, kViewHeight - height));
    addChild(skillScrollView, kAbove);
}

// ---- The chosen one ----

void SkillSettingLayer::updateEffectIndex(int index) {
    const int count = static_cast<int>(showSkills.size());
    // With five skills, -1 becomes 4 and 5 becomes 0. With none, -1 stays -1 here, and
    // updateSkillParamNode() sets it to 0.
    effectIndex = index < 0 ? count - 1 : index < count ? index : 0;
    DebugSetting::getInstance()->saveDebugData(kIndex, effectIndex);
    updateSkillParamNode();
}

void SkillSettingLayer::updateSkillParamNode() {
    constexpr float kViewHeight = 330;
    if (effectIndex < 0 || effectIndex >= static_cast<int>(showSkills.size())) effectIndex = 0;
    const DebugSkillInfo skill =
        showSkills.empty() ? DebugSkillInfo() : *showSkills[static_cast<std::size_t>(effectIndex)];
    // A skill without text leaves the name and the edit box as they were, while an empty list
    // clears both. The rows below are replaced either way.
    if (showSkills.empty() || !skill.skillText.empty()) {
        skillEditBox->setText(skill.skillText);
        skillNameLabel->setString(skill.name);
    }
    showSkillText(skill.skillText, kViewHeight);
}

// While there are rows, they count.
std::string SkillSettingLayer::getSkillParam() const {
    const std::string edited = getEditedText();
    return edited.empty() ? skillEditBox->getText() : edited;
}

std::string SkillSettingLayer::getName() const {
    return skillNameLabel->getString();
}

}  // namespace Battle
