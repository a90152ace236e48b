/*
 * Creates the result of a raid and its milestones, and merges the items won by role into one list.
 */
#include "Classes/models/Raid/RaidCollectModel.h"

#include <map>

RaidCollectModel* RaidCollectModel::create() {
    auto* model = new RaidCollectModel;
    model->autorelease();
    return model;
}

RaidCollectModel::AccessionBonus* RaidCollectModel::AccessionBonus::create(Kind kind, int threshold) {
    auto* bonus = new AccessionBonus;
    bonus->autorelease();
    bonus->kind = kind;
    bonus->threshold = threshold;
    return bonus;
}

Vector<ItemModel*> RaidCollectModel::getItems() const {
    // Sums by id: 2 of an item as MVP and 3 for taking part become one entry of 5. The map also
    // sorts the result by id. Ids without an item are dropped.
    std::map<int, int> counts;
    for (const auto* items : {&itemsMvp, &itemsDiscovery, &itemsParticipation}) {
        for (const ItemModel* item : *items) counts[item->getId()] += static_cast<int>(item->getCount());
    }
    Vector<ItemModel*> merged;
    for (const auto& [id, count] : counts) {
        ItemModel* item = ItemModel::createFromId(id, false);
        if (!item) continue;
        item->setCount(count);
        merged.pushBack(item);
    }
    return merged;
}
