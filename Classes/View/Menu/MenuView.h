#pragma once

#include "Classes/View/Menu/MenuListView.h"
#include "platform/engine/base/Make.h"

// The main menu: all that is neither a quest, a unit nor a shop.
class MenuView : public MenuListView {
public:
    static MenuView* create() { return engine::make<MenuView>(); }
    MenuView() : MenuListView("MenuView", "MENU") {}
    std::string getViewId() const override { return "MenuView"; }

private:
    void addRows() override;
};
