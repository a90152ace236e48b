#pragma once

#include "Classes/View/Main/StandInView.h"
#include "Classes/View/Unit/Skin/UnitSkinView.h"

#include <functional>

// Stand-in: shows only its name. The skins of one unit; the function runs once the player has left.
class UnitSkinView::UnitSkinListView : public StandInView {
public:
    static UnitSkinListView* create(UnitSkinKeeper*, std::function<void()> = nullptr) {
        return engine::make<UnitSkinListView>();
    }
    static UnitSkinListView* createWithSelected(UnitSkinKeeper*, int) {
        return engine::make<UnitSkinListView>();
    }
    std::string getViewId() const override { return "UnitSkinView::UnitSkinListView"; }
};
