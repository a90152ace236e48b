#pragma once

#include "Classes/View/Profile/ProfileView.h"
#include "Classes/models/Unit/FilterInfo.h"
#include "libs/Quorvane/View/List/SimpleThumbnailTableView.h"

class IndicateStatusSwitcher;
class ThumbnailTableView;
namespace Quorvane {
class ScrollBar;
}

// Chooses the unit on the player's card. Search, filter and order are those of all unit lists.
class ProfileView::FavoriteUnitSelectView : public Quorvane::ViewBase,
                                            public ProfileKeeper::Delegate,
                                            public Quorvane::SimpleThumbnailTableViewDelegate,
                                            public Drelm::Framework::UI::IUIInputDelegate {
public:
    static FavoriteUnitSelectView* create(ProfileKeeper* keeper) {
        return engine::make<FavoriteUnitSelectView>(keeper);
    }
    bool init(ProfileKeeper* given);
    std::string getViewId() const override { return "ProfileView::FavoriteUnitSelectView"; }
    void onEnter() override;

    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

    void updateContents();

private:
    using Thumbnails = Quorvane::SimpleThumbnailTableView::Thumbnails;

    void initThumbnails();
    void showCounts();
    void addList();
    void showOrder(const SortInfo& sort);
    void showNothing();
    void showSortDialog();
    void showSearchSettings();
    void showPlaceholder();

    UILayer* layout = nullptr;
    UILayer* strip = nullptr;  // above the list: filter and order
    RefPtr<ProfileKeeper> keeper;
    ThumbnailTableView* grid = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
    IndicateStatusSwitcher* switcher = nullptr;
    FilterInfo filter;
    Thumbnails all, shown;
    RefPtr<engine::CustomEventListener> statusListener;
    bool isOutdated = false;  // a unit has changed while another screen was open

public:
    ~FavoriteUnitSelectView() override;
};
