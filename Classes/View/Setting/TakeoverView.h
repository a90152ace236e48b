#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. Moves the account to another device.
class TakeoverView : public StandInView {
public:
    static TakeoverView* create() { return engine::make<TakeoverView>(); }
    std::string getViewId() const override { return "TakeoverView"; }
};
