/*
 * Sends the server the weapons a unit shall carry, or the place to open on it, and writes the
 * answer into the local tables. Both edit requests go through sendEdit and end in successEdit or
 * failEdit; they differ only in path, item and the name of the weapon list. The unit and the
 * weapons to equip must be set beforehand, as the request reads them at once. Once new weapons or
 * places are stored, the cached places are cleared and the changed units announced before the
 * delegate hears of it.
 */
#include "Classes/Keeper/Unit/WeaponEditKeeper.h"

#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/Keeper/Battle/StashedBattle.h"
#include "Classes/Keeper/Unit/OwnUnits.h"
#include "Classes/Keeper/Unit/TutorialWeaponEditKeeper.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "platform/engine/base/SortByKey.h"

#include <utility>

namespace {

// At the next question, in each copy of the unit.
void readPlacesAnew(UnitModel* unit) {
    // The unit at hand may be another object than the one in the folder, and each has its own list
    // of places. Both are emptied; a unit that the folder lacks is skipped.
    for (UnitModel* copy : {unit, findInFolder(unit->getSeq())}) {
        if (copy) copy->getWeaponSlots().clear();
    }
}

}  // namespace

WeaponEditKeeper* WeaponEditKeeper::create() {
    if (TutorialModel::getRunningFunction() == TutorialModel::Function::EquipAccessor)
        return TutorialWeaponEditKeeper::create();
    return engine::make<WeaponEditKeeper>();
}

void WeaponEditKeeper::load() {
    reloadFolder();
    reloadMaterialFolder();
    if (delegate) delegate->successLoad();
}

const WeaponEditKeeper::Weapons& WeaponEditKeeper::swapPossession(int one, int other) {
    // With the same place twice, a place outside 0 to 2, or a list that does not hold three
    // weapons, nothing moves and the edit flag stays as it was.
    if (one == other || !checkPossessionIndex(one) || !checkPossessionIndex(other) ||
        baseWeapons.size() != kPlaces)
        return baseWeapons;
    isEdited = true;
    // The index of a weapon must equal its slot here. For one = 0 and other = 2 the first weapon
    // gets slot 2 and the third slot 0; the sort below then puts each at the index of its new
    // slot.
    baseWeapons[static_cast<std::size_t>(one)]->setSlot(other);
    baseWeapons[static_cast<std::size_t>(other)]->setSlot(one);
    engine::sortByKey(baseWeapons, [](const WeaponModel* weapon) { return weapon->getSlot(); });
    return baseWeapons;
}

// ---- Requests ----

void WeaponEditKeeper::edit() {
    sendEdit("accessor/edit", {}, "accessors");
}

void WeaponEditKeeper::editByItem() {
    sendEdit("accessor/use_item", {{"item_id", itemId}}, "accessors_to_leave");
}

void WeaponEditKeeper::sendEdit(const char* path, ValueMap parameters, const char* list) {
    ValueVector ids;
    for (const WeaponModel* weapon : equipWeapons) ids.push_back(weapon->getUnitWeaponId());
    parameters["folder_unit_no"] = baseUnit->getSeq();
    parameters[list] = std::move(ids);
    send(
        path, std::move(parameters), [this](const Fields& answer) { successEdit(answer); },
        [this](int code) { failEdit(code); });
}

void WeaponEditKeeper::failEdit(int code) {
    if (delegate) delegate->failEdit(code);
}

void WeaponEditKeeper::unlock(UnitModel* unit, int slot, ItemModel* item) {
    // The RefPtr keeps the unit alive until the answer comes, even if the caller lets go of it.
    const auto done = [this, unit = RefPtr<UnitModel>(unit)](const Fields& answer) {
        successUnlock(answer, unit);
    };
    const auto failed = [this](int code) {
        if (delegate) delegate->failUnlock(code);
    };
    send("accessor/unlock",
         {{"folder_unit_no", unit->getSeq()}, {"slot_no", slot}, {"item_id", item->getId()}}, done, failed);
}

// ---- Answers ----

// With the weapons an interrupted battle is settled, too.
void WeaponEditKeeper::successEdit(const Fields& answer) {
    StashedBattle::remove();
    Quorvane::Transaction writes;
    parseWeaponList(answer);
    const Fields came = answer.part("units");
    applyExchange(came, answer.part("exchanged_items"), exchange);
    if (came.has("bugmax_units_count")) applyBugmaxCount(came.number("bugmax_units_count"));
    if (answer.isMap("items")) replaceItems(answer.part("items"));
    // The rows must be stored before the places are cleared, since the next question fills them
    // again from what is stored.
    writes.commit();
    readPlacesAnew(baseUnit);
    announceChangedUnits();
    if (delegate) delegate->successEdit();
}

// All that the unit wears, and all that nobody does.
void WeaponEditKeeper::parseWeaponList(const Fields& answer) {
    // Old rows go first, so that a weapon taken off or given up does not linger beside the records
    // of the answer.
    if (baseUnit->getSeq() != 0) WeaponModel::deleteData(baseUnit->getSeq());
    WeaponModel::deleteNotPossessedData();
    for (const Fields& unit : answer.list("list")) saveWorn(unit.list("accessors"));
}

void WeaponEditKeeper::saveWorn(const std::vector<Fields>& records) {
    for (const Fields& record : records) {
        WeaponModel* weapon = WeaponModel::createFromId(record.number("accessor_id"));
        // An accessor_id from which no model can be made is passed over; the other records are
        // still saved.
        if (!weapon) continue;
        weapon->setUnitWeaponId(record.number("unit_accessor_id"));
        weapon->setFolderUnitNo(record.has("folder_unit_no") ? record.number("folder_unit_no") : -1);
        weapon->setSlot(record.number("slot"));
        weapon->setExperience(record.number("experience"));
        weapon->setProbability(record.real("probability_in_percent"));
        weapon->save();
    }
}

void WeaponEditKeeper::successUnlock(const Fields& answer, UnitModel* unit) {
    if (answer.isMap("unit_accessor_unlock")) {
        const Fields opened = answer.part("unit_accessor_unlock");
        UnitModel::saveSlotInfo(opened.number("folder_unit_no"), opened.number("slot"));
        readPlacesAnew(unit);
        announceChangedUnits();
    }
    if (answer.isMap("items")) replaceItems(answer.part("items"));
    if (delegate) delegate->successUnlock();
}
