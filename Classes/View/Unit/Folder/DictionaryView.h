#pragma once

#include "Classes/View/Unit/List/UnitGrid.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

// The catalogue: all units there are. Whom the player has met shows his face and can be looked at.
class DictionaryView : public Quorvane::ViewBase, public UnitGrid::Screen {
public:
    static DictionaryView* create() { return engine::make<DictionaryView>(); }
    // For any list of units that are nobody's: they have no level.
    static UnitGrid::Settings settingsFor(const std::string& viewId);
    static ThumbnailViewModel::IndicateStatuses statusWithoutLevel(SortOrder order);
    bool init() override;
    std::string getViewId() const override { return "DictionaryView"; }
    void onEnter() override;

    UnitGrid::Entries makeEntries() override;
    UnitGrid::Entries filterByTab(const UnitGrid::Entries& all, int) override { return all; }
    ThumbnailViewModel::IndicateStatuses statusOf(SortOrder order) override {
        return statusWithoutLevel(order);
    }
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;

private:
    UnitGrid* grid = nullptr;
};
