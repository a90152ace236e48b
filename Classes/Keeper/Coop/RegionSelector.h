#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/RTC/RealtimeMeasureManager.h"
#include "platform/engine/base/Vector.h"

#include <string>

// Hears which region of the real-time service is the nearest.
struct RegionSelectDelegate {
    virtual ~RegionSelectDelegate() = default;
    virtual void onDecidedBestRegion(const std::string& token) {}
    virtual void onFailedSelectRegion() {}
};

// Finds the region of the real-time service that answers first: all of them are asked at once.
class RegionSelector : Quorvane::RTC::Photon::RealtimeMeasureDelegate {
public:
    static RegionSelector* getInstance();

    // The delegate hears one result, in a later frame. An earlier search that still runs is given up.
    void startMeasure(RegionSelectDelegate* delegate);
    const std::string& getBestRegionToken() const { return bestRegionToken; }  // "" before one has answered

private:
    void onSucceedMeasure(std::string token, int roundTripTime) override;
    void onFailedMeasure(std::string token) override;

    Quorvane::DelegatePtr<RegionSelectDelegate> selectDelegate;
    engine::Vector<Quorvane::RTC::Photon::RealtimeMeasureManager*> measuring;
    std::size_t finishedCount = 0;
    std::string bestRegionToken;
};
