#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class GiftKeeper;

// Stand-in: shows only its name. The gift box.
class GiftView : public StandInView {
public:
    static GiftView* create(GiftKeeper* keeper) { return engine::make<GiftView>(); }
    std::string getViewId() const override { return "GiftView"; }
};
