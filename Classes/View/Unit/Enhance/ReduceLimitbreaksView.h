#pragma once

#include "Classes/Keeper/Unit/ReduceLimitbreaksKeeper.h"
#include "Classes/View/Unit/List/UnitGrid.h"
#include "libs/Quorvane/View/ViewBase.h"

// Whose plus values shall become bits? Those who have some come first.
class ReduceLimitbreaksView : public Quorvane::ViewBase, public UnitGrid::Screen {
public:
    class ExchangeView;  // ExchangeView.h

    static ReduceLimitbreaksView* create(ReduceLimitbreaksKeeper* keeper);
    // The exchange for this unit at once; null when it has left the folder.
    static Quorvane::ViewBase* createFor(UnitModel* unit);

    bool init(ReduceLimitbreaksKeeper* keeper);
    std::string getViewId() const override { return "ReduceLimitbreaksView"; }
    void onEnter() override;

    UnitGrid::Entries makeEntries() override;
    void sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) override;
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;

private:
    RefPtr<ReduceLimitbreaksKeeper> keeper;
    UnitGrid* grid = nullptr;
};
