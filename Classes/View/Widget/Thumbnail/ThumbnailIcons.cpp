/*
 * Runs the small icons that take turns on a unit's thumbnail, one row for what its abilities break
 * or withstand and one for its weapons. A play method sets its index back and starts a next
 * method, which shows one entry, moves the index on and is called again when the animation ends.
 * The ability icons are collected once per start, while the weapon slots are read afresh at each
 * turn. The layout and the weapon slot have to exist before that.
 */
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnailSmall.h"
#include "Classes/models/Unit/List/WeaponThumbnailViewModel.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/SpriteFrameCache.h"

#include <map>

using Quorvane::Localized;

namespace {

// The categories of abilities that have an icon. Both are texts: what the master data call the category, and
// the name of the icon's picture.
struct MarkedCategory {
    const char *section, *key, *iconSection, *iconKey;
};
constexpr MarkedCategory kMarked[] = {
    {"StatusDescription", "PROTECT_BREAK", "UnitTag", "UNIT_TAG_ICO_PANEL_BREAK_FREEZE"},
    {"StatusDescription", "DAMAGE_PANEL_BREAK", "UnitTag", "UNIT_TAG_ICO_PANEL_BREAK_DAMAGE"},
    {"StatusDescription", "JAMMER_BREAK", "UnitTag", "UNIT_TAG_ICO_PANEL_BREAK_JAMMER"},
    {"StatusDescription", "TOLERANCE_VIRUS_PREVENTION", "UnitTag", "UNIT_TAG_ICO_TOLERANCE_VIRUS"},
    {"StatusDescription", "TOLERANCE_HACKING_PREVENTION", "UnitTag", "UNIT_TAG_ICO_TOLERANCE_HACKING"},
    {"StatusDescription", "TOLERANCE_POISON_INVALID", "UnitTag", "UNIT_TAG_ICO_TOLERANCE_POISON"},
    {"UnitTag", "UNIT_TAG_DESCRIPTION_PANEL_BREAK_WORM", "UnitTag", "UNIT_TAG_ICO_PANEL_BREAK_WORM"},
    {"StatusDescription", "TOLERANCE_SKILL_TURN_DELAY", "UnitTagKaigai",
     "UNIT_TAG_ICO_TOLERANCE_SKILL_TURN_DELAY"},
};
constexpr const char* kIconSheet = "asset/images/ui/UnitTags.plist";
constexpr float kPauseSeconds = 0.7f;  // after the last weapon

}  // namespace

// ---- What the unit breaks or withstands ----

Thumbnail::UILayer* Thumbnail::abilityIcon(bool right) const {
    // The icon is the holder's first child. The result is null when the holder is missing or
    // empty, or when that child is no UILayer, so callers check it.
    Node* holder = layout->GetUIComponent(right ? "ability_icon_right_node" : "ability_icon_left_node");
    return holder && !holder->getChildren().empty() ? dynamic_cast<UILayer*>(holder->getChildren().front())
                                                    : nullptr;
}

// Goes through both sides, so a change of position leaves no icon standing on the other one. If
// the unit has no marked ability, playAbilityIconAnimation hides the icon again.
void Thumbnail::showAbilityIcon() {
    const bool isRight = abilityIconPosition == ThumbnailViewModel::AbilityIconPosition::Right;
    for (bool right : {false, true}) {
        if (UILayer* icon = abilityIcon(right)) icon->setVisible(right == isRight);
    }
    playAbilityIconAnimation();
}

void Thumbnail::hideAbilityIcon() {
    for (bool right : {false, true}) {
        UILayer* icon = abilityIcon(right);
        if (!icon) continue;
        icon->setVisible(false);
        icon->stopAllActions();
        // Otherwise the end of a timeline could call nextIcon, which makes the icon visible again.
        icon->setTimelineEndCallback(nullptr);
    }
}

void Thumbnail::playAbilityIconAnimation() {
    abilityIconIndex = 0;
    abilityIcons.clear();
    if (!unit()) return;
    std::map<std::string, std::string> icons;
    for (const MarkedCategory& row : kMarked)
        icons[Localized::textOf(row.section, row.key)] = Localized::textOf(row.iconSection, row.iconKey);
    for (AbilityModel* ability : unit()->getAbilities()) {
        for (const std::string& category : ability->getCategory()) {
            // Each match adds an entry, so two abilities of the same category give the same
            // picture two turns.
            const auto found = icons.find(category);
            if (found != icons.end()) abilityIcons.push_back(found->second);
        }
    }
    if (abilityIcons.empty())
        hideAbilityIcon();
    else
        nextIcon();
}

void Thumbnail::nextIcon() {
    UILayer* icon = abilityIcon(abilityIconPosition == ThumbnailViewModel::AbilityIconPosition::Right);
    if (!icon || abilityIcons.empty()) return;
    engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(kIconSheet);
    // With three icons the index runs 0, 1, 2, and at 3 it starts over at 0.
    if (abilityIconIndex >= abilityIcons.size()) abilityIconIndex = 0;
    icon->setVisible(true);
    icon->setPicture("ability_base", "bgi_Abilityicon_unit_thumbnail.png");
    icon->setPicture("icon", abilityIcons[abilityIconIndex]);
    if (abilityIcons.size() < 2) {
        icon->playTimeline("Skill 02");
    } else {
        // Only several icons need this: the end of the timeline brings the next one.
        icon->setTimelineEndCallback([this](const std::string&) { nextIcon(); });
        icon->playTimeline("Skill Change 02");
    }
    ++abilityIconIndex;
}

// ---- Its weapons ----

void Thumbnail::playWeaponIconAnimation() {
    weaponIconIndex = 0;
    if (unit()) nextWeaponIcon();
}

void Thumbnail::hideWeaponIcon() {
    if (!weaponSlot->isVisible()) return;
    // Also cancels the pause before the next round, which runs as an action on the slot itself.
    weaponSlot->stopAllActions();
    weaponSlot->playDefaultAnimation();
    weaponSlot->setVisible(false);
}

// While one weapon blinks, the index already points at the next. With two slots, the first turn
// shows 0 and leaves 1, the second shows 1 and leaves 2; then comes the pause, and the index wraps
// to 0.
void Thumbnail::nextWeaponIcon() {
    if (!unit() || unit()->getWeaponSlots().empty()) return;
    const Vector<UnitModel::WeaponSlot*> slots = unit()->getWeaponSlots();
    if (weaponIconIndex >= slots.size()) weaponIconIndex = 0;
    UnitModel::WeaponSlot* slot = slots[weaponIconIndex++];
    auto* model = WeaponThumbnailSmallViewModel::createOf(slot);
    model->thumbStyle = 1;
    weaponSlot->set(model);
    weaponSlot->playBlinkAnimation([this] {
        // The view-model may have been dropped during the blink, and the chain ends here then.
        if (!unit()) return;
        if (weaponIconIndex < unit()->getWeaponSlots().size()) return nextWeaponIcon();
        weaponSlot->runAction(
            engine::Sequence::create(engine::DelayTime::create(kPauseSeconds),
                                     engine::CallFunc::create([this] { nextWeaponIcon(); })));
    });
}
