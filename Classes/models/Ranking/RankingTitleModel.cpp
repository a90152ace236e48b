#include "Classes/models/Ranking/RankingTitleModel.h"

#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/SettingsStore.h"

#include <cstdlib>

engine::Vector<RankingTitleModel*> RankingTitleModel::titles;

RankingTitleModel* RankingTitleModel::getTitleOf(int titleId) {
    if (titles.empty()) loadTitles();
    for (RankingTitleModel* title : titles) {
        if (title->titleId == titleId) return title;
    }
    return nullptr;
}

void RankingTitleModel::loadTitles() {
    auto rows = Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT a.ranking_title_id, coalesce(b.title, '') AS title, coalesce(b.image_filename, '') AS "
        "image_filename FROM ranking_titles a LEFT OUTER JOIN ranking_titles_i18n b "
        "ON a.ranking_title_id = b.ranking_title_id AND b.language = ? ORDER BY a.ranking_title_id",
        {engine::SettingsStore::getString("CurrentLanguage", "en")});
    if (rows.empty()) return;
    titles.clear();
    for (const auto& row : rows) {
        auto* model = new RankingTitleModel;
        model->titleId = std::atoi(row[0].c_str());
        model->title = row[1];
        model->imageFilename = row[2];
        titles.pushBack(model);
        model->release();
    }
}
