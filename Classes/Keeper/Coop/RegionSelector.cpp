#include "Classes/Keeper/Coop/RegionSelector.h"

#include "Classes/models/Coop/PhotonRegionModel.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

using Quorvane::RTC::Photon::RealtimeMeasureManager;

RegionSelector* RegionSelector::getInstance() {
    static auto* only = new RegionSelector;
    return only;
}

void RegionSelector::startMeasure(RegionSelectDelegate* delegate) {
    selectDelegate = delegate;
    bestRegionToken.clear();
    finishedCount = 0;
    measuring.clear();
    const auto regions = PhotonRegionModel::getRegions();
    for (PhotonRegionModel* region : regions) {
        auto manager = engine::RefPtr<RealtimeMeasureManager>::adopt(new RealtimeMeasureManager(this));
        measuring.pushBack(manager);
        manager->startMeasure(region->getApplicationId(), region->getToken());
    }
    if (!regions.empty()) return;
    engine::Director::getInstance()->getScheduler()->post([asked = selectDelegate] {
        if (asked) asked->onFailedSelectRegion();
    });
}

void RegionSelector::onSucceedMeasure(std::string token, int) {
    ++finishedCount;
    if (!bestRegionToken.empty()) return;
    bestRegionToken = token;
    if (selectDelegate) selectDelegate->onDecidedBestRegion(bestRegionToken);
}

void RegionSelector::onFailedMeasure(std::string) {
    ++finishedCount;
    if (bestRegionToken.empty() && finishedCount >= measuring.size() && selectDelegate)
        selectDelegate->onFailedSelectRegion();
}
