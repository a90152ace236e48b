/*
 * Builds a column of filter panels from a FilterInfo and reads the player's choices back into one.
 * init creates the panels, and each create function also sets its controls to the given filter and
 * remembers them in members. read and reset work on those members, so both need init to have run.
 * The check boxes and toggles report through the shared changed function, while the cost boxes
 * have the column as their delegate.
 */
#include "Classes/View/Filter/FilterColumn.h"

#include "Classes/View/Widget/Button/CheckBox.h"
#include "Classes/View/Widget/Button/ToggleLabelButton.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/String.h"

#include <algorithm>
#include <cstdlib>

using engine::EditBox;

namespace {

const Size kSmallBox(105, 60), kLargeBox(160, 60);
constexpr float kFontSize = 22;

// Text that isn't numeric counts as no limit given, and the caller says what stands for that. The
// boxes hold two digits, so the conversion can't overflow.
int numberIn(const EditBox* box, int otherwise) {
    const std::string typed = box->getText();
    return Quorvane::String::isNumeric(typed) ? std::atoi(typed.c_str()) : otherwise;
}

}  // namespace

bool FilterColumn::init(float width, const FilterInfo& filter, const Changed& function) {
    // Has to be set before the panels are made, since they copy it into their callbacks.
    changed = function;
    std::vector<Section> sections;
    // Without this panel colors.all stays null, which is how read and reset know to leave colours
    // alone.
    if (filter.colorFilterEnabled)
        sections.push_back({"COLORS", createColorPanel(colors, filter.colors, changed)});
    sections.push_back({"RARITIES", createRarityPanel(filter)});
    sections.push_back({"COST", createCostPanel(filter)});
    sections.push_back({"WEAPON_EQUIPS", createWeaponEquipPanel(filter)});
    sections.push_back({"LEADER_SKILL", createLeaderSkillPanel(filter)});
    // The panel also fills the map it is given, from which read later takes the chosen entries.
    sections.push_back({"ABILITIES", createTogglePanel(abilityButtons, AbilityModel::getCategories(),
                                                       filter.abilities, changed)});
    sections.push_back(
        {"TYPES", createTogglePanel(typeButtons, UnitModel::getTypeNames(), filter.types, changed)});
    sections.push_back(
        {"TRIBES", createTogglePanel(tribeButtons, UnitModel::getTribeNames(), filter.tribes, changed)});
    return PanelColumn::init(width, sections);
}

// ---- Rarities ----

Node* FilterColumn::createRarityPanel(const FilterInfo& filter) {
    Node* panel = makePanel(385, 164);
    rarities.all = place(CheckBox::create(text("BUTTON_ALL"), kSmallBox, kFontSize), panel, 52.5f, 123);
    // Slot 0 is the box for all, so the rarities start at 1, three slots to a row. Rarity 6 in
    // slot 1 lands at 192.5, 123; rarity 4 in slot 3 starts the lower row at 52.5, 41.
    int place = 1;
    for (int rarity : {6, 5, 4, 3, 2}) {
        const std::string key = "BUTTON_RARITY_" + std::to_string(rarity);
        const float x = 52.5f + 140 * static_cast<float>(place % 3), y = place < 3 ? 123 : 41;
        // The local counter hides the method of the same name, hence the explicit this.
        rarities.single[rarity] =
            this->place(CheckBox::create(text(key.c_str()), kSmallBox, kFontSize), panel, x, y);
        ++place;
    }
    rarities.show(filter.rarities, FilterInfo::kAllRarities);
    rarities.setTaps(changed);
    return panel;
}

// ---- Cost ----

Node* FilterColumn::createCostPanel(const FilterInfo& filter) {
    constexpr float kWidth = 355, kMiddle = 30, kBoxWidth = 140;
    constexpr int kDigits = 2;
    Node* panel = makePanel(kWidth, 60);
    // Limits that exclude nothing are shown as an empty box, so the placeholder can appear: a cost
    // of 12 becomes "12", while 0 and kAnyCost become "".
    const auto shown = [](int cost) {
        return cost > 0 && cost != FilterInfo::kAnyCost ? std::to_string(cost) : "";
    };
    minCostBox = makeTextBox(kBoxWidth, "MIN_COST_PLACE_HOLDER", shown(filter.minCost), kDigits);
    minCostBox->setInputMode(engine::EditBoxInputMode::decimal);
    // Flush with the left edge, as the other box is with the right: at a width of 140 their
    // middles are at 70 and 285.
    minCostBox->setPosition(minCostBox->getContentSize().width / 2, kMiddle);
    maxCostBox = makeTextBox(kBoxWidth, "MAX_COST_PLACE_HOLDER", shown(filter.maxCost), kDigits);
    maxCostBox->setInputMode(engine::EditBoxInputMode::numeric);
    maxCostBox->setPosition(kWidth - maxCostBox->getContentSize().width / 2, kMiddle);
    // Edits are reported to the column itself, not to the changed function directly.
    for (EditBox* box : {minCostBox, maxCostBox}) box->setDelegate(this);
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
    // Any other status leaves both boxes off, and read turns that back into AnyWeapon.
    weaponHasSlotBox->setOn(filter.weaponEquip == WeaponEquipStatus::HasSlot);
    weaponEquippedBox->setOn(filter.weaponEquip == WeaponEquipStatus::Equipped);
    // One of them at most
    const auto tapped = [this](CheckBox* box) {
        (box == weaponHasSlotBox ? weaponEquippedBox : weaponHasSlotBox)->setOn(false);
        // Comes last, so that a listener that calls read finds the pair already settled.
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
    // Each box is compared with the opposite status, so AnyLeaderSkill switches both on.
    leaderSkillAvailableBox->setOn(filter.leaderSkill != LeaderSkillStatus::Unavailable);
    leaderSkillUnavailableBox->setOn(filter.leaderSkill != LeaderSkillStatus::Available);
    // One of them at least
    const auto tapped = [this](CheckBox*) {
        // Neither box on would match nothing, so it is widened to both: with only "available" on,
        // tapping it off gives AnyLeaderSkill.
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

// ---- What is chosen ----

void FilterColumn::read(FilterInfo& filter) const {
    // Without a colour panel the filter keeps the colours it came with.
    if (colors.all) colors.read(filter.colors, FilterInfo::kAllColors);
    rarities.read(filter.rarities, FilterInfo::kAllRarities);
    filter.abilities = chosenOf(abilityButtons);
    filter.types = chosenOf(typeButtons);
    filter.tribes = chosenOf(tribeButtons);
    // An unlimited end gets its own constant, so the two boxes have different fallbacks.
    filter.minCost = numberIn(minCostBox, FilterInfo::kNoCost);
    filter.maxCost = numberIn(maxCostBox, FilterInfo::kAnyCost);
    filter.weaponEquip = weaponEquippedBox->isOn()  ? WeaponEquipStatus::Equipped
                         : weaponHasSlotBox->isOn() ? WeaponEquipStatus::HasSlot
                                                    : WeaponEquipStatus::AnyWeapon;
    // The tap handler never leaves both boxes off, so the first one being off is enough to mean
    // Unavailable.
    filter.leaderSkill = !leaderSkillAvailableBox->isOn()    ? LeaderSkillStatus::Unavailable
                         : leaderSkillUnavailableBox->isOn() ? LeaderSkillStatus::AnyLeaderSkill
                                                             : LeaderSkillStatus::Available;
}

// Puts the controls back to a new filter's state but doesn't call changed itself; a caller that
// needs the result has to read it.
void FilterColumn::reset() {
    const FilterInfo fresh;
    if (colors.all) colors.show(fresh.colors, FilterInfo::kAllColors);
    rarities.show(fresh.rarities, FilterInfo::kAllRarities);
    // Pointers, because a list of the maps themselves would copy them.
    for (const Toggles* toggles : {&abilityButtons, &typeButtons, &tribeButtons}) {
        for (const auto& entry : *toggles) entry.second->setOn(false);
    }
    for (EditBox* box : {minCostBox, maxCostBox}) box->setText("");
    // Set directly, not from the fresh filter: both off reads as AnyWeapon, and both leader skill
    // boxes on as AnyLeaderSkill.
    for (CheckBox* box : {weaponHasSlotBox, weaponEquippedBox}) box->setOn(false);
    for (CheckBox* box : {leaderSkillAvailableBox, leaderSkillUnavailableBox}) box->setOn(true);
}
