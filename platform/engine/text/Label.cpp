/*
 * Measures a text as soon as it or its font changes, and places its letters only when it is drawn.
 * Setters that affect the size go through measure(), which drops the placed quads and stores the
 * new size; the others drop the quads alone or, for colours, nothing. draw() has placeLetters()
 * rebuild missing quads, or ones placed before the atlas was last emptied, then colours them and
 * sends them run by run. Measuring and placing lay out the same string with the same style and
 * width, so the stored size fits what is drawn.
 */
#include "platform/engine/text/Label.h"

#include "platform/engine/drawing/Renderer.h"
#include "platform/engine/text/FontAtlasCache.h"
#include "platform/engine/text/GlyphAtlas.h"
#include "platform/engine/text/TextBlock.h"

#include <cmath>
#include <vector>

namespace engine {
namespace {

Color4B tint(const Color4B& color, const Color3B& by, std::uint8_t opacity) {
    // 255 leaves a channel as it is; other products are cut down to whole numbers: 200 by 128
    // gives 100.
    auto times = [](unsigned a, unsigned b) { return static_cast<std::uint8_t>(a * b / 255); };
    return {times(color.r, by.r), times(color.g, by.g), times(color.b, by.b), times(color.a, opacity)};
}

// Where the first pixel of something `inner` long lies in a room of `outer`, at 0, 1/2 or the end.
float alignedStart(int alignment, float outer, float inner) {
    // Rounded down so that letters start on whole pixels: 50 in 101 starts at 25. The result is
    // negative when the content is larger: 61 in 50, centred, starts at -6 and hangs over both
    // ends.
    return std::floor((outer - inner) * static_cast<float>(alignment) / 2);
}

// Shared by all labels, as only one is laid out at a time.
TextBlock& scratch() {
    // The contents last only until the next lay(), so nothing may keep references to its lines or
    // letters.
    static auto* block = new TextBlock;
    return *block;
}

}  // namespace

// Letters in their places: first all rims, then what lies over them. A run shares one texture.
struct Label::Drawing {
    // Covers the quads from `first` up to but not including `end`. Holding the texture keeps it
    // alive after the atlas drops the page.
    struct Run {
        RefPtr<Texture> texture;
        std::size_t first, end;
        bool rim;
    };
    std::vector<Quad> quads;
    std::vector<Run> runs;
    unsigned generation = 0;
};

Label::Label() : font(&Font::find("")) {
    setAnchorPoint({0.5f, 0.5f});
}

Label::~Label() = default;

Label* Label::create() {
    auto* label = new Label;
    label->autorelease();
    return label;
}

Label* Label::createWithSystemFont(const std::string& text, const std::string& font, float size,
                                   const Size& dimensions, HAlign h, VAlign v) {
    // The fields are set directly so that the text is measured just once, by choose() at the end.
    Label* label = create();
    label->string = text;
    label->systemFontName = font;
    label->systemFontSize = size;
    label->dimensions = dimensions;
    label->hAlign = h;
    label->vAlign = v;
    label->choose(Kind::system, font);
    return label;
}

Label* Label::createWithTTF(const TTFConfig& config, const std::string& text, HAlign h) {
    return createWithTTF(text, config.fontFilePath, config.fontSize, {}, h);
}

Label* Label::createWithTTF(const std::string& text, const std::string& file, float size,
                            const Size& dimensions, HAlign h, VAlign v) {
    Label* label = create();
    label->string = text;
    label->dimensions = dimensions;
    label->hAlign = h;
    label->vAlign = v;
    label->setTTFConfig({file, size});
    return label;
}

Label* Label::createWithBMFont(const std::string& file, const std::string& text, HAlign h) {
    Label* label = create();
    label->hAlign = h;
    // If the file can't be read, the label stays with the system font it was created with and
    // still shows the text.
    label->setBMFontFilePath(file);
    label->setString(text);
    return label;
}

void Label::setString(const std::string& text) {
    // The same text again keeps the placed letters, so setting it every frame costs only a
    // comparison.
    if (text == string) return;
    string = text;
    measure();
}

void Label::setSystemFontName(const std::string& name) {
    systemFontName = name;
    choose(Kind::system, name);
}

void Label::setSystemFontSize(float size) {
    systemFontSize = size;
    // The font itself stays the same here, so the search for its file is skipped. From another
    // kind, the system font has to be found again.
    if (kind == Kind::system)
        measure();
    else
        choose(Kind::system, systemFontName);
}

bool Label::setTTFConfig(const TTFConfig& config) {
    ttfConfig = config;
    // Reset before choose(), which measures with it. At 0 the step follows from the size: 24 gives
    // 29.
    lineHeight = 0;
    choose(Kind::ttf, config.fontFilePath);
    return true;
}

bool Label::setBMFontFilePath(const std::string& file) {
    const FontAtlas* found = FontAtlasCache::getFontAtlasFNT(file);
    if (!found) return false;
    // Has to be set before choose(), since measuring a bitmap label reads its size from here. The
    // cache never drops a font, so the plain pointer stays valid.
    bitmapFont = found;
    bmFontPath = file;
    choose(Kind::bitmap, "bold");
    return true;
}

void Label::setDimensions(float width, float height) {
    dimensions = {width, height};
    measure();
}

void Label::setAlignment(HAlign h, VAlign v) {
    hAlign = h;
    vAlign = v;
    // Alignment moves letters within the box but doesn't change the measured size, so nothing is
    // measured again.
    drawing.reset();
}

void Label::setAdditionalKerning(float space) {
    kerning = space;
    measure();
}

void Label::setLineHeight(float height) {
    lineHeight = height;
    measure();
}

float Label::getLineHeight() const {
    return style().lineStep();
}

void Label::enableOutline(const Color4B& color, int width) {
    outlineColor = color;
    outlineWidth = width;
    drawing.reset();
}

// Kind and font change together before measure(), which reads both through style().
void Label::choose(Kind now, const std::string& name) {
    kind = now;
    font = &Font::find(name);
    measure();
}

// Kerning and line height reach the layout for TTF only; the other kinds pass 0, though the stored
// values remain for a later switch back.
TextStyle Label::style() const {
    switch (kind) {
        case Kind::ttf:
            return {font, ttfConfig.fontSize, kerning, lineHeight};
        case Kind::bitmap:
            return {font, bitmapFont->size, 0, 0};
        case Kind::system:
            break;
    }
    return {font, systemFontSize, 0, 0};
}

const std::string& Label::shownString() const {
    if (kind != Kind::bitmap || bitmapFont->letters.empty()) return string;
    // One buffer serves all labels, so the reference holds only until the next bitmap label asks.
    // Both callers pass it straight to lay().
    static std::string shown;
    return shown = bitmapFont->shown(string);
}

void Label::measure() {
    drawing.reset();
    Size size;
    lineCount = 0;
    if (!string.empty()) {
        const TextStyle now = style();
        TextBlock& block = scratch();
        block.lay(shownString(), now, dimensions.width);
        lineCount = static_cast<int>(block.getLines().size());
        // Two lines at size 24 are 2 * 29 = 58 high. An empty text skips this and measures 0 by 0
        // with no lines.
        size = {block.getWidth(), static_cast<float>(lineCount) * now.lineStep()};
    }
    // The transform uses the stored size, so it has to be right at once.
    Node::setContentSize({dimensions.width > 0 ? dimensions.width : size.width,
                          dimensions.height > 0 ? dimensions.height : size.height});
}

void Label::placeLetters() {
    drawing = std::make_unique<Drawing>();
    const TextStyle now = style();
    TextBlock& block = scratch();
    block.lay(shownString(), now, dimensions.width);
    const float step = now.lineStep(), baseline = now.baseline();
    const Size box = Node::getContentSize();
    // The y axis points up, so the text's upper edge is counted down from the box's height: 58
    // centred in 100 leaves 21 above, which puts it at 79.
    const float top = box.height - alignedStart(static_cast<int>(vAlign), box.height,
                                                static_cast<float>(block.getLines().size()) * step);
    const float rim = kind == Kind::bitmap ? bitmapFont->outlineWidth : static_cast<float>(outlineWidth);
    GlyphAtlas& atlas = GlyphAtlas::get();

    auto place = [&](float rimWidth) {
        float lineTop = top;
        for (const TextBlock::Line& line : block.getLines()) {
            float x = alignedStart(static_cast<int>(hAlign), box.width, line.width);
            // A whole-pixel baseline keeps the letters sharp: with the top at 79 and size 24, 79 -
            // 22.9 is rounded to 56.
            const float foot = std::round(lineTop - baseline);
            for (std::size_t i = line.first; i < line.end; ++i) {
                const TextBlock::Letter& letter = block.getLetters()[i];
                // Used up before the next find(), which may empty the atlas and with it this
                // entry.
                const GlyphAtlas::Entry& entry =
                    atlas.find(letter.glyph->face, letter.glyph->index, now.size, rimWidth);
                if (entry.page) {
                    const float left = x + static_cast<float>(entry.left),
                                upper = foot + static_cast<float>(entry.top);
                    const float right = left + static_cast<float>(entry.width),
                                lower = upper - static_cast<float>(entry.height);
                    const Rect part(static_cast<float>(entry.x), static_cast<float>(entry.y),
                                    static_cast<float>(entry.width), static_cast<float>(entry.height));
                    // Texture coordinates count from the top of the letter while positions count
                    // upwards, so the lower corners take the part's full height.
                    auto uv = [&](float u, float v) { return entry.page->coordinate(part, false, {u, v}); };
                    Quad quad;
                    quad.bl = {{left, lower}, uv(0, part.size.height), {}};
                    quad.br = {{right, lower}, uv(part.size.width, part.size.height), {}};
                    quad.tl = {{left, upper}, uv(0, 0), {}};
                    quad.tr = {{right, upper}, uv(part.size.width, 0), {}};
                    std::vector<Drawing::Run>& runs = drawing->runs;
                    // A new run starts when the page changes or the rims end. Its end is filled in
                    // below, once the quad is stored.
                    if (runs.empty() || runs.back().texture.get() != entry.page ||
                        runs.back().rim != (rimWidth > 0))
                        runs.push_back({entry.page, drawing->quads.size(), 0, rimWidth > 0});
                    drawing->quads.push_back(quad);
                    runs.back().end = drawing->quads.size();
                }
                // Also for letters without a picture, so that a space still moves the pen. The
                // advance ignores the rim, which keeps both passes aligned.
                x += letter.advance;
            }
            lineTop -= step;
        }
    };
    // Rims of the whole text come first; otherwise the rim of one letter would cover its
    // neighbour.
    if (rim > 0) place(rim);
    place(0);
    // Read last, since placing may itself empty the atlas. An earlier reading would make the next
    // draw place everything again.
    drawing->generation = atlas.generation();
}

void Label::draw() {
    Renderer& renderer = Renderer::get();
    if (string.empty() || !renderer.isDrawing()) return;
    if (!drawing || drawing->generation != GlyphAtlas::get().generation()) placeLetters();

    const Color3B shade = getDisplayedColor();
    const std::uint8_t opacity = getDisplayedOpacity();
    const bool ownColors = kind == Kind::bitmap;
    // Bitmap fonts ignore the label's text and outline colours, but the node's colour and opacity
    // tint them too.
    const Color4B letters = tint(ownColors ? Color4B(bitmapFont->color) : textColor, shade, opacity);
    const Color4B rims = tint(ownColors ? bitmapFont->outline : outlineColor, shade, opacity);

    // Letters between two pixels would blur; a label that isn't turned or scaled moves by less than one.
    const Mat4& m = renderer.getTransform();
    // Compared exactly: the slightest turn or scaling turns the snapping off. For an upright label
    // at x 10.4 the extra shift is -0.4.
    const bool upright = m.m[0] == 1 && m.m[5] == 1 && m.m[1] == 0 && m.m[4] == 0;
    if (upright)
        renderer.pushTransform(
            Mat4::translation(std::round(m.m[12]) - m.m[12], std::round(m.m[13]) - m.m[13]));
    for (const Drawing::Run& run : drawing->runs) {
        const Color4B& color = run.rim ? rims : letters;
        for (std::size_t i = run.first; i < run.end; ++i) {
            // Colours are written at each draw, so a change of colour or opacity needs no new
            // placing.
            Quad& quad = drawing->quads[i];
            quad.bl.color = quad.br.color = quad.tl.color = quad.tr.color = color;
        }
        renderer.drawQuads(&drawing->quads[run.first], run.end - run.first, run.texture, blend, this);
    }
    // Relies on the answer from before the push, so that each push has its pop.
    if (upright) renderer.popTransform();
}

}  // namespace engine
