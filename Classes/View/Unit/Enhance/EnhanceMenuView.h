#pragma once

#include "Classes/View/Menu/MenuListView.h"

// All ways in which units grow.
class EnhanceMenuView : public MenuListView {
public:
    static EnhanceMenuView* create() { return engine::make<EnhanceMenuView>(); }
    EnhanceMenuView() : MenuListView("EnhanceMenuView", "UNITS") {}
    std::string getViewId() const override { return "EnhanceMenuView"; }

protected:
    void addRows() override;
    Bars getBars() const override;
};
