#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. The settings.
class SettingView : public StandInView {
public:
    static SettingView* create() { return engine::make<SettingView>(); }
    std::string getViewId() const override { return "SettingView"; }
};
