/*
 * Declares a view that is both the keeper's delegate and the grid's Screen: the grid decides when
 * to ask for entries, filters and statuses, and this class answers according to the chosen place.
 */
#pragma once

#include "Classes/Keeper/Friend/HelperSelectKeeper.h"
#include "Classes/View/Unit/List/UnitGrid.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

#include <memory>

class Thumbnail;

// Which of the player's units others may take along: one of any colour, and one of each. A tap on a unit puts
// it into the chosen place at once.
class HelperSelectView : public Quorvane::ViewBase, public HelperSelectKeeper::Delegate, UnitGrid::Screen {
public:
    static HelperSelectView* create(HelperSelectKeeper* keeper, UnitColor color) {
        return engine::make<HelperSelectView>(keeper, color);
    }
    bool init(HelperSelectKeeper* keeper, UnitColor color);
    std::string getViewId() const override { return "HelperSelectView"; }
    void onEnter() override;
    const UnitGrid* getGrid() const { return grid; }

    void successSetToHelper() override;
    void failSetToHelper(int code) override;

private:
    // Defined in the source file only, as nobody outside needs the layout's names.
    struct Slot;
    static const Slot kSlots[5];

    UnitGrid::Entries makeEntries() override;
    UnitGrid::Entries filterByTab(const UnitGrid::Entries& all, int tab) override;
    void adjustFilter(FilterInfo& filter) override;
    ThumbnailViewModel::IndicateStatuses statusOf(SortOrder order) override;
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* entry) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* entry) override;

    void choose(UnitColor color);
    void updateHelperThumnail(const UnitGrid::Entries& entries);

    RefPtr<HelperSelectKeeper> keeper;
    // The place that the next tap fills; it also decides which units the list shows.
    UnitColor chosen = UnitColor::Colorless;
    // Both this and the grid belong to nodes added under this view and are set in init(), so they
    // are null before it.
    Drelm::Framework::UI::UILayer* panel = nullptr;
    UnitGrid* grid = nullptr;
    // Held while the keeper is setting a helper.
    std::shared_ptr<void> loading;
};
