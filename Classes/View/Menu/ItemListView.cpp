#include "Classes/View/Menu/ItemListView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/DialogParts.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListTips.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/ItemTableView.h"
#include "Classes/models/Item/ItemThumbnailViewModel.h"
#include "Classes/models/Player/My.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::DateTime;
using Quorvane::ISimpleThumbnail;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("ItemListView", key);
}

}  // namespace

bool ItemListView::init() {
    if (!ViewBase::init()) return false;
    keeper = ItemListKeeper::create();
    keeper->setDelegate(this);
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/ThumbnailListAnchor.ccbi");
    if (!layout) return false;
    addChild(layout);
    collectItems();

    constexpr float kTopSpace = 10;
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    table = ItemTableView::create(thumbnails, fitBetweenMargins(place), kTopSpace, 0);
    table->setDelegate(this);
    auto* bar = Quorvane::ScrollBar::create(table);
    bar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    bar->setMargin(Vec2(5, 0));
    place->addChild(bar);

    if (thumbnails.empty()) showListTips(this, text("MESSAGE_NO_ITEM"));
    return true;
}

// Those that are traded for weapons have a place of their own.
void ItemListView::collectItems() {
    const DateTime now = DateTime::now(true);
    Vector<ItemModel*> items;
    for (ItemModel* item : My::items()) {
        if (item->getGrantWeaponId() < 0 && item->getCount() > 0 && item->getStart() <= now &&
            item->getEnd() >= now)
            items.pushBack(item);
    }
    std::sort(items.begin(), items.end(),
              [](const ItemModel* a, const ItemModel* b) { return a->getId() < b->getId(); });
    for (ItemThumbnailViewModel* item : ItemThumbnailViewModel::createViewModelsFrom(items))
        thumbnails.pushBack(item);
}

void ItemListView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Home, "ITEM_LIST", text("CAPTION")}.show();
    ResponsiveTableViewTransitions::transit(table, nullptr);
}

void ItemListView::thumbnailTapped(int, ISimpleThumbnail* thumbnail) {
    auto* item = dynamic_cast<ItemThumbnailViewModel*>(thumbnail);
    Node* content = item ? dialogItem(*item) : nullptr;
    if (!content) return;
    DialogLayer* dialog = nullptr;
    if (item->isPassive()) {
        auto answered = [this, code = item->getCode()](auto*, DialogLayer::ButtonID button) {
            if (button == DialogLayer::Button1) use(code);
        };
        dialog = DialogLayer::showTwoButtonDialog("", text("CAPTION_USE"), text("CAPTION_CLOSE"),
                                                  engine::whileAlive(this, answered));
    } else {
        dialog = DialogLayer::showOKDialog("", nullptr);
    }
    if (dialog) dialog->setContent(content);
}

void ItemListView::use(const std::string& code) {
    loading = LoadingLayer::hold(this);
    usedCode = code;
    keeper->use(code);
}

void ItemListView::successUse() {
    loading = nullptr;
    DialogLayer::showOKDialog(Quorvane::String::format(usedCode, text("MESSAGE_USED")), nullptr);
    table->updateAllUsedCells();
}

void ItemListView::failUse(int code) {
    giveUp(loading, code);
}
