#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. All ways in which units grow.
class EnhanceMenuView : public StandInView {
public:
    static EnhanceMenuView* create() { return engine::make<EnhanceMenuView>(); }
    std::string getViewId() const override { return "EnhanceMenuView"; }
};
