/*
 * Gives the list tests a data source with sizes they can choose, a way to read which cells exist,
 * and a fixture that moves a finger in separate steps. A test changes the source, reloads the
 * table and compares the range that shown() returns. Touches go through the engine's input, and a
 * press stays down until letGo() is called.
 */
#pragma once

#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/widget/TableView.h"
#include "tests/support/AppBox.h"

#include <gmock/gmock.h>

// Cells of one size, or of the sizes in the list.
struct Cells : engine::TableViewDataSource {
    long count;
    Size size;
    // When this list isn't empty it decides the sizes, and count must then not exceed its length,
    // because the index isn't checked.
    std::vector<Size> sizes;
    bool reuses = true;

    Cells(long count, Size size) : count(count), size(size) {}
    explicit Cells(std::vector<Size> each) : count(static_cast<long>(each.size())), sizes(std::move(each)) {}

    Size tableCellSizeForIndex(engine::TableView*, long index) override {
        return sizes.empty() ? size : sizes[static_cast<std::size_t>(index)];
    }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long) override {
        // The queue has nothing to give at first, so a new cell is made whenever none comes back.
        // With reuses off, the queue isn't asked at all.
        engine::TableViewCell* cell = reuses ? table->dequeueCell() : nullptr;
        return cell ? cell : engine::TableViewCell::create();
    }
    long numberOfCellsInTableView(engine::TableView*) override { return count; }
};

// "3-5" for the cells on show.
inline std::string shown(const engine::TableView* table) {
    // Only the first 10000 indices are looked at. The range is written from the first and last one
    // found, so a hole between them would not show in the text and is reported as a failure.
    std::vector<long> indices;
    for (long i = 0; i < 10000; ++i) {
        if (table->cellAtIndex(i)) indices.push_back(i);
    }
    if (indices.empty()) return "none";
    EXPECT_EQ(indices.back() - indices.front() + 1, static_cast<long>(indices.size())) << "a gap";
    return std::to_string(indices.front()) + "-" + std::to_string(indices.back());
}

// Fingers that go step by step.
class ListTestBase : public testing::Test {
protected:
    AppBox app;
    Scene* scene = app.scene();
    std::vector<std::string> log;

    void TearDown() override { scene->removeAllChildren(); }  // while their delegate, the test, is whole
    // Runs one frame even for zero seconds, so that the touch has been handled before the finger
    // moves on.
    void press(Vec2 point, float seconds = 0) {
        engine::input::touchBegan(0, point);
        app.step();
        app.stepSeconds(seconds);
    }
    void moveTo(Vec2 point) {
        engine::input::touchMoved(0, point);
        app.step();
    }
    // The wait lets whatever follows a release late still reach the log before the test reads it.
    void letGo(Vec2 point) {
        engine::input::touchEnded(0, point);
        app.stepSeconds(0.7f);
    }
    std::vector<std::string> take() { return std::exchange(log, {}); }
};
