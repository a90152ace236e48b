#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

// Stand-in: shows only its name. The menu.
class MenuView : public StandInView {
public:
    static MenuView* create() { return engine::make<MenuView>(); }
    std::string getViewId() const override { return "MenuView"; }
};
