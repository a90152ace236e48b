// What the first battle explains, in signs: panels, what becomes of them, and where to tap.
#include "tools/pictures/Lettering.h"
#include "tools/pictures/Painters.h"

#include <cctype>
#include <sstream>

namespace pictures {
namespace {

// Turns a short text of signs into a picture: the text is split into rows and signs, each row is
// centred, and each sign is drawn as a panel, a symbol or plain writing, tried in that order.
// Sizes come from the canvas and the number of rows, so the picture adapts to both. Panels are
// painted on a canvas of their own and blended in; the rest is drawn straight onto the target.
struct Kind {
    char letter;
    Color color;
    const char* symbol;
};
const Kind kKinds[] = {{'r', {0.91f, 0.28f, 0.25f, 1}, "flame"},
                       {'g', {0.31f, 0.7f, 0.36f, 1}, "leaf"},
                       {'b', {0.25f, 0.55f, 0.9f, 1}, "drop"},
                       {'y', {0.96f, 0.75f, 0.2f, 1}, "bolt"},
                       {'h', {0.95f, 0.45f, 0.65f, 1}, "heart"}};
const Color kInk{0.25f, 0.26f, 0.35f, 1}, kArrow{0.95f, 0.57f, 0.24f, 1};

// What has a colour of its own wherever the game shows it; all else is ink.
Color colorOf(const std::string& sign) {
    struct Tinted {
        const char* sign;
        Color color;
    };
    static const Tinted kTinted[] = {
        {"heart", {0.91f, 0.27f, 0.39f, 1}},  {"star", {0.95f, 0.66f, 0.1f, 1}},
        {"sparkle", {0.95f, 0.66f, 0.1f, 1}}, {"crown", {0.95f, 0.66f, 0.1f, 1}},
        {"key", {0.85f, 0.56f, 0.1f, 1}},     {"burst", {0.95f, 0.45f, 0.16f, 1}},
        {"alert", {0.86f, 0.22f, 0.2f, 1}},   {"gift", {0.86f, 0.22f, 0.2f, 1}},
        {"check", {0.2f, 0.6f, 0.36f, 1}},    {"shield", {0.25f, 0.5f, 0.86f, 1}},
        {"right", {0.4f, 0.44f, 0.62f, 1}},   {"up", {0.2f, 0.6f, 0.36f, 1}},
        {"down", {0.4f, 0.44f, 0.62f, 1}},
    };
    // Looks for the same name that findSymbol gets, so a renamed symbol falls back to ink until
    // its row is renamed too.
    for (const Tinted& row : kTinted) {
        if (sign == row.sign) return row.color;
    }
    return kInk;
}

// Takes small and capital letters alike; the caller looks at the case to tell a crash panel. Null
// means that the sign is no panel.
const Kind* panelOf(const std::string& sign) {
    for (const Kind& kind : kKinds) {
        // Without the test for length, "right" would be taken for the red panel because of its
        // first letter.
        if (sign.size() == 1 && std::tolower(sign[0]) == kind.letter) return &kind;
    }
    return nullptr;
}

// x and y are the middle of the panel, while blendTo gets its upper left corner: a middle at 100
// with a size of 76 gives 62.
void paintPanel(Canvas& canvas, const Kind& kind, bool isCrash, float x, float y, float size) {
    const int side = static_cast<int>(size);
    Canvas panel(side, side);
    Style style;
    style.color = kind.color;
    style.symbol = findSymbol(isCrash ? "star" : kind.symbol);
    findPainter("block")(panel, style);
    if (isCrash) {
        const Pen ring(panel);
        // A band 0.16 wide around the radius 0.86, painted over the finished block.
        ring.fill([](float u, float v) { return std::fabs(circle(u, v, 0.86f)) - 0.08f; },
                  Color{1, 0.89f, 0.43f, 1});
    }
    panel.blendTo(canvas, static_cast<int>(x - size / 2), static_cast<int>(y - size / 2));
}

}  // namespace

// `signs`: lines parted by "/", signs by ",". A letter is a panel (r g b y h), a capital one a crash panel,
// "*" before it is tapped; numbers are written, and all else is a symbol.
void paintLesson(Canvas& canvas, const Style& style) {
    const float width = static_cast<float>(canvas.width), height = static_cast<float>(canvas.height);
    canvas.fill(
        [=](float x, float y) { return box(x - width / 2, y - height / 2, width / 2, height / 2, 14); },
        Vertical{lighter(style.color, 0.75f), lighter(style.color, 0.45f), 0, height});
    std::vector<std::vector<std::string>> lines;
    std::istringstream text(style.word("signs", ""));
    for (std::string line; std::getline(text, line, '/');) {
        std::istringstream signs(line);
        lines.emplace_back();
        for (std::string sign; std::getline(signs, sign, ',');) lines.back().push_back(sign);
    }
    const float row = height / static_cast<float>(lines.size());
    // Two rows on a height of 300 would allow 111, so the default of 76 holds; four rows bring it
    // down to 55.5.
    const float size = std::min(row * 0.74f, style.number("size", 76));
    for (std::size_t i = 0; i < lines.size(); ++i) {
        // Many signs move closer together, so that the row keeps 15 free on either side: five on a
        // width of 300 get a step of 54.
        const float step = std::min(size * 1.06f, (width - 30) / static_cast<float>(lines[i].size()));
        const float y = row * (static_cast<float>(i) + 0.5f);
        // The middle of the first sign: three signs with a step of 80 on a width of 300 stand at
        // 70, 150 and 230.
        float x = width / 2 - step * (static_cast<float>(lines[i].size()) - 1) / 2;
        // A copy, since the "*" is taken off before the sign is looked up.
        for (std::string sign : lines[i]) {
            const bool isTapped = sign[0] == '*';
            if (isTapped) sign.erase(0, 1);
            if (const Kind* kind = panelOf(sign)) {
                paintPanel(canvas, *kind, std::isupper(static_cast<unsigned char>(sign[0])), x, y, size);
            } else if (const Symbol symbol = findSymbol(sign)) {
                const Pen pen(canvas, x, y, size * 0.3f);
                // White and grown first, as a rim that sets the symbol off from the background.
                pen.fill(symbol, kWhite, 0.24f);
                pen.fill(symbol, colorOf(sign));
            } else {
                drawText(canvas, sign, x, y, step, {size * 0.6f, kInk, kWhite, 4});
            }
            // Comes after the sign, so the arrow lies over its upper part.
            if (isTapped) {
                const Pen pen(canvas, x, y - size * 0.42f, size * 0.3f);
                pen.fill(findSymbol("down"), kWhite, 0.3f);
                pen.fill(findSymbol("down"), kArrow);
            }
            x += step;
        }
    }
}

}  // namespace pictures
