#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"

#include "Classes/View/Widget/List/ResponsiveTable.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>
#include <memory>
#include <string>
#include <utility>
#include <vector>

using engine::DelayTime;
using engine::MoveTo;
using engine::ScaleTo;
using engine::Sequence;
using Quorvane::TableView;
using Callback = ResponsiveTableViewTransitions::Callback;

namespace {

constexpr int kTableTag = 32105;
constexpr float kRowStep = 0.04f, kThumbnailStep = 0.008f;

// When the first row starts, and how long each waits for the one before it.
float firstWait() {
    return ResponsiveTableViewTransitions::getDelayTime() * 0.5f + 0.04f;
}

float stepOf(const TableView* table) {
    return dynamic_cast<const Quorvane::SimpleThumbnailTableView*>(table) ? kThumbnailStep : kRowStep;
}

// The scheduler knows one timer by a name, and several of these may run.
void callAfter(float seconds, TableView* table, const Callback& done) {
    if (!done) return;
    static unsigned long count = 0;
    auto* director = engine::Director::getInstance();
    auto call = [alive = engine::WeakPtr<TableView>(table), done](float) {
        if (alive) done();
    };
    director->getScheduler()->schedule(director, "table transition " + std::to_string(++count), call, 0, 0,
                                       seconds, false);
}

// Moves the rows one after another, each by what `move` makes of it, which takes so many seconds.
template <class Move>
void transitRows(TableView* table, const Callback& done, float seconds, Move move) {
    const Vector<ResponsiveRootNode*> rows = ResponsiveTableViewTransitions::getCells(table);
    if (rows.empty()) {
        if (done) done();
        return;
    }
    float wait = firstWait();
    for (ResponsiveRootNode* row : rows) {
        row->runAction(Sequence::create(DelayTime::create(wait), move(row)));
        wait += stepOf(table);
    }
    callAfter(wait - stepOf(table) + seconds, table, done);
}

void stopShrinking(TableView* table) {
    table->stopActionByTag(kTableTag);
    table->setScale(1);
}

// What a screen waits for.
struct Waiting {
    engine::WeakPtr<TableView> table;
    Callback done;
    std::shared_ptr<void> touches;
};

std::vector<std::weak_ptr<Waiting>>& allWaiting() {
    static auto* all = new std::vector<std::weak_ptr<Waiting>>;
    return *all;
}

Callback guard(TableView* table, const Callback& done) {
    auto& all = allWaiting();
    all.erase(std::remove_if(all.begin(), all.end(), [](const auto& one) { return one.expired(); }),
              all.end());
    auto waiting = std::make_shared<Waiting>(Waiting{table, done, TouchInterceptor::hold(table)});
    all.push_back(waiting);
    return [waiting] {
        if (const Callback now = std::exchange(waiting->done, nullptr)) now();
        waiting->touches = nullptr;
    };
}

bool isIn(const Node* screen, const Node* node) {
    while (node && node != screen) node = node->getParent();
    return node;
}

}  // namespace

void ResponsiveTableViewTransitions::transit(TableView* table, const Callback& done) {
    transitionZoom(table, guard(table, done));
}

void ResponsiveTableViewTransitions::transitOut(TableView* table, const Callback& done) {
    transitionZoomOut(table, guard(table, done));
}

void ResponsiveTableViewTransitions::cancelCallback(const Node* screen) {
    for (const auto& one : allWaiting()) {
        auto waiting = one.lock();
        if (waiting && (!screen || isIn(screen, waiting->table))) waiting->done = nullptr;
    }
}

// ---- The movements ----

Vector<ResponsiveRootNode*> ResponsiveTableViewTransitions::getCells(TableView* table) {
    Vector<engine::TableViewCell*> cells;
    for (Node* child : table->getContainer()->getChildren()) {
        auto* cell = dynamic_cast<engine::TableViewCell*>(child);
        if (cell && cell->getIndex() >= 0) cells.pushBack(cell);
    }
    engine::sortByKey(cells, [](engine::TableViewCell* cell) { return cell->getIndex(); });

    Vector<ResponsiveRootNode*> roots;
    auto* rows = dynamic_cast<ResponsiveRows*>(table);
    for (engine::TableViewCell* cell : cells) {
        if (ResponsiveRootNode* root = rows ? rows->updateResponsiveRoot(cell, cell->getIndex()) : nullptr)
            roots.pushBack(root);
    }
    return roots;
}

void ResponsiveTableViewTransitions::transitionZoom(TableView* table, const Callback& done) {
    stopShrinking(table);
    transitRows(table, done, 0.16f, [](ResponsiveRootNode* row) {
        row->setScale(0);
        return Sequence::create(ScaleTo::create(0.12f, 1.1f), ScaleTo::create(0.04f, 1));
    });
}

void ResponsiveTableViewTransitions::transitionZoomOut(TableView* table, const Callback& done) {
    if (getCells(table).empty() && done) return done();
    stopShrinking(table);
    auto* shrink = Sequence::create(ScaleTo::create(0.04f, 1.1f), ScaleTo::create(0.12f, 0));
    shrink->setTag(kTableTag);
    table->runAction(shrink);
    callAfter(0.16f, table, done);
}

void ResponsiveTableViewTransitions::transitionSlide(TableView* table, const Callback& done) {
    transitRows(table, done, 0.16f, [](ResponsiveRootNode* row) {
        const Vec2 place = row->getPosition();
        row->setPosition(place + Vec2(640, 0));
        return Sequence::create(MoveTo::create(0.12f, place - Vec2(50, 0)), MoveTo::create(0.04f, place));
    });
}

void ResponsiveTableViewTransitions::transitionRise(TableView* table, const Callback& done) {
    transitRows(table, done, 0.32f, [](ResponsiveRootNode* row) {
        const Vec2 place = row->getPosition();
        row->setPosition(place - Vec2(0, 1136));
        return Sequence::create(MoveTo::create(0.24f, place + Vec2(0, 50)), MoveTo::create(0.08f, place));
    });
}
