/*
 * Reads a unit's skins from the master data and keeps the player's side of them in two tables:
 * which skins are released for a line, and which skin each folder unit wears. A skin model is
 * filled from one joined row, with its unlocked state included. The writing methods change the
 * tables alone, so a model made earlier keeps the state it was read with.
 */
#include "Classes/models/Unit/UnitSkinModel.h"

#include "Classes/models/Storage/ReplaceRows.h"
#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::SQLiteManager;

UnitSkinModel* UnitSkinModel::create() {
    auto* model = new UnitSkinModel;
    // The new object belongs to the autorelease pool, so a caller that wants to keep it must
    // retain it.
    model->autorelease();
    return model;
}

UnitSkinModel* UnitSkinModel::createFromId(int skinId, int baseCharacterId) {
    // The line is compared in the join and not in the WHERE, so a skin that isn't released still
    // gives a row, with 0 as `is_unlocked`. A skin without texts in the device's language gives
    // none, and the result is null.
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT b.unit_name, b.unit_skill_name, b.crash_skill_name, a.item_id, a.count, "
        "a.display_start_date, coalesce(r.unit_skin_id, 0) AS is_unlocked FROM mst.unit_skins a "
        "JOIN mst.unit_skins_i18n b ON a.unit_skin_id = b.unit_skin_id AND b.language = ? "
        "LEFT JOIN usr.unit_skin_releases r ON a.unit_skin_id = r.unit_skin_id AND r.base_character_id = ? "
        "WHERE a.unit_skin_id = ?",
        {Quorvane::Internal::DeviceWrapper::getLanguage(), baseCharacterId, skinId});
    if (rows.empty()) return nullptr;
    RowReader in(rows.front());
    UnitSkinModel* skin = create();
    skin->id = skinId;
    // From here the reads follow the order of the SELECT.
    skin->name = in.text();
    skin->skillName = in.text();
    skin->crashSkillName = in.text();
    skin->itemId = in.number();
    skin->releaseCost = in.number();
    skin->start = Quorvane::DateTime::fromString(in.text());
    skin->unlocked = in.number() > 0;
    return skin;
}

std::vector<std::string> UnitSkinModel::getItems() {
    std::vector<std::string> codes;
    // Several skins may cost the same item; DISTINCT lists its code once.
    for (const auto& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT DISTINCT b.item_code FROM mst.unit_skins a JOIN mst.items b ON a.item_id = b.item_id")) {
        codes.push_back(row[0]);
    }
    return codes;
}

bool UnitSkinModel::saveSkinReleases(int baseCharacterId, int skinId) {
    return replaceRows("usr.unit_skin_releases (base_character_id, unit_skin_id)", 2,
                       {baseCharacterId, skinId});
}

bool UnitSkinModel::deleteSkinReleases() {
    return SQLiteManager::getInstance()->deleteForKey("DELETE FROM usr.unit_skin_releases");
}

bool UnitSkinModel::insertCurrentSkins(const std::map<int, int>& skinsBySeq) {
    engine::ValueVector values;
    // The map has one entry per folder number, so a unit gets a single skin.
    for (const auto& [seq, skin] : skinsBySeq) {
        values.emplace_back(seq);
        values.emplace_back(skin);
    }
    return replaceRows("usr.unit_current_skins (folder_unit_no, unit_skin_id)", 2, values);
}

bool UnitSkinModel::deleteCurrentSkins() {
    return SQLiteManager::getInstance()->deleteForKey("DELETE FROM usr.unit_current_skins");
}

bool UnitSkinModel::deleteCurrentSkins(int seq) {
    // Clears the entry of one folder unit; the overload without a number clears the table.
    return SQLiteManager::getInstance()->deleteForKey(
        "DELETE FROM usr.unit_current_skins WHERE folder_unit_no = ?", {seq});
}
