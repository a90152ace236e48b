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
    engine::Director::getInstance()->runWithScene(
        ShowcaseScene::find("sample")->make());
    app.step(60);
  }
  std::string textOf(const std::string &name) {
    Node *node = AppBox::find(app.scene(), name);
    return node ? dynamic_cast<engine::Label *>(node)->getString() : "";
  }
  // The list stands below; its first row is at this height.
  const Vec2 firstRow{320, 530};

  AppBox app;
};

TEST_F(SampleScreenTest, ARowOpensItsDialogWhichCoversTheList) {
  EXPECT_EQ(AppBox::find(app.scene(), "btn_ok"), nullptr);
  app.tap(firstRow);
  app.step(40);
  ASSERT_NE(AppBox::find(app.scene(), "btn_ok"), nullptr);
  EXPECT_THAT(textOf("text"), testing::HasSubstr("1820"));
  app.tap(Vec2(320, 100)); // a row below the dialog
  app.step(40);
  EXPECT_THAT(textOf("text"), testing::HasSubstr("1820"));
  app.tap("btn_ok");
  app.step(40);
  EXPECT_EQ(AppBox::find(app.scene(), "btn_ok"), nullptr);
}

TEST_F(SampleScreenTest, TheListScrollsWithoutATapAndIsSearched) {
  app.drag(firstRow, firstRow + Vec2(0, 300));
  app.step(90);
  EXPECT_EQ(AppBox::find(app.scene(), "btn_ok"), nullptr);
  EXPECT_NE(textOf("name"), "炎の剣士アルタ");

  app.tap(Vec2(200, 644));
  engine::input::typeText("人魚");
  app.step();
  app.tap("btn_search");
  EXPECT_EQ(textOf("name"), "人魚姫ルル");
}
