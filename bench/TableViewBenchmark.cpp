// A table of 1,000 rows scrolled from end to end, 60 points a frame. Each row has ten nodes; twelve rows are
// in sight.
#include "platform/engine/Names.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Application.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/View.h"
#include "platform/engine/widget/TableView.h"
#include "tests/support/TempFolder.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace {

// The table's content is 1000 × 100 = 100,000 points high and the view shows 1,100 of them, so
// eleven rows fit exactly and a twelfth comes in sight as soon as the offset lies between two
// rows.
constexpr long kRows = 1000, kNodesPerRow = 10;
constexpr float kRowHeight = 100, kViewHeight = 1100, kStep = 60;

void fill(Node* row) {
    for (long i = 0; i < kNodesPerRow; ++i) row->addChild(Node::create());
}

// The index is ignored: every row looks the same, so a reused cell needs no new contents and the
// time goes to the table's own work rather than to filling rows.
struct Rows : engine::TableViewDataSource {
    Size cellSizeForTable(engine::TableView*) override { return Size(600, kRowHeight); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long) override {
        // A cell handed back still has its ten children, so fill runs once for each cell made and
        // not once for each row shown.
        if (engine::TableViewCell* cell = table->dequeueCell()) return cell;
        engine::TableViewCell* cell = engine::TableViewCell::create();
        fill(cell);
        return cell;
    }
    long numberOfCellsInTableView(engine::TableView*) override { return kRows; }
};

Scene* runScene() {
    engine::RunOptions options;
    // Static, so that the folder outlives this call: the data directory stays in use while the
    // benchmark runs.
    static TempFolder folder;
    options.dataDirectory = folder.path();
    engine::prepare(options);
    auto* director = engine::Director::getInstance();
    director->resetForTest();
    director->setView(engine::View::create("benchmark"));
    director->getView()->setDesignSize(640, 1136);
    director->runWithScene(Scene::create());
    director->stepFrame(0);
    return director->getRunningScene();
}

void tableEndToEnd(benchmark::State& state) {
    Scene* scene = runScene();
    Rows rows;
    // The table gets the address of a local object, so rows must outlive its use; the director is
    // reset below while rows still exists.
    auto* table = engine::TableView::create(&rows, Size(600, kViewHeight));
    table->setVerticalFillOrder(engine::FillOrder::topDown);
    scene->addChild(table);
    long frames = 0;
    for (auto _ : state) {
        for (float y = table->minContainerOffset().y; y < 0; y += kStep, ++frames) {
            table->setContentOffset(Vec2(0, y));
        }
    }
    // Frames add up over all iterations. kIsRate divides them by the time and kInvert turns that
    // round, so the counter reads as seconds per frame.
    state.counters["perFrame"] = benchmark::Counter(
        static_cast<double>(frames), benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
    engine::Director::getInstance()->resetForTest();
}
BENCHMARK(tableEndToEnd)->Unit(benchmark::kMillisecond);

// Rows that are taken out and put in again by hand, with nobody asked for anything.
void tableEndToEndPlain(benchmark::State& state) {
    Scene* scene = runScene();
    RefPtr<Node> container = Node::create();
    scene->addChild(container);
    constexpr float kHeight = kRows * kRowHeight;
    // 1100 / 100 + 1 = 12 rows, which take turns for all thousand.
    std::vector<RefPtr<Node>> ring(static_cast<std::size_t>(kViewHeight / kRowHeight) + 1);
    for (auto& row : ring) {
        row = Node::create();
        fill(row);
        container->addChild(row);
    }
    long frames = 0;
    for (auto _ : state) {
        long first = 0;
        // From -98,900 in steps of 60 this makes 1,649 frames; the last offset is -20.
        for (float y = kViewHeight - kHeight; y < 0; y += kStep, ++frames) {
            container->setPosition(0, y);
            // Counts the rows that have left at the top: after 60 points it is still 0, after 120
            // it is 1.
            auto now = static_cast<long>((y - (kViewHeight - kHeight)) / kRowHeight);
            for (; first < now; ++first) {
                // The ring's RefPtr keeps the row alive between removeChild and addChild.
                Node* row = ring[static_cast<std::size_t>(first) % ring.size()];
                container->removeChild(row);
                // The row goes twelve places further down: with first = 0 it lands at 100,000 -
                // 1,300 = 98,700, the lower edge of the row with index 12. The last move, first =
                // 987, fills index 999.
                row->setPosition(
                    0, kHeight - static_cast<float>(first + 1 + static_cast<long>(ring.size())) * kRowHeight);
                container->addChild(row);
            }
        }
    }
    state.counters["perFrame"] = benchmark::Counter(
        static_cast<double>(frames), benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
    engine::Director::getInstance()->resetForTest();
}
BENCHMARK(tableEndToEndPlain)->Unit(benchmark::kMillisecond);

}  // namespace
