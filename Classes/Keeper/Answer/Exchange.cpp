#include "Classes/Keeper/Answer/Exchange.h"

#include "Classes/Keeper/Answer/Rewards.h"

namespace {

// Balances and items in the block may be only what came; the player's own stand beside it.
Quorvane::Fields unitsOnly(const Quorvane::Fields& block) {
    engine::ValueMap units;
    for (const char* name :
         {"units", "reinforced_material", "auto_stack_units", "enhanced_units", "unit_potentials"})
        units.emplace(name, block.raw(name));
    return Quorvane::Fields(engine::Value(std::move(units)));
}

}  // namespace

void applyExchange(const Quorvane::Fields& block, const Quorvane::Fields& items, Exchange& exchange) {
    const Quorvane::Fields materials = block.part("reinforced_material");
    for (UnitModel* unit : applyRewards(unitsOnly(block)).units) {
        // Other receipts show the whole stack.
        const std::string id = std::to_string(unit->getId());
        if (unit->getSeq() < 0 && !unit->isConsumed()) unit->setCount(materials.number(id));
        exchange.units.pushBack(unit);
    }
    for (const auto& [code, count] : items.members()) {
        ItemModel* item = ItemModel::createFromCode(code, false);
        if (!item) continue;
        item->setCount(count.bigNumber());
        exchange.items.pushBack(item);
    }
}
