#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Dialog/TextBoxDialogLayer.h"
#include "Classes/debug/OnScreen.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

TEST(TextBoxDialogTest, ARefusedTextStays) {
    AppBox app;
    app.scene();
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    std::string answers;
    auto* dialog = TextBoxDialogLayer::showExtensionDialog(
        "A name",
        [&](auto*, int button, const std::string& text) { answers += std::to_string(button) + text + " "; },
        [](auto*, int button, const std::string& text) { return button != DialogLayer::OK || text != "abc"; },
        engine::Color4B(255, 255, 255, 204), "View/Unit_Formation_Changename.ccbi", 10);
    ASSERT_NE(dialog, nullptr);
    app.stepSeconds(1);
    const auto type = [&](const std::string& text) {
        app.tap("edit_box");
        engine::input::typeText(text);
        app.step();
    };
    type("abc");
    app.tap("btnLeft2");
    app.stepSeconds(1);
    EXPECT_EQ(answers, "");
    type("d");
    app.tap("btnLeft2");
    app.stepSeconds(1);
    EXPECT_EQ(answers, "101abcd ");
    EXPECT_EQ(AppBox::find(app.scene(), "edit_box"), nullptr) << "it is closed";
}

TEST(TextBoxDialogTest, ButtonsSpeakThePlayersLanguage) {
    AppBox app;
    app.scene();
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    Quorvane::Localized::setCurrentLanguage("ko");
    TextBoxDialogLayer::showExtensionDialog(
        "", [](auto...) {}, [](auto...) { return true; }, engine::Color4B(255, 255, 255, 204),
        "View/Unit_Formation_Changename.ccbi", 10);
    app.stepSeconds(1);
    EXPECT_FALSE(OnScreen::nodesShowing("확인").empty());
    EXPECT_FALSE(OnScreen::nodesShowing("취소").empty());
    Quorvane::Localized::setCurrentLanguage("en");
}
