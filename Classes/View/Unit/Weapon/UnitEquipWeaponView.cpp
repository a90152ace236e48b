/*
 * Lists the player's items that grant a weapon, grouped by kind, and passes the chosen one on to
 * the next screen. Each time the view is entered, the list is built anew from My::items(): first
 * the items, then a heading for each kind, then one sort that puts both in place. The choice is
 * remembered as an item id, not as a pointer, because the entries are replaced with each rebuild.
 * On OK the id and the unit travel in a WeaponEditKeeper, either straight to the weapon selection
 * or by way of the unit selection.
 */
#include "Classes/View/Unit/Weapon/UnitEquipWeaponView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Guide/LessonVisit.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Weapon/SelectEquipWeaponView.h"
#include "Classes/View/Unit/Weapon/SelectUnitView.h"
#include "Classes/View/Unit/Weapon/TutorialUnitEquipWeaponView.h"
#include "Classes/View/Unit/Weapon/WeaponSeparator.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListTips.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/Thumbnail/ItemTableView.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnail.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Unit/List/WeaponThumbnailViewModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SortByKey.h"

#include <map>
#include <tuple>

using Quorvane::ISimpleThumbnail;
using Quorvane::Localized;

namespace {

std::string text(const char* key) {
    return Localized::textOf("UnitEquipWeaponView", key);
}

}  // namespace

UnitEquipWeaponView* UnitEquipWeaponView::create(UnitModel* unit) {
    // While the lesson is due, the unit passed in is dropped, since the lesson's view is made
    // without one.
    if (LessonVisit::isDue(TutorialModel::Function::EquipAccessor))
        return engine::make<TutorialUnitEquipWeaponView>();
    return engine::make<UnitEquipWeaponView>(unit);
}

bool UnitEquipWeaponView::init(UnitModel* unit) {
    if (!ViewBase::init()) return false;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Unit_Tiling_tab_Weapon_Equip.ccbi");
    if (!layout) return false;
    addChild(layout);
    layout->whenTapped("btn_ok", [this] { decide(); });
    keepOffEdges(layout, {"tabAnchor"}, {"SubWindow"});
    baseUnit = unit;

    constexpr float kAbove = 10;
    Node* place = layout->GetUIComponent("TilingStage");
    tableView = ItemTableView::create(weaponItems, fitBetweenMargins(place), kAbove, 0);
    tableView->setDelegate(this);
    placeList(place, tableView);
    return true;
}

UnlockContentsModel::Function UnitEquipWeaponView::getUnlockCriteria() const {
    return UnlockContentsModel::Function::Accessor;
}

// Whoever comes back may have used up an item, and changed the unit.
void UnitEquipWeaponView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Unit, "EQUIP_WEAPON_SELECT", text("CAPTION")}.show();
    // The unit is read again by its seq, as the held object may be out of date. Should this give
    // null, decide() goes to the unit selection, just as if no unit had been passed.
    if (baseUnit) baseUnit = UnitModel::createFromSeq(baseUnit->getSeq());
    updateThumbnails();
    ResponsiveTableViewTransitions::transit(tableView, nullptr);
}

// ---- The list ----

void UnitEquipWeaponView::updateThumbnails() {
    weaponItems.clear();
    addItems();
    showListTips(this, weaponItems.empty() ? Localized::textOf("ItemListView", "MESSAGE_NO_ITEM") : "");
    addSeparators();
    // Must come after addSeparators(): headings are appended at the end, and only the sort moves
    // them above their items.
    sortWeaponItems();
    // Finds the earlier choice among the new entries. If that item is gone, chosen stays null and
    // setSelectItem() clears the remembered id as well.
    ItemThumbnailViewModel* chosen = nullptr;
    for (ISimpleThumbnail* cell : weaponItems) {
        // The cast is unchecked, so whatever goes into weaponItems, headings included, must be an
        // ItemThumbnailViewModel.
        auto* item = static_cast<ItemThumbnailViewModel*>(cell);
        if (item->getId() == selectedItemId) chosen = item;
    }
    setSelectItem(chosen);
    tableView->updateContents();
}

// The newest first, under the heading of their kind.
void UnitEquipWeaponView::sortWeaponItems() {
    engine::sortByKey(weaponItems, [](ISimpleThumbnail* cell) {
        const auto* item = static_cast<ItemThumbnailViewModel*>(cell);
        // Compared from left to right: kind first, then false before true, then the negated id, so
        // that higher ids lead. Within one kind, ids 7 and 12 give -7 and -12, and 12 comes first.
        return std::make_tuple(item->getGrantWeaponCategoryPriority(), item->useDefaultThumbnail(),
                               -item->getId());
    });
}

void UnitEquipWeaponView::addItems() {
    for (ItemModel* item : My::items()) {
        // Leaves out items that are used up and those that grant no weapon, which have a negative
        // id; 0 still counts as an id.
        if (item->getCount() < 1 || item->getGrantWeaponId() < 0) continue;
        WeaponModel* weapon = WeaponModel::createFromId(item->getGrantWeaponId());
        // Keeps entries without a weapon out of the list; setSelectItem() uses getGrantWeapon()
        // without a check.
        if (!weapon) continue;
        auto* entry = ItemThumbnailViewModel::create(item);
        entry->setGrantWeapon(weapon);
        entry->setGrantWeaponCategoryPriority(item->getGrantWeaponCategoryPriority());
        entry->setGrantWeaponCategoryName(item->getGrantWeaponCategoryName());
        weaponItems.pushBack(entry);
    }
}

void UnitEquipWeaponView::addSeparators() {
    struct Kind {
        std::string name;
        int count = 0;
    };
    // The kinds are gathered before anything is appended, because adding headings inside the loop
    // would change the list being walked. Items with priorities 2, 1 and 2 give two headings:
    // priority 1 with a count of 1, and priority 2 with a count of 2.
    std::map<int, Kind> kinds;  // by their place
    for (ISimpleThumbnail* cell : weaponItems) {
        const auto* item = static_cast<ItemThumbnailViewModel*>(cell);
        Kind& kind = kinds[item->getGrantWeaponCategoryPriority()];
        // The first item of a kind gives the heading its name; later ones only raise the count.
        if (kind.count++ == 0) kind.name = item->getGrantWeaponCategoryName();
    }
    const Size size(layout->GetUIComponent("TilingStage")->getContentSize().width, Separator::kHeight);
    for (const auto& [priority, kind] : kinds)
        weaponItems.pushBack(Separator::create(kind.name, priority, kind.count, size));
}

// ---- The choice ----

void UnitEquipWeaponView::thumbnailTapped(int, ISimpleThumbnail* thumbnail) {
    auto* item = dynamic_cast<ItemThumbnailViewModel*>(thumbnail);
    if (!item) return;
    setSelectItem(item);
    tableView->updateAllUsedCells();
}

void UnitEquipWeaponView::setSelectItem(ItemThumbnailViewModel* item) {
    // With -1 for no choice, decide() stops at its check for ids below 1.
    selectedItemId = item ? item->getId() : -1;
    // Compares pointers, so a null item switches the cursor off everywhere.
    for (ISimpleThumbnail* cell : weaponItems)
        static_cast<ItemThumbnailViewModel*>(cell)->setCursorVisible(cell == item);
    UILayer* panel = layout->GetChildLayer("spec");
    panel->setText("non", text("ITEM_NOT_SELECTED"));
    panel->setShown("non", !item);
    for (const char* part : {"name", "detail", "thumb", "select"}) panel->setShown(part, item);
    if (!item) return;
    panel->setText("name", item->getGrantWeapon()->getName());
    panel->setText("detail", item->getGrantWeapon()->getWeaponAbilityDescription());
    panel->GetUIComponent<WeaponThumbnail>("thumb")->set(
        WeaponThumbnailViewModel::create(item->getGrantWeapon()));
}

void UnitEquipWeaponView::decide() {
    if (selectedItemId < 1) return void(DialogLayer::showOKDialog(text("ITEM_NOT_SELECTED"), nullptr));
    const RefPtr<WeaponEditKeeper> keeper = WeaponEditKeeper::create();
    keeper->itemId = selectedItemId;
    keeper->setBaseUnit(baseUnit);
    // The keeper already holds the item; without a unit, the unit selection comes first and gets
    // the same keeper.
    if (baseUnit)
        DefaultTransition::pushTo(SelectEquipWeaponView::create(keeper), true);
    else
        DefaultTransition::pushTo(SelectUnitView::create(keeper), true);
}
