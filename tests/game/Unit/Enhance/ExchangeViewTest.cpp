#include "Classes/Keeper/Unit/OwnUnits.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Unit/Enhance/ExchangeView.h"
#include "Classes/debug/OnScreen.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

namespace {

std::string shown(const char* label) {
    return dynamic_cast<engine::Label&>(*OnScreen::nodesNamed(label).at(0)).getString();
}

}  // namespace

// It goes one by one, then in tens, and ends at nothing. What is left reaches the server; defence stays.
TEST(ExchangeViewTest, AHeldMinusStops) {
    WorldBox app;
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    app.signIn(99);
    ASSERT_TRUE(Quorvane::SQLiteManager::getInstance()->exec(
        "UPDATE usr.folders SET hp_plus = 35, defense_plus = 4 WHERE folder_unit_no = 1"));
    reloadFolder();
    RefPtr<ReduceLimitbreaksKeeper> keeper = ReduceLimitbreaksKeeper::create();
    keeper->setBaseUnit(findInFolder(1));
    auto* screen = ReduceLimitbreaksView::ExchangeView::create(keeper);
    engine::Director::getInstance()->runWithScene(MainScene::scene(screen));
    app.stepSeconds(1);
    const int before = std::stoi(shown("AfterHP"));
    Node* minus = OnScreen::nodesNamed("btn_HpMinus").at(0);
    int repeat = 0;
    for (const char* left : {"26", "16", "6", "0", "0"}) {
        do {
            screen->OnPressed(nullptr, minus, ++repeat);
        } while (repeat < 9);
        EXPECT_EQ(shown("AfterPlusHP"), left) << repeat;
    }
    EXPECT_EQ(shown("bit"), "35,000");
    EXPECT_EQ(before - std::stoi(shown("AfterHP")), 35 * 30);

    app.server.answer("unit/convert", R"({"bits": 77})");
    app.tapText("Exchange");
    app.stepSeconds(1);
    app.tapText("Yes");
    ASSERT_TRUE(app.waitUntil([&] { return app.server.countOf("unit/convert") == 1; }));
    const auto sent = app.server.requests().back().parameters;
    EXPECT_EQ(sent["hp_plus"].real(), 0);
    EXPECT_EQ(sent["defense_plus"].real(), 4);
}
