#include "Classes/Battle/Common/Status/Board/DimensionShieldStatusNodeBase.h"
#include "Classes/Battle/Puzzle/Board/DimensionShieldLayer.h"
#include "platform/engine/base/Files.h"
#include "tests/battle/Puzzle/BoardBox.h"

TEST(DimensionShieldTest, WhoeverWaitsForItIsToldOnce) {
    for (int type : {1, 2, 3}) {
        BoardBox box;
        auto* status = box.addStatus<Battle::DimensionShieldStatusNodeBase>(
            box.boardNode(), "type", type, "x", 300.0f, "y", 200.0f, "w", 200.0f, "h", 100.0f);
        RefPtr<DimensionShieldLayer> shield = DimensionShieldLayer::create(status);
        EXPECT_FLOAT_EQ(status->getDimensionShieldScale().x, 2 * status->getDimensionShieldScale().y);
        EXPECT_GT(shield->getChildrenCount(), 0) << "no picture";
        box.board->addChild(shield);

        int appeared = 0, disappeared = 0;
        shield->startAppearAnimation([&] { ++appeared; });
        EXPECT_EQ(appeared, 0);
        box.stepSeconds(2);
        shield->startFrashAnimation();
        box.stepSeconds(1);
        EXPECT_EQ(appeared, 1);
        shield->showDisappearAnimation([&] { ++disappeared; });
        box.stepSeconds(1);
        EXPECT_EQ(disappeared, 1);

        shield->startAppearAnimation([&] { ++appeared; });
        shield->removeFromParent();
        shield = nullptr;
        box.step(2);
        EXPECT_EQ(appeared, 2) << "it may go before its time";
    }
}

TEST(DimensionShieldTest, OneWithoutAShapeHoldsNobody) {
    BoardBox box;
    const auto paths = engine::Files::getSearchPaths();
    box.app.write("asset/interface/effect/skl_d-shield_square.ccbi",
                  R"({"class": "UILayer", "timelines": [{"name": "appear", "length": 0.1}]})");
    engine::Files::setSearchPaths({box.app.dataFolder()});
    auto* status = box.addStatus<Battle::DimensionShieldStatusNodeBase>(box.boardNode(), "type", 1);
    RefPtr<DimensionShieldLayer> shield = DimensionShieldLayer::create(status);
    engine::Files::setSearchPaths(paths);
    EXPECT_EQ(shield->getChildrenCount(), 0);
    box.board->addChild(shield);
    bool hasAppeared = false;
    shield->startAppearAnimation([&] { hasAppeared = true; });
    box.stepSeconds(1);
    EXPECT_TRUE(hasAppeared);
}

TEST(DimensionShieldTest, ItsPictureDecidesWhatItCovers) {
    enum { Square = 1, Circle = 2, Triangle = 3 };
    const struct {
        const char* what;
        int type;
        float angle;
        Vec2 place;  // from the centre of a shield of 200 by 100
        bool isCovered;
    } cases[] = {
        {"its centre", Square, 0, {0, 0}, true},
        {"a corner", Square, 0, {98, 48}, true},
        {"its edge", Square, 0, {100, 0}, false},
        {"a quarter turn", Square, 90, {98, 0}, false},
        {"a quarter turn", Square, 90, {48, 98}, true},
        {"the corner of a circle", Circle, 0, {90, 45}, false},
        {"the top of a circle", Circle, 0, {0, 48}, true},
        {"beside a triangle's point", Triangle, 0, {60, 30}, false},
        {"its foot", Triangle, 0, {60, -30}, true},
    };
    BoardBox box;
    Block* block = box.put(BlockAttribute::Red, 300, 200);
    for (const auto& row : cases) {
        auto* status = box.addStatus<Battle::DimensionShieldStatusNodeBase>(
            box.boardNode(), "type", row.type, "x", 300.0f, "y", 200.0f, "w", 200.0f, "h", 100.0f, "angle",
            row.angle);
        block->setPosition(Vec2(300, 200) + row.place);
        EXPECT_EQ(status->decisionDimensionShield(block), row.isCovered) << row.what << " " << row.type;
    }

    // Other artwork has other shapes.
    const auto paths = engine::Files::getSearchPaths();
    box.app.write("asset/interface/effect/skl_d-shield_square.ccbi",
                  R"({"class": "UILayer", "size": [0, 0], "children": [{"class": "Sprite", "name": "mask",
                      "frame": "asset/images/effect/d-shield/circle.png", "visible": false}]})");
    auto first = paths;
    first.insert(first.begin(), box.app.dataFolder());
    engine::Files::setSearchPaths(first);
    auto* round = box.addStatus<Battle::DimensionShieldStatusNodeBase>(
        box.boardNode(), "type", int{Square}, "x", 300.0f, "y", 200.0f, "w", 200.0f, "h", 100.0f);
    block->setPosition(Vec2(398, 248));
    EXPECT_FALSE(round->decisionDimensionShield(block));
    block->setPosition(Vec2(300, 248));
    EXPECT_TRUE(round->decisionDimensionShield(block));
    engine::Files::setSearchPaths(paths);
}
