#pragma once

#include "Classes/Keeper/Unit/UnitSkinKeeper.h"
#include "Classes/View/Unit/List/UnitGrid.h"
#include "libs/Quorvane/View/ViewBase.h"

#include <memory>

class ItemTableView;

// What units can wear. On the left those of the player's units that have skins, first those whose next one he
// can pay; on the right the items that release skins. Whoever of this family comes back on top takes the
// controller again.
class UnitSkinView : public Quorvane::ViewBase, public UnitSkinKeeper::Delegate, public UnitGrid::Screen {
public:
    class UnitSkinDictionaryView;  // UnitSkinDictionaryView.h
    class UnitSkinExchangeDialogLayer;
    class UnitSkinListView;  // UnitSkinListView.h

    static UnitSkinView* create(UnitSkinKeeper* keeper) { return engine::make<UnitSkinView>(keeper); }
    bool init(UnitSkinKeeper* keeper);
    std::string getViewId() const override { return "UnitSkinView"; }
    void onEnter() override;

    void successLoad() override;
    void successInquireList() override;
    void failInquireList(int code) override;

    UnitGrid::Entries makeEntries() override;
    void sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) override;
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    void addItemTable();
    void initItemList();
    void showPage();

    RefPtr<UnitSkinKeeper> keeper;
    UILayer* layout = nullptr;
    UnitGrid* grid = nullptr;
    UnitTab* tab = nullptr;
    Quorvane::SimpleThumbnailTableView::Thumbnails skinItems;
    ItemTableView* itemTable = nullptr;
    Quorvane::ScrollBar* itemBar = nullptr;
    float listTop = 0;  // where the units' list stands; the other one has no strip above it
    std::shared_ptr<void> loading;
    bool isKnown = false;  // the player comes back to it
};
