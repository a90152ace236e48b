/*
 * Declares the pager that makes a layer for each page of a guidance and reports page changes by
 * index to the callback given at `init`.
 */
#pragma once

#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/View/Widget/List/AbstPagerSelectorLayer.h"
#include "Classes/models/Guide/GuidancePageModel.h"

// Its pages, to be turned by swipes and by the dialog's own arrows.
class GuidanceDialogLayer::GuidancePager
    : public Quorvane::AbstPagerSelectorLayer<GuidanceModel::GuidancePageModel> {
public:
    using Page = GuidanceModel::GuidancePageModel;

    bool init(GuidanceModel* guidance, std::function<void(long page)> turned);

protected:
    engine::Layer* getPagerItemLayer(unsigned index, Page* page) override;
    void onSelectedIndexChange(unsigned index, Page* page) override;
    // Lays nothing out: the call is used to hide the base class's arrows and marks.
    void setPagerItemLayerPortraitLayout(unsigned index, engine::Layer* page, Size size) override;

private:
    // Called without a check, so it must be set before a page is selected.
    std::function<void(long)> selectedIndexChangedCallback;
};
