#include "platform/engine/base/Text.h"
#include "platform/engine/drawing/Image.h"
#include "platform/engine/drawing/RenderTexture.h"
#include "platform/engine/text/FontAtlasCache.h"
#include "platform/engine/text/GlyphAtlas.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/text/TextBlock.h"
#include "tests/support/AppBox.h"

using engine::Color4B;
using engine::HAlign;
using engine::Label;
using engine::VAlign;

namespace {

// The label's pixels, row 0 at the top, drawn with its lower left corner at the picture's.
RefPtr<engine::Image> drawn(Label* label, int width, int height) {
    auto* target = engine::RenderTexture::create(width, height);
    label->setAnchorPoint({0, 0});
    label->setPosition(0, 0);
    target->begin();
    label->visit();
    target->end();
    return target->newImage(true);
}

// The smallest rectangle around everything drawn, from the top left.
Rect inkOf(engine::Image& image) {
    // Starts inside out, so a picture without ink leaves right at 0, not beyond left, and gives an
    // empty rectangle.
    int left = image.getWidth(), top = image.getHeight(), right = 0, bottom = 0;
    for (int y = 0; y < image.getHeight(); ++y) {
        for (int x = 0; x < image.getWidth(); ++x) {
            if (image.getData()[static_cast<std::size_t>((y * image.getWidth() + x) * 4 + 3)] < 64) continue;
            left = std::min(left, x), right = std::max(right, x + 1);
            top = std::min(top, y), bottom = std::max(bottom, y + 1);
        }
    }
    if (right <= left) return {};
    return Rect(static_cast<float>(left), static_cast<float>(top), static_cast<float>(right - left),
                static_cast<float>(bottom - top));
}

}  // namespace

// At width 60, three kanji fill a line exactly. A comma that follows would have to start the next
// line, so the third kanji moves down with it. An opening bracket in third place moves down to its
// text. A word of 60 hangs over a width of 50, while one of 120 is cut at 60. The two broken texts
// end in two bytes of a three-byte letter, or start with bytes that can't begin one in UTF-8.
TEST(TextBlock, EndsLinesWhereReadersExpectIt) {
    // Kanji of size 20 are 20 points wide.
    const struct {
        const char* name;
        std::string text;
        float width;
        // Lines joined by bars. A bar at the end stands for an empty last line, so "一||二|" is four
        // lines.
        std::string lines;
    } cases[] = {
        {"no width, no wrapping", "一二三四五六", 0, "一二三四五六"},
        {"line feeds always count", "一\n\n二\n", 0, "一||二|"},
        {"between kanji", "一二三四五", 40, "一二|三四|五"},
        {"no comma starts a line", "一二三、四", 60, "一二|三、四"},
        {"no bracket ends a line", "一二「三」", 60, "一二|「三」"},
        {"Latin words stay whole", "abc defg hij", 50, "abc |defg |hij"},
        {"between scripts", "一二HP三", 55, "一二|HP三"},
        {"Korean breaks at spaces", "가나 다라마", 80, "가나 |다라마"},
        {"a word a little too long hangs over", "가나다", 50, "가나다"},
        {"a much longer one is cut", "가나다라마바", 60, "가나다|라마바"},
        {"Thai marks stay with their letter", "ที่ที่ที่", 12, "ที่|ที่|ที่"},
        {"half a letter is skipped", "一二\xE4\xB8", 0, "一二"},
        {"so are bytes that start nothing", "\xFF\x80一", 0, "一"},
    };
    AppBox app;
    for (const auto& one : cases) {
        engine::TextStyle style;
        style.font = &engine::Font::find("");
        style.size = 20;
        engine::TextBlock block;
        block.lay(one.text, style, one.width);
        std::u16string lines;
        for (const auto& line : block.getLines()) {
            // Compares addresses to put a bar before every line but the first, which works because
            // the loop takes the lines by reference.
            if (&line != &block.getLines().front()) lines += u'|';
            // A line holds no text of its own, just a half-open range of indexes into the block's
            // letters.
            for (std::size_t i = line.first; i < line.end; ++i)
                lines += static_cast<char16_t>(block.getLetters()[i].point);
        }
        std::string result;
        ASSERT_TRUE(engine::utf16ToUtf8(lines, result));
        // Whether a space still belongs to the line that it ends can't be seen.
        auto trimmed = [](std::string text) {
            // Turns "abc |defg" into "abc|defg". Both sides are treated alike, so either way of
            // counting the space passes.
            for (std::size_t at; (at = text.find(" |")) != std::string::npos;) text.erase(at, 1);
            return text;
        };
        EXPECT_EQ(trimmed(result), trimmed(one.lines)) << one.name;
    }
}

// The size is asked for right after each setter, so a stale layout would show. A dimension of 0
// follows the text and any other is taken as it is: at size 30 a width of 60 holds two kanji,
// which makes two lines of 36, and a fixed height of 50 leaves the width at 90.
TEST(Label, SizeIsRightAfterEverySetter) {
    AppBox app;
    Label* label = Label::create();
    EXPECT_EQ(label->getContentSize(), Size());
    label->setSystemFontSize(20);
    label->setString("一二三");
    EXPECT_EQ(label->getContentSize(), Size(60, 24));
    EXPECT_EQ(label->getBoundingBox(), Rect(-30, -12, 60, 24));  // transforms know it, too
    label->setSystemFontSize(30);
    EXPECT_EQ(label->getContentSize(), Size(90, 36));
    label->setDimensions(60, 0);
    EXPECT_EQ(label->getContentSize(), Size(60, 72));
    EXPECT_EQ(label->getStringNumLines(), 2);
    label->setDimensions(0, 50);
    EXPECT_EQ(label->getContentSize(), Size(90, 50));
    label->setDimensions(10, 10);  // too small for anything
    EXPECT_EQ(label->getContentSize(), Size(10, 10));
    label->setDimensions(0, 0);
    label->setString("");
    EXPECT_EQ(label->getContentSize(), Size());
}

// The text has 21 bytes, and most cuts fall inside a letter of three. The remains must count as
// nothing; a substitute sign for them could make the label wider than before the cut.
TEST(Label, ShortensByteByByte) {
    AppBox app;
    Label* label = Label::createWithSystemFont("竜騎士ABCあいう", "ja", 20);
    std::string name = label->getString();
    float before = label->getContentSize().width;
    while (!name.empty()) {
        name.pop_back();
        label->setString(name);
        EXPECT_LE(label->getContentSize().width, before) << name;
        before = label->getContentSize().width;
    }
    EXPECT_EQ(before, 0);
}

// The setter called last decides which kind of font is in use, while the system size of 20 is
// remembered beside the other sizes. That is why the label returns to 60 x 24 after every detour.
TEST(Label, SwitchesBetweenItsFonts) {
    AppBox app;
    Label* label = Label::createWithSystemFont("一二三", "arial", 20);
    // No name is a failure.
    for (const char* font : {"", "no such font", "no/such/file.ttf", "/etc/passwd"}) {
        label->setSystemFontName(font);
        EXPECT_EQ(label->getContentSize(), Size(60, 24)) << font;
        EXPECT_TRUE(label->setTTFConfig({font, 30})) << font;
        EXPECT_EQ(label->getContentSize(), Size(90, 36)) << font;
    }
    EXPECT_EQ(label->getSystemFontSize(), 20);

    // As the game outlines a label.
    label->enableOutline(Color4B::black, 3);
    EXPECT_EQ(label->getContentSize(), Size(90, 36));
    label->setAdditionalKerning(-3);
    label->setLineHeight(30);
    // Kerning goes between letters: two gaps of -3 take 90 down to 84. The outline added nothing
    // to the size.
    EXPECT_EQ(label->getContentSize(), Size(84, 30));
    label->setSystemFontSize(20);  // neither counts for a system font
    EXPECT_EQ(label->getContentSize(), Size(60, 24));

    // A missing or unreadable description is reported and changes nothing; the system font stays
    // in use.
    EXPECT_FALSE(label->setBMFontFilePath("no/such.fnt"));
    std::string broken = app.write("broken.fnt", "info face=\"x\"");
    EXPECT_FALSE(label->setBMFontFilePath(broken));
    EXPECT_EQ(label->getContentSize(), Size(60, 24));
    EXPECT_TRUE(label->setBMFontFilePath(app.write("number.fnt", R"({"size": 40, "color": [9, 8, 7]})")));
    // Size 40 from the file: 3 x 40 wide and 48 high. Neither the kerning nor the line height from
    // above shows here.
    EXPECT_EQ(label->getContentSize(), Size(120, 48));
    EXPECT_EQ(label->getSystemFontSize(), 20);
    EXPECT_EQ(label->getSystemFontName(), "/etc/passwd");
}

// The letter takes up 20 x 24, so in the upper left corner its centre lies at (10, 12), and in the
// lower right one at (120 - 10, 100 - 12).
TEST(Label, DrawsWithinItsBoxAsAligned) {
    AppBox app;
    const struct {
        HAlign h;
        VAlign v;
        float x, y;  // where the ink's centre lies in the box, from the top left
    } cases[] = {
        {HAlign::left, VAlign::top, 10, 12},
        {HAlign::center, VAlign::center, 60, 50},
        {HAlign::right, VAlign::bottom, 110, 88},
    };
    for (const auto& one : cases) {
        Label* label = Label::createWithSystemFont("国", "", 20, Size(120, 100), one.h, one.v);
        // The temporary image lives until the end of this statement, long enough for inkOf to read
        // it by reference.
        Rect ink = inkOf(*drawn(label, 120, 100));
        EXPECT_NEAR(ink.getMidX(), one.x, 2);
        EXPECT_NEAR(ink.getMidY(), one.y, 2.5f);
        EXPECT_NEAR(ink.size.width, 17, 3);
    }
    // Text larger than its box is drawn whole.
    Label* label = Label::createWithSystemFont("国\n国\n国", "", 20, Size(20, 24), HAlign::left, VAlign::top);
    label->setAnchorPoint({0, 0});
    auto* target = engine::RenderTexture::create(20, 100);
    label->setPosition(0, 70);
    target->begin();
    label->visit();
    target->end();
    EXPECT_GT(inkOf(*RefPtr<engine::Image>(target->newImage(true))).size.height, 60);
}

TEST(Label, ColoursLettersAndRimApart) {
    AppBox app;
    Label* label = Label::createWithSystemFont("■", "", 40);
    Rect plain = inkOf(*drawn(label, 60, 60));
    label->setTextColor(Color4B(200, 100, 0, 255));
    label->enableOutline(Color4B(0, 0, 200, 255), 3);
    RefPtr<engine::Image> image = drawn(label, 60, 60);
    Rect ink = inkOf(*image);
    // A rim of 3 adds 6 to the width unless the picture's right edge cuts it off.
    EXPECT_NEAR(ink.size.width, std::min(plain.size.width + 6, 60 - ink.origin.x), 1.5f);

    // Reads image by reference, so after a new drawing it looks at the new picture.
    auto pixel = [&](float x, float y) {
        const std::uint8_t* p =
            &image->getData()[static_cast<std::size_t>((static_cast<int>(y) * 60 + static_cast<int>(x)) * 4)];
        return Color4B(p[0], p[1], p[2], p[3]);
    };
    EXPECT_EQ(pixel(plain.getMidX(), plain.getMidY()), Color4B(200, 100, 0, 255));
    // Two pixels above the plain letter is inside the rim of 3.
    EXPECT_EQ(pixel(plain.getMidX(), plain.getMinY() - 2), Color4B(0, 0, 200, 255));

    // The node's colour and opacity reach both.
    label->setColor(engine::Color3B(255, 0, 127));
    label->setOpacity(0);
    image = drawn(label, 60, 60);
    EXPECT_EQ(inkOf(*image), Rect());
    label->setOpacity(255);
    image = drawn(label, 60, 60);
    // Colours are multiplied per channel: 100 x 0 leaves no green here, and 200 x 127 / 255 is
    // 99.6, cut to 99, in the rim below.
    EXPECT_EQ(pixel(plain.getMidX(), plain.getMidY()), Color4B(200, 0, 0, 255));
    EXPECT_EQ(pixel(plain.getMidX(), plain.getMinY() - 2), Color4B(0, 0, 99, 255));
}

// More letters than the shared textures hold: what was drawn before must still come out right.
TEST(Label, SurvivesAFullAtlas) {
    AppBox app;
    Label* label = Label::createWithSystemFont("竜国", "", 30);
    // A copy of the bytes, to compare with the second drawing once the atlas has been used by
    // others.
    std::vector<std::uint8_t> before = drawn(label, 60, 36)->getData();
    const unsigned generation = engine::GlyphAtlas::get().generation();
    // Every size needs a glyph of its own, so seven huge ones fill the textures. The small picture
    // is enough, since drawing is what asks for the glyph.
    for (float size = 700; size < 707; ++size) drawn(Label::createWithSystemFont("国", "", size), 8, 8);
    // Proves that the atlas really was renewed; without this the last check could pass with
    // nothing having happened.
    EXPECT_GT(engine::GlyphAtlas::get().generation(), generation);
    EXPECT_EQ(drawn(label, 60, 36)->getData(), before);
}
