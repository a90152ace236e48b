#include "Classes/View/TotalWar/Form/TotalWarFormingColumn.h"

#include "Classes/View/TotalWar/Form/TotalWarCommonCheckBox.h"
#include "Classes/View/TotalWar/Form/TotalWarCommonToggleButton.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"

#include <algorithm>

using engine::Sprite;
using Quorvane::Localized;

namespace {

struct Ability {
    const char *key, *icon;
};
// In the order of the weights.
constexpr Ability kAbilities[] = {{"BUTTON_PROTECT_BREAK", "ico_PanelBreakFreeze.png"},
                                  {"BUTTON_DAMAGE_PANEL_BREAK", "ico_PanelBreakDamage.png"},
                                  {"BUTTON_JAMMER_BREAK", "ico_PanelBreakJammer.png"},
                                  {"BUTTON_POISON_BREAK", "ico_PoisonBreak.png"},
                                  {"BUTTON_WORM_BREAK", "ico_WormBreak.png"},
                                  {"BUTTON_ANTI_HACKING", "ico_HackInvalid.png"},
                                  {"BUTTON_ANTI_VIRUS", "ico_VirusInvalid.png"}};

// The first choice outweighs all that come after it.
int weightOf(int priority) {
    int weight = 1;
    for (int i = priority; i < static_cast<int>(std::size(kAbilities)); ++i) weight *= 10;
    return weight;
}

}  // namespace

bool TotalWarFormingColumn::init(float width, const TotalWarFilterOptions& options, const Changed& function) {
    changed = function;
    return PanelColumn::init(
        width,
        {makeLabel(Localized::textOf("TotalWar", "AUTO_FORM_COLORS")), createColorPanel(options.color),
         makeLabel(text("ABILITIES")), createAbilityPanel(options.abilities), makeLabel(text("TYPES")),
         createNamePanel(typeButtons, UnitModel::getTypeNames(), options.types), makeLabel(text("TRIBES")),
         createNamePanel(tribeButtons, UnitModel::getTribeNames(), options.tribes)});
}

// ---- One colour ----

Node* TotalWarFormingColumn::createColorPanel(UnitColor color) {
    const Size size = TotalWarCommonCheckBox::DefaultSize;
    constexpr float kGap = 5;
    Node* panel = makePanel(4 * size.width + 3 * kGap, size.height * 1.5f);
    float x = size.width / 2;
    int tag = 0;
    for (const char* name : {"red", "green", "blue", "yellow"}) {
        auto* box = TotalWarCommonCheckBox::create(
            Sprite::create(std::string("00_common/ico_quest_round_") + name + ".png"), size);
        if (!box) continue;
        box->setTag(++tag);
        box->setPosition(x, size.height * 0.75f);
        box->setSwallowsTouches(false);
        box->onTap = [this](TotalWarCommonRadioButton* tapped) {
            lightOnly(tapped->isOn() ? tapped->getTag() : 0);
            changed();
        };
        panel->addChild(box);
        colorBoxes.push_back(box);
        x += size.width + kGap;
    }
    lightOnly(static_cast<int>(color));
    return panel;
}

void TotalWarFormingColumn::lightOnly(int color) {
    for (TotalWarCommonCheckBox* box : colorBoxes) box->setOn(box->getTag() == color);
}

// ---- Abilities, by priority ----

TotalWarCommonToggleButton* TotalWarFormingColumn::createToggle(Toggles& toggles, const std::string& text,
                                                                Sprite* icon,
                                                                const std::vector<std::string>& chosen) {
    auto* toggle = Toggle::create(text, icon, Toggle::DefaultSize);
    toggle->setOn(std::find(chosen.begin(), chosen.end(), text) != chosen.end());
    toggles[text] = toggle;
    return toggle;
}

Node* TotalWarFormingColumn::createAbilityPanel(const std::vector<std::string>& chosen) {
    engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile("asset/images/ui/SkillIcon.plist");
    std::vector<Node*> buttons;
    for (const Ability& ability : kAbilities) {
        Toggle* toggle =
            createToggle(abilityButtons, Localized::textOf("RecommendEditDialogLayer", ability.key),
                         Sprite::createWithSpriteFrameName(ability.icon), chosen);
        toggle->setTag(static_cast<int>(buttons.size()));
        toggle->onTap = [this](Toggle* tapped) {
            choose(tapped);
            changed();
        };
        buttons.push_back(toggle);
    }
    return placeInPairs(buttons);
}

void TotalWarFormingColumn::choose(Toggle* ability) {
    if (ability->isOn()) {
        priorityOrder.push_back(ability);
    } else {
        priorityOrder.erase(std::remove(priorityOrder.begin(), priorityOrder.end(), ability),
                            priorityOrder.end());
        ability->clearNumber();
    }
    int number = 0;
    for (Toggle* toggle : priorityOrder) toggle->setNumber(++number);
}

// ---- Types and tribes ----

Node* TotalWarFormingColumn::createNamePanel(Toggles& toggles, const std::vector<std::string>& names,
                                             const std::vector<std::string>& chosen) {
    std::vector<Node*> buttons;
    for (const std::string& name : names) {
        Toggle* toggle = createToggle(toggles, name, nullptr, chosen);
        toggle->onTap = [this](Toggle*) { changed(); };
        buttons.push_back(toggle);
    }
    return placeInPairs(buttons);
}

// ---- What is chosen ----

void TotalWarFormingColumn::read(TotalWarFilterOptions& options) const {
    for (const TotalWarCommonCheckBox* box : colorBoxes) {
        if (box->isOn()) options.color = static_cast<UnitColor>(box->getTag());
    }
    for (const auto& [text, toggle] : abilityButtons) {
        options.abilityWeights[static_cast<std::size_t>(toggle->getTag())] =
            toggle->isOn() ? weightOf(toggle->getNumber()) : 0;
    }
    options.abilities = chosenOf(abilityButtons);
    options.types = chosenOf(typeButtons);
    options.tribes = chosenOf(tribeButtons);
}

void TotalWarFormingColumn::reset() {
    lightOnly(static_cast<int>(UnitColor::Red));
    priorityOrder.clear();
    for (const Toggles* toggles : {&abilityButtons, &typeButtons, &tribeButtons}) {
        for (const auto& [text, toggle] : *toggles) {
            toggle->setOn(false);
            toggle->clearNumber();
        }
    }
}
