#pragma once

#include "Classes/View/TotalWar/Status/StatusTabs.h"
#include "Classes/View/Unit/List/UnitGrid.h"
#include "Classes/models/Unit/List/ThumbnailStatusOf.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

#include <memory>
#include <string>

// Where the folder's strength comes from: what each unit brings, and who doesn't count, because a stronger
// one of the same kind does.
class TotalWarStatusAssignDetailView : public Quorvane::ViewBase, UnitGrid::Screen {
public:
    static TotalWarStatusAssignDetailView* create() { return engine::make<TotalWarStatusAssignDetailView>(); }
    bool init() override;
    std::string getViewId() const override { return "TotalWarUnionStatusDetailView"; }
    void onEnter() override;

private:
    using SubStatus = ThumbnailViewModel::SubIndicateStatuses;

    void chooseStatus();
    void updateSwitcher();
    UnitGrid::Entries makeEntries() override;
    void sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) override;
    SubStatus subStatusOf(SubStatus chosen) override { return withBugs(chosen); }
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;

    std::unique_ptr<StatusTabs> tabs;
    UnitGrid* grid = nullptr;
};
