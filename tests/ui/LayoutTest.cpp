#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "libs/framework/UI/IUILayerDelegate.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/ReleasePool.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

#include <gmock/gmock.h>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::IUILayerDelegate;
using Drelm::Framework::UI::UILayer;
using testing::ElementsAre;

namespace {

class LayoutTest : public testing::Test {
protected:
    LayoutTest() { engine::Files::setSearchPaths({app.dataFolder()}); }
    ~LayoutTest() override { engine::Files::setSearchPaths({}); }

    AppBox app;
    Scene* scene = app.scene();
    CCBManager& manager = *CCBManager::getInstance();

    UILayer* read(const std::string& text) {
        app.write("test.ccbi", text);
        return manager.readFile<UILayer>("test");
    }
};

}  // namespace

TEST_F(LayoutTest, ItsTimelinesEndInOrderAndNothingIsLeft) {
    const int before = Node::getLiveCount();
    UILayer* layer = read(R"({"class": "UILayer", "children": ["Node a", "Node b", {"class": "Sprite", "name": "a"}],
        "timelines": [{"name": "in", "length": 0.2, "next": "out", "keys": {"b": {"opacity": [[0, 0], [0.2, 255]]}}},
                      {"name": "out", "length": 0.1}]})");
    ASSERT_NE(layer, nullptr);
    auto named = layer->GetUIComponentArray("a");
    ASSERT_EQ(named.size(), 2u);
    EXPECT_EQ(named[0], layer->getChildren()[0]);
    EXPECT_EQ(named[1], layer->getChildren()[2]);
    EXPECT_EQ(layer->GetUIComponent("a"), named[0]);

    std::vector<std::string> ends;
    layer->setTimelineEndCallback([&](const std::string& name) { ends.push_back(name); });
    layer->setRemoveByComplete(true);
    scene->addChild(layer);
    layer->playTimeline("nothing");
    layer->playTimeline("in");
    app.stepSeconds(0.25f);
    EXPECT_THAT(ends, ElementsAre("in"));
    EXPECT_EQ(scene->getChildrenCount(), 1);
    app.stepSeconds(0.15f);
    EXPECT_THAT(ends, ElementsAre("in", "out"));
    EXPECT_EQ(scene->getChildrenCount(), 0);
    app.step(2);
    EXPECT_EQ(Node::getLiveCount(), before);
}
