#include "Classes/Battle/View/Resource/UILayerPool.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using Drelm::Framework::UI::UILayer;

TEST(UILayerPoolTest, FreeLayersAreUsedAgainAndThoseAboveTheLimitAreNotKept) {
    AppBox app;
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    UILayerPool pool(app.write("spark.ccbi", R"({"class": "UILayer"})"));
    pool.setMaxPool(2);
    Node* board = app.scene();
    auto take = [&] {
        UILayer* layer = pool.getPlayableUILayer();
        board->addChild(layer);
        return RefPtr<UILayer>(layer);
    };
    auto first = take(), second = take(), third = take();
    EXPECT_NE(first, second);
    EXPECT_NE(second, third);

    third->removeFromParent();
    second->removeFromParent();
    second->setScale(3);
    second->setOpacity(0);
    bool called = false;
    second->setTimelineEndCallback([&](const std::string&) { called = true; });
    EXPECT_EQ(take(), second);
    EXPECT_EQ(second->getScale(), 1);
    EXPECT_EQ(second->getOpacity(), 255);
    second->timelineCompleted("any");
    EXPECT_FALSE(called);
}

TEST(UILayerPoolTest, MissingLayoutsGiveNothing) {
    AppBox app;
    UILayerPool pool("missing.ccbi");
    EXPECT_EQ(pool.addPlayableUILayer(), nullptr);
    EXPECT_EQ(pool.getPlayableUILayer(), nullptr);
}
