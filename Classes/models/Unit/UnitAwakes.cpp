// Into what a unit can be awakened, and from what.
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/UnitAwakeness.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Make.h"

#include <set>

using engine::Vector;
using Quorvane::SQLiteManager;
using Awakeness = UnitModel::Awakeness;
using Material = UnitModel::Material;

namespace {

// Ranks the types by hand, since as text 'ex_awake' would sort before 'normal'. A type not named
// here, or a null one, gets 3 and comes last.
#define BY_TYPE(column) \
    "CASE " column " WHEN 'normal' THEN 0 WHEN 'super' THEN 1 WHEN 'ex_awake' THEN 2 ELSE 3 END"

Vector<Awakeness*> those(const Vector<Awakeness*>& awakes, bool isExceed) {
    Vector<Awakeness*> found;
    for (Awakeness* awake : awakes) {
        if (awake->isExceed() == isExceed) found.pushBack(awake);
    }
    return found;
}

}  // namespace

Material* Material::create() {
    auto* material = new Material;
    material->autorelease();
    return material;
}

Awakeness* Awakeness::create() {
    auto* awake = new Awakeness;
    awake->autorelease();
    return awake;
}

UnitModel* Awakeness::getAwaked() {
    if (!awaked) awaked = UnitModel::createFromId(awakeId);
    return awaked;
}

UnitModel* Awakeness::getBase() {
    if (base) return base;
    // The whole && is the condition: only an awakening without a start, whose target exists, takes
    // the ancestor of that target as its start. The id found is kept in baseId. Without an
    // ancestor it stays as it was, and createFromId() is asked for that.
    if (const UnitModel* ancestor = baseId < 1 && getAwaked() ? getAwaked()->getAncestor() : nullptr)
        baseId = ancestor->getId();
    base = UnitModel::createFromId(baseId);
    return base;
}

// A new form's rows may come at different times: until all are there, no way leads to it.
bool UnitModel::selectAwakes(SQLiteManager* db) {
    // Gives a row for each material, with the columns of the awakening repeated in each. The rows
    // of one target must follow one another, because the loop below begins a new awakening
    // whenever the target changes; so the target stands before the priority in the order. The left
    // join finds the way back, if there is one, without dropping targets that have none.
    const auto rows = db->getValuesForKeys(
        "SELECT a.awake_character_id, c.rare, a.awake_cost, a.awake_type, b.material_character_id, "
        "b.material_bug, b.material_count, d.character_id IS NOT NULL FROM mst.fork_awake_units a "
        "JOIN mst.fork_awake_materials b "
        "ON a.character_id = b.character_id AND a.awake_character_id = b.awake_character_id "
        "JOIN mst.characters c ON a.awake_character_id = c.character_id "
        "JOIN mst.units u ON a.awake_character_id = u.character_id "
        "JOIN mst.unit_levels l ON a.awake_character_id = l.character_id AND l.level = 1 "
        "LEFT JOIN mst.fork_awake_units d "
        "ON a.awake_character_id = d.character_id AND d.awake_character_id = a.character_id "
        "WHERE a.character_id = ? AND c.valid_flg >= 3 ORDER BY " BY_TYPE(
            "a.awake_type") ", a.awake_character_id, b.priority DESC, b.material_character_id",
        {getId()});
    // Set even when no row came, so a unit without awakenings is not looked up again. After a
    // database error it stays unset, and the next question tries once more.
    if (db->getLastErrorCode() == 0) setValue("awakedInitialized", true);
    Awakeness* awake = nullptr;
    for (const Row& cells : rows) {
        RowReader row(cells);
        // Each read moves on by one column, so the reads must keep the order of the SELECT.
        const int target = row.number(), rarity = row.number(), cost = row.number();
        const std::string& type = row.text();
        Material* material = Material::create();
        material->characterId = row.number();
        material->bug = row.number();
        material->count = row.number();
        // Rows with the targets 20, 20 and 30 give two awakenings, the first with two materials.
        if (!awake || awake->awakeId != target) {
            awake = Awakeness::create();
            awake->awakeId = target;
            awake->baseId = getId();
            awake->rarityUp = rarity > getRarity();
            // The last column is read for the first row of a target only. Nothing comes after it,
            // so leaving it unread in the other rows shifts no other value.
            awake->reversible = row.number() == 1;
            awake->cost = cost;
            awake->type = toAwakeType(type);
            awakes.pushBack(awake);
        }
        awake->materials.pushBack(material);
    }
    return !rows.empty();
}

Vector<Awakeness*>& UnitModel::getAwakes() {
    if (!getValue<bool>("awakedInitialized")) selectAwakes(SQLiteManager::getInstance());
    return awakes;
}

Awakeness* UnitModel::getAwaked(int awakeId) {
    for (Awakeness* awake : getAwakes()) {
        if (awake->awakeId == awakeId) return awake;
    }
    return nullptr;
}

// Adds the ways that lead back here from the targets of reversible awakenings. If A and B awaken
// into each other, A's list holds both A to B and B to A. The additions go into a copy, since the
// loop runs over the unit's own list, which must not grow.
Vector<Awakeness*> UnitModel::getAwakesWithLoops() {
    Vector<Awakeness*> all = getAwakes();
    for (Awakeness* awake : getAwakes()) {
        if (!awake->reversible || !awake->getAwaked()) continue;
        for (Awakeness* back : awake->getAwaked()->getAwakes()) {
            if (back->awakeId == getId()) all.pushBack(back);
        }
    }
    return all;
}

Vector<Awakeness*> UnitModel::getAwakesWithExceed() {
    return those(getAwakes(), true);
}

Vector<Awakeness*> UnitModel::getAwakesWithoutExceed() {
    return those(getAwakes(), false);
}

// Several forms may awaken into this one; a single one is kept, by type, then by the lowest
// rarity, then by the lowest id. A 'normal' way from a form of rarity 5 thus goes before a 'super'
// way from one of rarity 3.
bool UnitModel::selectAncestor(SQLiteManager* db) {
    const auto rows = db->getValuesForKeys(
        "SELECT a.character_id FROM mst.fork_awake_units a JOIN mst.units b ON a.character_id = "
        "b.character_id "
        "WHERE a.awake_character_id = ? ORDER BY " BY_TYPE("a.awake_type") ", b.rare, a.character_id LIMIT 1",
        {getId()});
    // As with the awakenings, having no ancestor is remembered too, while a failed query is
    // repeated.
    if (db->getLastErrorCode() == 0) setValue("ancestorInitialized", true);
    if (rows.empty()) return false;
    hold("ancestor", createFromId(RowReader(rows.front()).number()));
    return true;
}

UnitModel* UnitModel::getAncestor() {
    if (!getValue<bool>("ancestorInitialized")) selectAncestor(SQLiteManager::getInstance());
    return held<UnitModel>("ancestor");
}

// Walks from form to form along the awakenings that lead on, and takes the first usable one each
// time, in the order of selectAwakes(). Rarities of different branches are not compared. Null when
// the first form cannot be made.
UnitModel* UnitModel::getMaxRarityAwaked(int unitId) {
    engine::RefPtr<UnitModel> form = createFromId(unitId);
    std::set<int> visited = {unitId};
    for (bool hasMoved = form; hasMoved;) {
        hasMoved = false;
        for (Awakeness* awake : form->getAwakesWithExceed()) {
            // An id is tried once at most. Without this, ways that form a circle, such as 1 to 2
            // and 2 to 1, would keep the walk going for ever.
            if (!visited.insert(awake->awakeId).second) continue;
            if (form->isEXAwake() && awake->type == AwakeType::ExAwake) continue;
            if (!awake->getAwaked()) continue;
            form = awake->getAwaked();
            hasMoved = true;
            // The list at hand belongs to the former form; the outer loop must fetch that of the
            // new one.
            break;
        }
    }
    return form ? engine::pooled(form) : nullptr;
}
