/*
 * The common screen behind several lists of players; a subclass supplies the entries and starts
 * the request. updateContents() is the centre: the filter turns getEntries() into shown, and the
 * table then builds its rows from shown alone. So an index from the table counts in shown, not in
 * the controller's list. init() leaves loading held, and the subclass must call end() once its
 * answer has come, or the screen stays blocked.
 */
#include "Classes/View/Friend/FriendListFrame.h"

#include "Classes/Keeper/Friend/FriendListKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Friend/FriendDetailView.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using engine::whileAlive;
using Quorvane::Localized;

// Both the file to read and the name under which the node is found again.
static constexpr const char* kNotice = "Tips_TextOnly_monthly.ccbi";

bool FriendListFrame::init() {
    constexpr float kSpaceAbove = 10;
    if (!ViewBase::init()) return false;
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Friend_List.ccbi");
    if (!layout) return false;
    addChild(layout);
    keepOffEdges(layout, {}, {"FriendCount"});
    UILayer* strip = layout->GetChildLayer("filter");
    // Lowers the strip by the device's top margin: at a margin of 40, a strip at 900 goes to 860.
    strip->setPositionY(strip->getPositionY() - Quorvane::Internal::DeviceWrapper::getMarginTop());
    Node* place = layout->GetUIComponent("TilingStage");
    table = ResponsiveTableView::createWithSearch(this, fitBetweenMargins(place), nullptr, kSpaceAbove,
                                                  form.spaceBelow);
    table->setDelegate(this);
    scrollBar = placeList(place, table);
    // getViewId() is virtual and already answers for the subclass here, so each id has its own
    // stored wishes. Order and direction stay at the defaults of the settings.
    friendFilter =
        FriendFilter::create(this, table, strip, {getViewId(), FriendFilter::orders(form.without)});
    addChild(friendFilter);
    // Hidden until showCounts() has figures to show.
    layout->setShown("FriendCount", false);
    loading = LoadingLayer::hold(this);
    return true;
}

void FriendListFrame::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Home, form.tips, text("CAPTION")}.show();
    showButtons();
}

void FriendListFrame::showButtons() {
    auto* buttons = CCBManager::getInstance()->readFile<UILayer>("View/Unit_FilterItem3.ccbi");
    // The buttons are given to the caption bar, not to this screen, so a tap has to be bound to
    // the screen's life.
    buttons->whenTapped("sort", whileAlive(this, [this] { showSortDialog(); }));
    if (CaptionBar* caption = CaptionBar::getInstance()) caption->setCustomView(buttons);
}

std::string FriendListFrame::text(const char* key) const {
    return Localized::textOf(getViewId(), key);
}

// ---- The list ----

FriendFilter::List FriendListFrame::filtered(const FilterInfo& filter) const {
    return FriendComparer::filterByInfo(getEntries(), filter);
}

void FriendListFrame::updateContents() {
    // Must come before the table is told, since the table asks for its rows and their number from
    // shown. The notice comes last, as it depends on shown too.
    shown = friendFilter->update();
    table->updateContentsFromTop();
    scrollBar->resetPosition();
    showNotice();
}

void FriendListFrame::popIn() {
    ResponsiveTableViewTransitions::transit(table, nullptr);
}

void FriendListFrame::showNotice() {
    // Taken away first, so repeated updates don't pile up notices.
    removeChildByName(kNotice);
    if (!shown.empty() || !form.hasNotices || (howTo && howTo->isVisible())) return;
    auto* notice = CCBManager::getInstance()->readFile<UILayer>(std::string("View/") + kNotice);
    // With no entries at all the screen's own text is used. If there are twelve but the filter
    // lets none through, the general one for lists is.
    const std::string section = getEntries().empty() ? getViewId() : "HelperListView";
    notice->setText("NaviText", Localized::textOf(section, "MESSAGE_NO_ITEM"));
    addChild(notice, 0, kNotice);
}

// With 50 places, 30 friends mark nothing, 50 turn the count yellow, and 52 leave the count as it
// is but turn the number of places red.
void FriendListFrame::showCounts(const Vector<FriendModel*>& counted) {
    const int count = static_cast<int>(counted.size()), places = My::player()->getFriendSlotSize();
    const struct {
        const char* label;
        int number;
        bool isMarked;
        engine::Color3B mark;
    } figures[] = {{"lab_FriendCount", count, count == places, engine::Color3B::yellow},
                   {"lab_FriendCountMax", places, count > places, engine::Color3B::red}};
    layout->setShown("FriendCount", true);
    for (int i = 0; i < 2; ++i) {
        layout->setText(figures[i].label, std::to_string(figures[i].number));
        Node* label = layout->GetUIComponent(figures[i].label);
        // Remembered once, before the first change; read later, it could be the mark's colour and
        // the label would never get its own back.
        if (!countColors[i]) countColors[i] = label->getColor();
        label->setColor(figures[i].isMarked ? figures[i].mark : *countColors[i]);
    }
}

void FriendListFrame::showNoFriends(bool nobody) {
    constexpr int kAbove = 100;
    // Built when first needed and then only shown or hidden. While there has been somebody each
    // time, nothing is built and the method ends early.
    if (nobody && !howTo) {
        howTo = CCBManager::getInstance()->readFile<UILayer>("View/Friend_List_NoFriend.ccbi");
        Quorvane::MultiColorLabel::createInPlaceOf(howTo->GetUIComponent<engine::Label>("howto"))
            ->setString(Localized::textOf("FriendListView", "NO_FRIENDS"));
        addChild(howTo, kAbove);
    }
    if (!howTo) return;
    howTo->setVisible(nobody);
    layout->GetChildLayer("filter")->setVisible(!nobody);
    scrollBar->setVisible(!nobody);
    table->setTouchEnabled(!nobody);
    if (!nobody) return;
    // Only showCounts() shows it again, so a caller that wants both must call that one first.
    layout->setShown("FriendCount", false);
    // On the first call updateContents() may have put up a notice, as howTo didn't exist yet.
    removeChildByName(kNotice);
}

// ---- Rows ----

Size FriendListFrame::cellSizeForTable(engine::TableView*) {
    return Size(605, form.rowHeight);
}

long FriendListFrame::numberOfCellsInTableView(engine::TableView*) {
    return static_cast<long>(shown.size());
}

engine::TableViewCell* FriendListFrame::tableCellAtIndex(engine::TableView* list, long index) {
    const ListRow row = emptyRow(list, index);
    FriendModel* entry = shown[static_cast<std::size_t>(index)];
    FriendListItem* item = FriendListItem::create(form.rows);
    if (!item) return row.cell;
    item->setData(entry);
    item->setAnchorPoint(Vec2());  // its middle is the layout's
    item->setPosition(Vec2(row.root->getContentSize() / 2));
    row.root->addChild(item, 0, ResponsiveRootNode::kTag);
    // Holds the unit itself, so the tap still works if the entry is gone by then. Without a unit
    // it does nothing.
    item->getThumbnail()->setTarget(nullptr, [unit = RefPtr<UnitModel>(entry->getHelper())](auto*) {
        if (unit) DefaultTransition::pushTo(UnitDetailView::create(unit), true);
    });
    // Last, so that a subclass can change what setData() has shown.
    fillRow(item, entry);
    return row.cell;
}

void FriendListFrame::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    openProfile(shown[static_cast<std::size_t>(cell->getIndex())]);
}

// For players who aren't friends: the card gets a keeper of its own and is told so. The friends'
// list overrides this.
void FriendListFrame::openProfile(FriendModel* entry) {
    DefaultTransition::pushTo(FriendDetailView::create(FriendListKeeper::create(), entry, false), true);
}

// ---- What rows can do ----

void FriendListFrame::ask(const std::string& question, std::function<void()> act) {
    // Any answer but Yes changes nothing. After Yes the wait begins before act() runs, so even an
    // immediate answer can end it; act() must therefore lead to end() in every case.
    auto answered = [this, act = std::move(act)](auto*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::Yes) return;
        loading = LoadingLayer::hold(this);
        act();
    };
    DialogLayer::showYesNoDialog(question, whileAlive(this, answered));
}

// Zero means success. The wait is over before a failure is told.
void FriendListFrame::end(int code) {
    loading = nullptr;
    if (code != 0) showFailure(code);
}
