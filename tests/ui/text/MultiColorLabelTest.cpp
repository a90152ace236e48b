#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

#include <gmock/gmock.h>

using engine::Color3B;
using engine::Label;
using Quorvane::AttributedString;
using Quorvane::MultiColorLabel;
using testing::ElementsAre;

namespace {

class MultiColorLabelTest : public testing::Test {
protected:
    AppBox app;
    RefPtr<MultiColorLabel> label = engine::make<MultiColorLabel>();

    // What the label shows, line by line from the top, its pieces in their rows: "a|b/c".
    std::vector<std::string> shown() const {
        std::vector<std::string> lines;
        for (Node* line : label->getChildren()) {
            std::string text;
            float y = -1;
            for (Node* piece : line->getChildren()) {
                if (!text.empty()) text += piece->getPositionY() == y ? "|" : "/";
                y = piece->getPositionY();
                auto* words = dynamic_cast<Label*>(piece);
                text += words ? words->getString() : "(picture)";
            }
            lines.push_back(text);
        }
        return lines;
    }
    Node* piece(int line, int index) const { return label->getChildren().at(line)->getChildren().at(index); }
    static float widthOf(const std::string& text, float size = 24) {
        return Quorvane::LabelFactory::create(text, size)->getContentSize().width;
    }
    static float heightOf(float size = 24) {
        return Quorvane::LabelFactory::create("x", size)->getContentSize().height;
    }
};

}  // namespace

TEST_F(MultiColorLabelTest, ReadsItsMarkup) {
    const Color3B usual(1, 2, 3), red(255, 0, 16);
    label->setDefaultColor(usual);
    struct {
        const char *name, *text;
        std::vector<std::string> shown;
        Color3B color;  // of the last run
        float size;
    } cases[] = {
        {"nothing", "", {""}, usual, 24},
        {"an element between texts", "a <font color=\"#FF0010\">b</font> c", {"a |b| c"}, usual, 24},
        {"capitals, blanks, quotes", "<FONT Color = '#ff0010' SIZE=\"30\">b</x>", {"b"}, red, 30},
        {"a name", "<f color=\"black\">b</f>", {"b"}, Color3B::black, 24},
        {"three digits", "<f color=\"#f00\">b</f>", {"b"}, usual, 24},
        {"a later color isn't found", "<f outline_color=\"red\" color=\"#FF0010\">b</f>", {"b"}, usual, 24},
        {"a size below 0", "<f size=\"-4\">b</f>", {"b"}, usual, 24},
        {"no end", "a<f color=\"#FF0010\">b", {"a|b"}, red, 24},
        {"inner tags show, what follows them not", "<a><b>x</b>y</a>", {"<b>x|"}, usual, 24},
        {"text after its first >", "1 > 0 > -1", {" 0 > -1"}, usual, 24},
        {"a slash first", "/b", {"/b"}, usual, 24},
        {"an open quote", "<f color=\"#FF0010>b</f>", {"b"}, usual, 24},
        {"only a bracket", "a<", {"a|<"}, usual, 24},
    };
    for (const auto& c : cases) {
        label->setString(c.text);
        EXPECT_EQ(shown(), c.shown) << c.name;
        auto runs = label->parse(c.text);
        if (runs.empty()) continue;
        EXPECT_EQ(runs.back().color, c.color) << c.name;
        EXPECT_EQ(runs.back().size, c.size) << c.name;
    }
}

TEST_F(MultiColorLabelTest, OutlinesAndPictures) {
    label->enableOutline(engine::Color4B(9, 9, 9, 40), 1);
    auto runs = label->parse(
        "a<f outline_size=\"2.9\" outline_color=\"#000102\">b</f><img src=\"Icon/KEY.png\" atlas=\"TRUE\"/>");
    ASSERT_EQ(runs.size(), 3u);
    EXPECT_EQ(runs[0].outlineWidth, 1);
    EXPECT_EQ(runs[0].outlineColor, engine::Color4B(9, 9, 9, 255));
    EXPECT_EQ(runs[1].outlineWidth, 2);
    EXPECT_EQ(runs[1].outlineColor, engine::Color4B(0, 1, 2, 255));
    EXPECT_EQ(runs[2].source, "icon/key.png");
    EXPECT_TRUE(runs[2].atlas);

    // A missing picture takes no room, and the rest shows.
    label->enableOutline({}, 0);
    label->setString("a<img src=\"no/such.png\"/>b");
    EXPECT_THAT(shown(), ElementsAre("a|(picture)|b"));
    EXPECT_EQ(piece(0, 2)->getPositionX(), piece(0, 1)->getPositionX());
}

TEST_F(MultiColorLabelTest, BreaksLines) {
    struct {
        const char *text, *plain;
        std::vector<std::string> shown;
    } cases[] = {
        {"one\n\ntwo", "one\n\ntwo", {"one", "", "two"}},
        {"\none\n", "\none", {"", "one", ""}},
        {"a<f>b\nc</f>d", "ab\ncd", {"a|b", "c|d"}},
    };
    for (const auto& c : cases) {
        label->setString(c.text);
        EXPECT_EQ(shown(), c.shown);
        EXPECT_EQ(label->getString(), c.plain);
    }
    // An empty line is as high as the next one.
    label->setLineMargin(5);
    label->setString("one\n\n<f size=\"40\">two</f>");
    EXPECT_FLOAT_EQ(label->getContentSize().height, heightOf() + 2 * heightOf(40) + 10);
}

TEST_F(MultiColorLabelTest, WrapsAtSpaces) {
    const float room = widthOf("two ") + 1;
    label->setDimensions(room, 0);
    label->setString("one two 三三三三三三三 x\xE4\xB8");
    EXPECT_THAT(shown(), ElementsAre("one /two /三三三三三三三 /x\xE4\xB8"));
    EXPECT_FLOAT_EQ(label->getContentSize().height, 4 * heightOf());
    EXPECT_FLOAT_EQ(label->getContentSize().width, widthOf("三三三三三三三 "));
    EXPECT_FLOAT_EQ(piece(0, 0)->getPositionY(), 3 * heightOf());

    // Rows stay without gaps when other runs follow a break.
    label->setDimensions(widthOf("longer two") - 1, 0);
    label->setString("longer two<f>x</f> <f size=\"40\">y</f>");
    EXPECT_THAT(shown(), ElementsAre("longer /two|x| |y"));
    EXPECT_FLOAT_EQ(label->getContentSize().height, heightOf() + heightOf(40));

    // The shorter row stands at the edge, or in the middle.
    for (bool isAligned : {false, true}) {
        if (isAligned) label->alignRows();
        label->setDimensions(widthOf("longer two") - 1, 0);
        label->setString("longer two");
        EXPECT_FLOAT_EQ(piece(0, 1)->getPositionX(),
                        isAligned ? (widthOf("longer") - widthOf("two")) / 2 : 0);
    }

    // Aligned rows share their words, with no more rows than it takes.
    label->setDimensions(widthOf("a few words that wrap ") + 1, 0);
    label->setString("a few words that wrap here");
    EXPECT_THAT(shown(), ElementsAre("a |few |words/that |wrap |here"));

    label->setDimensions(300, 0);
    label->setString("short");
    EXPECT_FLOAT_EQ(label->getContentSize().width, widthOf("short"));
}

TEST_F(MultiColorLabelTest, AlignsItsLines) {
    label->setString("wide line\nx");
    const Size size = label->getContentSize();
    Node *first = label->getChildren().at(0), *last = label->getChildren().at(1);
    EXPECT_FLOAT_EQ(last->getPositionX(), (size.width - widthOf("x")) / 2);
    label->setPreferredSize(Size(500, 300));
    EXPECT_EQ(label->getContentSize(), Size(500, 300));
    label->setHorizontalAlignment(engine::HAlign::right);
    label->setVerticalAlignment(engine::VAlign::top);
    EXPECT_FLOAT_EQ(last->getPositionX(), 500 - widthOf("x"));
    EXPECT_FLOAT_EQ(first->getPositionY(), 300 - heightOf());
    label->setVerticalAlignment(engine::VAlign::bottom);
    EXPECT_FLOAT_EQ(last->getPositionY(), 0);
}

TEST_F(MultiColorLabelTest, AppearsPieceByPiece) {
    app.scene()->addChild(label);
    label->setString("a<f>b</f>c");
    auto visible = [&] {
        int count = 0;
        for (int i = 0; i < 3; ++i) count += piece(0, i)->isVisible();
        return count;
    };
    label->showWithAnimation(0.5f);
    app.step();  // begins
    std::vector<int> seen{visible()};
    for (float wait : {0.5f, 0.05f, 0.05f}) {
        app.step(1, wait);
        seen.push_back(visible());
    }
    EXPECT_THAT(seen, ElementsAre(0, 1, 2, 3));
    EXPECT_TRUE(label->isRunningAnimation());
    app.step(1, 0.05f);
    EXPECT_FALSE(label->isRunningAnimation());

    label->showWithAnimation(0.5f);
    label->stopAnimation();
    EXPECT_EQ(visible(), 3);
    label->showWithAnimation(2);
    app.stepSeconds(1);
    EXPECT_EQ(visible(), 0);
}
