#include "Classes/View/Unit/Skin/UnitSkinView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/DialogParts.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/Skin/UnitSkinDictionaryView.h"
#include "Classes/View/Unit/Skin/UnitSkinListView.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListTips.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/List/ThumbnailTableView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/ItemTableView.h"
#include "Classes/models/Item/ItemThumbnailViewModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/widget/EditBox.h"

#include <algorithm>
#include <utility>

using Quorvane::ISimpleThumbnail;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("UnitSkinView", key);
}

bool canReleaseOne(UnitModel* unit) {
    const auto skins = unit->getValidSkins();
    return std::any_of(skins.begin(), skins.end(), [](const UnitSkinModel* skin) {
        return !skin->isUnlocked() && UnitSkinKeeper::canPay(*skin);
    });
}

}  // namespace

bool UnitSkinView::init(UnitSkinKeeper* given) {
    if (!ViewBase::init()) return false;
    layout =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Unit_Tiling_tab.ccbi");
    if (!layout) return false;
    addChild(layout);
    keeper = given;
    keeper->setDelegate(this);
    keeper->load();
    UnitGrid::Settings settings;
    settings.tabs.reset();
    settings.nobody = text("MESSAGE_NO_UNIT");
    settings.returnsToTop = true;
    grid = UnitGrid::create(this, layout, settings);
    if (!grid) return false;
    addChild(grid);
    addItemTable();
    tab = layout->GetUIComponent<UnitTab>("tab");
    tab->setType(UnitTab::Type::UnitSkin);
    tab->setIndexChanged([this](int) {
        showPage();
        if (auto* box = grid->getTable()->getSearchEditBox()) box->closeKeyboard();
    });
    loading = LoadingLayer::hold(this);
    keeper->inquireList();
    return true;
}

void UnitSkinView::addItemTable() {
    constexpr float kAbove = 10;
    Node* place = layout->GetUIComponent("TilingStage");
    listTop = place->getPositionY();
    itemTable = ItemTableView::create(skinItems, grid->getTable()->getViewSize(), kAbove, 0);
    itemTable->setDelegate(this);
    itemBar = placeList(place, itemTable);
    itemBar->setMargin(Vec2(10, 0));  // as the units' bar
    initItemList();
}

void UnitSkinView::onEnter() {
    // Skins are put on and released on others' screens, too, with controllers of their own.
    if (std::exchange(isKnown, true)) {
        keeper->setDelegate(this);
        keeper->load();
    }
    ViewBase::onEnter();
    Bars{Footer::Unit, "SKIN_UNIT", text("CAPTION")}.show();
    showPage();
}

void UnitSkinView::showPage() {
    const bool showsItems = tab->getIndex() == 1;
    grid->setShown(!showsItems);
    itemBar->setVisible(showsItems);
    itemTable->setTouchEnabled(showsItems);
    for (const char* part : {"CountCard", "UnitCount", "BugMAXUnitCount"})
        layout->setShown(part, !showsItems);
    const float strip = layout->GetChildLayer("filter")->getContentSize().height;
    layout->GetUIComponent("TilingStage")->setPositionY(listTop + (showsItems ? strip : 0));
    itemTable->setGLContentOffset(Vec2());
    grid->getTable()->setGLContentOffset(Vec2());
    showListTips(this, showsItems && skinItems.empty() ? text("MESSAGE_NO_ITEM") : "");
    if (!showsItems)
        grid->showButtons();
    else if (CaptionBar* bar = CaptionBar::getInstance())
        bar->setCustomView(nullptr);
    showsItems ? ResponsiveTableViewTransitions::transit(itemTable, nullptr)
               : ResponsiveTableViewTransitions::transit(grid->getTable(), nullptr);
}

// ---- What the player has ----

void UnitSkinView::successLoad() {
    if (!grid) return;
    grid->reload();
    initItemList();
}

void UnitSkinView::successInquireList() {
    loading = nullptr;
    keeper->load();
}

void UnitSkinView::failInquireList(int code) {
    giveUp(loading, code);
}

UnitGrid::Entries UnitSkinView::makeEntries() {
    Vector<UnitModel*> units;
    for (UnitModel* unit : My::folder()) {
        if (!unit->getValidSkins().empty()) units.pushBack(unit);
    }
    UnitGrid::Entries entries = UnitGrid::entriesOf(units);
    for (ISimpleThumbnail* cell : entries) {
        auto* entry = static_cast<ThumbnailViewModel*>(cell);
        if (canReleaseOne(entry->getUnit()))
            entry->setHighlight(true);
        else if (entry->getUnit()->getSkinReleases().empty())
            entry->setGrayout(true);
    }
    return entries;
}

void UnitSkinView::sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) {
    Screen::sort(shown, order, ascending);
    engine::sortByKey(shown, [](ISimpleThumbnail* cell) {
        const auto* entry = static_cast<ThumbnailViewModel*>(cell);
        return entry->isHighlight() ? 0 : entry->isGrayout() ? 2 : 1;
    });
}

void UnitSkinView::initItemList() {
    const std::vector<std::string> codes = UnitSkinModel::getItems();
    skinItems.clear();
    for (ItemModel* item : My::items()) {
        if (item->getCount() > 0 && std::count(codes.begin(), codes.end(), item->getCode()) > 0)
            skinItems.pushBack(ItemThumbnailViewModel::create(item));
    }
    engine::sortByKey(skinItems, [](ISimpleThumbnail* item) {
        return static_cast<ItemThumbnailViewModel*>(item)->getId();
    });
    itemTable->updateContents();
}

// ---- Taps ----

void UnitSkinView::thumbnailTapped(int, ISimpleThumbnail* thumbnail) {
    if (const auto* item = dynamic_cast<ItemThumbnailViewModel*>(thumbnail))
        return void(DefaultTransition::pushTo(UnitSkinDictionaryView::create(keeper, item->getId()), true));
    keeper->setBaseUnit(UnitGrid::unitOf(thumbnail));
    DefaultTransition::pushTo(UnitSkinListView::create(keeper), true);
}

void UnitSkinView::thumbnailLongTapped(int, ISimpleThumbnail* thumbnail) {
    const auto* item = dynamic_cast<ItemThumbnailViewModel*>(thumbnail);
    if (!item) {
        DefaultTransition::pushTo(UnitDetailView::create(UnitGrid::unitOf(thumbnail)), true);
    } else if (Node* content = dialogItem(*item)) {
        if (DialogLayer* dialog = DialogLayer::showOKDialog("", nullptr)) dialog->setContent(content);
    }
}
