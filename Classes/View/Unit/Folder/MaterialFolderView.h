#pragma once

#include "Classes/View/Unit/List/UnitGrid.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

// The player's stacks of materials: on one side what strengthens, on the other what awakens.
class MaterialFolderView : public Quorvane::ViewBase, public UnitGrid::Screen {
public:
    static MaterialFolderView* create() { return engine::make<MaterialFolderView>(); }
    bool init() override;
    std::string getViewId() const override { return "MaterialFolderView"; }
    void onEnter() override;

    UnitGrid::Entries makeEntries() override;
    UnitGrid::Entries filterByTab(const UnitGrid::Entries& all, int tab) override;
    void sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) override;
    ThumbnailViewModel::IndicateStatuses statusOf(SortOrder) override {
        return ThumbnailViewModel::IndicateStatuses::None;
    }
    // By colour and number; what strengthens stands by kind within its colour.
    static void sortStacks(UnitGrid::Entries& stacks);
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;

private:
    UnitGrid* grid = nullptr;
};
