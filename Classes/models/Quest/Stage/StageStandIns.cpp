// Stand-in: what stages don't read from the tables yet. Every stage is there and open, with nothing special.
// clang-format off
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/FloorModel.h"
#include "Classes/models/Quest/Stage/HintModel.h"
#include "Classes/models/Quest/Stage/RecommendStageData.h"
#include "Classes/models/Enemy/EnemyModel.h"

using engine::Vector;
using Quorvane::SQLiteManager;

// Gives fixed answers for stages and floors without touching the database: the SQLiteManager
// arguments are ignored, lists come back empty, single objects null and entry checks true.
// Exceptions are the treasure and drop getters, which hand out the stage's own fields, the stage
// held by a floor, and the two plain create methods, which make real objects. The methods don't
// call one another, so changing one answer leaves the others as they are.
StageModel::RecommendStageData* StageModel::getRecommendStageData() { return nullptr; }
Vector<StageModel*> StageModel::getNextStages() { return {}; }
bool StageModel::isFreeUnlockable() const { return false; }
Vector<ItemModel*> StageModel::getUnlockCosts() { return {}; }
// Null stands for no cost, in line with the empty list above, so a caller has to test it before
// use.
ItemModel* StageModel::getPriorUnlockCost() { return nullptr; }
// The unit isn't looked at, so even a null one may enter.
bool StageModel::canEntry(UnitModel*) { return true; }
// Unlike the other select methods here, this one reports success, which agrees with canEntry
// letting everyone in.
bool StageModel::selectStageLimits(SQLiteManager*) { return true; }
std::set<int> StageModel::getRestrictedWeaponCategories() { return {}; }
std::vector<std::string> StageModel::getBonusTexts() { return {}; }
std::vector<std::string> StageModel::getRules() { return {}; }
Vector<GimmickModel*> StageModel::getGimmicks() { return {}; }
std::string StageModel::getBossInformation() { return ""; }
bool StageModel::shouldShowBossInformation() { return false; }
std::set<int> StageModel::getBossIds() { return {}; }
// Neither overload goes through selectHints, so its false result has no effect on them.
Vector<HintModel*> StageModel::getHints() { return {}; }
Vector<HintModel*> StageModel::getHints(const std::vector<int>&) { return {}; }
bool StageModel::selectHints(SQLiteManager*) { return false; }
// This getter and the ones like it return a reference to the field, not a copy: what a caller adds
// stays in the stage, and the reference must not outlive it.
StageModel::Gifts& StageModel::getClearTreasures() { return clearTreasures; }
StageModel::Gifts& StageModel::getNoContinueTreasures() { return noContinueTreasures; }
StageModel::Gifts& StageModel::getmultiTreasures() { return multiTreasures; }
StageModel::Gifts& StageModel::getLimitBonusTreasures() { return limitBonusTreasures; }
StageModel::Gifts& StageModel::getBugTreasures() { return bugTreasures; }
bool StageModel::selectTreasures(SQLiteManager*, const std::string&) { return false; }
bool StageModel::selectLimitBonusTreasures(SQLiteManager*) { return false; }
bool StageModel::selectBugTreasures(SQLiteManager*) { return false; }
// Returned by value, so changes to this list reach no field of the stage.
StageModel::Gifts StageModel::getDropAccessors(SQLiteManager*, int, int) { return {}; }
StageModel::Gifts& StageModel::getDropItems() { return dropItems; }
bool StageModel::selectDropItems(SQLiteManager*) { return false; }
std::vector<StageModel::DropId> StageModel::getDropIds() { return {}; }
std::set<int> StageModel::getBossDropIds() { return {}; }
std::set<int> StageModel::getFormationBonusUnits() { return {}; }
std::set<int> StageModel::getFormationBonusUnits(GiftItemModel*) { return {}; }
bool StageModel::isLimitedBonusEnabled() { return false; }
std::vector<int> StageModel::getLimitedBonusGroupId() { return {}; }


// Decides without asking compareCore or getValue; a change to those two alone would not alter the
// outcome.
bool StageModel::StageLimitComparer::compare(UnitModel*) const { return true; }
bool StageModel::StageLimitComparer::compareCore(const std::string&, const std::string&) const { return true; }
std::string StageModel::StageLimitComparer::getValue(UnitModel*) const { return ""; }

StageModel::RecommendStageData* StageModel::RecommendStageData::create() {
    auto* data = new RecommendStageData;
    // The autorelease pool takes over the reference from new, so a caller that keeps the object
    // must retain it.
    data->autorelease();
    return data;
}

FloorModel::FloorModel() = default;
FloorModel::~FloorModel() = default;
FloorModel* FloorModel::create() {
    auto* model = new FloorModel;
    model->autorelease();
    return model;
}
// Not to be confused with the overload without arguments: this one takes three numbers and always
// returns null.
FloorModel* FloorModel::create(int, int, int) { return nullptr; }
Vector<FloorModel*> FloorModel::getFloors(int, int) { return {}; }
bool FloorModel::load(int, int, int) { return false; }
bool FloorModel::selectValues(SQLiteManager*, int, int, int) { return false; }
StageModel* FloorModel::getStage() { return stage; }
void FloorModel::setStage(StageModel* model) { stage = model; }
Vector<HintModel*> FloorModel::getHints() { return {}; }
Vector<HintModel*> FloorModel::getHints(const std::vector<int>&) { return {}; }
bool FloorModel::selectHints(SQLiteManager*) { return false; }
FloorModel::Enemies FloorModel::makeEnemyHabitats() { return {}; }
FloorModel::Enemies FloorModel::decideEnemyAppearance(FloorModel*, const Enemies&) { return {}; }
FloorModel::Enemies FloorModel::selectBossAtRandom(const Enemies&, int) { return {}; }
FloorModel::Enemies FloorModel::selectEnemyAtRandom(const Enemies&, int, int) { return {}; }
// Hands back the line as it came in and leaves it unchanged.
FloorModel::Enemies FloorModel::locateBossServantInFloor(const Enemies&, Enemies& line) { return line; }
// Only the bosses come back; the other two lists and the number play no part in the result.
FloorModel::Enemies FloorModel::locateEnemiesInFloor(Enemies& bosses, const Enemies&, const Enemies&, int) {
    return bosses;
}
