/*
 * Reads the ranking titles in the device's language and keeps the whole list for all threads.
 * getTitles serves the kept list while the language is the same and calls loadTitles otherwise.
 * getTitleOf searches that list, whereas the create that takes an id asks the database itself. The
 * queries run outside the lock, so a slow one does not hold up other readers.
 */
#include "Classes/models/Ranking/RankingTitleModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Make.h"

#include <mutex>

using engine::Vector;
using Quorvane::Internal::DeviceWrapper;

namespace {

std::mutex mutex;  // of the two below; a login asks on a thread of its own
Vector<RankingTitleModel*> titles;
std::string titlesLanguage;

// A negative id asks for all.
Vector<RankingTitleModel*> select(int titleId) {
    Vector<RankingTitleModel*> found;
    // A title without a translation is still found, with empty texts.
    for (const auto& cells : Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT a.ranking_title_id, coalesce(b.title, ''), coalesce(b.image_filename, '') "
             "FROM ranking_titles a LEFT JOIN ranking_titles_i18n b "
             "ON a.ranking_title_id = b.ranking_title_id AND b.language = ?1 "
             "WHERE ?2 < 0 OR a.ranking_title_id = ?2 ORDER BY a.ranking_title_id",
             {DeviceWrapper::getLanguage(), titleId})) {
        RowReader row(cells);
        RankingTitleModel* model = RankingTitleModel::create();
        model->setTitleId(row.number());
        model->setTitle(row.text());
        model->setImageFilename(row.text());
        found.pushBack(model);
    }
    return found;
}

}  // namespace

RankingTitleModel* RankingTitleModel::create() {
    auto* model = new RankingTitleModel;
    model->autorelease();
    return model;
}

RankingTitleModel* RankingTitleModel::create(int titleId) {
    // A negative id must not reach select, which would return all titles, and the first would pass
    // for the one wanted.
    const auto found = titleId < 0 ? Vector<RankingTitleModel*>() : select(titleId);
    // The list dies on return, so the title is handed to the pool to outlive it.
    return found.empty() ? create() : engine::pooled(engine::RefPtr<RankingTitleModel>(found.front()));
}

void RankingTitleModel::loadTitles() {
    auto found = select(-1);
    std::lock_guard guard(mutex);
    // An empty result keeps the old list and its language, so the next question in a new language
    // tries again.
    if (found.empty()) return;
    titles = std::move(found);
    titlesLanguage = DeviceWrapper::getLanguage();
}

Vector<RankingTitleModel*> RankingTitleModel::getTitles() {
    {
        std::lock_guard guard(mutex);
        // Returned as a copy made under the lock, so the caller can walk through it while another
        // thread loads anew.
        if (!titles.empty() && titlesLanguage == DeviceWrapper::getLanguage()) return titles;
    }
    // The lock has to be released by now: loadTitles takes the same mutex, which cannot be locked
    // twice by one thread.
    loadTitles();
    std::lock_guard guard(mutex);
    return titles;
}

RankingTitleModel* RankingTitleModel::getTitleOf(int titleId) {
    for (RankingTitleModel* title : getTitles()) {
        // Pooled because another thread may replace the kept list once this copy is gone.
        if (title->titleId == titleId) return engine::pooled(engine::RefPtr<RankingTitleModel>(title));
    }
    return nullptr;
}
