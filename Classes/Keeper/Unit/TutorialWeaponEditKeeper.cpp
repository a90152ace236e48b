/*
 * Runs the lesson on equipping with a lent unit in the folder and a lent item among the player's
 * items. Both endings send the same request, pass the units of the answer to applyRewards and its
 * accessors to saveWorn. editByItem then also shows the weapon on the base unit. cleanup finds
 * what was lent by its negative numbers.
 */
#include "Classes/Keeper/Unit/TutorialWeaponEditKeeper.h"

#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/Keeper/Unit/OwnUnits.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Unit/WeaponSlot.h"

using Function = TutorialModel::Function;

namespace {

constexpr int kItemStep = 1, kUnitStep = 2;
// By which they are told from the player's own.
constexpr int kLentUnit = -10, kLentItem = -1;

constexpr const char* kPath = "accessor/tutorial_equip_accessor";

// The player's items stay as they are: the lent one is among them.
void keepUnits(const Quorvane::Fields& answer) {
    if (answer.isList("units"))
        applyRewards(Quorvane::Fields(engine::Value(engine::ValueMap{{"units", answer.raw("units")}})));
}

}  // namespace

ItemModel* TutorialWeaponEditKeeper::getWeaponForTutorial() {
    const auto [count, id] = TutorialModel::getMaterial(Function::EquipAccessor, kItemStep);
    ItemModel* item = ItemModel::createFromId(id, false);
    if (item) item->setCount(count);
    return item;
}

UnitModel* TutorialWeaponEditKeeper::getBaseUnitForTutorial() {
    const auto [count, id] = TutorialModel::getMaterial(Function::EquipAccessor, kUnitStep);
    UnitModel* unit = UnitModel::createFromId(id);
    if (unit) unit->setCount(count);
    return unit;
}

void TutorialWeaponEditKeeper::prepare1st() {
    ItemModel* item = getWeaponForTutorial();
    if (!item) return;
    // The priority serves as the mark of the lent item: cleanup keeps items at 0 or above and so
    // drops this one at -1.
    item->setGrantWeaponCategoryPriority(kLentItem);
    My::items().pushBack(item);
}

void TutorialWeaponEditKeeper::load() {
    // The reload comes first because it replaces the list and would drop a unit lent before it.
    // For the same reason a second load does not leave two lent units.
    reloadFolder();
    reloadMaterialFolder();
    if (UnitModel* unit = getBaseUnitForTutorial()) {
        // The number is set here and not in getBaseUnitForTutorial, so a unit taken straight from
        // there does not yet carry the mark that removeLentUnits looks for.
        unit->setSeq(kLentUnit);
        My::folder().pushBack(unit);
    }
    if (delegate) delegate->successLoad();
}

void TutorialWeaponEditKeeper::cleanup() {
    removeLentUnits();
    engine::Vector<ItemModel*> items;
    for (ItemModel* item : My::items()) {
        if (item->getGrantWeaponCategoryPriority() >= 0) items.pushBack(item);
    }
    My::items() = std::move(items);
}

void TutorialWeaponEditKeeper::editByItem() {
    send(
        kPath, {}, [this](const Fields& answer) { successEdit(answer); },
        [this](int code) { failEdit(code); });
}

void TutorialWeaponEditKeeper::skipTutorial() {
    send(
        kPath, {}, [this](const Fields& answer) { successSkipTutorial(answer); },
        [this](int code) {
            if (delegate) delegate->failSkipTutorial(code);
        });
}

void TutorialWeaponEditKeeper::successSkipTutorial(const Fields& answer) {
    keepUnits(answer);
    saveWorn(answer.list("accessors"));
    if (delegate) delegate->successSkipTutorial();
}

void TutorialWeaponEditKeeper::successEdit(const Fields& answer) {
    keepUnits(answer);
    saveWorn(answer.list("accessors"));
    // Reports success to the delegate itself, so it has to come after the gifts are applied.
    fakeEditByItem();
}

// The lent unit wears the lent weapon, as far as one can see.
void TutorialWeaponEditKeeper::fakeEditByItem() {
    // A new item is made just to read which weapon it grants; the one in the player's list is not
    // needed for this.
    ItemModel* item = getWeaponForTutorial();
    WeaponModel* weapon = item ? WeaponModel::createFromId(item->getGrantWeaponId()) : nullptr;
    // If the item, weapon, unit or slot is lacking, only the display is skipped. The delegate
    // still hears of success, as the server has already accepted the end of the lesson.
    if (weapon && getBaseUnit() && !getBaseUnit()->getWeaponSlots().empty())
        getBaseUnit()->getWeaponSlots()[0]->setWeapon(weapon);
    if (delegate) delegate->successEdit();
}
