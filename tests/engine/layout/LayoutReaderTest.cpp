/*
 * Feeds JSON layouts to the reader, as inline text through the fixture's read or as files written
 * into the app's data folder, and checks the node trees that come back. TestLayer notes the
 * members it is told of, so both the order of the reports and the layer that receives them can be
 * compared. Broken input is judged by the log lines it leaves. The loader table and the search
 * paths are shared by the whole process, so the tests that change them put them back before they
 * end.
 */
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/layout/LayoutReader.h"
#include "platform/engine/text/Label.h"
#include "tests/engine/layout/LayoutFixture.h"

using engine::Color3B;
using testing::ElementsAre;
using testing::HasSubstr;

class LayoutReaderTest : public LayoutTest {};

// Percentages count from the size of the parent. With 640 by 1136 around it the layer is 1136 / 2
// - 68 = 500 high, so box stands at 500 - 80 = 420, and its nameless child, inside 200 by 100, at
// 20 + 1 = 21 and 10.
TEST_F(LayoutReaderTest, SetsPropertiesAndReportsMembersInFileOrder) {
    auto layer =
        dynamic_cast<TestLayer*>(read(R"({"class": "TestLayer", "size": ["100%", "50%-68"], "children": [
        {"class": "Node", "name": "box", "pos": ["50%", "100%-80"], "size": [200, 100], "anchor": [0.5, 1],
         "scale": [2, 3], "rotation": 30, "skew": [1, 2], "tag": 7, "visible": false, "opacity": 128,
         "color": [1, 2, 3], "cascade": true, "children": ["Node inner", {"class": "Node", "pos": ["10%+1", "10%"]}]},
        "Label title", "Node title"]})"));
    ASSERT_NE(layer, nullptr);
    EXPECT_EQ(layer->getContentSize(), Size(640, 500));
    // Nodes further down report to the layer as well, such as inner below box. The nameless child
    // is left out, while a name used twice is reported twice.
    EXPECT_THAT(layer->notes, ElementsAre("member box", "member inner", "member title", "member title"));

    Node* box = (*layer)["box"];
    EXPECT_EQ(box->getPosition(), Vec2(320, 420));
    EXPECT_EQ(box->getContentSize(), Size(200, 100));
    EXPECT_EQ(box->getAnchorPoint(), Vec2(0.5f, 1));
    EXPECT_EQ(Vec2(box->getScaleX(), box->getScaleY()), Vec2(2, 3));
    EXPECT_EQ(Vec2(box->getSkewX(), box->getSkewY()), Vec2(1, 2));
    EXPECT_EQ(box->getRotation(), 30);
    EXPECT_EQ(box->getTag(), 7);
    EXPECT_FALSE(box->isVisible());
    EXPECT_EQ(box->getOpacity(), 128);
    EXPECT_EQ(box->getColor(), Color3B(1, 2, 3));
    EXPECT_TRUE(box->isCascadeOpacityEnabled());
    EXPECT_EQ(box->getName(), "box");
    EXPECT_EQ(box->getChildren()[1]->getPosition(), Vec2(21, 10));
    EXPECT_EQ((*layer)["title"],
              layer->getChildren()[1]);  // the first of equal names
}

TEST_F(LayoutReaderTest, CascadeRulesAllBelowUntilANodeSaysOtherwise) {
    auto layer = dynamic_cast<TestLayer*>(read(R"({"class": "TestLayer", "children": [
        {"class": "Node", "opacity": 100, "cascade": true, "children": [
          {"class": "Node", "children": ["Node deep"]},
          {"class": "Node", "cascade": false, "children": ["Node apart"]}]}]})"));
    ASSERT_NE(layer, nullptr);
    // The node above deep has no cascade entry and takes over true from its parent, so 100 reaches
    // deep. The one above apart says false, which ends the chain and leaves apart at 255.
    EXPECT_EQ((*layer)["deep"]->getDisplayedOpacity(), 100);
    EXPECT_EQ((*layer)["apart"]->getDisplayedOpacity(), 255);
}

TEST_F(LayoutReaderTest, PicturesComeBeforeSizes) {
    // The size stands before the frame in the text, yet 300 by 200 has to survive. The sprite
    // below shows that the same picture by itself gives 96 by 96.
    auto slice = dynamic_cast<engine::NineSlice*>(read(
        R"({"class": "NineSlice", "size": [300, 200], "insets": [10, 11, 12, 13], "frame": "00_common/bgi_panel.png"})"));
    ASSERT_NE(slice, nullptr);
    EXPECT_EQ(slice->getContentSize(), Size(300, 200));
    EXPECT_EQ(slice->getInsetLeft(), 10);
    EXPECT_EQ(slice->getInsetBottom(), 13);
    auto sprite =
        dynamic_cast<engine::Sprite*>(read(R"({"class": "Sprite", "frame": "00_common/bgi_panel.png"})"));
    EXPECT_EQ(sprite->getContentSize(), Size(96, 96));
}

TEST_F(LayoutReaderTest, BrokenFilesGiveNullAndALineWithThePlace) {
    struct Case {
        // A null text means that no file is written at all. The last entry is the part of the log
        // line that has to turn up.
        const char *name, *text, *log;
    } cases[] = {
        {"missing", nullptr, "missing.ccbi"},
        {"cut", "{\"class\": \"Node\",\n \"children\": [", "at line 2"},
        {"number", "12", "number.ccbi"},
        {"classless", "{\"name\": \"x\"}", "has no class"},
        {"unknown", "\"Zeppelin\"", "no corresponding node loader for Zeppelin"},
        {"circle", "\"circle.ccbi\"", "circle.ccbi embeds itself"},
        {"lost link", "\"nowhere.ccbi\"", "no layout \"nowhere.ccbi\""},
    };
    // The cases are read by bare name, so the folder that app.write fills has to be on the search
    // path.
    engine::Files::setSearchPaths({app.dataFolder()});
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        // The file gets the ending while readFile is given the name without it, so the reader has
        // to add it. A text that is just a string with this ending embeds another layout, which is
        // how circle comes to name itself.
        if (each.text) app.write(each.name + std::string(".ccbi"), each.text);
        EXPECT_EQ(RefPtr<engine::LayoutReader>::adopt(new engine::LayoutReader)
                      ->readFile(each.name, Size(640, 1136)),
                  nullptr);
        EXPECT_TRUE(app.logged(each.log));
    }
    // The checks above go on after a failure, so this reset is reached and later tests don't
    // search the data folder.
    engine::Files::setSearchPaths({});
}

TEST_F(LayoutReaderTest, SlipsAreLoggedAndTheRestIsBuilt) {
    for (int round = 0; round < 2; ++round) {  // also when the text is already known
        // Each slip costs only its own entry: the unknown class and the bare number 5 are dropped,
        // which leaves y as the one child. The other slips concern single properties or parts of
        // the timeline, and the node they belong to is still built.
        Node* root = read(
            R"({"class": "Node", "wings": 2, "pos": [1], "children": ["Zeppelin z", "Node y", 5],
            "timelines": [{"name": "a", "next": "b", "keys": {"y": {"taste": [[0, 1]]}, "x": {}}, "speed": 2}]})");
        ASSERT_NE(root, nullptr);
        EXPECT_EQ(root->getChildrenCount(), 1);
        for (const char* slip :
             {"unknown property \"wings\"", "\"pos\" has an unusable value", "loader for Zeppelin",
              "no follow-up named \"b\"", "\"taste\" of \"y\" can't be animated", "no node named \"x\"",
              "unknown entry \"speed\"", "a node must be"}) {
            EXPECT_TRUE(app.logged(slip)) << slip;
        }
        // Without this the lines of the first round would satisfy the second, and a reader that
        // keeps quiet about a known text would go unnoticed.
        engine::clearRecentLogLines();
    }
}

TEST_F(LayoutReaderTest, AReplacedFileIsReadAnew) {
    std::string path = app.write("download.ccbi", R"({"class": "Node", "tag": 1})");
    // Each call uses a new reader, so anything remembered between the two reads would have to live
    // outside the reader. The temporary reader lasts until the end of the statement, past the call
    // of getTag.
    auto readTag = [&] {
        return RefPtr<engine::LayoutReader>::adopt(new engine::LayoutReader)
            ->readFile(path, Size())
            ->getTag();
    };
    EXPECT_EQ(readTag(), 1);
    // Neither the length nor a time stamp in whole seconds tells the two texts apart, so a cache
    // that relies on these would still answer 1.
    app.write("download.ccbi",
              R"({"class": "Node", "tag": 2})");  // same length, same second
    EXPECT_EQ(readTag(), 2);
}

TEST_F(LayoutReaderTest, ANestedRootTakesTheEmbeddingNodesPlace) {
    std::string inner = app.write("inner.ccbi",
                                  R"({"class": "TestLayer", "size": ["50%", "100%"], "pos": [9, 9],
        "children": ["Node part"], "timelines": [{"name": "in", "auto": true, "length": 9}]})");
    // The raw string is closed and opened again around inner, which puts the path of the file just
    // written into the JSON.
    auto outer =
        dynamic_cast<TestLayer*>(read(R"({"class": "TestLayer", "children": ["Node first",
        {"class": "Layout", "file": ")" +
                                      inner +
                                      R"(", "name": "child", "tag": 5, "pos": [30, 40], "size": [200, 100],
         "scale": 2, "opacity": 100}, {"class": "Layout", "file": "nowhere.ccbi", "name": "gone"}, "Node last"]})"));
    ASSERT_NE(outer, nullptr);
    // The lost file is reported under the name of its embedding node, and reading goes on with
    // last. The member part is absent here because it belongs to the nested layer.
    EXPECT_THAT(outer->notes, ElementsAre("member first", "member child", "missing gone", "member last"));
    auto child = dynamic_cast<TestLayer*>((*outer)["child"]);
    ASSERT_NE(child, nullptr);
    // The nested root is itself the second child, with no node wrapped around it.
    EXPECT_EQ(outer->getChildren()[1], child);
    EXPECT_EQ(child->getName(), "child");
    EXPECT_EQ(child->getTag(), 5);
    EXPECT_EQ(child->getPosition(), Vec2(30, 40));
    // The size of the embedding node serves as the parent size for the nested root: 50% of 200 and
    // 100% of 100 give 100 by 100. The position is simply replaced, so 9, 9 is gone.
    EXPECT_EQ(child->getContentSize(), Size(100, 100));
    EXPECT_EQ(child->getScale(), 2);
    EXPECT_EQ(child->getOpacity(), 100);
    EXPECT_THAT(child->notes, ElementsAre("member part"));
    // One manager is left besides that of child, although the outer text lists no timelines.
    ASSERT_EQ(reader->animationManagers()->size(), 2u);
    engine::AnimationManager* manager = reader->animationManagers()->at(child);
    ASSERT_NE(manager->running(), nullptr);
    EXPECT_EQ(manager->running()->name, "in");
}

TEST_F(LayoutReaderTest, ANodeWithTimelinesIsALayoutOfItsOwn) {
    // An empty list of timelines is enough to make tab a layout of its own: tab is reported to
    // outer, but icon to tab. The plain layer has no such entry, so other passes it by and goes to
    // outer.
    auto outer = dynamic_cast<TestLayer*>(read(R"({"class": "TestLayer", "children": [
        {"class": "TestLayer", "name": "tab", "timelines": [], "children": ["Node icon"]},
        {"class": "TestLayer", "name": "plain", "children": ["Node other"]}]})"));
    EXPECT_THAT(outer->notes, ElementsAre("member tab", "member plain", "member other"));
    EXPECT_THAT(dynamic_cast<TestLayer*>((*outer)["tab"])->notes, ElementsAre("member icon"));
    EXPECT_EQ(reader->animationManagers()->size(), 2u);
    EXPECT_NE(reader->animationManagers()->at((*outer)["tab"]), nullptr);
    // Asking for a node that has no manager gives null.
    EXPECT_EQ(reader->animationManagers()->at((*outer)["plain"]), nullptr);
}

namespace {

// Reads a layout of its own while it is made, as the game's widgets do, and is
// told its custom values.
class Widget : public Node, public engine::LayoutMemberAssigner, public engine::LayoutNodeListener {
public:
    static Widget* create() {
        auto widget = new Widget;
        widget->autorelease();
        return widget;
    }
    // Answering false leaves the member unclaimed; only the custom values matter here.
    bool assignMember(Ref*, const char*, Node*) override { return false; }
    bool assignCustomProperty(Ref*, const char* name, const Value& value) override {
        calls += std::string(name) + "=" + value.asString() + " ";
        return true;
    }
    // Noted so that calls shows whether the custom values came before or after the position.
    void setPosition(Vec2 position) override {
        calls += "pos ";
        Node::setPosition(position);
    }
    // By this time the node hangs in its parent and the loader still has to hold the values of
    // this very node.
    void nodeLoaded(Node* node, engine::NodeLoader* loader) override {
        EXPECT_EQ(node, this);
        EXPECT_NE(getParent(), nullptr);
        calls += "loaded id=" + engine::lookup(loader->customProperties(), "id").asString();
    }

    std::string calls;
};

class WidgetLoader : public engine::NodeLoader {
public:
    // The table lets go of this loader while its own makeNode runs, so the caller needs a
    // reference of its own to it. The inner read finds no file and its null result is of no
    // interest. A fresh loader is registered before returning, because b asks for the same class
    // later.
    Node* makeNode(Node*, engine::LayoutReader*) override {
        auto table = engine::LoaderTable::getInstance();
        RefPtr<engine::NodeLoader> other = table->getLoader("Node");
        table->unregisterLoader("Widget");  // a read inside may exchange any loader, this one too
        RefPtr<engine::LayoutReader>::adopt(new engine::LayoutReader)->readFile("nowhere", Size());
        table->registerLoader("Widget", RefPtr<WidgetLoader>::adopt(new WidgetLoader));
        return Widget::create();
    }
};

}  // namespace

TEST_F(LayoutReaderTest, WidgetsGetTheirOwnCustomValuesFirstAndMayReadInBetween) {
    engine::LoaderTable::getInstance()->registerLoader("Widget",
                                                       RefPtr<WidgetLoader>::adopt(new WidgetLoader));
    auto layer = dynamic_cast<TestLayer*>(read(R"({"class": "TestLayer", "children": [
        {"class": "Widget", "name": "a", "pos": [1, 2], "custom": {"id": 1},
         "children": [{"class": "Widget", "name": "b", "custom": {"id": 2}}]}]})"));
    // The parts join up as "id=1 ", "pos " and "loaded id=1". Nothing of b's id 2 may show in the
    // calls of a, and b has no "pos" because its text gives no position.
    EXPECT_EQ(dynamic_cast<Widget*>((*layer)["a"])->calls, "id=1 pos loaded id=1");
    EXPECT_EQ(dynamic_cast<Widget*>((*layer)["b"])->calls, "id=2 loaded id=2");
    engine::LoaderTable::getInstance()->unregisterLoader("Widget");
}

TEST_F(LayoutReaderTest, EveryLabelIsAskedForItsFont) {
    class Loader : public engine::LabelLoader {
    public:
        // The prefix shows that the hook ran, even when there is no name to put behind it.
        void onFontName(Node* node, Node*, const std::string&, const std::string& name,
                        engine::LayoutReader*) override {
            dynamic_cast<engine::Label*>(node)->setSystemFontName("localised" + name);
        }
        void onText(Node* node, Node*, const std::string&, const std::string& text,
                    engine::LayoutReader*) override {
            dynamic_cast<engine::Label*>(node)->setString("text of " + text);
        }
    };
    auto table = engine::LoaderTable::getInstance();
    // Registering below replaces the table's loader, so this reference keeps the usual one for
    // putting back.
    RefPtr<engine::NodeLoader> own = table->getLoader(engine::layoutClass::label);
    table->registerLoader(engine::layoutClass::label, RefPtr<Loader>::adopt(new Loader));
    Node* root = read(
        R"({"class": "Node", "children": [{"class": "Label", "string": "OK"}, {"class": "Label", "fontName": "x"}]})");
    table->registerLoader(engine::layoutClass::label, own);
    auto first = dynamic_cast<engine::Label*>(root->getChildren()[0]);
    EXPECT_EQ(first->getString(), "text of OK");
    // The first label has no fontName, yet the hook has to be called for it, which leaves the bare
    // prefix. A loader can thus choose a font for labels that don't name one.
    EXPECT_EQ(first->getSystemFontName(), "localised");
    EXPECT_EQ(dynamic_cast<engine::Label*>(root->getChildren()[1])->getSystemFontName(), "localisedx");
}
