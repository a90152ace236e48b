/*
 * Paints backgrounds and banners in layers, from back to front. paintBackground lays a sky with
 * soft lights, then hills or a cave, or else a pattern of symbols. paintBanner hands a battle's
 * scene to paintPlace, or sets a creature and words on such a background. Shapes are functions of
 * a pixel that are negative inside, with y growing downwards, so a constant -1 fills the whole
 * canvas.
 */
#include "tools/pictures/Lettering.h"
#include "tools/pictures/Stage.h"

namespace pictures {
namespace {

// Soft hills, one behind the other.
float ridge(float x, float seed, float steep) {
    // The seed enters the three waves with different factors, so another seed changes the outline
    // and does not just slide it. The result stays within 0.5 + 0.35 * steep of zero.
    return std::sin(x * 2.1f + seed) * 0.5f + std::sin(x * 4.7f + seed * 2.3f) * 0.25f * steep +
           std::sin(x * 9.1f + seed * 0.7f) * 0.1f * steep;
}

void paintSky(Canvas& c, const Style& s, const Color& top, const Color& bottom) {
    const float w = static_cast<float>(c.width), h = static_cast<float>(c.height);
    c.fill([](float, float) { return -1.0f; }, Vertical{top, bottom, 0, h * 0.8f});
    Dice dice(s.seed + 3);
    // Each light draws x, y, radius and alpha in this order; another order or an added draw
    // changes the picture that a seed gives.
    for (int i = 0; i < 14; ++i) {  // lights out of focus
        const float x = dice.next() * w, y = dice.next() * h * 0.75f,
                    r = dice.between(0.02f, 0.09f) * std::min(w, h);
        c.fillArea(
            x - r * 1.4f, y - r * 1.4f, x + r * 1.4f, y + r * 1.4f,
            [&](float px, float py) { return circle(px - x, py - y, r); },
            kWhite.withAlpha(dice.between(0.05f, 0.16f)), r * 0.5f);
    }
}

// What follows a "|" stands below in smaller letters.
void writeTitle(Canvas& c, const Style& s, float centreX, float centreY, float mostWidth, Lettering style) {
    const std::size_t bar = s.text.find('|');
    if (bar == std::string::npos) return drawText(c, s.text, centreX, centreY, mostWidth, style);
    // At size 40 the first part goes 14 pixels up and the second 26 down, at size 22. The style is
    // a copy, so the caller's stays as it was.
    drawText(c, s.text.substr(0, bar), centreX, centreY - style.size * 0.35f, mostWidth, style);
    centreY += style.size * 0.65f;
    style.size *= 0.55f;
    drawText(c, s.text.substr(bar + 1), centreX, centreY, mostWidth, style);
}

// One of the places where battles are fought, dark at its left for a title, and a guest in the second colour
// at its right, `share` of the height. In a narrow picture the title stands above it.
void paintPlace(Canvas& c, const Style& s, Scene scene) {
    const float w = static_cast<float>(c.width), h = static_cast<float>(c.height);
    // The corner radius shrinks with the inset, which keeps the rims parallel: 14 at the edge,
    // 12.5 at the white, 10 at the picture.
    auto inside = [=](float inset) {
        return [=](float x, float y) {
            return box(x - w / 2, y - h / 2, w / 2 - inset, h / 2 - inset, 14 - inset);
        };
    };
    c.fill(inside(0), rgb(0x5c6b99));
    c.fill(inside(1.5f), kWhite);

    // The whole stage is nearly as high as wide: a low banner shows its middle, where the ground begins.
    Canvas picture(c.width, c.height), place(c.width, std::max(c.height, static_cast<int>(w * 0.9f)));
    Stage stage(place, s);
    scene(stage);
    // Puts the row at 53.45 percent of the stage two thirds down the banner; the next line keeps
    // the cut within the stage. At 600 by 200 the stage is 540 high and the cut starts at 155.
    const float top = 0.5345f * static_cast<float>(place.height) - h * 2 / 3;
    place.blendTo(picture, 0, -std::min(place.height - c.height, std::max(0, static_cast<int>(top))));
    picture.fill([](float, float) { return -1.0f; },
                 [=](float x, float) {
                     return Color{0.07f, 0.1f, 0.24f, 0.62f * smoothstep(0.66f * w, 0, x)};
                 });
    const float size = s.more.count("species") ? h * s.number("share", 0.9f) : 0;
    if (size > 0) {
        // Some have wings: there is room for them at both sides.
        const float wings = std::floor(size * 0.4f);
        Canvas guest(static_cast<int>(size + 2 * wings), static_cast<int>(size));
        Style looks = s;
        looks.color = s.second;
        looks.second = darker(s.second, 0.35f);
        if (!paintHero(guest, looks)) paintMonster(guest, looks);
        // The 0.01 keeps a result like 9.9999 from losing a pixel, and floor rounds a negative
        // offset down where a cast would go towards zero.
        guest.blendTo(picture, static_cast<int>(w - h * 0.08f - size - wings),
                      static_cast<int>(std::floor(h * 0.95f - size + 0.01f)));
    }
    // Comes after the guest, so that it is cut to the frame as well. The two fills from the start
    // remain as a rim of 4 pixels.
    picture.keepInside(inside(4));
    picture.blendTo(c, 0, 0);
    const Lettering letters{s.number("size", std::min(h * 0.3f, 44.0f)), kWhite, rgb(0x1c244a), 4};
    // With a guest of 180, a picture of 600 by 200 leaves 380 for the title. One of 300 by 200
    // leaves 80, less than 30 percent of its width, so the title goes above.
    const float room = w - size - h * 0.2f;
    if (room > w * 0.3f)
        writeTitle(c, s, h * 0.1f + room / 2, h / 2, room * 0.94f, letters);
    else  // above the guest
        writeTitle(c, s, w / 2, h * 0.12f, w * 0.88f, letters);
}

}  // namespace

// scene=hills (default), plain, pattern, cave or night
void paintBackground(Canvas& c, const Style& s) {
    const float w = static_cast<float>(c.width), h = static_cast<float>(c.height), unit = std::min(w, h);
    const std::string scene = s.word("scene", "hills");
    const bool night = scene == "night", cave = scene == "cave";
    if (scene == "pattern") {
        const float step = unit / 7;
        Symbol symbol = s.symbol ? s.symbol : findSymbol("diamond");
        c.fill([](float, float) { return -1.0f; },
               Vertical{lighter(s.color, 0.12f), darker(s.color, 0.15f), 0, h});
        c.fill(
            [&](float x, float y) {
                // Odd rows are shifted by half a step. A cell runs from -2 to 2 for the symbol, so
                // its square from -1 to 1 takes the middle half, and step / 4 turns its distance
                // back into pixels.
                const float row = std::floor(y / step), px = x + (static_cast<int>(row) % 2 ? step / 2 : 0);
                return symbol((px - std::floor(px / step) * step) / step * 4 - 2,
                              (y - row * step) / step * 4 - 2) *
                       step / 4;
            },
            kWhite.withAlpha(0.09f));
    } else {
        const Color top = night || cave ? darker(s.color, 0.72f) : mix(s.color, kWhite, 0.1f),
                    bottom = night  ? darker(s.color, 0.25f)
                             : cave ? darker(s.color, 0.45f)
                                    : lighter(s.color, 0.72f);
        paintSky(c, s, top, bottom);
        if (scene != "plain") {
            const float seed = static_cast<float>(s.seed % 97);
            // From far to near, with bases at 0.52, 0.66, 0.80 and 0.94 of the height: a later
            // layer covers the foot of the one before.
            for (int layer = 0; layer < 4; ++layer) {
                const float depth = static_cast<float>(layer) / 3,
                            base = h * (0.52f + 0.14f * static_cast<float>(layer));
                const Color ground = night || cave
                                         ? darker(s.color, 0.5f + 0.12f * static_cast<float>(layer))
                                         : mix(lighter(s.color, 0.45f), darker(s.color, 0.38f), depth);
                // The area starts above the highest crest: even in a cave, ridge lifts the ground
                // by at most 1.27 * 0.13, about 0.17 of unit.
                c.fillArea(
                    0, base - unit * 0.25f, w, h,
                    [&](float x, float y) {
                        return base -
                               ridge(x / unit * 1.6f, seed + static_cast<float>(layer) * 5, cave ? 2.2f : 1) *
                                   unit * 0.13f -
                               y;
                    },
                    Vertical{lighter(ground, 0.12f), ground, base - unit * 0.1f, h}, 1.5f);
            }
            if (cave) {  // the roof
                c.fillArea(
                    0, 0, w, h * 0.4f,
                    [&](float x, float y) {
                        return y - h * 0.14f - ridge(x / unit * 2, seed, 2.5f) * unit * 0.12f;
                    },
                    darker(s.color, 0.82f), 1.5f);
            }
        }
    }
    if (!s.text.empty())
        drawText(c, s.text, w / 2, h * 0.2f, w * 0.9f, {unit * 0.1f, kWhite, darker(s.color, 0.6f), 3});
}

// A wide picture with a creature at its right and words at its left; with a battle's scene, that place.
void paintBanner(Canvas& c, const Style& s) {
    if (const Scene scene = findScene(s.word("scene", ""))) return paintPlace(c, s, scene);
    const float w = static_cast<float>(c.width), h = static_cast<float>(c.height),
                corner = s.number("corner", 10);
    // Without the text, which paintBackground would otherwise write as well.
    Style back = s;
    back.text.clear();
    Canvas scene(c.width, c.height), guest(static_cast<int>(h * 0.95f), static_cast<int>(h * 0.95f));
    paintBackground(scene, back);
    scene.copyTo(c, 0, 0);
    // A narrower banner gets no creature. At 400 by 200 the creature is 190 wide and starts at
    // 190, and the words get the 190 to its left.
    if (w > h * 1.8f) {
        paintCreature(guest, back);
        guest.blendTo(c, static_cast<int>(w - h * 1.05f), static_cast<int>(h * 0.04f));
    }
    // Rounds off the background and the creature together, before the title is written.
    c.keepInside([&](float x, float y) { return box(x - w / 2, y - h / 2, w / 2, h / 2, corner); });
    if (s.text.empty()) return;
    const float room = w > h * 1.8f ? w - h * 1.05f : w;
    writeTitle(c, s, room / 2, h / 2, room * 0.86f,
               {s.number("size", std::min(h * 0.34f, w * 0.1f)), kWhite, darker(s.color, 0.6f),
                std::max(1.5f, h * 0.02f)});
}

}  // namespace pictures
