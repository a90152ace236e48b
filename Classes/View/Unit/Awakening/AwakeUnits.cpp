/*
 * Loads units of the folder as models whose getAwakes() gives one part of the ways: all but the EX
 * awakenings, or these alone. Both classes share the loaders and the filter. The list is made on
 * the first call and the same one is returned afterwards.
 */
#include "Classes/View/Unit/Awakening/AwakeUnits.h"

#include "Classes/View/Unit/Awakening/AwakeWays.h"
#include "Classes/models/Unit/UnitAwakeness.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/RefPtr.h"

using Awakes = Vector<UnitModel::Awakeness*>;

namespace {

template <class T>
T* loadFrom(T* model, UnitModel* unit) {
    // Takes over the reference from new, so a model that finds no values is freed on return.
    const auto held = RefPtr<T>::adopt(model);
    const bool isOwned = unit && model->selectValues(Quorvane::SQLiteManager::getInstance(), unit->getSeq());
    return isOwned ? engine::pooled(held) : nullptr;
}

// All at once: one by one they take several times as long.
template <class T>
Vector<UnitModel*> loadAll(T* (*make)()) {
    Vector<UnitModel*> units;
    for (const auto& row : UnitModel::selectValuesInternal(Quorvane::SQLiteManager::getInstance(), -1)) {
        const auto unit = RefPtr<T>::adopt(make());
        UnitModel::copyValues(row, unit);
        // The list takes its own reference, so the unit outlives the local one. A row that leaves
        // a negative sequence number is dropped.
        if (unit->getSeq() >= 0) units.pushBack(unit);
    }
    return units;
}

Awakes those(const Awakes& all, bool isEx) {
    Awakes kept;
    for (UnitModel::Awakeness* awake : all) {
        if ((awake->type == AwakeType::ExAwake) == isEx) kept.pushBack(awake);
    }
    // The filtered list points to the same Awakeness objects as the full one, so the changed
    // numbers show there too.
    countStacks(kept);
    return kept;
}

}  // namespace

UnitAwakeningView::AwakeUnitModel* UnitAwakeningView::AwakeUnitModel::createFrom(UnitModel* unit) {
    return loadFrom(new AwakeUnitModel, unit);
}

Vector<UnitModel*> UnitAwakeningView::AwakeUnitModel::createAll() {
    return loadAll<AwakeUnitModel>([] { return new AwakeUnitModel; });
}

Awakes& UnitAwakeningView::AwakeUnitModel::getAwakes() {
    // A flag instead of a test for an empty list, as a unit may have no way of this kind and would
    // be filtered anew each time.
    if (!hasOwn) own = those(UnitModel::getAwakes(), false);
    hasOwn = true;
    return own;
}

UnitExAwakeningView::ExUnitModel* UnitExAwakeningView::ExUnitModel::createFrom(UnitModel* unit) {
    return loadFrom(new ExUnitModel, unit);
}

Vector<UnitModel*> UnitExAwakeningView::ExUnitModel::createAll() {
    return loadAll<ExUnitModel>([] { return new ExUnitModel; });
}

Awakes& UnitExAwakeningView::ExUnitModel::getAwakes() {
    if (!hasOwn) own = those(UnitModel::getAwakes(), true);
    hasOwn = true;
    return own;
}
