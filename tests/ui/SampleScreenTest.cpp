/*
 * Plays through the sample screen as a user would: tap a row to open its dialog, close it, scroll
 * the list and search it. The fixture starts the scene and steps 60 frames first, so that the
 * screen is up before the first tap.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/debug/ShowcaseScene.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "tests/support/AppBox.h"

#include <gmock/gmock.h>

class SampleScreenTest : public testing::Test {
protected:
    SampleScreenTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        engine::Director::getInstance()->runWithScene(ShowcaseScene::find("sample")->make());
        app.step(60);
    }
    // The dialog counts as open as long as its button can be found in the scene.
    bool isAsked() { return AppBox::find(app.scene(), "btnCenter1"); }
    std::string nameOnTop() {
        return dynamic_cast<engine::Label*>(AppBox::find(app.scene(), "name"))->getString();
    }

    AppBox app;
};

TEST_F(SampleScreenTest, ARowOpensItsDialogWhichCoversTheList) {
    app.tapText("炎の剣士アルタ");
    app.stepSeconds(1);
    ASSERT_TRUE(isAsked());
    // If this tap got through, a second dialog would open, and the single tap on the button below
    // wouldn't clear the screen.
    app.tap(Vec2(320, 100));  // a row below the dialog
    app.stepSeconds(1);
    ASSERT_TRUE(isAsked());
    app.tap("btnCenter1");
    app.stepSeconds(1);
    EXPECT_FALSE(isAsked());
}

TEST_F(SampleScreenTest, TheListScrollsWithoutATapAndIsSearched) {
    const Vec2 firstRow{320, 530};
    // The drag begins on a row, so it must count as scrolling and not as a tap on that row.
    app.drag(firstRow, firstRow + Vec2(0, 300));
    app.step(90);
    EXPECT_FALSE(isAsked());
    EXPECT_NE(nameOnTop(), "炎の剣士アルタ");

    app.tap(Vec2(200, 644));
    // The tap before this gives the input field the focus that the typed text needs.
    engine::input::typeText("人魚");
    app.step();
    app.tap("btn_search");
    EXPECT_EQ(nameOnTop(), "人魚姫ルル");
}
