#include "Classes/View/Unit/Weapon/SelectUnitView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/List/UnitMarks.h"
#include "Classes/View/Unit/Weapon/SelectEquipWeaponView.h"
#include "Classes/View/Unit/Weapon/TutorialUnitEquipWeaponView.h"
#include "Classes/View/Widget/Thumbnail/IndicateStatusSwitcher.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SortByKey.h"

using Quorvane::ISimpleThumbnail;
using SelectUnitView = UnitEquipWeaponView::SelectUnitView;

SelectUnitView* SelectUnitView::create(WeaponEditKeeper* keeper) {
    if (TutorialModel::getRunningFunction() == TutorialModel::Function::EquipAccessor)
        return engine::make<TutorialUnitEquipWeaponView::TutorialSelectUnitView>(keeper);
    return engine::make<SelectUnitView>(keeper);
}

bool SelectUnitView::init(WeaponEditKeeper* given) {
    if (!ViewBase::init()) return false;
    auto* layout =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Unit_Tiling_tab.ccbi");
    if (!layout) return false;
    addChild(layout);
    keeper = given;
    keeper->setDelegate(this);
    keeper->load();
    grid = UnitGrid::create(this, layout, getSettings());
    if (!grid) return false;
    addChild(grid);
    // Weapons are what counts here, whatever the other lists show.
    if (IndicateStatusSwitcher* switcher = grid->getSwitcher()) {
        switcher->setIndicateStatus(ThumbnailViewModel::SubIndicateStatuses::Access);
        switcher->setSwitchCallback([this] { grid->updateContents(); });
        grid->updateContents();
    }
    return true;
}

void SelectUnitView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Unit, "EQUIP_WEAPON_BASE",
         Quorvane::Localized::textOf("UnitEquipWeaponView", "SELECT_CAPTION")}
        .show();
    grid->showButtons();
}

void SelectUnitView::successLoad() {
    if (grid) grid->reload();
}

UnitGrid::Entries SelectUnitView::makeEntries() {
    UnitGrid::Entries entries = UnitGrid::entriesOf(My::folder());
    markThoseInUse(entries);
    for (ISimpleThumbnail* cell : entries) {
        auto* entry = static_cast<ThumbnailViewModel*>(cell);
        if (entry->getUnit()->hasEmptySlot()) continue;
        entry->setEnabled(false);
        entry->getUnit()->hasValidSlot() ? entry->setGrayout(true) : entry->setDeepGray(true);
    }
    return entries;
}

// Then those whose places are all locked, then those who have none.
void SelectUnitView::sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) {
    Screen::sort(shown, order, ascending);
    engine::sortByKey(shown, [](ISimpleThumbnail* cell) {
        const auto* entry = static_cast<ThumbnailViewModel*>(cell);
        return entry->isDeepGray() ? 2 : entry->isGrayout() ? 1 : 0;
    });
}

void SelectUnitView::thumbnailTapped(int, ISimpleThumbnail* thumbnail) {
    auto* entry = dynamic_cast<ThumbnailViewModel*>(thumbnail);
    if (!entry || !entry->isEnabled()) return;
    keeper->setBaseUnit(entry->getUnit());
    DefaultTransition::replaceTo(SelectEquipWeaponView::create(keeper), true, false, false);
}

void SelectUnitView::thumbnailLongTapped(int, ISimpleThumbnail* thumbnail) {
    UnitDetailView* detail = UnitDetailView::create(UnitGrid::unitOf(thumbnail));
    if (detail) detail->setEnhanceEnabled(false);
    DefaultTransition::pushTo(detail, true);
}
