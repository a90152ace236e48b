/*
 * Builds a unit's weapon slots and answers questions about them. getWeaponSlots joins the slots of
 * the unit's line with the weapons it wears and the unlocks the player made, and keeps the result
 * for the other queries. A slot loads its weapon only when asked for it. Unlocks are written to
 * and deleted from the table directly, without touching a list that is already built.
 */
#include "Classes/models/Storage/ReplaceRows.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Storage/TableLookup.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <algorithm>

using engine::Vector;
using Quorvane::SQLiteManager;
using Slot = UnitModel::WeaponSlot;
using SlotType = UnitModel::WeaponSlotType;

namespace {

constexpr std::size_t kLeastSlots = 3;

// Of each slot of a line: its number and type; the unit's weapon there, whether it has one, and whether the
// player unlocked it, each -1 for none. Filters ask every unit: most lines have no slots, and most units
// nothing of their own in them.
UnitModel::Rows slotRows(int line, int seq) {
    static TableLookup lines("(SELECT DISTINCT base_character_id FROM mst.unit_accessor_slots)",
                             "base_character_id", "1");
    static TableLookup owners(
        "(SELECT folder_unit_no FROM usr.unit_accessors UNION "
        "SELECT folder_unit_no FROM usr.unit_accessor_unlocks)",
        "folder_unit_no", "1");
    if (!lines.find(line, 0)) return {};
    SQLiteManager* db = SQLiteManager::getInstance();
    // Both queries must give the same five columns in the same order, because getWeaponSlots reads
    // them by position.
    if (seq < 0 || !owners.find(seq, 0))  // weapons that nobody wears have a negative number, too
        return db->getValuesForKeys(
            "SELECT slot, slot_type, -1, -1, -1 FROM mst.unit_accessor_slots "
            "WHERE base_character_id = ? ORDER BY slot",
            {line});
    // The unit's number stands in the join conditions and not in WHERE, which keeps the slots
    // where the unit has no weapon or no unlock.
    return db->getValuesForKeys(
        "SELECT a.slot, a.slot_type, coalesce(b.unit_accessor_id, -1), coalesce(b.slot, -1), "
        "coalesce(c.slot, -1) "
        "FROM mst.unit_accessor_slots a "
        "LEFT JOIN usr.unit_accessors b ON b.folder_unit_no = ? AND b.slot = a.slot "
        "LEFT JOIN usr.unit_accessor_unlocks c ON c.folder_unit_no = ? AND c.slot = a.slot "
        "WHERE a.base_character_id = ? ORDER BY a.slot",
        {seq, seq, line});
}

}  // namespace

// ---- A slot ----

Slot* Slot::create(int slot, WeaponSlotType type, int unitWeaponId, bool unlocked) {
    auto* model = new WeaponSlot;
    model->slot = slot;
    model->type = type;
    model->unitWeaponId = unitWeaponId;
    model->unlocked = unlocked;
    model->autorelease();
    return model;
}

Slot::~WeaponSlot() = default;

// Loads the weapon on the first call and keeps it. If loading gives null, the next call tries
// again.
WeaponModel* Slot::getWeapon() {
    if (!weapon && unitWeaponId >= 0) weapon = WeaponModel::createFromUnitWeaponId(unitWeaponId);
    return weapon;
}

void Slot::setWeapon(WeaponModel* model) {
    weapon = model;
    // Without this, getWeapon would load the removed weapon again by its id.
    if (!model) unitWeaponId = -1;
}

SlotType UnitModel::toWeaponSlotType(const std::string& text) {
    if (text == "free") return SlotType::Free;
    return text == "lock" ? SlotType::Lock : SlotType::Invalid;
}

// ---- A unit's ----

Vector<Slot*>& UnitModel::getWeaponSlots() {
    // Once built, the list is kept. Passing an empty list to setWeaponSlots makes the next call
    // read the tables again.
    if (!weaponSlots.empty()) return weaponSlots;
    for (const Row& row : slotRows(getBaseUnitId(), getSeq())) {
        RowReader in(row);
        const int slot = in.number();
        const SlotType type = toWeaponSlotType(in.text());
        const int weapon = in.number();
        // The two reads run from left to right, as the columns need: first the slot of the weapon,
        // then that of the unlock.
        const bool equipped = in.number() >= 0, unlocked = in.number() >= 0;
        // A weapon or an unlock opens the slot whatever the master data says: type "lock" with -1
        // for the weapon and 2 for the unlock becomes Free and unlocked.
        weaponSlots.pushBack(
            WeaponSlot::create(slot, equipped || unlocked ? SlotType::Free : type, weapon, unlocked));
    }
    while (weaponSlots.size() < kLeastSlots) weaponSlots.pushBack(WeaponSlot::create());
    return weaponSlots;
}

void UnitModel::setWeaponSlots(const Vector<WeaponSlot*>& list) {
    weaponSlots = list;
}

// Slots without a weapon are left out, so a position in this list isn't a slot's position.
Vector<WeaponModel*> UnitModel::getWeapons() {
    Vector<WeaponModel*> weapons;
    for (WeaponSlot* slot : getWeaponSlots()) {
        if (WeaponModel* weapon = slot->getWeapon()) weapons.pushBack(weapon);
    }
    return weapons;
}

bool UnitModel::hasEmptySlot() {
    const auto& slots = getWeaponSlots();
    return std::any_of(slots.begin(), slots.end(),
                       [](Slot* slot) { return slot->getType() == SlotType::Free; });
}

bool UnitModel::hasValidSlot() {
    const auto& slots = getWeaponSlots();
    return std::any_of(slots.begin(), slots.end(),
                       [](Slot* slot) { return slot->getType() != SlotType::Invalid; });
}

// Counts the player's unlocks only; a slot that is Free by its master data doesn't count for that
// alone.
int UnitModel::getUnlockedSlotCount() {
    const auto& slots = getWeaponSlots();
    return static_cast<int>(
        std::count_if(slots.begin(), slots.end(), [](Slot* slot) { return slot->isUnlocked(); }));
}

Slot* UnitModel::getAnotherLockWeaponSlot(int index) {
    const auto& slots = getWeaponSlots();
    // Walks back from the slot before index: 2 looks at 1, then at 0. An index past the end starts
    // at the last slot, and 0 or less finds nothing.
    for (int i = std::min(index, static_cast<int>(slots.size())) - 1; i >= 0; --i) {
        Slot* slot = slots[static_cast<std::size_t>(i)];
        if (slot->getType() == SlotType::Lock) return slot;
    }
    return nullptr;
}

// Stops at a weapon without an ability.
bool UnitModel::selectWeaponAbilities() {
    for (WeaponModel* weapon : getWeapons()) {
        AbilityModel* ability = weapon->getWeaponAbility();
        if (!ability) return false;
        // Appended to the abilities already there, so a second run adds them again, and those
        // added before a stop stay.
        abilities.pushBack(ability);
    }
    return true;
}

bool UnitModel::saveSlotInfo(int folderUnitNo, int slot) {
    return replaceRows("usr.unit_accessor_unlocks (folder_unit_no, slot)", 2, {folderUnitNo, slot});
}

bool UnitModel::deleteWeaponSlotValuesFromDB(int folderUnitNo, int slot) {
    std::string sql = "DELETE FROM usr.unit_accessor_unlocks";
    engine::ValueVector values;
    // A negative unit number deletes the unlocks of all units, and the slot is then ignored. (7,
    // -1) deletes all unlocks of unit 7, (7, 2) only that of its slot 2.
    if (folderUnitNo >= 0) {
        sql += " WHERE folder_unit_no = ?";
        values.emplace_back(folderUnitNo);
        if (slot >= 0) {
            sql += " AND slot = ?";
            values.emplace_back(slot);
        }
    }
    return SQLiteManager::getInstance()->deleteForKey(sql, values);
}
