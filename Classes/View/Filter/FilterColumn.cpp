#include "Classes/View/Filter/FilterColumn.h"

#include "Classes/View/Widget/Button/CheckBox.h"
#include "Classes/View/Widget/Button/ToggleLabelButton.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/String.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>
#include <cstdlib>

using engine::EditBox;

namespace {

const Size kSmallBox(105, 60), kLargeBox(160, 60);
constexpr float kFontSize = 22;

int numberIn(const EditBox* box, int otherwise) {
    const std::string typed = box->getText();
    return Quorvane::String::isNumeric(typed) ? std::atoi(typed.c_str()) : otherwise;
}

template <class Toggles>
std::vector<std::string> chosenOf(const Toggles& toggles) {
    std::vector<std::string> texts;
    for (const auto& [text, toggle] : toggles) {
        if (toggle->isOn()) texts.push_back(text);
    }
    return texts;
}

}  // namespace

bool FilterColumn::init(float width, const FilterInfo& filter, const Changed& function) {
    changed = function;
    std::vector<Section> sections;
    if (filter.colorFilterEnabled) sections.push_back({"COLORS", createColorPanel(filter)});
    sections.push_back({"RARITIES", createRarityPanel(filter)});
    sections.push_back({"COST", createCostPanel(filter)});
    sections.push_back({"WEAPON_EQUIPS", createWeaponEquipPanel(filter)});
    sections.push_back({"LEADER_SKILL", createLeaderSkillPanel(filter)});
    sections.push_back(
        {"ABILITIES", createTogglePanel(abilityButtons, AbilityModel::getCategories(), filter.abilities)});
    sections.push_back({"TYPES", createTogglePanel(typeButtons, UnitModel::getTypeNames(), filter.types)});
    sections.push_back(
        {"TRIBES", createTogglePanel(tribeButtons, UnitModel::getTribeNames(), filter.tribes)});
    return PanelColumn::init(width, sections);
}

// ---- Colours and rarities ----

template <class Key>
void FilterColumn::Choice<Key>::show(std::map<Key, bool> flags, Key allKey) {
    all->setOn(flags[allKey]);
    for (const auto& [key, box] : single) box->setOn(!all->isOn() && flags[key]);
}

template <class Key>
void FilterColumn::Choice<Key>::read(std::map<Key, bool>& flags, Key allKey) const {
    flags[allKey] = all->isOn();
    for (const auto& [key, box] : single) flags[key] = all->isOn() || box->isOn();
}

template <class Key>
void FilterColumn::Choice<Key>::setTaps(const Changed& changed) {
    all->setCallback([this, changed](CheckBox*) {
        all->setOn(true);
        for (const auto& entry : single) entry.second->setOn(false);
        changed();
    });
    for (const auto& entry : single) {
        entry.second->setCallback([this, changed](CheckBox*) {
            all->setOn(std::none_of(single.begin(), single.end(),
                                    [](const auto& other) { return other.second->isOn(); }));
            changed();
        });
    }
}

Node* FilterColumn::createColorPanel(const FilterInfo& filter) {
    constexpr float kSignScale = 0.72f;  // beside the box
    struct Sign {
        UnitColor color;
        const char* name;
        float x, y;
    };
    Node* panel = makePanel(385, 164);
    colors.all = place(CheckBox::create(text("BUTTON_ALL"), kSmallBox, kFontSize), panel, 52.5f, 123);
    for (const Sign& sign : {Sign{UnitColor::Red, "red", 192.5f, 123},
                             {UnitColor::Blue, "blue", 332.5f, 123},
                             {UnitColor::Green, "green", 122.5f, 41},
                             {UnitColor::Yellow, "yellow", 262.5f, 41}}) {
        auto* picture =
            engine::Sprite::create(std::string("00_common/ico_quest_round_") + sign.name + ".png");
        if (picture) picture->setScale(kSignScale);
        colors.single[sign.color] = place(CheckBox::create(picture, kSmallBox), panel, sign.x, sign.y);
    }
    colors.show(filter.colors, FilterInfo::kAllColors);
    colors.setTaps(changed);
    return panel;
}

Node* FilterColumn::createRarityPanel(const FilterInfo& filter) {
    Node* panel = makePanel(385, 164);
    rarities.all = place(CheckBox::create(text("BUTTON_ALL"), kSmallBox, kFontSize), panel, 52.5f, 123);
    int place = 1;
    for (int rarity : {6, 5, 4, 3, 2}) {
        const std::string key = "BUTTON_RARITY_" + std::to_string(rarity);
        const float x = 52.5f + 140 * static_cast<float>(place % 3), y = place < 3 ? 123 : 41;
        rarities.single[rarity] =
            this->place(CheckBox::create(text(key.c_str()), kSmallBox, kFontSize), panel, x, y);
        ++place;
    }
    rarities.show(filter.rarities, FilterInfo::kAllRarities);
    rarities.setTaps(changed);
    return panel;
}

// ---- Cost ----

EditBox* FilterColumn::makeCostBox(const char* placeholder, const std::string& shown) {
    constexpr const char* kFont = "00_common/FZY3B--B51-0.ttf";
    auto* box = EditBox::create(Size(140, 60), engine::NineSlice::create("00_common/bgi_BasicForm.png"));
    box->setFont(kFont, kFontSize);
    box->setFontColor(engine::Color3B(65, 66, 88));
    box->setPlaceholderFont(kFont, kFontSize);
    box->setPlaceHolder(text(placeholder));
    box->setReturnType(engine::EditBoxReturnType::done);
    box->setMaxLength(2);
    box->setText(shown);
    box->setDelegate(this);
    return box;
}

Node* FilterColumn::createCostPanel(const FilterInfo& filter) {
    constexpr float kWidth = 355, kMiddle = 30;
    Node* panel = makePanel(kWidth, 60);
    const auto shown = [](int cost) {
        return cost > 0 && cost != FilterInfo::kAnyCost ? std::to_string(cost) : "";
    };
    minCostBox = makeCostBox("MIN_COST_PLACE_HOLDER", shown(filter.minCost));
    minCostBox->setInputMode(engine::EditBoxInputMode::decimal);
    minCostBox->setPosition(minCostBox->getContentSize().width / 2, kMiddle);
    maxCostBox = makeCostBox("MAX_COST_PLACE_HOLDER", shown(filter.maxCost));
    maxCostBox->setInputMode(engine::EditBoxInputMode::numeric);
    maxCostBox->setPosition(kWidth - maxCostBox->getContentSize().width / 2, kMiddle);
    Node* between = makeLabel(text("RANGE"));
    between->setPosition(kWidth / 2, kMiddle);
    for (Node* part : {static_cast<Node*>(minCostBox), static_cast<Node*>(maxCostBox), between})
        panel->addChild(part);
    return panel;
}

void FilterColumn::closeKeyboard() {
    minCostBox->closeKeyboard();
    maxCostBox->closeKeyboard();
}

// ---- Weapons and leader skills: two boxes each ----

Node* FilterColumn::createWeaponEquipPanel(const FilterInfo& filter) {
    Node* panel = makePanel(355, 70);
    weaponHasSlotBox = place(CheckBox::create(text("WEAPON_HAS_SLOT"), kLargeBox, kFontSize), panel, 71, 35);
    weaponEquippedBox =
        place(CheckBox::create(text("WEAPON_EQUIPPED"), kLargeBox, kFontSize), panel, 284, 35);
    weaponHasSlotBox->setOn(filter.weaponEquip == WeaponEquipStatus::HasSlot);
    weaponEquippedBox->setOn(filter.weaponEquip == WeaponEquipStatus::Equipped);
    // One of them at most
    const auto tapped = [this](CheckBox* box) {
        (box == weaponHasSlotBox ? weaponEquippedBox : weaponHasSlotBox)->setOn(false);
        changed();
    };
    weaponHasSlotBox->setCallback(tapped);
    weaponEquippedBox->setCallback(tapped);
    return panel;
}

Node* FilterColumn::createLeaderSkillPanel(const FilterInfo& filter) {
    Node* panel = makePanel(355, 70);
    leaderSkillAvailableBox =
        place(CheckBox::create(text("LEADER_SKILL_AVAILABLE"), kLargeBox, kFontSize), panel, 71, 35);
    leaderSkillUnavailableBox =
        place(CheckBox::create(text("LEADER_SKILL_UNAVAILABLE"), kLargeBox, kFontSize), panel, 284, 35);
    leaderSkillAvailableBox->setOn(filter.leaderSkill != LeaderSkillStatus::Unavailable);
    leaderSkillUnavailableBox->setOn(filter.leaderSkill != LeaderSkillStatus::Available);
    // One of them at least
    const auto tapped = [this](CheckBox*) {
        if (!leaderSkillAvailableBox->isOn() && !leaderSkillUnavailableBox->isOn()) {
            leaderSkillAvailableBox->setOn(true);
            leaderSkillUnavailableBox->setOn(true);
        }
        changed();
    };
    leaderSkillAvailableBox->setCallback(tapped);
    leaderSkillUnavailableBox->setCallback(tapped);
    return panel;
}

// ---- Abilities, types and tribes ----

Node* FilterColumn::createTogglePanel(Toggles& toggles, const std::vector<std::string>& texts,
                                      const std::vector<std::string>& chosen) {
    constexpr float kRow = 87.1f, kColumn = 261.2f, kFirst = 120;
    const std::size_t rows = (texts.size() + 1) / 2;
    Node* panel = makePanel(501.2f, kRow * static_cast<float>(rows));
    for (std::size_t i = 0; i < texts.size(); ++i) {
        auto* toggle = ToggleLabelButton::create(texts[i], Size(240, 80));
        toggle->setPosition(kFirst + kColumn * static_cast<float>(i % 2),
                            kRow * (static_cast<float>(rows - i / 2) - 0.5f));
        toggle->setOn(std::find(chosen.begin(), chosen.end(), texts[i]) != chosen.end());
        toggle->setCallback([this](ToggleLabelButton*) { changed(); });
        panel->addChild(toggle);
        toggles[texts[i]] = toggle;
    }
    return panel;
}

// ---- What is chosen ----

void FilterColumn::read(FilterInfo& filter) const {
    if (colors.all) colors.read(filter.colors, FilterInfo::kAllColors);
    rarities.read(filter.rarities, FilterInfo::kAllRarities);
    filter.abilities = chosenOf(abilityButtons);
    filter.types = chosenOf(typeButtons);
    filter.tribes = chosenOf(tribeButtons);
    filter.minCost = numberIn(minCostBox, FilterInfo::kNoCost);
    filter.maxCost = numberIn(maxCostBox, FilterInfo::kAnyCost);
    filter.weaponEquip = weaponEquippedBox->isOn()  ? WeaponEquipStatus::Equipped
                         : weaponHasSlotBox->isOn() ? WeaponEquipStatus::HasSlot
                                                    : WeaponEquipStatus::AnyWeapon;
    filter.leaderSkill = !leaderSkillAvailableBox->isOn()    ? LeaderSkillStatus::Unavailable
                         : leaderSkillUnavailableBox->isOn() ? LeaderSkillStatus::AnyLeaderSkill
                                                             : LeaderSkillStatus::Available;
}

void FilterColumn::reset() {
    const FilterInfo fresh;
    if (colors.all) colors.show(fresh.colors, FilterInfo::kAllColors);
    rarities.show(fresh.rarities, FilterInfo::kAllRarities);
    for (const Toggles* toggles : {&abilityButtons, &typeButtons, &tribeButtons}) {
        for (const auto& entry : *toggles) entry.second->setOn(false);
    }
    for (EditBox* box : {minCostBox, maxCostBox}) box->setText("");
    for (CheckBox* box : {weaponHasSlotBox, weaponEquippedBox}) box->setOn(false);
    for (CheckBox* box : {leaderSkillAvailableBox, leaderSkillUnavailableBox}) box->setOn(true);
}
