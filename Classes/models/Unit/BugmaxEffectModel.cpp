/*
 * Turns rows of effect levels into models and picks the levels that a number of units reaches.
 * Each lookup goes through selectValues, where a negative argument switches its condition off, and
 * createFrom reads the cells in the order of that query. The available effects and the newly
 * gained ones come from the same pass in highestLevels, with a different lower bound. The ability
 * isn't part of the row: it is loaded by its id when first asked for.
 */
#include "Classes/models/Unit/BugmaxEffectModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <limits>

using engine::Vector;

namespace {

Vector<BugmaxEffectModel*> effectsOf(const std::vector<BugmaxEffectModel::Row>& rows) {
    Vector<BugmaxEffectModel*> effects;
    for (const auto& row : rows) effects.pushBack(BugmaxEffectModel::createFrom(row));
    return effects;
}

// The highest level of each effect, of those that need more units than `oldCount`. The rows come by effect
// and level.
Vector<BugmaxEffectModel*> highestLevels(int oldCount, int newCount) {
    Vector<BugmaxEffectModel*> highest;
    // A negative newCount would lift the upper limit instead of finding nothing, since
    // selectValues reads it as "not asked for".
    for (BugmaxEffectModel* effect : effectsOf(BugmaxEffectModel::selectValues(-1, -1, newCount))) {
        // The old count had reached these levels already.
        if (effect->getRequiredBugmaxUnits() <= oldCount) continue;
        // Levels of one effect are neighbours and rise, so replacing the last entry is enough. If
        // levels 1, 2 and 3 need 5, 10 and 20 units, a growth from 5 to 12 skips level 1, keeps 2
        // and never fetches 3.
        if (!highest.empty() && highest.back()->getEffectId() == effect->getEffectId()) highest.popBack();
        highest.pushBack(effect);
    }
    return highest;
}

}  // namespace

BugmaxEffectModel::BugmaxEffectModel() = default;
BugmaxEffectModel::~BugmaxEffectModel() = default;

BugmaxEffectModel* BugmaxEffectModel::create() {
    auto* model = new BugmaxEffectModel;
    model->autorelease();
    return model;
}

BugmaxEffectModel* BugmaxEffectModel::createFrom(const Row& row) {
    auto* model = create();
    RowReader next(row);
    model->effectId = next.number();
    model->level = next.number();
    model->abilityId = next.number();
    model->requiredBugmaxUnits = next.number();
    model->name = next.text();
    model->description = next.text();
    model->imageFilename = next.text();
    return model;
}

BugmaxEffectModel* BugmaxEffectModel::create(int effectId, int level) {
    // The two bounds work separately. If effect 3 ends at level 2, asking for effect 3 and level 4
    // can give a higher effect, so whoever needs an exact match must compare the ids.
    const auto rows = selectValues(effectId, level, -1);
    return rows.empty() ? nullptr : createFrom(rows.front());
}

std::vector<BugmaxEffectModel::Row> BugmaxEffectModel::selectValues(int minEffectId, int minLevel,
                                                                    int maxRequired) {
    // Numbered parameters let each value be bound once and used twice. Zero is a real bound; only
    // values below it switch a condition off.
    return Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT a.bugmax_effect_id, a.level, a.ability_id, a.required_max_bug_units, coalesce(b.name, ''), "
        "coalesce(b.description, ''), coalesce(b.image_filename, '') FROM bugmax_effect_levels a "
        "JOIN bugmax_effect_levels_i18n b ON a.bugmax_effect_id = b.bugmax_effect_id AND a.level = b.level "
        "WHERE b.language = ?1 AND (?2 < 0 OR a.bugmax_effect_id >= ?2) AND (?3 < 0 OR a.level >= ?3) "
        "AND (?4 < 0 OR a.required_max_bug_units <= ?4) "
        "ORDER BY a.bugmax_effect_id, a.level, a.required_max_bug_units",
        {Quorvane::Internal::DeviceWrapper::getLanguage(), minEffectId, minLevel, maxRequired});
}

Vector<BugmaxEffectModel*> BugmaxEffectModel::getAllEffects() {
    return effectsOf(selectValues(-1, -1, -1));
}

Vector<BugmaxEffectModel*> BugmaxEffectModel::getAvailableEffects(int bugmaxCount) {
    // No requirement is as low as this in practice, so nothing counts as earned before, not even a
    // level that needs 0 units.
    return highestLevels(std::numeric_limits<int>::min(), bugmaxCount);
}

Vector<BugmaxEffectModel*> BugmaxEffectModel::getNewGetEffects(int oldCount, int newCount) {
    return highestLevels(oldCount, newCount);
}

AbilityModel* BugmaxEffectModel::getAbility() {
    // A model not filled from a row has the id -1 and looks nothing up. An ability set from
    // outside is kept, and the id is then not used.
    if (!ability && abilityId >= 0) ability = AbilityModel::create(abilityId);
    return ability;
}

void BugmaxEffectModel::setAbility(AbilityModel* model) {
    ability = model;
}
