/*
 * Reads the lines a character or a skin speaks from the master data, in the player's language.
 * Both public loaders differ only in table and owner column and share `load`, which builds one
 * model for each row.
 */
#include "Classes/models/Unit/SerifModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

SerifModel* SerifModel::create() {
    auto* model = new SerifModel;
    model->autorelease();
    return model;
}

bool SerifModel::loadOfCharacter(int characterId, const std::string& type,
                                 engine::Vector<SerifModel*>& list) {
    return load("mst.unit_serifs", "character_id", characterId, type, list);
}

bool SerifModel::loadOfSkin(int skinId, const std::string& type, engine::Vector<SerifModel*>& list) {
    return load("mst.unit_skin_serifs", "unit_skin_id", skinId, type, list);
}

bool SerifModel::load(const std::string& table, const std::string& owner, int ownerId,
                      const std::string& type, engine::Vector<SerifModel*>& list) {
    // The left join keeps a line that has no translation, with an empty text. Table and column
    // names become part of the statement, so they must be fixed names from this class; the values
    // are bound in the order of the question marks.
    const auto rows = Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT coalesce(b.serif, ''), a.frame_type, a.serif_id FROM " + table + " a LEFT JOIN " + table +
            "_i18n b ON a.serif_id = b.serif_id AND b.language = ? WHERE a." + owner +
            " = ? AND a.serif_type = ?",
        {Quorvane::Internal::DeviceWrapper::getLanguage(), ownerId, type});
    // Without rows the caller's list stays as it was; otherwise the new lines replace it.
    if (rows.empty()) return false;
    list.clear();
    for (const auto& row : rows) {
        RowReader in(row);
        SerifModel* line = create();
        // Each read takes the next column, so these calls must follow the order of the SELECT.
        line->setSerif(in.text());
        line->setFrame(in.text());
        line->setSerifId(in.text());
        list.pushBack(line);
    }
    return true;
}
