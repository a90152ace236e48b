/*
 * Writes the two values of a unit's thumbnail, picked by the view-model's status and sub-status.
 * resetStatus first shows or hides the ability icons and hides the weapon icon, then fills the
 * first value and the second, as the second may start those icons again. Texts, colours and
 * visibility are set anew, because the same parts of the layout serve one unit after another. The
 * small setters can also be called on their own; they touch only the layout, which has to be
 * there.
 */
#include "Classes/View/Widget/Thumbnail/PotentialIcon.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnailSmall.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"

#include <cmath>

using engine::Color3B;
using engine::Sprite;
using Quorvane::Number;
using Quorvane::StringUtil;
using Status = ThumbnailViewModel::IndicateStatuses;
using SubStatus = ThumbnailViewModel::SubIndicateStatuses;

namespace {

const Color3B kWhite(255, 255, 255), kGreen(0, 255, 0);
const Color3B kHighestLevel(246, 255, 4);
const Color3B kPlus(247, 251, 0), kMuchPlus(255, 150, 34), kMostPlus(255, 40, 2);
// A copy, so kMuchPlus has to be defined above it.
const Color3B kHighest = kMuchPlus;

bool isHighestLevel(UnitModel& unit) {
    return unit.getLevel() >= unit.getLevelMax();
}

// Of the event in which everybody fills one gauge.
long long bonusPointOf(UnitModel& unit) {
    DefragEventModel* event = DefragEventModel::getAvailableDefragEvent();
    // Without an available event the bonus is 0, and 0 is what shows.
    return event ? event->getBonusPoint(&unit) : 0;
}

// As battles count it, in single precision.
long long withBug(long long total, UnitModel& unit) {
    // A bug of 50 gives 150 percent: 1001 becomes 1501.5 and is rounded up to 1502. A float holds
    // every whole number only up to 16777216, so with a larger product the result can differ from
    // one worked out in double.
    const float percent = static_cast<float>(unit.getBug() + 100);
    return static_cast<long long>(std::ceil(static_cast<float>(total) * percent / 100.0f));
}

// A length of 5 stays whole; from 6 on the name is cut with 4, and the ellipsis takes the fifth
// place.
std::string shorten(const std::string& name) {
    return StringUtil::length(name.c_str()) > 5 ? StringUtil::subString(name, 4) + "…" : name;
}

}  // namespace

void Thumbnail::resetStatus() {
    if (!unit()) return;
    if (abilityIconAlwaysVisible)
        showAbilityIcon();
    else
        hideAbilityIcon();
    // Has to come before showSubStatus, which may start the weapon icons; the other way round they
    // would vanish at once.
    hideWeaponIcon();
    showStatus(*unit());
    showSubStatus(*unit());
}

// ---- The first value ----

void Thumbnail::showStatus(UnitModel& shown) {
    auto setColors = [this](const Color3B& color) {
        for (const char* name : {"lab_status", "ico_status"}) layout->GetUIComponent(name)->setColor(color);
    };
    // Inside this function the local setValue and setLevel hide the members of the same names.
    auto setValue = [&](long long value) {
        setStatus(Number::toString(value));
        setColors(kGreen);
    };
    auto setName = [this](const std::string& name) {
        setText(shorten(name));
        layout->setShown("rarity_anchor", false);
    };
    // At the highest level an "m" takes the place of the number, in a colour of its own.
    auto setLevel = [&] {
        const bool isHighest = isHighestLevel(shown);
        setStatus(isHighest ? "m" : Number::toString(shown.getLevel()));
        setStatusIcon("00_common/ico_LV.png");
        setColors(isHighest ? kHighestLevel : kWhite);
    };
    // Everything is blanked first: a status fills only its own parts, and what the last one wrote
    // would stay otherwise. None relies on this alone.
    setStatus("");
    setText("");
    setUnitId("");
    setUnitIdIcon(false);
    setStatusIcon("");
    layout->setText("lab_count", "");
    // setName hides this node, so it has to come back for the other statuses.
    layout->setShown("rarity_anchor", true);
    setColors(kWhite);

    std::string type = shown.getTypeName();
    switch (viewModel->getStatus()) {
        case Status::None:
            return;
        case Status::Level:
            return setLevel();
        case Status::Number:
            setUnitId(Number::format(shown.getId(), "%05d"));
            return setUnitIdIcon(true);
        case Status::Hp:
            return setValue(shown.getHpTotal());
        case Status::Attack:
            return setValue(shown.getAttackTotal());
        case Status::Heal:
            return setValue(shown.getHealTotal());
        case Status::Defense:
            return setValue(shown.getDefenseTotal());
        case Status::Bug:
            return setValue(shown.getBug());
        case Status::Potentials:
            return setValue(PotentialIcon::stepsOf(&shown));
        case Status::DeepLog:
            return setValue(UnitModel::getAvailablePotentialPoint(shown.getBaseUnitId()));
        case Status::Cost:
            return setValue(shown.getCost());
        case Status::Rarity:
            return setValue(shown.getRarity());
        case Status::Type:
            // The common word is cut out before shorten measures the name, so it does not use up
            // the few places.
            return setName(StringUtil::replace(type, "タイプ", ""));
        case Status::Tribe:
            return setName(shown.getTribeName());
        case Status::Count:
            return layout->setText("lab_count", Number::format(shown.getCount(), "x%d"));
        case Status::LevelTraversal:
            setLevel();
            if (shown.isUsedTraversal(-1, -1, -1)) {
                auto* mark = Sprite::create("05_quest/Special/bgi_quest_Traversal_boss_02.png");
                mark->setPosition(Vec2(10, 0));
                addMessage(mark);
            }
            return;
        case Status::DefragBonus:
            return setValue(bonusPointOf(shown));
    }
}

void Thumbnail::setText(const std::string& text) {
    layout->setText("lab_text", text);
}

void Thumbnail::setStatus(const std::string& text) {
    layout->setText("lab_status", text);
}

// An empty name only hides the node; the old picture stays in it until the next file.
void Thumbnail::setStatusIcon(const std::string& file) {
    layout->setShown("ico_status", !file.empty());
    if (!file.empty()) layout->setPicture("ico_status", file);
}

void Thumbnail::setUnitId(const std::string& text) {
    layout->setShown("lab_number", !text.empty());
    if (!text.empty()) layout->setText("lab_number", text);
}

void Thumbnail::setUnitIdIcon(bool on) {
    layout->setShown("ico_number", on);
}

// ---- The second value ----

void Thumbnail::showSubStatus(UnitModel& shown) {
    Node* label = layout->GetUIComponent("lab_Genkai");
    // The label is shared with the plus value, so its colour is set back before isHighest can
    // change it.
    label->setColor(kPlus);
    auto setValue = [&](long long value, bool isHighest = false) {
        if (isHighest) label->setColor(kHighest);
        setSubStatus(Number::toString(value));
    };
    switch (viewModel->getSubStatus()) {
        case SubStatus::None:
            return setSubStatus("");
        // The only listed case that does not return inside the switch: its plus value is set at
        // the end.
        case SubStatus::Limit:
            break;
        case SubStatus::Level:
            return setValue(shown.getLevel(), isHighestLevel(shown));
        case SubStatus::Bug:
            return setValue(shown.getBug(), shown.isBugLimit() || shown.isBugMax());
        case SubStatus::PotentialAbility:
            // The number shows the steps, while the colour depends on the points.
            return setValue(PotentialIcon::stepsOf(&shown),
                            shown.getPotentialPoint() >= shown.getPotentialPointMax());
        case SubStatus::DeepLog:
            return setValue(UnitModel::getAvailablePotentialPoint(shown.getBaseUnitId()));
        case SubStatus::Cost:
            return setValue(shown.getCost());
        case SubStatus::Attack:
            return setValue(shown.getAttackTotal());
        case SubStatus::Heal:
            return setValue(shown.getHealTotal());
        case SubStatus::Defense:
            return setValue(shown.getDefenseTotal());
        case SubStatus::Hp:
            return setValue(shown.getHpTotal());
        case SubStatus::Ability:
            setSubStatus("");
            return showAbilityIcon();
        case SubStatus::Access:
            setSubStatus("");
            return playWeaponIconAnimation();
        case SubStatus::AttackWithBug:
            return setValue(withBug(shown.getAttackTotal(), shown));
        case SubStatus::HealWithBug:
            return setValue(withBug(shown.getHealTotal(), shown));
        case SubStatus::DefenseWithBug:
            return setValue(withBug(shown.getDefenseTotal(), shown));
        case SubStatus::HpWithBug:
            return setValue(withBug(shown.getHpTotal(), shown));
        case SubStatus::DefragBonus:
            return setValue(bonusPointOf(shown));
    }
    setPlus(shown.getPlusCount(), shown.isPlusMax());
}

void Thumbnail::setSubStatus(const std::string& text) {
    layout->setText("lab_Genkai", text);
    // setPlus may have hidden the label for a value of 0.
    layout->setShown("lab_Genkai", true);
}

void Thumbnail::setPlus(int plus, bool isMax) {
    layout->setText("lab_Genkai", Number::format(plus, "+%d"));
    layout->setShown("lab_Genkai", plus > 0);
    // The maximum goes before the amount: 99 gets kPlus and 100 gets kMuchPlus, but with isMax
    // both get kMostPlus. At 0 the text is "+0", yet the label is hidden.
    layout->GetUIComponent("lab_Genkai")->setColor(isMax ? kMostPlus : plus >= 100 ? kMuchPlus : kPlus);
}
