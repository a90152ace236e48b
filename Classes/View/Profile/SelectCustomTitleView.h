#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. Where the player chooses the two parts of a title.
class SelectCustomTitleView : public StandInView {
public:
    static SelectCustomTitleView* create() { return engine::make<SelectCustomTitleView>(); }
    std::string getViewId() const override { return "SelectCustomTitleView"; }
};
