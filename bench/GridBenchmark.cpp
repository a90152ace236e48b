// A grid of 5,000 cells, a thousand rows of five, scrolled by a point at a time within one row: no cell comes
// or goes. Beside it, a container with the same cells in sight that is only moved.
#include "libs/Quorvane/View/List/CCMultiColumnTableView.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

#include <benchmark/benchmark.h>

using engine::Director;

namespace {

struct Cells : engine::TableViewDataSource {
    Size cellSizeForTable(engine::TableView*) override { return Size(100, 100); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long) override {
        engine::TableViewCell* cell = table->dequeueCell();
        return cell ? cell : engine::TableViewCell::create();
    }
    long numberOfCellsInTableView(engine::TableView*) override { return 5000; }
};

struct Stage {
    RefPtr<Scene> scene;
    Stage() {
        engine::setMainThread();
        scene = Scene::create();
        Director::getInstance()->runWithScene(scene);
        Director::getInstance()->stepFrame(1.0f / 60);
    }
    ~Stage() {
        scene = nullptr;
        Director::getInstance()->resetForTest();
    }
};

void gridScrollStep(benchmark::State& state) {
    Stage stage;
    Cells cells;
    auto* grid = Quorvane::CCMultiColumnTableView::create(&cells, Size(500, 850));
    grid->setVerticalFillOrder(engine::FillOrder::topDown);
    stage.scene->addChild(grid);
    float y = 0;
    for (auto _ : state) {
        y = y < 40 ? y + 1 : 1;
        grid->setGLContentOffset(Vec2(0, 50000 + y));
    }
    state.counters["cells"] = static_cast<double>(grid->getContainer()->getChildrenCount());
}
BENCHMARK(gridScrollStep)->Unit(benchmark::kMicrosecond);

void gridScrollStepPlain(benchmark::State& state) {
    Stage stage;
    Node* container = Node::create();
    for (int i = 0; i < 45; ++i) container->addChild(Node::create());
    stage.scene->addChild(container);
    float y = 0;
    for (auto _ : state) {
        y = y < 40 ? y + 1 : 1;
        container->setPosition(Vec2(0, -50000 - y));
    }
}
BENCHMARK(gridScrollStepPlain)->Unit(benchmark::kMicrosecond);

}  // namespace
