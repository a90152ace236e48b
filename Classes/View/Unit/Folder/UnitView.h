#pragma once

#include "Classes/View/Menu/MenuListView.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"

#include <string>

// The menu of the footer's tab for units: teams, growth, sale, folders and catalogue.
class UnitView : public MenuListView {
public:
    static UnitView* create();  // for a newcomer: its form
    UnitView() : MenuListView("UnitView", "UNITS") {}
    std::string getViewId() const override { return "UnitView"; }
    void onEnter() override;
    void onExit() override;

protected:
    void addRows() override;
    Bars getBars() const override;
};

// A newcomer is led to his team, and then on to the quests.
class TutorialUnitView : public UnitView, public Quorvane::HierarchicalScene::Delegate {
public:
    void nodeActivated(bool returned) override;

protected:
    void addRows() override;
};
