/*
 * Lists the difficulties of a schedule from the master data and loads the areas of each on demand.
 * `getDifficulties` sets the ids of the schedule and the difficulty, which `getAreas` needs for
 * its own search, so a model from `create` alone must get both first.
 */
#include "Classes/models/Traversal/TraversalDifficultyModel.h"

#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

// Defined here, where TraversalAreaModel is complete and the list can release its areas.
TraversalDifficultyModel::TraversalDifficultyModel() = default;
TraversalDifficultyModel::~TraversalDifficultyModel() = default;

TraversalDifficultyModel* TraversalDifficultyModel::create() {
    auto* model = new TraversalDifficultyModel;
    model->autorelease();
    return model;
}

QuestDifficulty TraversalDifficultyModel::toQuestDifficulty(const std::string& text) {
    return StageModel::toQuestDifficulty(text);
}

engine::Vector<TraversalAreaModel*>& TraversalDifficultyModel::getAreas() {
    // Read once and kept; an empty result is read again at the next call.
    if (areas.empty()) areas = TraversalAreaModel::getAreas(scheduleId, traversalDifficultyId);
    return areas;
}

engine::Vector<TraversalDifficultyModel*> TraversalDifficultyModel::getDifficulties(int scheduleId) {
    engine::Vector<TraversalDifficultyModel*> difficulties;
    // Several groups can share a difficulty, hence DISTINCT. The LEFT JOINs keep one that lacks a
    // name or a type, with empty text for either.
    for (const auto& cells : Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT DISTINCT a.traversal_difficulty_id, coalesce(c.name, ''), coalesce(b.type, '') "
             "FROM mst.traversal_groups a "
             "LEFT JOIN mst.traversal_difficulties b ON a.traversal_difficulty_id = "
             "b.traversal_difficulty_id "
             "LEFT JOIN mst.traversal_difficulties_i18n c "
             "ON a.traversal_difficulty_id = c.traversal_difficulty_id AND c.language = ? "
             "WHERE a.traversal_schedule_id = ? ORDER BY b.display_order",
             {Quorvane::Internal::DeviceWrapper::getLanguage(), scheduleId})) {
        RowReader row(cells);
        TraversalDifficultyModel* model = create();
        model->scheduleId = scheduleId;
        // The cells are read in the order of the SELECT's columns.
        model->traversalDifficultyId = row.number();
        model->name = row.text();
        model->questDifficulty = toQuestDifficulty(row.text());
        difficulties.pushBack(model);
    }
    return difficulties;
}
