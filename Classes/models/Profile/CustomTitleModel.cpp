/*
 * Reads titles from the master tables in the current language and marks those the player has. The
 * lookups differ only in the condition they hand to select, which builds the query and fills the
 * models. The mark is copied at that time, so models made before player_titles is rewritten or
 * emptied keep their old one.
 */
#include "Classes/models/Profile/CustomTitleModel.h"

#include "Classes/models/Storage/ReplaceRows.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Storage/Words.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SettingsStore.h"

using Quorvane::SQLiteManager;

namespace {

// Used in both directions, by toType for rows read and by fromType for the value bound in a query,
// so the words must match those stored in mst.titles.
constexpr Word<CustomTitleModel::Type> kTypes[] = {
    {"normal", CustomTitleModel::Type::Normal},
    {"limited", CustomTitleModel::Type::Limited},
};

}  // namespace

CustomTitleModel* CustomTitleModel::create() {
    auto* model = new CustomTitleModel;
    model->autorelease();
    return model;
}

CustomTitleModel* CustomTitleModel::create(int id) {
    // Placeholders in a condition start at ?2, since select binds the language to ?1.
    auto found = select("a.title_id = ?2", {id});
    return found.empty() ? nullptr : engine::pooled(RefPtr<CustomTitleModel>(found.front()));
}

engine::Vector<CustomTitleModel*> CustomTitleModel::getFirstTitles(Type type) {
    return select("a.arrangement = '1st' AND a.type = ?2", {fromType(type)});
}

engine::Vector<CustomTitleModel*> CustomTitleModel::getSecondTitles(Type type) {
    return select("a.arrangement = '2nd' AND a.type = ?2", {fromType(type)});
}

engine::Vector<CustomTitleModel*> CustomTitleModel::getAllTitles() {
    return select("1", {});
}

engine::Vector<CustomTitleModel*> CustomTitleModel::select(const std::string& condition,
                                                           const ValueVector& values) {
    ValueVector bound = {engine::SettingsStore::getString("CurrentLanguage", "en")};
    bound.insert(bound.end(), values.begin(), values.end());
    engine::Vector<CustomTitleModel*> titles;
    // The inner join drops a title that has no text in the language, while the left join keeps one
    // the player lacks: its id comes back null, turns into -1 and gives achieved false.
    for (const auto& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT a.title_id, a.type, b.title, b.detail, coalesce(c.title_id, -1) FROM mst.titles a "
             "JOIN mst.titles_i18n b ON a.title_id = b.title_id AND b.language = ?1 "
             "LEFT JOIN usr.player_titles c ON a.title_id = c.title_id WHERE " +
                 condition + " ORDER BY a.title_id",
             bound)) {
        CustomTitleModel* title = create();
        RowReader reader(row);
        // Each read takes the next column, so these lines must keep the order of the SELECT.
        title->id = reader.number();
        title->type = toType(reader.text());
        title->title = reader.text();
        title->detail = reader.text();
        title->achieved = reader.number() != -1;
        titles.pushBack(title);
    }
    return titles;
}

bool CustomTitleModel::insertPlayerTitles(const ValueVector& ids) {
    return replaceRows("usr.player_titles", 1, ids);
}

bool CustomTitleModel::deleteFromDB() {
    return SQLiteManager::getInstance()->deleteForKey("DELETE FROM usr.player_titles");
}

CustomTitleModel::Type CustomTitleModel::toType(const std::string& text) {
    return valueOfWord(kTypes, text, Type::Normal);
}

std::string CustomTitleModel::fromType(Type type) {
    return wordOf(kTypes, type);
}
