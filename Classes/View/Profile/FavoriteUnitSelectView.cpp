#include "Classes/View/Profile/FavoriteUnitSelectView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/List/UnitMarks.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

using Quorvane::ISimpleThumbnail;

bool ProfileView::FavoriteUnitSelectView::init(ProfileKeeper* given) {
    if (!ViewBase::init()) return false;
    keeper = given;
    keeper->setDelegate(this);
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/Unit_Tiling.ccbi");
    if (!layout) return false;
    addChild(layout);
    grid = UnitGrid::create(this, layout, {});
    if (!grid) return false;
    addChild(grid);
    return true;
}

void ProfileView::FavoriteUnitSelectView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Home, "PROFILE_UNIT_SELECT",
         Quorvane::Localized::textOf("ProfileView", "FAVORITE_UNIT_SELECT")}
        .show();
    grid->showButtons();
}

// Who is in use can be chosen all the same.
UnitGrid::Entries ProfileView::FavoriteUnitSelectView::makeEntries() {
    UnitGrid::Entries entries = UnitGrid::entriesOf(UnitModel::getUnitsInFolder());
    markThoseInUse(entries);
    return entries;
}

void ProfileView::FavoriteUnitSelectView::thumbnailTapped(int, ISimpleThumbnail* thumbnail) {
    UnitModel* unit = UnitGrid::unitOf(thumbnail);
    if (!unit) return;
    UnitSkinModel* skin = unit->getCurrentSkin();
    keeper->setFavoriteUnit(unit);
    keeper->setFavoriteUnitID(unit->getId());
    keeper->setFavoriteSkinID(skin ? skin->getSkinId() : 0);
    DefaultTransition::popToPrevious(true);
}

void ProfileView::FavoriteUnitSelectView::thumbnailLongTapped(int, ISimpleThumbnail* thumbnail) {
    if (UnitModel* unit = UnitGrid::unitOf(thumbnail))
        DefaultTransition::pushTo(UnitDetailView::create(unit), true);
}
