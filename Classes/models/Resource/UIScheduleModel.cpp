/*
 * Reads the ui_schedules table of the master data and turns its rows into models. Both queries
 * start from one SELECT and pass each row to parse, which relies on its column order.
 * getCurrentInfo also filters by the present time and gives one model or null, while getList gives
 * a model for every row of the scene and category.
 */
#include "Classes/models/Resource/UIScheduleModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Storage/Words.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Make.h"

using engine::Vector;
using Quorvane::DateTime;
using Quorvane::SQLiteManager;

namespace {

// Read in both directions, by toScene and by fromScene. None has no entry because it is what
// toScene falls back to.
constexpr Word<UIScheduleModel::Scene> kScenes[] = {
    {"title", UIScheduleModel::Scene::Title}, {"mypage", UIScheduleModel::Scene::MyPage},
    {"gacha", UIScheduleModel::Scene::Gacha}, {"main", UIScheduleModel::Scene::Main},
    {"quest", UIScheduleModel::Scene::Quest},
};

// parse takes the columns by position, so a change of order here needs the same change there. The
// placeholders are numbered so that a query can append conditions with ?3.
const char* const kSelection =
    "SELECT coalesce(scene, ''), coalesce(category, ''), coalesce(filepath, ''), coalesce(param, ''), "
    "coalesce(start_date, ''), coalesce(end_date, '') FROM mst.ui_schedules "
    "WHERE scene = ?1 AND category = ?2";

}  // namespace

UIScheduleModel* UIScheduleModel::create() {
    return engine::pooled(RefPtr<UIScheduleModel>::adopt(new UIScheduleModel));
}

UIScheduleModel::Scene UIScheduleModel::toScene(const std::string& text) {
    return valueOfWord(kScenes, text, Scene::None);
}

std::string UIScheduleModel::fromScene(Scene scene) {
    return wordOf(kScenes, scene);
}

UIScheduleModel* UIScheduleModel::parse(const std::vector<std::string>& values) {
    RowReader row(values);
    UIScheduleModel* model = create();
    model->scene = toScene(row.text());
    model->category = row.text();
    model->filepath = row.text();
    model->param = row.text();
    model->startDate = DateTime::fromString(row.text());
    model->endDate = DateTime::fromString(row.text());
    return model;
}

UIScheduleModel* UIScheduleModel::getCurrentInfo(Scene scene, const std::string& category) {
    // ?3 stands twice in the text but is bound once. Both ends count as inside the period, and
    // where periods overlap the row with the highest id wins.
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        std::string(kSelection) + " AND start_date <= ?3 AND end_date >= ?3 ORDER BY id DESC LIMIT 1",
        {fromScene(scene), category, DateTime::now(true).toString()});
    return rows.empty() ? nullptr : parse(rows.front());
}

Vector<UIScheduleModel*> UIScheduleModel::getList(Scene scene, const std::string& category) {
    Vector<UIScheduleModel*> list;
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        std::string(kSelection) + " ORDER BY id DESC", {fromScene(scene), category});
    for (const auto& row : rows) list.pushBack(parse(row));
    return list;
}
