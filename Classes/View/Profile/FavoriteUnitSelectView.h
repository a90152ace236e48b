#pragma once

#include "Classes/View/Profile/ProfileView.h"
#include "Classes/View/Unit/List/UnitGrid.h"

// Chooses the unit on the player's card. Search, filter and order are those of all unit lists.
class ProfileView::FavoriteUnitSelectView : public Quorvane::ViewBase,
                                            public ProfileKeeper::Delegate,
                                            public UnitGrid::Screen {
public:
    static FavoriteUnitSelectView* create(ProfileKeeper* keeper) {
        return engine::make<FavoriteUnitSelectView>(keeper);
    }
    bool init(ProfileKeeper* given);
    std::string getViewId() const override { return "ProfileView::FavoriteUnitSelectView"; }
    void onEnter() override;

    UnitGrid::Entries makeEntries() override;
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;

private:
    RefPtr<ProfileKeeper> keeper;
    UnitGrid* grid = nullptr;
};
