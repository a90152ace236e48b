#include "Classes/debug/Gallery/GalleryPage.h"
#include "Classes/debug/ShowcaseScene.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

// Opens each page from the list, drags and taps about on it, and goes back.
TEST(GalleryTest, EveryPageCanBeUsed) {
    AppBox app;
    app.scene();
    RefPtr<Scene> scene = ShowcaseScene::find("gallery")->make();
    engine::Director::getInstance()->replaceScene(scene);
    app.step(2);
    const Node* gallery = scene->getChildren().front();
    const auto pages = GalleryPage::all();
    EXPECT_GE(pages.size(), 9u);
    float row = 968;
    for (const GalleryPage* page : pages) {
        SCOPED_TRACE(page->name);
        const int before = Node::getLiveCount();
        app.tap(Vec2(300, row));
        row -= 84;
        const Node* open = gallery->getChildren().back();
        EXPECT_EQ(open->getChildrenCount() > 0, true);
        for (float y : {300.0f, 500.0f, 840.0f}) {
            app.drag(Vec2(400, y), Vec2(150, y + 100));
            app.drag(Vec2(300, y), Vec2(300, y + 150));
            app.tap(Vec2(200, y));
        }
        app.stepSeconds(1);
        app.pressBack();
        app.step(3);
        EXPECT_EQ(Node::getLiveCount(), before) << "something of the page is left";
    }
}
