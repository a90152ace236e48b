/*
 * Finds the panel mission that runs now and loads its missions level by level. Both public lookups
 * rest on `categoriesOf`: one passes over boards for which it is empty, the other numbers its
 * result as levels. Nothing is cached, so the levels follow the categories that run at the moment
 * of the call.
 */
#include "Classes/models/Mission/PanelMissionModel.h"

#include "Classes/models/Mission/MissionCategory.h"
#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/SortByKey.h"

using Quorvane::DateTime;
using Quorvane::SQLiteManager;

namespace {

// Those that run now, in the order of their numbers.
engine::Vector<MissionModel::Category*> categoriesOf(int panelMissionId) {
    // Read once, so that all categories are judged by the same moment.
    const auto now = DateTime::now(true);
    engine::Vector<MissionModel::Category*> running;
    for (const auto& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT mission_category_id FROM mst.panel_mission_groups WHERE panel_mission_id = ? "
             "ORDER BY mission_category_id",
             {panelMissionId})) {
        auto* category = MissionModel::Category::createFromId(RowReader(row).number());
        // Both ends belong to the period. A number without a category in the master data is passed
        // over.
        if (category && category->getStart() <= now && now <= category->getEnd()) running.pushBack(category);
    }
    return running;
}

}  // namespace

PanelMissionModel* PanelMissionModel::create() {
    auto* model = new PanelMissionModel;
    model->autorelease();
    return model;
}

PanelMissionModel* PanelMissionModel::getAvailablePanelMission() {
    for (const auto& cells : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT a.panel_mission_id, b.icon_image, coalesce(b.background_image, ''), "
             "coalesce(b.left_character_image, ''), coalesce(b.right_character_image, ''), b.title_image, "
             "a.start_date, a.end_date FROM mst.panel_missions a JOIN mst.panel_missions_i18n b "
             "ON a.panel_mission_id = b.panel_mission_id AND b.language = ?1 "
             "WHERE a.start_date <= ?2 AND a.end_date >= ?2 ORDER BY a.panel_mission_id",
             {Quorvane::Internal::DeviceWrapper::getLanguage(), DateTime::now(true).toString()})) {
        // The reader hands out one cell after another, so the reads below have to keep the order
        // of the SELECT.
        RowReader row(cells);
        const int id = row.number();
        // Tested before a model is made; the search then goes on with the next board.
        if (categoriesOf(id).empty()) continue;
        PanelMissionModel* model = create();
        model->panelMissionId = id;
        model->iconImage = row.text();
        model->backgroundImage = row.text();
        model->leftCharacterImage = row.text();
        model->rightCharacterImage = row.text();
        model->titleImage = row.text();
        model->start = DateTime::fromString(row.text());
        model->end = DateTime::fromString(row.text());
        return model;
    }
    return nullptr;
}

PanelMissionModel::Levels PanelMissionModel::getPanelMissionSortedByLevel() {
    Levels levels;
    int level = 0;
    for (auto* category : categoriesOf(panelMissionId)) {
        auto missions = category->getAllStateMissions();
        engine::sortByKey(missions, [](const MissionModel* mission) { return mission->getPriority(); });
        // Levels count the running categories without gaps: of 4, 7 and 9 with 7 not running, 4 is
        // level 1 and 9 is level 2. A running category without missions still takes a level.
        levels[++level] = std::move(missions);
    }
    return levels;
}
