#include "Classes/View/TotalWar/Status/TotalWarStatusAssignDetailView.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/TotalWar/Corps/CorpsBars.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/Enhance/UnitEnhanceView.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/Thumbnail/IndicateStatusSwitcher.h"
#include "Classes/models/TotalWar/TotalWarLogic.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

using Status = ThumbnailViewModel::IndicateStatuses;
using SubStatus = ThumbnailViewModel::SubIndicateStatuses;

namespace {

// What thumbnails say in each tab.
struct Shown {
    Status status;
    SubStatus choice;  // of the switcher
};
constexpr Shown kShown[] = {{Status::Hp, SubStatus::Hp},
                            {Status::Attack, SubStatus::Attack},
                            {Status::Heal, SubStatus::Heal},
                            {Status::Defense, SubStatus::Defense}};

void markOutdone(const UnitGrid::Entries& entries, StatusTabs::Type type) {
    const std::set<int>& outdone = TotalWarLogic::getInstance()->getExcluded(type);
    for (Quorvane::ISimpleThumbnail* entry : entries) {
        static_cast<ThumbnailViewModel*>(entry)->duplicateId =
            outdone.count(UnitGrid::unitOf(entry)->getSeq()) > 0;
    }
}

}  // namespace

bool TotalWarStatusAssignDetailView::init() {
    if (!ViewBase::init()) return false;
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/TotalWar/TotalWar_Status_Detail.ccbi");
    if (!layout) return false;
    addChild(layout);
    keepOffEdges(layout, {"nodeTop"}, {});
    if (auto* total = layout->GetChildLayer("totalStatus")) {
        total->setShown("btnDetail", false);
        if (Node* figure = total->GetUIComponent("lblTotalStatus")) {
            figure->setAnchorPoint(Vec2(0.5f, 0.5f));
            figure->setPositionX(total->getContentSize().width / 2);
        }
    }
    tabs = std::make_unique<StatusTabs>(layout, [this] { chooseStatus(); });
    tabs->refresh();

    UnitGrid::Settings settings;
    settings.filter = {"TOTALWAR_FOLDER_FILTER", ""};
    settings.order = {"TOTALWAR_FOLDER_SORT", ""};
    settings.ascending = true;
    settings.offered.clear();
    for (int order = 0; order <= static_cast<int>(SortOrder::Bug); ++order)
        settings.offered.push_back(static_cast<SortOrder>(order));
    settings.offered.push_back(SortOrder::Favorite);
    settings.hasSearch = settings.countsFolder = false;
    settings.tabs = std::nullopt;
    settings.strip = "Filter";
    settings.spaceBelow = 160;
    grid = UnitGrid::create(this, layout, settings);
    if (!grid) return false;
    addChild(grid);
    updateSwitcher();
    return true;
}

void TotalWarStatusAssignDetailView::onEnter() {
    tabs->refresh();
    grid->reload();
    ViewBase::onEnter();
    showCorpsBars(Quorvane::Localized::textOf("TotalWar", "CAPTION_STATUS_DETAIL"), false, nullptr);
    grid->showButtons();
}

void TotalWarStatusAssignDetailView::updateSwitcher() {
    const auto type = static_cast<std::size_t>(tabs->getType());
    if (grid->getSwitcher()) grid->getSwitcher()->setIndicateStatus(kShown[type].choice);
}

// The list keeps its order and its place.
void TotalWarStatusAssignDetailView::chooseStatus() {
    const Shown& shown = kShown[static_cast<std::size_t>(tabs->getType())];
    updateSwitcher();
    for (Quorvane::ISimpleThumbnail* entry : grid->getShown()) {
        auto* unit = static_cast<ThumbnailViewModel*>(entry);
        unit->setStatus(shown.status);
        unit->setSubStatus(subStatusOf(shown.choice));
    }
    markOutdone(grid->getShown(), tabs->getType());
    grid->redraw();
}

// ---- The list ----

UnitGrid::Entries TotalWarStatusAssignDetailView::makeEntries() {
    UnitGrid::Entries entries;
    for (ThumbnailViewModel* unit : ThumbnailViewModel::createViewModelsFrom(UnitModel::getUnitsInFolder()))
        entries.pushBack(unit);
    return entries;
}

void TotalWarStatusAssignDetailView::sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) {
    Screen::sort(shown, order, ascending);
    markOutdone(shown, tabs->getType());
}

void TotalWarStatusAssignDetailView::thumbnailTapped(int, Quorvane::ISimpleThumbnail* thumbnail) {
    const auto* entry = static_cast<ThumbnailViewModel*>(thumbnail);
    if (entry->isBan() || !entry->getUnit()) return;
    DefaultTransition::pushTo(UnitEnhanceView::createFor(entry->getUnit()), true);
}

void TotalWarStatusAssignDetailView::thumbnailLongTapped(int, Quorvane::ISimpleThumbnail* thumbnail) {
    DefaultTransition::pushTo(UnitDetailView::create(grid->getShown(), thumbnail), true);
}
