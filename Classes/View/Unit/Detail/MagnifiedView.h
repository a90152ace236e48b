#pragma once

#include "Classes/View/Main/StandInView.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"

// Stand-in: shows only its name. The picture alone, as large as the player likes.
class UnitDetailView::MagnifiedView : public StandInView {
public:
    static MagnifiedView* create(UnitModel*) { return engine::make<MagnifiedView>(); }
    std::string getViewId() const override { return "UnitDetailView::MagnifiedView"; }
};
