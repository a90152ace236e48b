/*
 * Fetches the player's whole weapon list and replaces the local weapon table with it, along with
 * the items and the opened places. Everything is written within one transaction, and the delegate
 * hears of it after the commit.
 */
#include "Classes/Keeper/Unit/WeaponListKeeper.h"

#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Storage/Transaction.h"

namespace {

// `isWorn`: the record names who wears it, and where. What the master data lack is left out.
void saveRecord(const Quorvane::Fields& record, bool isWorn) {
    WeaponModel* weapon = WeaponModel::createFromId(record.number("accessor_id"));
    if (!weapon) return;
    weapon->setUnitWeaponId(record.number("unit_accessor_id"));
    weapon->setExperience(record.number("experience"));
    weapon->setProbability(record.real("probability_in_percent"));
    // Unworn records leave unit and slot as createFromId set them.
    if (isWorn) {
        weapon->setFolderUnitNo(record.number("folder_unit_no"));
        weapon->setSlot(record.number("slot"));
    }
    weapon->save();
}

}  // namespace

void WeaponListKeeper::getWeapons() {
    auto done = [this](const Fields& answer) {
        Quorvane::Transaction writes;
        replaceItems(answer.part("items"));
        // The table is emptied before the loops, so weapons that the answer no longer names
        // disappear; emptied later, it would lose the new rows.
        WeaponModel::deleteFromDB();
        // Weapons under action_required are saved without a wearer.
        for (const Fields& record : answer.list("action_required")) saveRecord(record, false);
        for (const Fields& unit : answer.list("list")) {
            for (const Fields& record : unit.list("accessors")) saveRecord(record, true);
        }
        for (const Fields& slot : answer.list("unit_accessor_unlocks"))
            UnitModel::saveSlotInfo(slot.number("folder_unit_no"), slot.number("slot"));
        writes.commit();
        if (delegate) delegate->successWeaponList();
    };
    ask("accessor/list", {}, done, [this](int code) {
        if (delegate) delegate->failWeaponList(code);
    });
}
