/*
 * Checks how CCBManager turns layout files into trees of nodes, and what a UILayer does with them
 * afterwards. Tests write a layout as text into the box's folder and read it back, then look at
 * names, timelines, events and the pictures that were found. Several settings they change, such as
 * search paths, language and the developer's folder, belong to the whole process, so a test that
 * changes them also sets them back. The last tests cover files that embed themselves and reads
 * that didn't come to an end.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/IUILayerDelegate.h"
#include "libs/framework/UI/UIDebugConfig.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"
#include "tests/support/AppBox.h"

#include <gmock/gmock.h>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::IUILayerDelegate;
using Drelm::Framework::UI::UILayer;
using testing::ElementsAre;

namespace {

class LayoutTest : public testing::Test {
protected:
    LayoutTest() { Drelm::Framework::CCBI::CCBIAutoLoader::Init(); }

    AppBox app;
    Scene* scene = app.scene();
    CCBManager& manager = *CCBManager::getInstance();

    // Nobody holds the layer yet. A test that lets time pass has to add it to the scene or keep it
    // in a RefPtr.
    UILayer* read(const std::string& text, const std::string& file = "test.ccbi") {
        return manager.readFile<UILayer>(app.write(file, text));
    }
    // A packaged picture under another name.
    void download(const std::string& name, const std::string& picture) {
        // Files under images/ are the downloaded ones. The name may be that of a packaged picture,
        // which the download then replaces in a layout.
        app.write("images/" + name, engine::Files::readBytes(picture));
    }
};

}  // namespace

TEST_F(LayoutTest, ItsTimelinesEndInOrderAndNothingIsLeft) {
    // Counted before the layout is read, so that the last line can tell whether a node of it is
    // left.
    const int before = Node::getLiveCount();
    UILayer* layer =
        read(R"({"class": "UILayer", "children": ["Node a", "Node b", {"class": "Sprite", "name": "a"}],
        "timelines": [{"name": "in", "length": 0.2, "next": "out", "keys": {"b": {"opacity": [[0, 0], [0.2, 255]]}}},
                      {"name": "out", "length": 0.1}]})");
    ASSERT_NE(layer, nullptr);
    // Two children share the name, and both are found, in the order of the file.
    EXPECT_THAT(layer->GetUIComponentArray("a"),
                ElementsAre(layer->getChildren()[0], layer->getChildren()[2]));

    std::vector<std::string> ends;
    layer->setTimelineEndCallback([&](const std::string& name) { ends.push_back(name); });
    // Completion means the end of the whole chain: "in" leads to "out", so the layer is still in
    // the scene after the first end.
    layer->setRemoveByComplete(true);
    scene->addChild(layer);
    // An unknown name is passed over. It starts nothing, and no end is told for it.
    layer->playTimeline("nothing");
    layer->playTimeline("in");
    // 0.25 seconds are past the end of "in" at 0.2 and before that of "out" at 0.3. The 0.15
    // seconds further down lead past the second.
    app.stepSeconds(0.25f);
    EXPECT_THAT(ends, ElementsAre("in"));
    EXPECT_EQ(scene->getChildrenCount(), 1);
    app.stepSeconds(0.15f);
    EXPECT_THAT(ends, ElementsAre("in", "out"));
    EXPECT_EQ(scene->getChildrenCount(), 0);
    app.step(2);
    EXPECT_EQ(Node::getLiveCount(), before);
}

TEST_F(LayoutTest, ALayerThatWasAwayStillTellsItsEnds) {
    // The reference carries the layer over the time between two visits, when it has no parent.
    RefPtr<UILayer> layer = read(R"({"class": "UILayer", "timelines": [{"name": "in", "length": 0.1}]})");
    int ends = 0;
    layer->setTimelineEndCallback([&](const std::string&) { ++ends; });
    for (int visit = 1; visit <= 2; ++visit) {
        scene->addChild(layer);
        layer->playTimeline("in");
        app.step(10);
        EXPECT_EQ(ends, visit);
        // Taken out without a cleanup, as a screen does that will show the layer again. The
        // callback is set just once, before the loop, and has to work on the second visit too.
        layer->removeFromParentAndCleanup(false);
    }
}

TEST_F(LayoutTest, NamesAreFoundHereThenInTheLayoutsInside) {
    RefPtr<UILayer> layer = read(R"({"class": "UILayer", "children": ["Node here",
        {"class": "UILayer", "name": "z", "timelines": [], "children": ["Node there", "Node far"]},
        {"class": "UILayer", "name": "a", "timelines": [{"name": "own"}], "children": ["Node there", "Node here",
            {"class": "UILayer", "name": "inner", "timelines": [], "children": ["Node deep"]}]},
        {"class": "UILayer", "name": "a", "timelines": []}]})");
    Node* here = layer->GetUIComponent("here");
    ASSERT_NE(here, nullptr);
    // The plain lookup doesn't go into the layouts inside, although two of them have such a node.
    EXPECT_EQ(layer->GetUIComponent("there"), nullptr);
    UILayer *a = layer->GetChildLayer("a"), *z = layer->GetChildLayer("z");
    EXPECT_TRUE(a->hasTimeline("own")) << "the first of equal names";
    // Both "z" and "a" have this name. "z" comes first in the file, but the layouts are searched
    // by their names, so the one in "a" is found.
    EXPECT_EQ(layer->GetUIComponentAtAll("there"), a->GetUIComponent("there"))
        << "by the names of the layouts";
    EXPECT_EQ(layer->GetUIComponentAtAll("far"), z->GetUIComponent("far"));
    // The layer's own node comes before those of the layouts inside.
    EXPECT_THAT(layer->GetUIComponentAtAllArray("here"), ElementsAre(here, a->GetUIComponent("here")));
    // The search goes one layout deep, and this node lies in a layout within a layout.
    EXPECT_EQ(layer->GetUIComponentAtAll("deep"), nullptr);

    // The layer still holds a node that has left the tree. The steps give it the chance to be
    // released if it didn't.
    here->removeFromParent();
    app.step(2);
    EXPECT_EQ(layer->GetUIComponent("here"), here) << "taken out, but still there for its screen";
}

TEST_F(LayoutTest, ItsEventsReachWhoeverStillListens) {
    struct Listener : IUILayerDelegate {
        std::vector<std::string> heard;
        std::function<void()> then = [] {};
        void OnEventCallback(Node*, const std::string& name) override {
            heard.push_back(name);
            then();
        }
    };
    UILayer* layer = read(R"({"class": "UILayer", "timelines": [{"name": "in", "length": 0.2,
        "events": [[0, "FIRST"], [0.1, "SECOND"]]}]})");
    Listener first;
    auto second = std::make_unique<Listener>();
    std::vector<std::string> heard;
    layer->AddDelegate(&first);
    layer->AddDelegate(second.get());
    // A function can listen as well. It is added last, so it hears an event only if the changes
    // made by the first listener don't break off the round.
    layer->AddDelegate([&](Node*, const std::string& name) { heard.push_back(name); });
    // The first event frees the second listener just before its turn, and the second event takes
    // the layer out of the scene. By then second is empty, so RemoveDelegate also has to bear a
    // null pointer.
    first.then = [&] {
        layer->RemoveDelegate(second.get());
        second.reset();
        if (first.heard.size() == 2) layer->removeFromParent();
    };
    scene->addChild(layer);
    layer->playTimeline("in");
    app.step(30);
    EXPECT_THAT(first.heard, ElementsAre("FIRST", "SECOND"));
    EXPECT_THAT(heard, ElementsAre("FIRST", "SECOND"));
}

TEST_F(LayoutTest, AButtonShowsItsStatesWithTheTimelinesOfItsLayer) {
    // The button sits in a plain Layer between, which has no timelines. The names in its custom
    // values are looked up in the UILayer around both.
    UILayer* layer = read(R"({"class": "UILayer", "children": [{"class": "Layer", "children": [
        {"class": "UINodeButton", "name": "ok", "size": [100, 100], "pos": [200, 200], "custom": {
            "touchBeganTimelineName": "press", "touchEndedTimelineName": "tap", "touchExsitTimelineName": "lost"}}]}],
        "timelines": [{"name": "press", "length": 0.01}, {"name": "tap", "length": 0.01}]})");
    std::vector<std::string> ends;
    layer->setTimelineEndCallback([&](const std::string& name) { ends.push_back(name); });
    scene->addChild(layer);
    engine::input::touchBegan(0, Vec2(250, 250));
    // Three steps are enough for a timeline of 0.01 seconds to end before the finger goes up.
    app.step(3);
    engine::input::touchEnded(0, Vec2(250, 250));
    app.step(3);
    EXPECT_THAT(ends, ElementsAre("press", "tap"));
}

TEST_F(LayoutTest, DownloadedFilesFillAndReplaceThePackagedOnes) {
    // Here the downloaded picture has another size than the packaged one of the same name, so the
    // size tells which of them was used.
    download("00_common/ok.png", "00_common/noimage.png");
    download("later/new.png", "00_common/ok.png");
    app.write("images/later/inner.ccbi", R"({"class": "UILayer", "children": ["Node there"]})");
    // A frame may start with "asset/", which isn't part of the downloaded path, and a layout is
    // named .ccb while the file ends with .ccbi. A frame that is found nowhere shows the noimage
    // picture.
    UILayer* layer = read(R"({"class": "UILayer", "children": [
        {"class": "Sprite", "name": "replaced", "frame": "00_common/ok.png"},
        {"class": "Sprite", "name": "new", "frame": "asset/later/new.png"},
        {"class": "Sprite", "name": "missing", "frame": "nowhere.png"},
        {"class": "Layout", "name": "inner", "file": "later/inner.ccb"}]})");
    auto sizeOf = [&](const char* name) { return layer->GetUIComponent(name)->getContentSize(); };
    const Size noImage = engine::Sprite::create("00_common/noimage.png")->getContentSize();
    const Size ok = engine::Sprite::create("00_common/ok.png")->getContentSize();
    // With equal sizes the comparisons below would tell nothing.
    ASSERT_NE(noImage, ok);
    EXPECT_EQ(sizeOf("replaced"), noImage);
    EXPECT_EQ(sizeOf("new"), ok);
    EXPECT_EQ(sizeOf("missing"), noImage);
    EXPECT_NE(layer->GetUIComponentAtAll("there"), nullptr);
}

TEST_F(LayoutTest, ADeveloperTriesFilesFromAFolderOfTheDevice) {
    auto* config = Drelm::Framework::UI::UIDebugConfig::GetInstance();
    // Taken before the folder is switched on, to compare with once it is off again.
    const std::string packaged = engine::Files::fullPath("00_common/ok.png");
    // The content is no picture, as nothing loads it. Only the path that is found matters.
    const std::string own = app.write("trial/00_common/ok.png", "mine");
    config->SetExternalResourcesPath("trial/");
    config->ToggleEnabledExternalResources();
    EXPECT_EQ(engine::Files::fullPath("00_common/ok.png"), own);
    // The switch belongs to a singleton and would stay on for later tests.
    config->ToggleEnabledExternalResources();
    EXPECT_EQ(engine::Files::fullPath("00_common/ok.png"), packaged);
}

TEST_F(LayoutTest, TextsAndPicturesFollowTheLanguage) {
    app.write("logo_ko.png", engine::Files::readBytes("00_common/ok.png"));
    // The picture was written to the data folder, which has to be among the search paths to be
    // found under its plain name.
    engine::Files::setSearchPaths({app.dataFolder()});
    Quorvane::Localized::setCurrentLanguage("ko");
    // A key without a text is shown as it is, and the font of the language takes the place of the
    // one in the file. The layout names logo_ja.png, while the picture written above is the one
    // for "ko".
    UILayer* layer = read(R"({"class": "UILayer", "children": [
        {"class": "Label", "name": "text", "string": "NO_SUCH_KEY", "fontName": "Ignored"},
        {"class": "CCLocalizedSprite", "name": "logo", "frame": "logo_ja.png"}]})");
    auto* text = layer->GetUIComponent<engine::Label>("text");
    EXPECT_EQ(text->getString(), "NO_SUCH_KEY");
    EXPECT_EQ(text->getSystemFontName(), Quorvane::Localized::textOf("SettingFonts", "ko"));
    EXPECT_NE(layer->GetUIComponent<engine::Sprite>("logo")->getTexture(), nullptr);
    // The search paths and the language hold for the whole process, so both are set back here.
    engine::Files::setSearchPaths({});
    Quorvane::Localized::resetForTest();
}

TEST_F(LayoutTest, AFileThatEmbedsItselfIsReadOnce) {
    // The file names itself by its full path, which is why it is written under a fixed name. The
    // embedded copy is left out and logged, and the nodes before and after it are still read.
    UILayer* layer = read(R"({"class": "UILayer", "children": ["Node before",
        {"class": "Layout", "file": ")" +
                              app.dataFolder() + R"(circle.ccbi"}, "Node after"]})",
                          "circle.ccbi");
    ASSERT_NE(layer, nullptr);
    EXPECT_EQ(layer->getChildrenCount(), 2);
    EXPECT_TRUE(app.logged("embeds itself"));
}

TEST_F(LayoutTest, AReadThatEndedTheProcessIsRemembered) {
    // One path is relative, as for a packaged file, and the other is a full path into the data
    // folder. Both have to be found again under the same name.
    for (const std::string& path : {std::string("View/Title.ccbi"), app.dataFolder() + "images/Title.ccbi"}) {
        EXPECT_FALSE(manager.didFailLoad(path));
        // The mark is set before a file is read and taken away after it. If the process ends in
        // between, the mark stays, and that is what didFailLoad reports.
        manager.tryLoad(path);
        EXPECT_TRUE(manager.didFailLoad(path));
        manager.successLoad(path);
        EXPECT_FALSE(manager.didFailLoad(path));
    }
}
