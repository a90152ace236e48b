#include "Classes/View/Unit/Enhance/ReduceLimitbreaksView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/Enhance/ExchangeView.h"
#include "Classes/View/Unit/List/UnitMarks.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SortByKey.h"

ReduceLimitbreaksView* ReduceLimitbreaksView::create(ReduceLimitbreaksKeeper* keeper) {
    return engine::make<ReduceLimitbreaksView>(keeper);
}

Quorvane::ViewBase* ReduceLimitbreaksView::createFor(UnitModel* unit) {
    if (!unit) return nullptr;
    ReduceLimitbreaksKeeper* keeper = ReduceLimitbreaksKeeper::create();
    keeper->setBaseUnit(unit);
    return ExchangeView::create(keeper);
}

bool ReduceLimitbreaksView::init(ReduceLimitbreaksKeeper* server) {
    if (!server || !ViewBase::init()) return false;
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/Unit_Tiling_tab.ccbi");
    if (!layout) return false;
    addChild(layout);
    keeper = server;
    grid = UnitGrid::create(this, layout, {});
    if (!grid) return false;
    addChild(grid);
    return true;
}

void ReduceLimitbreaksView::onEnter() {
    constexpr float kBesideHelp = 270;
    ViewBase::onEnter();
    const bool hasHelp = !GuidanceModel::createFromDisplayPlace(getViewId(), My::player()->getRank()).empty();
    Bars{Footer::Unit, "REDUCE_LIMITBREAKS_LIST",
         Quorvane::Localized::textOf("ReduceLimitbreaksView", "CAPTION"), true, hasHelp ? kBesideHelp : 0}
        .show();
    grid->showButtons();
}

UnitGrid::Entries ReduceLimitbreaksView::makeEntries() {
    UnitGrid::Entries entries = UnitGrid::entriesOf(UnitModel::getUnitsInFolder());
    markThoseInTeams(entries);
    for (Quorvane::ISimpleThumbnail* entry : entries) {
        const bool hasPlus = UnitGrid::unitOf(entry)->getPlusCount() > 0;
        static_cast<ThumbnailViewModel*>(entry)->setEnabled(hasPlus);
        static_cast<ThumbnailViewModel*>(entry)->setGrayout(!hasPlus);
    }
    return entries;
}

void ReduceLimitbreaksView::sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) {
    UnitGrid::Screen::sort(shown, order, ascending);
    engine::sortByKey(shown, [](Quorvane::ISimpleThumbnail* entry) {
        return UnitGrid::unitOf(entry)->getPlusCount() > 0 ? 0 : 1;
    });
}

void ReduceLimitbreaksView::thumbnailTapped(int, Quorvane::ISimpleThumbnail* thumbnail) {
    UnitModel* unit = UnitGrid::unitOf(thumbnail);
    if (!unit || unit->getPlusCount() == 0) return;
    keeper->setBaseUnit(unit);
    DefaultTransition::pushTo(ExchangeView::create(keeper), true);
}

void ReduceLimitbreaksView::thumbnailLongTapped(int, Quorvane::ISimpleThumbnail* thumbnail) {
    UnitModel* unit = UnitGrid::unitOf(thumbnail);
    if (!unit) return;
    UnitDetailView* detail = UnitDetailView::create(unit);
    if (detail) detail->setEnhanceEnabled(false);
    DefaultTransition::pushTo(detail, true);
}
