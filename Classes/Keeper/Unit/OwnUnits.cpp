/*
 * Keeps the player's folder and material folder in step with the local database for the
 * controllers that spend units. Reloading swaps in a fresh list, while removing a unit or taking
 * from a stack changes both list and storage. endExchange closes an exchange: it applies the rest
 * of the answer, commits the transaction, then has teams and screens refresh. A negative seq marks
 * a unit of which nothing is stored.
 */
#include "Classes/Keeper/Unit/OwnUnits.h"

#include "Classes/Keeper/Answer/Exchange.h"
#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "libs/Quorvane/Network/Fields.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Storage/Transaction.h"

namespace {

void keepFrom(engine::Vector<UnitModel*>& list, int lowestSeq) {
    engine::Vector<UnitModel*> kept;
    for (UnitModel* unit : list) {
        if (unit->getSeq() >= lowestSeq) kept.pushBack(unit);
    }
    list = std::move(kept);
}

// Who asks for it may still have one of the old ones in hand.
void replace(engine::Vector<UnitModel*>& list, engine::Vector<UnitModel*> units) {
    for (UnitModel* old : list) {
        // retain with autorelease puts off the release until the pool is next drained, so a raw
        // pointer from the old list stays valid for now. It has to come before the move, which
        // drops the list's own references.
        old->retain();
        old->autorelease();
    }
    list = std::move(units);
}

}  // namespace

void reloadFolder() {
    replace(My::folder(), UnitModel::getUnitsInFolder());
}

void reloadMaterialFolder() {
    replace(My::materialFolder(), UnitModel::getUnitsInMaterialFolder());
}

UnitModel* findInFolder(int seq) {
    for (UnitModel* unit : My::folder()) {
        if (unit->getSeq() == seq) return unit;
    }
    return nullptr;
}

bool removeUnit(int seq, Exchange& exchange) {
    if (UnitModel* unit = findInFolder(seq)) {
        // Read before the erase, since the list may hold the last reference to the unit.
        if (unit->isAutoEnhanceEnabled()) exchange.endedAutoEnhance = true;
        My::folder().eraseObject(unit);
    }
    if (seq < 0) return true;  // lent: nothing is stored of it
    const bool isWithoutWeapons =
        WeaponModel::deleteData(seq) && UnitModel::deleteWeaponSlotValuesFromDB(seq, -1);
    const bool isWithoutSkin = UnitSkinModel::deleteCurrentSkins(seq);
    const bool isGone = UnitModel::deleteValuesInFolder(Quorvane::SQLiteManager::getInstance(), seq);
    return isWithoutWeapons && isWithoutSkin && isGone;
}

bool takeMaterials(int unitId, int count) {
    // The RefPtr keeps the stack alive for save() after eraseObject has dropped the list's
    // reference. Taking 3 from a stack of 3 leaves 0: it goes from the list and is saved with that
    // count.
    const engine::RefPtr<UnitModel> stack = My::materialFolderOf(unitId);
    if (!stack) return true;
    stack->setCount(stack->getCount() - count);
    if (stack->getCount() < 1) My::materialFolder().eraseObject(stack);
    return stack->save();
}

void removeLentUnits() {
    keepFrom(My::folder(), 0);
    keepFrom(My::materialFolder(), -9);
}

bool endExchange(const Quorvane::Fields& answer, Exchange& exchange, Quorvane::Transaction& writes) {
    if (answer.isList("unit_potentials")) applyPotentials(answer.list("unit_potentials"));
    if (answer.isMap("items")) replaceItems(answer.part("items"));
    applyExchange(answer.part("accessor_exchanged"), answer.part("accessor_exchanged_items"), exchange);
    // The commit follows the steps above so that their writes are part of it. The announcement
    // goes out even when it fails, because the lists in memory have changed by then.
    const bool isStored = writes.commit();
    announceChangedUnits();
    return isStored;
}

void announceChangedUnits() {
    for (TeamModel* team : My::teams()) team->clearCache();
    Quorvane::KeeperBase::dispatchCustomEvent("UNIT_STATUS_CHANGED_EVENT");
}
