/*
 * Shows the board's statuses as a short row of icons and, while a finger holds the button, as a
 * scrolling window of details. The panel owns both lists and one touch listener: touching opens
 * the window, moving scrolls it and letting go closes it. Each list copies what it needs from the
 * adapter when it reloads, and its table then draws cells from that copy. The panel reloads both
 * when it is made and whenever the player's input phase begins.
 */
#include "Classes/Battle/View/Status/PuzzleSkillsLayer.h"

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using engine::TableView;
using engine::TableViewCell;

namespace Battle {
namespace {

// Finds the layout again in a cell that the table hands out for reuse.
constexpr int kLayoutTag = 123;

std::string textOf(const char* key) {
    return Quorvane::Localized::textOf("BattleScene", std::string("PANEL_STATUS_DETAILS_") + key);
}

template <class List>
List* createList(Size size, bool (List::*init)(Size)) {
    // The init methods are private, so each `create` passes its own as a pointer, which this
    // template couldn't name itself. If init fails, the RefPtr frees the list and the caller gets
    // null.
    auto list = engine::RefPtr<List>::adopt(new List);
    return (list->*init)(size) ? engine::pooled(list) : nullptr;
}

// A list that no finger moves by itself.
TableView* addTable(engine::TableViewDataSource* source, Size size, engine::ScrollDirection direction) {
    auto table = engine::RefPtr<TableView>::adopt(new TableView);
    table->initWithViewSize(size, nullptr);
    table->setDataSource(source);
    table->setDirection(direction);
    table->setVerticalFillOrder(engine::FillOrder::topDown);
    table->setTouchEnabled(false);
    return engine::pooled(table);
}

// The cell's layout, read once for each cell; null without its file.
UILayer* layoutOf(TableViewCell* cell, const char* file) {
    // A reused cell still carries its layout from an earlier row, so callers must set again
    // whatever can differ between rows.
    if (auto* layout = dynamic_cast<UILayer*>(cell->getChildByTag(kLayoutTag))) return layout;
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
    if (layout) cell->addChild(layout, 0, kLayoutTag);
    return layout;
}

}  // namespace

// ---- Icons ----

PuzzleSkillsIconsListView* PuzzleSkillsIconsListView::create(Size size) {
    return createList(size, &PuzzleSkillsIconsListView::init);
}

PuzzleSkillsIconsListView::~PuzzleSkillsIconsListView() {
    // The table keeps a pointer to this list as its source and may outlive it, so the link is cut
    // first.
    if (tableView) tableView->setDataSource(nullptr);
}

bool PuzzleSkillsIconsListView::init(Size size) {
    if (!Layer::init()) return false;
    tableView = addTable(this, size, engine::ScrollDirection::horizontal);
    addChild(tableView);
    return true;
}

// Copies icon names and turns, so drawing a cell later doesn't touch a status that may be gone.
// The result counts all statuses, not just the icons kept: with 12 statuses there are 10 icons and
// the result is 12, which tells the panel to show the ellipsis.
std::size_t PuzzleSkillsIconsListView::reloadData() {
    const std::vector<StatusNodeBase*> statuses = PuzzleSkillsAdapter::GetStatuses(false);
    icons.clear();
    for (StatusNodeBase* status : statuses) {
        if (icons.size() == kMost) break;
        const int turns = status->getTurn();
        // Below 0 a status has no end, so it gets the sign instead of a number.
        icons.push_back({status->getIconName(), turns < 0 ? "∞" : std::to_string(turns)});
    }
    tableView->reloadData();
    return statuses.size();
}

TableViewCell* PuzzleSkillsIconsListView::tableCellAtIndex(TableView* table, long index) {
    TableViewCell* cell = table->dequeueCell();
    if (!cell) cell = TableViewCell::create();
    UILayer* layout = layoutOf(cell, "asset/interface/ui/duv_PanelStatusIcon.ccbi");
    if (!layout) return cell;
    // The index fits because the table's cell count comes from this same vector.
    const Icon& icon = icons[static_cast<std::size_t>(index)];
    layout->setPicture("icon", icon.frame);
    // The layout has three labels for the turns; all get the same text, whichever of them is seen.
    for (const char* label : {"turn1Label", "turn2Label", "turn3Label"}) layout->setText(label, icon.turns);
    return cell;
}

// ---- Details ----

PuzzleSkillsDetailsListView* PuzzleSkillsDetailsListView::create(Size size) {
    return createList(size, &PuzzleSkillsDetailsListView::init);
}

PuzzleSkillsDetailsListView::~PuzzleSkillsDetailsListView() {
    if (tableView) tableView->setDataSource(nullptr);
}

bool PuzzleSkillsDetailsListView::init(Size size) {
    if (!Layer::init()) return false;
    tableView = addTable(this, size, engine::ScrollDirection::vertical);
    scrollBar = Quorvane::ScrollBar::create(tableView);
    if (!scrollBar) return false;
    scrollBar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    scrollBar->setMargin({0, 0});
    // The bar gives up its own listeners; scrolling comes from the panel's touch through `scroll`.
    scrollBar->removeListeners();
    addChild(scrollBar);
    return true;
}

// The items must be replaced before the table reloads, since the table asks this list for count
// and cells. The bar follows last, once the table has its new content.
void PuzzleSkillsDetailsListView::reloadData() {
    items = PuzzleSkillsAdapter::GetDetailedStatuses();
    tableView->reloadData();
    scrollBar->resetPosition();
}

// One layout serves all three kinds of row: the timeline chosen at the end of each branch switches
// between them. A missing layout leaves the cell blank.
TableViewCell* PuzzleSkillsDetailsListView::tableCellAtIndex(TableView* table, long index) {
    constexpr float kNameWidth = 350;
    using Item = PuzzleSkillsDetailsListItem;
    TableViewCell* cell = table->dequeueCell();
    if (!cell) cell = TableViewCell::create();
    UILayer* layout = layoutOf(cell, "asset/interface/ui/duv_PanelStatusIcon_Details.ccbi");
    if (!layout) return cell;
    layout->setPositionY(10);
    const Item& item = items[static_cast<std::size_t>(index)];
    if (item.kind == Item::Unit) {
        layout->setText("unitNameLabel", item.unitName);
        ViewHelper::unitLabelShorten(layout->GetUIComponentAtAll<engine::Label>("unitNameLabel"), kNameWidth);
        int color = 0;
        for (const char* name : {"Red", "Green", "Blue", "Yellow"}) {
            // The colours count from 1, so attribute 3 shows the Blue background and hides the
            // other three. A value outside 1 to 4 shows none.
            layout->setShown(std::string("unitHeaderBackground") + name, item.attribute == ++color);
        }
        layout->playTimeline("unitHeader");
    } else if (item.kind == Item::Nothing) {
        layout->setText("emptyLabel", textOf("NO_STATUSES"));
        layout->playTimeline("empty");
    } else {
        layout->setPicture("icon", item.iconName);
        layout->setText("descriptionLabel", item.description);
        layout->setText("turnLabel", Quorvane::Number::format(item.turn, textOf("TURN_COUNT")));
        layout->setText("infiniteLabel", textOf("INFINITE"));
        layout->setText("inactiveLabel", textOf("INACTIVE"));
        layout->setText("countLabel", Quorvane::Number::format(item.dropCount, textOf("DROP_COUNT")));
        // At most one of these two is shown: 3 turns left show the turn label, -1 shows the
        // infinite one, and an inactive status shows neither. Being set for every status row, they
        // don't keep what a reused cell showed before.
        layout->setShown("turnLabel", item.active && item.turn >= 0);
        layout->setShown("infiniteLabel", item.active && item.turn < 0);
        layout->setShown("countLabel", item.dropCount > 0);
        layout->playTimeline(item.active ? "statusActive" : "statusInactive");
    }
    return cell;
}

// The finger stays near the icons, so a short way leads through the whole list, as on a scroll bar.
void PuzzleSkillsDetailsListView::scroll(float dy) {
    // The offset runs from `lowest`, a negative number, up to 0.
    const float view = tableView->getViewSize().height, lowest = tableView->minContainerOffset().y;
    // Without height there is nothing to divide by. If the content fits, there is nothing to
    // scroll, and a `lowest` above 0 would give clamp its bounds in the wrong order.
    if (view <= 0 || lowest >= 0) return;
    const float whole = view - lowest;
    // With a view of 300 and a lowest offset of -600 the whole is 900, so each point of the finger
    // moves the list by 3. A dy of 10 takes the offset from -300 to -330, against the finger.
    const float place = tableView->getContentOffset().y - dy * whole / view;
    tableView->setContentOffset({0, std::clamp(place, lowest, 0.0f)});
    scrollBar->resetPosition();
}

// ---- Panel ----

PuzzleSkillsLayer* PuzzleSkillsLayer::create() {
    return engine::make<PuzzleSkillsLayer>();
}

// The order matters: the lists need the anchors' sizes, and the listener and the reload need the
// lists.
bool PuzzleSkillsLayer::init() {
    if (!Layer::init()) return false;
    dialogLayout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/ui/duv_PanelStatusDialog.ccbi");
    Node* icons = dialogLayout ? dialogLayout->GetUIComponentAtAll("iconsScrollAnchor") : nullptr;
    Node* details = dialogLayout ? dialogLayout->GetUIComponentAtAll("detailsScrollAnchor") : nullptr;
    // The panel then stays empty but usable: no listener is set, so `open` and `close` are never
    // reached from a touch, and `reloadData` returns at once.
    if (!icons || !details) return true;  // logged
    setContentSize(dialogLayout->getContentSize());
    addChild(dialogLayout);
    iconsList = PuzzleSkillsIconsListView::create(icons->getContentSize());
    icons->addChild(iconsList);
    detailsList = PuzzleSkillsDetailsListView::create(details->getContentSize());
    details->addChild(detailsList);
    dialogLayout->setText("detailsTitleLabel", textOf("HEADER"));

    auto listener = engine::TouchListener::create();
    // Swallows only a touch that `open` accepts; others go on to what lies beneath.
    listener->setSwallowTouches(true);
    listener->onTouchBegan = [this](Touch* touch, Event*) { return open(touch); };
    listener->onTouchMoved = [this](Touch* touch, Event*) { detailsList->scroll(touch->getDelta().y); };
    // A cancelled touch must close the window too, or it would stay open with no finger on it.
    listener->onTouchEnded = listener->onTouchCancelled = [this](Touch*, Event*) { close(); };
    getEventDispatcher()->addListener(listener, this);

    if (BattleManager* battle = BattleManager::getInstance()) {
        // Each new input phase may bring another acting unit and fewer turns left, so the lists
        // are read again.
        battle->GetState(StateId::PlayerInput)
            ->SetDelegator(State::PhaseBegin, this, &PuzzleSkillsLayer::reloadData);
    }
    reloadData();
    return true;
}

void PuzzleSkillsLayer::reloadData() {
    if (!detailsList) return;
    detailsList->reloadData();
    const std::size_t count = iconsList->reloadData();
    dialogLayout->setShown("ellipsis", count > PuzzleSkillsIconsListView::kMost);
}

// Returning false declines the touch, and then no move or end of it arrives here. The window opens
// only in the player's input phase and only from the button.
bool PuzzleSkillsLayer::open(Touch* touch) {
    const BattleManager* battle = BattleManager::getInstance();
    const Node* button = dialogLayout->GetUIComponentAtAll("openDetailsButton");
    if (!battle || !battle->getCurrentState().isRunning(StateId::PlayerInput) || !button) return false;
    // The bounding box is given in the coordinates of the button's parent, so the touch is
    // converted to those.
    if (!button->getBoundingBox().containsPoint(
            button->getParent()->convertToNodeSpace(touch->getLocation()))) {
        return false;
    }
    // Statuses may have changed since the phase began, so the details are read afresh.
    detailsList->reloadData();
    raiseWindow();
    dialogLayout->playTimeline("Window Open");
    return true;
}

// Over the header and its buttons, which stand above the party. It stays there: the layout moves it all the
// same.
void PuzzleSkillsLayer::raiseWindow() {
    constexpr int kWindowZ = 9000;
    Node* scene = BattleSceneBase::getInstance();
    // The RefPtr keeps the window alive between leaving its old parent and joining the scene.
    const RefPtr<Node> window = dialogLayout->GetUIComponentAtAll("window");
    if (!scene || !window) return;
    // Converted while the old parent is still there, so the window doesn't jump on the screen.
    // Once it hangs on the scene, the two conversions cancel out.
    window->setPosition(
        scene->convertToNodeSpace(window->getParent()->convertToWorldSpace(window->getPosition())));
    // No cleanup, as the window is only moved and its actions should survive.
    window->removeFromParentAndCleanup(false);
    scene->addChild(window, kWindowZ);
}

void PuzzleSkillsLayer::close() {
    dialogLayout->playTimeline("Window Close");
}

}  // namespace Battle
