/*
 * Reads from the master data which units to introduce in the current language, and pairs each with
 * a picture held in memory. Building the list drops the held pictures and loads those of the
 * listed units; a unit whose picture can't be loaded is left out. The pictures can also be asked
 * for one by one, and are then loaded on demand into the same map.
 */
#include "Classes/models/Resource/LoadPageModel.h"

#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/TextRules.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/drawing/TextureCache.h"

using Quorvane::Localized;
using Quorvane::SQLiteManager;

LoadPageModel::LoadPageModel() = default;
LoadPageModel::~LoadPageModel() = default;

LoadPageModel* LoadPageModel::getInstance() {
    // Made on the first call and never deleted, so the pointer stays good until the program ends.
    static auto* only = new LoadPageModel;
    return only;
}

bool LoadPageModel::existsRecordData() const {
    return !SQLiteManager::getInstance()
                ->getValuesForKeys("SELECT 1 FROM mst.loadpage_characters_i18n WHERE language = ? LIMIT 1",
                                   {Localized::currentLanguage()})
                .empty();
}

std::vector<engine::ValueMap> LoadPageModel::getDisplayUnitList() {
    // Both language conditions stand in the WHERE, so a unit without a name row in this language
    // drops out despite the LEFT JOIN. The column order is what setDisplayUnitData relies on.
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT lci.character_id, coalesce(ci.name, ''), CASE c.color WHEN 'red' THEN 'Fire' "
        "WHEN 'green' THEN 'Wood' WHEN 'blue' THEN 'Aqua' WHEN 'yellow' THEN 'Elec' END, "
        "coalesce(lci.introduction, ''), u.rare FROM mst.loadpage_characters_i18n lci "
        "LEFT JOIN mst.units u ON lci.character_id = u.character_id "
        "LEFT JOIN mst.characters c ON lci.character_id = c.character_id "
        "LEFT JOIN mst.characters_i18n ci ON lci.character_id = ci.character_id "
        "WHERE lci.language = ?1 AND ci.language = ?1 ORDER BY lci.priority",
        {Localized::currentLanguage()});
    std::vector<engine::ValueMap> units;
    if (rows.empty()) return units;
    // Must come before the loop, which fills the same map; later it would drop the new pictures.
    removeUnitTexture();
    for (const auto& row : rows) {
        engine::ValueMap unit;
        setDisplayUnitData(unit, row);
        if (createUnitTexture(unit["character_id"].asInt())) units.push_back(unit);
    }
    return units;
}

void LoadPageModel::setDisplayUnitData(engine::ValueMap& map, const std::vector<std::string>& row) {
    std::size_t column = 0;
    // The row needs at least these five columns, in this order.
    for (const char* name : {"character_id", "name", "attribute", "introduction", "rarity"}) {
        map[name] = row[column++];
    }
}

bool LoadPageModel::createUnitTexture(int id) {
    // A held picture is kept even if a newer file has been downloaded since.
    if (exsitUnitTexture(id)) return true;
    std::string path = Quorvane::DownloadedFiles::pathOf(Quorvane::text::fill("Units/Unit%04d.png", {id}));
    if (!Quorvane::File::isExist(path)) {
        path = Quorvane::text::fill("InitialDownloadUnit/Unit%04d.png", {id});
    }
    engine::Texture* texture = engine::TextureCache::getInstance()->addImage(path);
    // Null is not stored, so a failed unit is tried again and an entry means a loaded picture.
    if (texture) textures[id] = texture;
    return texture;
}

engine::Texture* LoadPageModel::getUnitTexture(int id) {
    return createUnitTexture(id) ? textures[id].get() : nullptr;
}
