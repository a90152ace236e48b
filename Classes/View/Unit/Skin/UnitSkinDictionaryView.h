#pragma once

#include "Classes/View/Unit/Skin/UnitSkinView.h"

// Who can wear what an item releases: the player's units, and grey after them the others that he could have.
class UnitSkinView::UnitSkinDictionaryView : public Quorvane::ViewBase, public UnitGrid::Screen {
public:
    static UnitSkinDictionaryView* create(UnitSkinKeeper* keeper, int skinItemId) {
        return engine::make<UnitSkinDictionaryView>(keeper, skinItemId);
    }
    bool init(UnitSkinKeeper* keeper, int skinItemId);
    std::string getViewId() const override { return "UnitSkinDictionaryView"; }
    void onEnter() override;

    UnitGrid::Entries makeEntries() override;
    void sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) override;
    ThumbnailViewModel::IndicateStatuses statusOf(SortOrder order) override;
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;

private:
    RefPtr<UnitSkinKeeper> keeper;
    int skinItemId = 0;
    UILayer* layout = nullptr;
    UnitGrid* grid = nullptr;
};
