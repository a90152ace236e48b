#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"

#include <string>

// Hears which region of the real-time service is the nearest.
struct RegionSelectDelegate {
    virtual ~RegionSelectDelegate() = default;
    virtual void onDecidedBestRegion(const std::string& token) {}
    virtual void onFailedSelectRegion() {}
};

// Finds the region of the real-time service that answers first.
// Stand-in: nobody connects; the first one of the master data is taken.
class RegionSelector {
public:
    static RegionSelector* getInstance();

    // The delegate hears the result in a later frame.
    void startMeasure(RegionSelectDelegate* delegate);
    const std::string& getBestRegionToken() const { return bestRegionToken; }  // "" before a measurement

private:
    Quorvane::DelegatePtr<RegionSelectDelegate> selectDelegate;
    std::string bestRegionToken;
};
