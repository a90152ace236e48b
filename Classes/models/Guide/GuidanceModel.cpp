/*
 * Loads the help that belongs to a screen from the master data, together with its pages, in the
 * device's language. createFromDisplayPlace first checks that no lesson is in the way and then
 * hands over to createFromDisplayPlaceInTutorial, which runs the query. Each guidance found then
 * fetches its pages with a query of its own, from the shared groups or from the older table of
 * details. Both page queries give their columns in the same order, because Page::read takes them
 * by position. Models are created autoreleased, and the vectors they are put into keep them alive.
 */
#include "Classes/models/Guide/GuidanceModel.h"

#include "Classes/models/Guide/GuidancePageModel.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <cstdlib>
#include <string_view>

using Quorvane::DateTime;
using Quorvane::SQLiteManager;
using Page = GuidanceModel::GuidancePageModel;

namespace {

std::string language() {
    return Quorvane::Internal::DeviceWrapper::getLanguage();
}

}  // namespace

Page* Page::create() {
    auto* page = new Page;
    page->autorelease();
    return page;
}

// Number, place in the order, title and picture
Page* Page::read(const SQLiteManager::Row& cells) {
    // Each call takes the next cell, so these lines must stay in the order of the columns in both
    // SELECTs below.
    RowReader row(cells);
    Page* page = create();
    // Holds guidance_page_id for a page of a group and guidance_detail_id for a page of a single
    // guidance.
    page->guidanceDetailId = row.number();
    page->displayOrder = row.number();
    page->title = row.text();
    page->imageFilename = row.text();
    return page;
}

// The LEFT JOIN keeps a page that has no text in this language, and coalesce turns its missing
// title and picture into empty strings. The id as second sort key gives pages with an equal
// display_order a fixed sequence.
engine::Vector<Page*> Page::createGuidancePagesFromId(int groupId) {
    engine::Vector<Page*> pages;
    for (const auto& cells : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT a.guidance_page_id, a.display_order, coalesce(b.title, ''), "
             "coalesce(b.image_filename, '') FROM mst.guidance_pages a LEFT JOIN mst.guidance_pages_i18n b "
             "ON a.guidance_page_id = b.guidance_page_id AND a.guidance_group_id = b.guidance_group_id "
             "AND b.language = ? WHERE a.guidance_group_id = ? AND a.valid_flg >= 3 AND a.is_deleted <> 1 "
             "ORDER BY a.display_order, a.guidance_page_id",
             {language(), groupId})) {
        pages.pushBack(read(cells));
        // The query doesn't return the owner's id, so it is set here after read; guidanceId stays
        // 0 for these pages.
        pages.back()->guidanceGroupId = groupId;
    }
    return pages;
}

// Unlike the query for groups, this one uses an inner JOIN and also checks the flags of the
// translation, so a page without a valid text in this language is left out instead of coming back
// empty.
engine::Vector<Page*> Page::createGuidancePagesFromIdOld(int guidanceId) {
    engine::Vector<Page*> pages;
    for (const auto& cells : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT a.guidance_detail_id, a.display_order, coalesce(b.title, ''), "
             "coalesce(b.image_filename, '') FROM mst.guidance_details a JOIN mst.guidance_details_i18n b "
             "ON a.guidance_detail_id = b.guidance_detail_id AND a.guidance_id = b.guidance_id "
             "AND b.language = ? WHERE a.guidance_id = ? AND a.valid_flg >= 3 AND a.is_deleted <> 1 "
             "AND b.valid_flg >= 3 AND b.is_deleted <> 1 ORDER BY a.display_order, a.guidance_detail_id",
             {language(), guidanceId})) {
        pages.pushBack(read(cells));
        pages.back()->guidanceId = guidanceId;
    }
    return pages;
}

GuidanceModel::GuidanceModel() = default;
GuidanceModel::~GuidanceModel() = default;

GuidanceModel* GuidanceModel::create() {
    auto* model = new GuidanceModel;
    model->autorelease();
    return model;
}

// Gives an empty list until the newcomer's tutorial is completed, and also while a guided lesson
// runs. Callers that want help during either must call createFromDisplayPlaceInTutorial.
engine::Vector<GuidanceModel*> GuidanceModel::createFromDisplayPlace(const std::string& place, int rank) {
    if (!My::player()->isTutorialCompleted() ||
        TutorialModel::getRunningFunction() != TutorialModel::Function::None)
        return {};
    return createFromDisplayPlaceInTutorial(place, rank);
}

engine::Vector<GuidanceModel*> GuidanceModel::createFromDisplayPlaceInTutorial(const std::string& place,
                                                                               int rank) {
    engine::Vector<GuidanceModel*> guidances;
    // A guidance without a rank is open to everyone: a player of rank 10 gets rows with no rank or
    // with one up to 10, but not 11. Both ends of the period count as inside it. The numbered
    // parameters let the current time be bound once and compared twice. The highest priority comes
    // first, and equal ones follow by id.
    for (const auto& cells : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT a.guidance_id, a.priority, a.start_date, a.end_date, coalesce(b.url, ''), "
             "coalesce(a.rank, 0), a.force_display, coalesce(a.guidance_group_id, 0) FROM mst.guidances a "
             "JOIN mst.guidances_i18n b ON a.guidance_id = b.guidance_id AND b.language = ?1 "
             "WHERE a.display_place = ?2 AND (a.rank IS NULL OR a.rank <= ?3) AND a.start_date <= ?4 "
             "AND a.end_date >= ?4 AND a.valid_flg >= 3 AND a.is_deleted <> 1 AND b.valid_flg >= 3 "
             "AND b.is_deleted <> 1 ORDER BY a.priority DESC, a.guidance_id",
             {language(), place, rank, DateTime::now(true).toString()})) {
        // The cells are read in the order of the SELECT above, so a new column needs its read at
        // the same place.
        RowReader row(cells);
        GuidanceModel* guidance = create();
        guidance->guidanceId = row.number();
        guidance->priority = row.number();
        guidance->displayPlace = place;
        guidance->startDateTime = DateTime::fromString(row.text());
        guidance->endDateTime = DateTime::fromString(row.text());
        guidance->helpUrl = row.text();
        guidance->availableRank = row.number();
        guidance->forceDisplay = row.number() == 1;
        guidance->guidanceGroupId = row.number();
        // A missing group was turned into 0 by coalesce, and 0 leads to the pages that are stored
        // under the guidance's own id.
        guidance->pageModels = guidance->guidanceGroupId > 0
                                   ? Page::createGuidancePagesFromId(guidance->guidanceGroupId)
                                   : Page::createGuidancePagesFromIdOld(guidance->guidanceId);
        guidances.pushBack(guidance);
    }
    return guidances;
}

bool GuidanceModel::isTransitionButtonVisible() const {
    constexpr std::string_view kStageList = "EventStageListView::";  // and the number of the quest
    // The length check keeps the offset below inside the text and ends the search for a place with
    // nothing behind the prefix.
    if (displayPlace.find("EventStageListView") == std::string::npos ||
        displayPlace.size() <= kStageList.size())
        return false;
    // The prefix has 20 characters, so "EventStageListView::123" is read from index 20 and gives
    // 123. Text that isn't a number gives 0, which the next check refuses before any query runs.
    const int questId = std::atoi(displayPlace.c_str() + kStageList.size());
    // Only the existence of a row matters, hence SELECT 1 and LIMIT 1: one formation bonus running
    // now for a stage group of this quest is enough.
    return questId > 0 &&
           !SQLiteManager::getInstance()
                ->getValuesForKeys(
                    "SELECT 1 FROM mst.unit_formation_bonuses a JOIN mst.unit_formation_bonus_stage_groups b "
                    "ON a.unit_formation_bonus_id = b.unit_formation_bonus_id "
                    "WHERE b.quest_id = ?1 AND a.start_date <= ?2 AND a.end_date >= ?2 LIMIT 1",
                    {questId, DateTime::now(true).toString()})
                .empty();
}
