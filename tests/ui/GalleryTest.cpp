/*
 * Tries out the pages of the debug gallery without knowing what is on them. A page passes if it
 * opens, bears the gestures and leaves as many live nodes as there were before.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/debug/Gallery/GalleryPage.h"
#include "Classes/debug/ShowcaseScene.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/TableView.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

// Opens each page from the list, drags and taps about on it, and goes back.
TEST(GalleryTest, EveryPageCanBeUsed) {
    AppBox app;
    app.scene();
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    RefPtr<Scene> scene = ShowcaseScene::find("gallery")->make();
    engine::Director::getInstance()->replaceScene(scene);
    app.step(2);
    const Node* gallery = scene->getChildren().front();
    // The list of the pages; null while one is open.
    auto list = [&]() -> Quorvane::TableView* {
        // Searched anew at each call, since a pointer from before a page was opened may lead to a
        // list that is gone.
        for (Node* child : gallery->getChildren()) {
            if (auto bar = dynamic_cast<Quorvane::ScrollBar*>(child))
                return dynamic_cast<Quorvane::TableView*>(bar->getScrollView());
        }
        return nullptr;
    };
    const auto pages = GalleryPage::all();
    // Keeps the test from passing with an empty gallery.
    EXPECT_GE(pages.size(), 9u);
    for (std::size_t i = 0; i < pages.size(); ++i) {
        SCOPED_TRACE(pages[i]->name);
        const int before = Node::getLiveCount();
        ASSERT_NE(list(), nullptr);
        // Brings the row into view first, so that its cell exists and the tap can reach it.
        list()->scrollTo(static_cast<long>(i));
        app.tap(list()->cellAtIndex(static_cast<long>(i))->getChildren().front());
        ASSERT_EQ(list(), nullptr) << "the page didn't open";
        for (float y : {300.0f, 500.0f, 840.0f}) {
            app.drag(Vec2(400, y), Vec2(150, y + 100));
            app.drag(Vec2(300, y), Vec2(300, y + 150));
            app.tap(Vec2(200, y));
        }
        app.stepSeconds(1);
        app.pressBack();
        // Gives the closed page time to be released before the nodes are counted.
        app.step(3);
        EXPECT_EQ(Node::getLiveCount(), before) << "something of the page is left";
    }
}
