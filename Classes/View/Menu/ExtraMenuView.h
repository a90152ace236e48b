#pragma once

#include "Classes/Keeper/Title/TitleKeeper.h"
#include "Classes/View/Menu/MenuListView.h"
#include "platform/engine/base/Make.h"

// What else the menu has: terms of use, what the player's polygons are made of, and a look for new game data.
class ExtraMenuView : public MenuListView, public TitleKeeper::Delegate {
public:
    static ExtraMenuView* create() { return engine::make<ExtraMenuView>(); }
    ExtraMenuView() : MenuListView("ExtraMenuView", "OTHERS") {}
    std::string getViewId() const override { return "ExtarMenuView"; }

private:
    void addRows() override;
    void showPolygons();

    void askToCheck();
    void check();
    void successUpdateResources() override;
    void failUpdateResources(int code) override;
    void askToDownload(double bytes, bool isRequired);
    void download(bool isRequired);
    void successLogin() override;
    void failLogin(int code) override;
    void beginDownload();

    RefPtr<TitleKeeper> keeper;  // while data are looked for
    bool hasOnlyOptionalFiles = false;
};
