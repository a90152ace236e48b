#include "Classes/Keeper/Coop/RegionSelector.h"

#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

RegionSelector* RegionSelector::getInstance() {
    static auto* only = new RegionSelector;
    return only;
}

void RegionSelector::startMeasure(RegionSelectDelegate* delegate) {
    selectDelegate = delegate;
    const auto rows = Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT coalesce(token, '') FROM mst.photon_regions ORDER BY id LIMIT 1");
    bestRegionToken = rows.empty() ? "" : rows.front()[0];
    engine::Director::getInstance()->getScheduler()->post([asked = selectDelegate, token = bestRegionToken] {
        if (!asked) return;
        token.empty() ? asked->onFailedSelectRegion() : asked->onDecidedBestRegion(token);
    });
}
