/*
 * Keeps the log's text and shows it in a scrolling table. addLog() stores each entry whole and
 * also split into rows; the table asks for the rows by index as it needs them. Redrawing means
 * building a new table, so showSoon() gathers quick additions into one redraw.
 */
#include "Classes/debug/Log/LogList.h"

#include "Classes/debug/DebugSetting.h"
#include "libs/Quorvane/Text/TextRules.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using engine::Label;

namespace {

constexpr float kWidth = 620, kHeight = 900, kFontSize = 18;

Label* labelOf(const std::string& text) {
    return Label::createWithSystemFont(text, "arial", kFontSize);
}

float rowHeight() {
    // Measured once, on the first call, and used for each row, so all rows have the same height.
    static const float height = labelOf("《")->getContentSize().height;
    return height;
}

}  // namespace

bool LogList::init() {
    if (!Layer::init()) return false;
    setContentSize({640, 960});
    return true;
}

void LogList::addLog(const std::string& text) {
    if (text.empty()) return;
    lines.push_back(text);
    for (std::string& row : Quorvane::text::split(text, "\n")) rows.push_back(std::move(row));
    showSoon();
}

void LogList::showSoon() {
    // Stops only the automatic redraw; showLogs() can still be called directly.
    if (!DebugSetting::getInstance()->loadFlagData("ShowDamageCaluculation")) return;
    constexpr float kQuietSeconds = 0.5f;
    // Each new entry starts the wait again: entries at 0, 0.3 and 0.6 seconds lead to a single
    // redraw at 1.1.
    stopAllActions();
    runAction(engine::Sequence::create(engine::DelayTime::create(kQuietSeconds),
                                       engine::CallFunc::create([this] { showLogs(); })));
}

void LogList::showLogs() {
    // Drops the old table first, or two would lie on top of each other.
    hideLogs();
    scrollView = engine::TableView::create(this, {kWidth, kHeight});
    scrollView->setDirection(engine::ScrollDirection::vertical);
    scrollView->setVerticalFillOrder(engine::FillOrder::topDown);
    scrollView->setBounceable(false);
    scrollView->setPosition(20, 0);
    scrollView->setTouchEnabled(isScrollable);
    addChild(scrollView);
    scrollView->reloadData();
    // The newest lines, once there are more than fit.
    if (scrollView->getContentSize().height > kHeight) scrollView->setContentOffset({});
}

void LogList::hideLogs() {
    if (scrollView) scrollView->removeFromParent();
    scrollView = nullptr;
}

void LogList::setScrollable(bool on) {
    isScrollable = on;
    if (scrollView) scrollView->setTouchEnabled(on);
}

void LogList::clear() {
    // The table reads from rows, so it goes before they are emptied.
    hideLogs();
    lines.clear();
    rows.clear();
    showSoon();
}

Size LogList::cellSizeForTable(engine::TableView*) {
    return {kWidth, rowHeight()};
}

engine::TableViewCell* LogList::tableCellAtIndex(engine::TableView* table, long index) {
    engine::TableViewCell* cell = table->dequeueCell();
    if (!cell) {
        cell = engine::TableViewCell::create();
        Label* label = labelOf("");
        label->setAnchorPoint({});
        label->setName("row");
        cell->addChild(label);
    }
    // Set for reused cells too, as they still carry the text of another row.
    cell->getChildByName<Label*>("row")->setString(rows[static_cast<std::size_t>(index)]);
    return cell;
}
