#include "Classes/View/Gift/GiftView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Gift/CollectivelyReceiveDialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cstdlib>
#include <tuple>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using engine::whileAlive;

namespace {

constexpr const char* kNotice = "Tips_TextOnly_monthly.ccbi";

std::string text(const char* key) {
    return Quorvane::Localized::textOf("GiftView", key);
}

}  // namespace

bool GiftView::init(GiftKeeper* given) {
    constexpr float kTopMargin = 20;
    if (!Layer::init()) return false;
    keeper = given;
    keeper->setDelegate(this);
    layout = CCBManager::getInstance()->readFile<UILayer>("View/MyPage_Giftbox.ccbi");
    if (!layout) return false;
    addChild(layout);
    tabLayer = layout->GetChildLayer("tab");
    for (const char* button : {"button_left", "button_right"}) tabLayer->AddInputDelegate(button, this);
    keepOffEdges(layout, {"tabAnchor"}, {});
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    table = ResponsiveTableView::create(this, fitBetweenMargins(place), nullptr, kTopMargin);
    table->setDelegate(this);
    scrollBar = placeList(place, table);
    updateBars();
    load();
    return true;
}

void GiftView::load() {
    currentTab = Unreceived;
    isReceivedListLoaded = false;
    My::gifts().clear();
    loading = LoadingLayer::hold(this);
    keeper->getGifts();
}

void GiftView::onEnter() {
    ViewBase::onEnter();
    if (!receiveAllButton) {
        receiveAllButton =
            CCBManager::getInstance()->readFile<UILayer>("View/Gift_CollectivelyReceiveButtonItem.ccbi");
        if (receiveAllButton) receiveAllButton->AddInputDelegate("collectively_receive", this);
    } else if (!std::equal(known.begin(), known.end(), My::gifts().begin(), My::gifts().end())) {
        load();
    }
    updateBars();
}

// A link may lead to another gift box, or home, which only counts the gifts. Both use the same list.
void GiftView::onExit() {
    known = My::gifts();
    ViewBase::onExit();
}

void GiftView::updateBars() {
    const bool isWaiting = currentTab == Unreceived;
    tabLayer->setShown("base_left", isWaiting);
    tabLayer->setShown("base_right", !isWaiting);
    if (!isRunning()) return;
    Bars{Footer::Home, isWaiting ? "PRESENT_BOX" : "PRESENT_BOX_RECEIVED", text("CAPTION")}.show();
    CaptionBar* bar = CaptionBar::getInstance();
    if (!bar) return;
    bar->setMultiButtonText(text("LABEL_MULTI"));
    bar->setMultiButtonCallback([this] { showConfirm(); });
    bar->setMultiButtonVisible(!isWaiting && !gifts.empty());
    bar->setCustomView(isWaiting && !gifts.empty() ? receiveAllButton.get() : nullptr);
}

void GiftView::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "button_left") switchTo(Unreceived);
    if (name == "button_right") switchTo(Received);
    if (name == "collectively_receive") {
        CollectivelyReceiveDialogLayer::showDialog(
            whileAlive(this, [this](const GiftKeeper::CollectivelyReceiveFilterInfo& filter) {
                loading = LoadingLayer::hold(this);
                keeper->collectivelyReceive(filter);
            }));
    }
}

void GiftView::switchTo(Tab tab) {
    currentTab = tab;
    ResponsiveTableViewTransitions::transitOut(table, [this] {
        if (currentTab == Unreceived || isReceivedListLoaded) return enterRows();
        loading = LoadingLayer::hold(this);
        keeper->getReceivedGifts(1);
    });
}

// ---- The list ----

void GiftView::enterRows() {
    updateCurrent();
    table->setGLContentOffset(Vec2());
    ResponsiveTableViewTransitions::transit(table, nullptr);
}

void GiftView::updateCurrent() {
    gifts.clear();
    for (GiftModel* gift : My::gifts()) {
        const bool isOnlyCounted = !gift->getItem();  // by a home above this screen
        if (!isOnlyCounted && gift->isReceived() == (currentTab == Received)) gifts.pushBack(gift);
    }
    sort(gifts);
    table->reloadData();
    scrollBar->resetPosition();
    updateBars();
    showNotice();
}

void GiftView::showNotice() {
    if (Node* old = getChildByName(kNotice)) old->removeFromParent();
    if (!gifts.empty()) return;
    auto* notice = CCBManager::getInstance()->readFile<UILayer>(std::string("View/") + kNotice);
    if (!notice) return;
    notice->setName(kNotice);
    notice->setText("NaviText",
                    text(currentTab == Unreceived ? "NO_ITEM_TO_RECEIVE" : "NO_ITEM_ALREADY_RECEIVED"));
    addChild(notice);
}

void GiftView::sort(Vector<GiftModel*>& gifts) {
    // Later dates and, of one date, higher numbers come first; then ids that are no numbers, in their order.
    std::stable_sort(gifts.begin(), gifts.end(), [](const GiftModel* a, const GiftModel* b) {
        auto keyOf = [](const GiftModel* gift) {
            const std::string& id = gift->getGiftId();
            const bool isNumber = !id.empty() && Quorvane::String::isDigit(id);
            return std::make_tuple(!isNumber, isNumber ? -std::atoll(id.c_str()) : 0, isNumber ? "" : id);
        };
        if (a->isReceived() != b->isReceived()) return b->isReceived();
        if (a->getReceipt() != b->getReceipt()) return a->getReceipt() > b->getReceipt();
        return keyOf(a) < keyOf(b);
    });
}

std::string GiftView::formatDate(const std::string& date) {
    constexpr std::size_t kWhole = 19;
    return date.size() < kWhole ? "" : Quorvane::DateTime::fromString(date).toDisplayString("%m/%d");
}

long GiftView::numberOfCellsInTableView(engine::TableView*) {
    return static_cast<long>(gifts.size());
}

engine::TableViewCell* GiftView::tableCellAtIndex(engine::TableView* list, long index) {
    constexpr float kTitleWidth = 290;
    auto row = listRow(list, index, "View/Gift_BonusListItem.ccbi");
    GiftModel* gift = gifts[static_cast<std::size_t>(index)];
    showReward(row.content, *gift->getItem(), StackCount::Shown);
    row.content->setShown("new", !gift->isChecked());
    for (const char* name : {"glay", "received"}) row.content->setShown(name, gift->isReceived());
    const int amount =
        gift->getItem()->getUnit() ? 1 : gift->getItem()->getQuantity();  // units say it themselves
    row.content->setText("amount", amount > 1 ? Quorvane::Number::format(amount, "x%d") : "");
    row.content->setText("title", Formatter::getGiftTitleFrom(gift));
    if (auto* title = row.content->GetUIComponent<engine::Label>("title"))
        ViewHelper::unitLabelShorten(title, kTitleWidth);
    row.content->setText("summary", gift->getSummary());
    row.content->setText("receipt", formatDate(gift->getReceipt()));
    row.content->setText("expire", formatDate(gift->getExpire()));
    row.content->setShown("limit", !formatDate(gift->getExpire()).empty());
    return row.cell;
}

void GiftView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    showDetail(gifts[static_cast<std::size_t>(cell->getIndex())]);
}

// ---- One gift ----

void GiftView::showDetail(GiftModel* gift) {
    auto answered = [this, gift = RefPtr<GiftModel>(gift)](auto*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::Button1) return;
        loading = LoadingLayer::hold(this);
        selectedGift = gift;
        if (gift->isReceived()) {
            keeper->remove(gift);
        } else {
            keeper->receive(gift);
        }
    };
    auto* dialog = DialogLayer::showTwoButtonDialog(
        gift->getDescription(), text(gift->isReceived() ? "DIALOG_DELETE" : "DIALOG_RECEIVE"),
        text("DIALOG_CLOSE"), whileAlive(this, answered));
    if (!dialog) return;
    dialog->setHeaderVisible(true);
    dialog->setHeaderTitle(text("DIALOG_HEADER"));
    keeper->check(gift);
}

void GiftView::showConfirm() {
    const auto count =
        std::count_if(gifts.begin(), gifts.end(), [](auto* gift) { return gift->isReceived(); });
    DialogLayer::showYesNoDialog(
        Quorvane::Number::format(static_cast<int>(count), text("DELETE_ALL_CONFIRM")),
        whileAlive(this, [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
            if (button != DialogLayer::Yes) return;
            loading = LoadingLayer::hold(this);
            keeper->removeReceived();
        }));
}

// ---- Answers ----

void GiftView::successGetGifts() {
    loading = nullptr;
    enterRows();
}

void GiftView::successGetReceivedGifts() {
    loading = nullptr;
    isReceivedListLoaded = true;
    enterRows();
}

// The rows have gone: they come back with what there is.
void GiftView::failGetReceivedGifts(int code) {
    loading = nullptr;
    isReceivedListLoaded = false;
    currentTab = Unreceived;
    enterRows();
    showFailure(code);
}

void GiftView::successCheck() {
    table->updateContents();
}

void GiftView::successRemove() {
    loading = nullptr;
    updateCurrent();
}

void GiftView::failGetGifts(int code) {
    loading = nullptr;
    updateCurrent();
    showFailure(code);
}

void GiftView::failCheck(int code) {
    showFailure(code);
}

void GiftView::failReceive(int code) {
    giveUp(loading, code);
}

void GiftView::failCollectivelyReceive(int code) {
    giveUp(loading, code);
}

void GiftView::failRemove(int code) {
    giveUp(loading, code);
}
