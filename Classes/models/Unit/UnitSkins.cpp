/*
 * Loads the skins of a unit's line on first use and answers which of them are shown, released or
 * worn. The getters go through getSkins, which fills the shared list, and filter what it returns.
 * The worn skin is looked up by the unit's sequence number, matched against the same list and then
 * held on the unit.
 */
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Storage/TableLookup.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using engine::Vector;
using Quorvane::SQLiteManager;

bool UnitModel::selectSkins(SQLiteManager* db) {
    const int line = getBaseUnitId();
    const auto rows = db->getValuesForKeys(
        "SELECT a.unit_skin_id FROM mst.unit_skins a JOIN mst.unit_skin_characters b "
        "ON a.unit_skin_id = b.unit_skin_id WHERE b.base_character_id = ?",
        {line});
    // An empty result leaves the list as it was, so skins given through setSkins survive it.
    if (!rows.empty()) skins.clear();
    for (const auto& row : rows) {
        UnitSkinModel* skin = UnitSkinModel::createFromId(RowReader(row).number(), line);
        if (skin) skins.pushBack(skin);
    }
    skinsLoaded = true;
    return true;
}

bool UnitModel::reloadSkins() {
    return selectSkins(SQLiteManager::getInstance());
}

Vector<UnitSkinModel*>& UnitModel::getSkins() {
    // An empty list that was loaded counts as an answer, so a line without skins isn't queried
    // again here.
    if (!skinsLoaded && skins.empty()) reloadSkins();
    return skins;
}

void UnitModel::setSkins(const Vector<UnitSkinModel*>& list) {
    skins = list;
}

Vector<UnitSkinModel*> UnitModel::getValidSkins() {
    const auto now = Quorvane::DateTime::now(true);
    Vector<UnitSkinModel*> shown;
    for (UnitSkinModel* skin : getSkins()) {
        if (skin->getStart() <= now) shown.pushBack(skin);
    }
    return shown;
}

Vector<UnitSkinModel*> UnitModel::getSkinReleases() {
    Vector<UnitSkinModel*> released;
    for (UnitSkinModel* skin : getSkins()) {
        if (skin->isUnlocked()) released.pushBack(skin);
    }
    return released;
}

UnitSkinModel* UnitModel::getCurrentSkin() {
    if (auto* known = held<UnitSkinModel>("currentSkin")) return known;
    static TableLookup current("usr.unit_current_skins", "folder_unit_no", "unit_skin_id");
    const int id = current.find(getSeq(), -1);
    if (id < 0) return nullptr;
    // An id that matches none of the line's skins gives null and isn't held, so the next call
    // looks again.
    for (UnitSkinModel* skin : getSkins()) {
        if (skin->getSkinId() != id) continue;
        setCurrentSkin(skin);
        return skin;
    }
    return nullptr;
}

void UnitModel::setCurrentSkin(UnitSkinModel* skin) {
    hold("currentSkin", skin);
}

int UnitModel::skinId() {
    UnitSkinModel* skin = getCurrentSkin();
    return skin ? skin->getSkinId() : 0;
}
