/*
 * Writes small layout files, reads them through CCBManager and looks at the nodes that come out.
 * The tests cover which layer owns which timelines, how a missing node is reported, what happens
 * to a root that is no UILayer, and how replaced loaders and unreadable files are dealt with.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/layout/NodeLoader.h"
#include "tests/support/AppBox.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

namespace {

class ReadFileTest : public testing::Test {
protected:
    // The members are built before this body runs, so the AppBox already exists when Init is
    // called.
    ReadFileTest() { Drelm::Framework::CCBI::CCBIAutoLoader::Init(); }
    UILayer* read(const std::string& name) { return CCBManager::getInstance()->readFile<UILayer>(name); }

    AppBox app;
};

}  // namespace

TEST_F(ReadFileTest, EveryLayerGetsTheTimelinesOfItsOwnFile) {
    std::string inner =
        app.write("inner.ccbi", R"({"class": "UILayer", "timelines": [{"name": "inner", "length": 1}]})");
    // The path of the inner file is spliced into the JSON, so one layout includes the other as a
    // child.
    std::string outer =
        app.write("outer.ccbi", R"({"class": "UILayer", "timelines": [{"name": "outer", "length": 1}],
        "children": [{"class": "Layout", "file": ")" +
                                    inner + R"("}]})");
    UILayer* layer = read(outer);
    ASSERT_NE(layer, nullptr);
    EXPECT_TRUE(layer->hasTimeline("outer"));
    // Timelines aren't passed up: a layer that includes another file knows just those of its own.
    EXPECT_FALSE(layer->hasTimeline("inner"));
    ASSERT_EQ(layer->getChildren().size(), 1u);
    auto* nested = dynamic_cast<UILayer*>(layer->getChildren().at(0));
    ASSERT_NE(nested, nullptr);
    EXPECT_TRUE(nested->hasTimeline("inner"));
}

TEST_F(ReadFileTest, AMissingNodeIsNamedWithItsFile) {
    UILayer* layer = read(app.write(
        "list.ccbi", R"({"class": "UILayer", "children": [{"class": "Node", "name": "listAnchor"}]})"));
    EXPECT_NE(layer->GetUIComponent("listAnchor"), nullptr);
    // An optional lookup returns null without a word, so the log must not mention the file yet.
    // The lookup of "listAnkor" below also returns null, but logs the file and the name it was
    // asked for.
    EXPECT_EQ(layer->getOptionalComponent("title"), nullptr);
    EXPECT_FALSE(app.logged("list.ccbi"));
    EXPECT_EQ(layer->GetUIComponentAtAll("listAnkor"), nullptr);
    EXPECT_TRUE(app.logged("list.ccbi has no node \"listAnkor\""));
}

TEST_F(ReadFileTest, ARootOfAnotherClassGetsALayerAroundIt) {
    std::string file =
        app.write("plain.ccbi", R"({"class": "Node", "name": "root", "timelines": [{"name": "in"}],
        "children": [{"class": "UILayer", "timelines": [{"name": "own", "length": 1}]}]})");
    UILayer* layer = read(file);
    ASSERT_NE(layer, nullptr);
    // The layer put around the root doesn't take over the root's timelines and has no animation
    // manager. The UILayer further down still gets its own.
    EXPECT_EQ(layer->getCCBAnimationManager(), nullptr);
    ASSERT_EQ(layer->getChildren().size(), 1u);
    Node* root = layer->getChildren().at(0);
    EXPECT_EQ(root->getName(), "root");
    EXPECT_TRUE(dynamic_cast<UILayer*>(root->getChildren().at(0))->hasTimeline("own"));
}

TEST_F(ReadFileTest, ForeignLoadersOfCommonClassesDoNotLast) {
    std::string file = app.write("sprite.ccbi", R"({"class": "UILayer", "children": ["Sprite"]})");
    RefPtr<engine::NodeLoader> plain = RefPtr<engine::NodeLoader>::adopt(new engine::NodeLoader);
    // A bare NodeLoader is registered for the sprite class, yet reading still yields a Sprite.
    // Deleting the loader afterwards must not leave the class without one either.
    CCBManager::getInstance()->addLoader(engine::layoutClass::sprite, plain);
    EXPECT_NE(dynamic_cast<engine::Sprite*>(read(file)->getChildren().at(0)), nullptr);
    CCBManager::getInstance()->deleteLoader(engine::layoutClass::sprite);
    EXPECT_NE(dynamic_cast<engine::Sprite*>(read(file)->getChildren().at(0)), nullptr);

    // A file that doesn't exist and one with broken JSON both give null, so callers have to check
    // the result.
    EXPECT_EQ(read("missing.ccbi"), nullptr);
    EXPECT_EQ(read(app.write("broken.ccbi", "{")), nullptr);
}
