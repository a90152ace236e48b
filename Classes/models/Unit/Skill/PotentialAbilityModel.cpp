/*
 * Loads potentials, works out which are passive, and sums the raises that those give. The first
 * create(id) reads and parses the row into a shared cache; each call then hands out a fresh copy
 * of the cached model. One mutex guards the cache in create(id) and clearCache. The sums come from
 * effects, which parse fills.
 */
#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"

#include "Classes/models/Unit/Skill/SkillValue.h"

#include <cmath>
#include <mutex>

using engine::lookup;
using engine::Value;

std::map<int, engine::RefPtr<PotentialAbilityModel>>& PotentialAbilityModel::caches() {
    static std::map<int, engine::RefPtr<PotentialAbilityModel>> caches;
    return caches;
}

namespace {

std::mutex cacheMutex;

}  // namespace

// Copies handed out before stay valid, as they share nothing with the cached models.
void PotentialAbilityModel::clearCache() {
    std::lock_guard guard(cacheMutex);
    caches().clear();
}

PotentialAbilityModel* PotentialAbilityModel::create() {
    auto* model = new PotentialAbilityModel;
    model->autorelease();
    return model;
}

PotentialAbilityModel* PotentialAbilityModel::create(int abilityId) {
    std::lock_guard guard(cacheMutex);
    // The lookup adds an empty entry for a new id. When the load fails it stays empty, so the next
    // call asks the database again.
    engine::RefPtr<PotentialAbilityModel>& known = caches()[abilityId];
    if (!known) {
        PotentialAbilityModel* first = create();
        if (!first->selectValues(abilityId)) return nullptr;
        first->parse();
        known = first;
    }
    // Always a copy: each unit sets when it unlocks, perhaps on another thread.
    PotentialAbilityModel* ability = create();
    // The unlock type and value come along with data, as defaults, for the cached model never has
    // them set.
    ability->data = known->data;
    ability->potentialBug = known->potentialBug;
    ability->effects = known->effects;
    ability->passive = known->passive;
    return ability;
}

// A potential with a bug value is passive at once and gets no effects. Otherwise its first
// condition must be "always" and its effects a list, or it stays active. Since effects are
// appended, this runs once per object.
void PotentialAbilityModel::parse() {
    passive = potentialBug != 0;
    if (passive) return;
    const engine::ValueMap text = Battle::SkillValue(getParameter()).asValueMap();
    const Value& conditions = lookup(text, "conditions");
    const Value& blocks = lookup(text, "effects");
    if (conditions.getType() != Value::Type::vector || conditions.asVector().empty()) return;
    if (lookup(conditions.asVector().front().asMap(), "condition").asString() != "always") return;
    if (blocks.getType() != Value::Type::vector) return;
    for (const Value& block : blocks.asVector()) {
        if (block.getType() != Value::Type::map) continue;
        const engine::ValueMap& effect = block.asMap();
        if (lookup(effect, "effect").asString() != "enhance_unit") continue;
        if (lookup(effect, "target").asString() != "myself") continue;
        const Value& calc = lookup(effect, "calc");
        // A calc that is no string counts as "mul".
        effects.push_back({lookup(effect, "status").asString(), lookup(effect, "val").asFloat(),
                           calc.getType() == Value::Type::string ? calc.asString() : "mul"});
    }
    passive = true;
}

// Multipliers of one status are added, not multiplied: 0.1 and 0.05 give 0.15. Without a match the
// sum is 0.
float PotentialAbilityModel::getMultiplier(const std::string& status) const {
    float sum = 0;
    for (const Parameter& effect : effects) {
        if (effect.status == status && effect.calc == "mul") sum += effect.value;
    }
    return sum;
}

int PotentialAbilityModel::getAddValue(const std::string& status) const {
    int sum = 0;
    for (const Parameter& effect : effects) {
        if (effect.status != status || effect.calc != "add") continue;
        // Each value is rounded up before it is added: 10.2 and 5.5 give 11 + 6 = 17, not 16.
        sum = static_cast<int>(static_cast<float>(sum) + std::ceil(effect.value));
    }
    return sum;
}
