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
