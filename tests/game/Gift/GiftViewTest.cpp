#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Gift/GiftView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"
#include "tests/support/SentRequests.h"

#include <gtest/gtest.h>

using Drelm::Framework::CCBI::CCBIAutoLoader;

TEST(GiftViewTest, AGiftArrivesThoughTheScreenHasGone) {
    AppBox app;
    CCBIAutoLoader::Init();
    SentRequests server;
    app.scene()->addChild(engine::make<GiftView>(engine::make<GiftKeeper>()));
    server.last().answer(R"({"value": [{"player_gift_no": "7", "title": "Welcome"}]})");
    app.tap("title");
    EXPECT_EQ(server.last().parameters["gift_no"].asString(), "7");
    app.scene()->removeAllChildren();  // a link leads elsewhere
    server.last().answer(R"({"value": {"bits": 500}})");
    EXPECT_TRUE(My::gifts().empty());
    EXPECT_FALSE(LoadingLayer::isShowing());
}
