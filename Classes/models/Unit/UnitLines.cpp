// What a unit says. One that wears a skin has the skin's lines only.
#include "Classes/models/Unit/SerifModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using engine::Vector;
using Quorvane::SQLiteManager;

namespace {

// All lines of an owner, or those of one type. Without a translation a line is empty.
Vector<SerifModel*> linesOf(SQLiteManager* db, const std::string& table, const std::string& owner, int id,
                            const std::string& language, const std::string& type) {
    // Names of tables and columns cannot be bound as parameters, so they are joined into the text;
    // they must come from constants in the code, as in the two callers below. The language is
    // tested in the ON clause, because in WHERE it would drop the lines that have no translation.
    // ?3 appears twice but is bound once.
    Vector<SerifModel*> lines;
    for (const auto& row :
         db->getValuesForKeys("SELECT coalesce(b.serif, ''), a.serif_id, a.serif_type FROM " + table +
                                  " a LEFT JOIN " + table +
                                  "_i18n b ON a.serif_id = b.serif_id AND b.language = ?1 "
                                  "WHERE a." +
                                  owner + " = ?2 AND (?3 = '' OR a.serif_type = ?3)",
                              {language, id, type})) {
        auto* line = SerifModel::create();
        // The indexes follow the order of the SELECT.
        line->setSerif(row[0]);
        line->setSerifId(row[1]);
        line->setSerifType(row[2]);
        lines.pushBack(line);
    }
    return lines;
}

}  // namespace

Vector<SerifModel*> UnitModel::getCharacterSerifs(SQLiteManager* db, const std::string& language,
                                                  const std::string& type) {
    const UnitSkinModel* skin = getCurrentSkin();
    // When the skin has no line of the wanted type the list is empty; the unit's own lines do not
    // step in.
    return skin ? getCharacterSerifsBySkin(db, language, type, skin->getSkinId())
                : getCharacterSerifsByNormal(db, language, type);
}

Vector<SerifModel*> UnitModel::getCharacterSerifsByNormal(SQLiteManager* db, const std::string& language,
                                                          const std::string& type) {
    return linesOf(db, "mst.unit_serifs", "character_id", getId(), language, type);
}

Vector<SerifModel*> UnitModel::getCharacterSerifsBySkin(SQLiteManager* db, const std::string& language,
                                                        const std::string& type, int skinId) {
    // The skin's id comes from the caller, so the lines of a skin that the unit does not wear can
    // be read as well.
    return linesOf(db, "mst.unit_skin_serifs", "unit_skin_id", skinId, language, type);
}
