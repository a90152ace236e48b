/*
 * Fills a horizontal table under an anchor node with icon cells, as many as fit its width.
 * Subclasses supply the number of icons, their look and their timelines. With more icons than
 * places, the end of a cell's timeline calls showNext, which puts the next icon in that place and
 * plays on, so the turns keep themselves going. The tag of the part "icon" holds the index now
 * shown.
 */
#include "Classes/Battle/View/Enemy/IconRow.h"

#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

#include <algorithm>

namespace Battle {
namespace {

constexpr int kLayerTag = 123;

}  // namespace

IconRow::IconRow(engine::Node* anchor, const Look& look) : anchor(anchor), look(look) {
    if (!anchor) return;
    tableView = engine::RefPtr<engine::TableView>::adopt(new engine::TableView);
    tableView->initWithViewSize(anchor->getContentSize(), nullptr);
    tableView->setDataSource(this);  // asked at the first reload
    tableView->setDirection(engine::ScrollDirection::horizontal);
    tableView->setTouchEnabled(false);
    anchor->addChild(tableView);
}

// The anchor may hold the table longer than the row lives, so the table first loses its pointer to
// it.
IconRow::~IconRow() {
    if (!tableView) return;
    tableView->setDataSource(nullptr);
    tableView->removeFromParent();
}

long IconRow::numberOfCellsInTableView(engine::TableView*) {
    const int places = static_cast<int>(anchor->getContentSize().width) / static_cast<int>(look.place.width);
    return std::min<long>(places, countIcons());
}

engine::TableViewCell* IconRow::tableCellAtIndex(engine::TableView* table, long index) {
    engine::TableViewCell* cell = table->dequeueCell();
    if (!cell) {
        cell = engine::TableViewCell::create();
        auto* layer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(look.layout);
        if (layer) {
            layer->setScale(look.scale);
            layer->setPosition(Vec2(look.place) * 0.5f);
            cell->addChild(layer, 0, kLayerTag);
        }
    }
    cell->setTag(static_cast<int>(index));
    auto* layer = dynamic_cast<UILayer*>(cell->getChildByTag(kLayerTag));
    if (!layer) return cell;
    showIcon(layer, index);
    layer->setVisible(true);
    if (Node* icon = layer->GetUIComponent("icon")) icon->setTag(static_cast<int>(index));
    const bool takesTurns = numberOfCellsInTableView(table) < countIcons();
    if (takesTurns) {
        layer->setTimelineEndCallback([this, layer, index](const std::string&) { showNext(layer, index); });
    } else {
        // Cells are reused: without this, a callback from a time with more icons would go on
        // changing the icon.
        layer->setTimelineEndCallback(nullptr);
    }
    layer->playTimeline(timelineOf(index, takesTurns));
    return cell;
}

// Places on, by as many as the row has; past the last icon the place is empty for a turn.
void IconRow::showNext(UILayer* layer, long place) {
    Node* icon = layer->GetUIComponent("icon");
    const long places = numberOfCellsInTableView(tableView), count = countIcons();
    if (!icon || places < 1) return;
    long next = icon->getTag() + places;
    // The count is rounded up to full rounds, so the places stay in step. With 5 icons in 2 places
    // the bound is 6: place 1 shows 1, then 3, then 5, which is empty, and 7 goes back to 7 % 2 =
    // 1.
    if (next >= (count + places - 1) / places * places) next %= places;
    icon->setTag(static_cast<int>(next));
    const bool isShown = next < count;
    layer->setVisible(isShown);
    if (isShown) showIcon(layer, next);
    // An empty turn plays a timeline too, as its end brings the next icon.
    layer->playTimeline(timelineOf(isShown ? next : std::min(place, count - 1), true));
}

}  // namespace Battle
