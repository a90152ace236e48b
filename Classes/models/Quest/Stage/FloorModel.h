#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/Vector.h"

#include <vector>

namespace Quorvane {
class SQLiteManager;
}
class EnemyModel;
class HintModel;
class StageModel;

// A floor of a stage: which enemies can stand on it. Which ones do in a battle, the server says.
class FloorModel : public Quorvane::ModelBase {
public:
    struct EnemyAppearance {
        int characterId, level, speed, fixedCount;
    };
    using Enemies = engine::Vector<EnemyModel*>;

    static FloorModel* create();
    static FloorModel* create(int questId, int stageId, int floorId);  // null when there is none
    static engine::Vector<FloorModel*> getFloors(int questId, int stageId);
    bool load(int questId, int stageId, int floorId);
    bool selectValues(Quorvane::SQLiteManager* db, int questId, int stageId, int floorId);

    StageModel* getStage();
    void setStage(StageModel* model);
    int getAreaId() const { return areaId; }
    void setAreaId(int value) { areaId = value; }
    int getStageId() const { return stageId; }
    void setStageId(int value) { stageId = value; }
    int getFloorIndex() const { return floorIndex; }
    void setFloorIndex(int value) { floorIndex = value; }
    int getSizeMin() const { return sizeMin; }
    void setSizeMin(int value) { sizeMin = value; }
    int getSizeMax() const { return sizeMax; }
    void setSizeMax(int value) { sizeMax = value; }
    const std::vector<EnemyAppearance>& getAppearance() const { return appearance; }
    void setAppearance(const std::vector<EnemyAppearance>& list) { appearance = list; }

    // What a defeat teaches: everybody, or those who have one of these units.
    engine::Vector<HintModel*> getHints();
    engine::Vector<HintModel*> getHints(const std::vector<int>& baseCharacterIds);
    bool selectHints(Quorvane::SQLiteManager* db);

    // ---- A line-up drawn here. Sizes are those of the first forms ----

    Enemies makeEnemyHabitats();  // nobody calls it yet
    Enemies decideEnemyAppearance(FloorModel* floor, const Enemies& candidates);
    // Those with a fixed count, and at most one more.
    Enemies selectBossAtRandom(const Enemies& candidates, int budget);
    // Those with a fixed count, and more until the budget is spent. `used`: what stands there already.
    Enemies selectEnemyAtRandom(const Enemies& candidates, int budget, int used);
    // Before and behind the line in turn, until there are five.
    Enemies locateBossServantInFloor(const Enemies& toPlace, Enemies& line);
    Enemies locateEnemiesInFloor(Enemies& bosses, const Enemies& servants, const Enemies& normals,
                                 int budget);

protected:
    FloorModel();
    ~FloorModel() override;

private:
    engine::RefPtr<StageModel> stage;
    int areaId = 0, stageId = 0, floorIndex = 0, sizeMin = 0, sizeMax = 0;
    std::vector<EnemyAppearance> appearance;
    engine::Vector<HintModel*> hints;
};
