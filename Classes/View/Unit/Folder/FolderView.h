#pragma once

#include "Classes/View/Unit/List/UnitGrid.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

// All the player's units, on one side those that fight, on the other what makes them grow. A tap shows one of
// them in its detail, and by swipes there the others.
class FolderView : public Quorvane::ViewBase, public UnitGrid::Screen {
public:
    static FolderView* create() { return engine::make<FolderView>(); }
    bool init() override { return init(UnitGrid::Settings()); }
    std::string getViewId() const override { return "FolderView"; }
    void onEnter() override;

    UnitGrid::Entries makeEntries() override;
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;

protected:
    bool init(const UnitGrid::Settings& settings);

    UnitGrid* grid = nullptr;
};
