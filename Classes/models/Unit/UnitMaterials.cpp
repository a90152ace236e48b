// Units that only serve others: what for, and where they drop.
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::SQLiteManager;

namespace {

bool isOneOf(const std::string& type, std::initializer_list<const char*> types) {
    for (const char* one : types) {
        if (type == one) return true;
    }
    return false;
}

}  // namespace

UnitModel* UnitModel::createMaterial(int unitId) {
    if (unitId < 0) return nullptr;
    UnitModel* unit = create();
    return unit->selectMaterials(SQLiteManager::getInstance(), unitId) ? unit : nullptr;
}

bool UnitModel::isMaterial() const {
    // Either is enough, the drop label or one of the types.
    return getDropLabel() == "Material" ||
           isOneOf(getType(), {"exp", "evolution", "coin", "limitbreak", "skilllevel"});
}

// Materials that are counted have no number in the folder.
bool UnitModel::isStackOf(const char* category) const {
    // A unit of the same category that has a folder number, 0 included, is therefore no stack.
    return getSeq() < 0 && getValue<std::string>("category") == category;
}

bool UnitModel::isEnhanceMaterialForStore() const {
    // Of the types in isMaterial(), "evolution" belongs to the awakening materials below, and
    // "coin" is in neither group by its type.
    return isEnhanceMaterial() || isOneOf(getType(), {"exp", "limitbreak", "skilllevel"});
}

bool UnitModel::isAwakeMaterialForStore() const {
    return isAwakeMaterial() || getType() == "evolution";
}

bool UnitModel::selectHabitats(SQLiteManager* db) {
    const auto rows = db->getValuesForKeys(
        "SELECT quest_id, stage_id FROM mst.awake_material_habitats WHERE character_id = ? "
        "ORDER BY quest_id, stage_id",
        {getId()});
    // Without rows the former list stays.
    if (rows.empty()) return false;
    habitats.clear();
    for (const Row& cells : rows) {
        RowReader row(cells);
        // Read in a statement of its own: C++ does not fix the order in which arguments are
        // evaluated, so two reads within the call could swap quest and stage.
        const int questId = row.number();
        // A stage that cannot be made is left out, and the result is still true.
        if (StageModel* stage = StageModel::create(questId, row.number(), nullptr)) habitats.pushBack(stage);
    }
    return true;
}

engine::Vector<StageModel*>& UnitModel::getHabitats() {
    // An empty list is not remembered as an answer, so a unit without habitats asks the database
    // each time.
    if (habitats.empty()) selectHabitats(SQLiteManager::getInstance());
    return habitats;
}
