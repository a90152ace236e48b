/*
 * Builds a menu of the screens where a unit can be developed and opens it as a dialog over the
 * unit's detail. The static show makes the dialog, whose init opens the layout and has addItems
 * fill the list of entries before the scrolling menu is made from it. Each entry carries a
 * function that creates its screen; a tap runs it, replaces the current screen with the result and
 * closes the dialog.
 */
#include "Classes/View/Unit/Detail/EnhanceDialogLayer.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Awakening/UnitAwakeningView.h"
#include "Classes/View/Unit/Awakening/UnitExAwakeningView.h"
#include "Classes/View/Unit/Enhance/LimitbreakEnhanceView.h"
#include "Classes/View/Unit/Enhance/ReduceLimitbreaksView.h"
#include "Classes/View/Unit/Enhance/SkillEnhanceView.h"
#include "Classes/View/Unit/Enhance/UnitEnhanceView.h"
#include "Classes/View/Unit/Weapon/UnitEquipWeaponView.h"
#include "Classes/models/Player/ConfigModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Unit/UnitAwakeness.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/UI/UILayer.h"

using Dialog = UnitDetailView::EnhanceDialogLayer;

Dialog* Dialog::show(UnitDetailView* view, UnitModel* unit) {
    auto* dialog = engine::make<EnhanceDialogLayer>(unit);
    // The base has to be named, because the static show of this class hides the inherited one.
    if (dialog) dialog->DialogLayerBase::show(nullptr, view);
    return dialog;
}

bool Dialog::init(UnitModel* unit) {
    constexpr float kTopMargin = 20;
    if (!open("View/Unit_Detail_Enhance_Dialog.ccbi")) return false;
    layout->whenTapped("dialogClose", [this] { leave(); });
    // Must come before the list is created below, since that is built from items. The unit must
    // not be null: its awakenings are read without a check.
    addItems(unit);
    Node* place = layout->GetUIComponent("scrollAnchor");
    auto* bar =
        Quorvane::ScrollBar::create(BasicMenuList::create(items, place->getContentSize(), kTopMargin, 0));
    bar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    bar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    bar->setMargin(Vec2(-15, 0));
    place->addChild(bar);
    return true;
}

void Dialog::addItems(UnitModel* unit) {
    bool canAwake = false, canExAwake = false;
    // Sorts the awakenings into two flags. A unit whose only way is ExAwake gets the EX_AWAKENING
    // entry but no AWAKENING entry; a unit with none gets neither.
    for (const UnitModel::Awakeness* way : unit->getAwakes())
        (way->type == AwakeType::ExAwake ? canExAwake : canAwake) = true;
    const ConfigModel* bonus = My::configOf(ConfigType::EnhanceSuperSuccessBonus);
    // Without a configured bonus the rate is 0.
    const float rate = bonus ? bonus->getValue() : 0;
    // The entries' functions run long after this method has returned, so each keeps its own
    // counted reference to the unit.
    const RefPtr<UnitModel> held = unit;

    add("ENHANCE", "ico_UnitPowerup", Function::UnitEnhance, [held] {
        return UnitEnhanceView::createFor(held);
    })->bonusRate = rate;
    if (canAwake)
        add("AWAKENING", "ico_UnitArousal", Function::UnitAwake,
            [held] { return UnitAwakeningView::createFor(held); });
    add("SKILL_ENHANCE", "ico_SkllUp", Function::UnitEnhanceSkill, [held] {
        return SkillEnhanceView::createFor(held);
    })->bonusRate = rate;
    add("LIMITBREAK_ENHANCE", "ico_BreakLimit", Function::UnitEnhanceLimitbreak, [held] {
        return LimitbreakEnhanceView::createFor(held);
    })->bonusRate = rate;
    add("REDUCE_LIMITBREAKS", "ico_AppleExchange", Function::UnitEnhanceLimitbreak,
        [held] { return ReduceLimitbreaksView::createFor(held); });
    add("EQUIP_WEAPON", "ico_Accessor", Function::Accessor,
        [held] { return UnitEquipWeaponView::create(held); });
    if (canExAwake)
        add("EX_AWAKENING", "ico_UnitEX", Function::UnitExAwake,
            [held] { return UnitExAwakeningView::createFor(held); });
}

BasicMenuList::BasicMenuListItem* Dialog::add(const std::string& prefix, const char* icon, Function function,
                                              std::function<Node*()> createScreen) {
    auto text = [&prefix](const char* kind) {
        return Quorvane::Localized::textOf("EnhanceMenuView", prefix + kind);
    };
    auto* item = BasicMenuList::BasicMenuListItem::create();
    item->title = text("_TITLE");
    // For the prefix "AWAKENING" the two keys are AWAKENING_TITLE and AWAKENING_DESCRIPTION.
    item->description = text("_DESCRIPTION");
    item->iconFile = std::string("06_Unit/") + icon + ".png";
    item->unlockFunction = function;
    // The screen is created at the tap, not while the menu is filled, so entries that nobody taps
    // cost no screen.
    item->onTap = [this, createScreen = std::move(createScreen)] {
        DefaultTransition::replaceTo(createScreen(), true, false, false);
        leave();
    };
    item->onLockedTap = [this] { leave(); };
    items.pushBack(item);
    return item;
}
