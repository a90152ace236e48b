/*
 * Loads a floor with its size limits and possible enemies from the master data, and looks up its
 * stage and hints on first use. Loading sets the ids that getStage and selectHints search by, so
 * it has to come before them unless the setters have filled the ids in.
 */
#include "Classes/models/Quest/Stage/FloorModel.h"

#include "Classes/models/Enemy/EnemyModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/HintModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using engine::Vector;
using Quorvane::SQLiteManager;

// Defined here, where StageModel and HintModel are complete; the header only declares them, and
// the members that hold them need the full types.
FloorModel::FloorModel() = default;
FloorModel::~FloorModel() = default;

FloorModel* FloorModel::create() {
    auto* model = new FloorModel;
    model->autorelease();
    return model;
}

FloorModel* FloorModel::create(int questId, int stageId, int floorId) {
    FloorModel* floor = create();
    // A floor that can't be loaded is left to the autorelease pool.
    return floor->load(questId, stageId, floorId) ? floor : nullptr;
}

// One query gives the ids, then each floor is loaded with its own. The list runs by ascending
// floor id.
Vector<FloorModel*> FloorModel::getFloors(int questId, int stageId) {
    Vector<FloorModel*> floors;
    for (const auto& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT floor_id FROM mst.floors WHERE quest_id = ? AND stage_id = ? ORDER BY floor_id",
             {questId, stageId})) {
        if (FloorModel* floor = create(questId, stageId, RowReader(row).number())) floors.pushBack(floor);
    }
    return floors;
}

bool FloorModel::load(int questId, int stageId, int floorId) {
    return selectValues(SQLiteManager::getInstance(), questId, stageId, floorId);
}

bool FloorModel::selectValues(SQLiteManager* db, int questId, int ofStage, int floorId) {
    // One row for each enemy, with the floor's sizes repeated in each. The left join keeps a floor
    // that has no enemies from counting as missing.
    const auto rows = db->getValuesForKeys(
        "SELECT a.total_size_min, a.total_size_max, b.character_id, b.level, b.speed, b.fix_count "
        "FROM mst.floors a LEFT JOIN mst.enemy_habitats b "
        "ON a.quest_id = b.quest_id AND a.stage_id = b.stage_id AND a.floor_id = b.floor_id "
        "WHERE a.quest_id = ? AND a.stage_id = ? AND a.floor_id = ? ORDER BY b.character_id, b.level",
        {questId, ofStage, floorId});
    // Nothing has been changed up to here, so a failed load leaves the floor as it was.
    if (rows.empty()) return false;
    areaId = questId;
    stageId = ofStage;
    floorIndex = floorId;
    appearance.clear();
    for (const auto& row : rows) {
        RowReader next(row);
        sizeMin = next.number();
        sizeMax = next.number();
        // Declarators are evaluated from left to right, so the reads follow the columns. As
        // function arguments their order would be open.
        const int characterId = next.number(), level = next.number(), speed = next.number();
        appearance.push_back({characterId, level, speed, next.number()});
    }
    return true;
}

StageModel* FloorModel::getStage() {
    // Kept after the first lookup; a stage given to setStage before that spares the lookup.
    if (!stage) stage = StageModel::create(areaId, stageId, nullptr);
    return stage;
}

void FloorModel::setStage(StageModel* model) {
    stage = model;
}

Vector<HintModel*> FloorModel::getHints() {
    // 0 is the id of hints meant for everybody.
    return getHints({0});
}

// Gives only hints whose id is in the list. Who wants the general ones as well must include 0, as
// in {0, 12}.
Vector<HintModel*> FloorModel::getHints(const std::vector<int>& baseCharacterIds) {
    // Read once and kept; while there are none, each call asks the database again.
    if (hints.empty()) selectHints(SQLiteManager::getInstance());
    return HintModel::hintsFor(baseCharacterIds, hints);
}

bool FloorModel::selectHints(SQLiteManager* db) {
    return HintModel::selectValues(db, "failure", areaId, stageId, floorIndex, hints);
}
