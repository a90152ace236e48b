#pragma once

#include "Classes/View/Menu/MenuListView.h"
#include "platform/engine/base/Make.h"

// The settings: each entry opens the dialog or screen that knows its options.
class SettingView : public MenuListView {
public:
    static SettingView* create() { return engine::make<SettingView>(); }
    SettingView() : MenuListView("SettingView", "SETTINGS") {}
    std::string getViewId() const override { return "SettingView"; }

private:
    void addRows() override;
};
