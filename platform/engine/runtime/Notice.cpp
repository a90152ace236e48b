/*
 * Shows one short text on a round-ended plate above the scene and takes it away when its time is
 * over. show() replaces text and time together, count() runs the time down, and draw() fits, fades
 * and paints what is left. All of them share one Words object, in which a null label means that
 * nothing is shown. The director counts only while it isn't paused, so a pause also holds the
 * notice.
 */
#include "platform/engine/runtime/Notice.h"

#include "platform/engine/drawing/Renderer.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace engine::notice {

namespace {

constexpr float kFontSize = 26, kMargin = 24, kRound = 24;
constexpr float kHeight = 0.22f;  // of the window's
constexpr float kFadeSeconds = 0.3f;

struct Words {
    RefPtr<Label> label;
    float secondsLeft = 0;
};

// Never destroyed, like all of the layer's singletons.
Words& current() {
    static Words& words = *new Words;
    return words;
}

// A plate with round ends, in slices: each is as wide as its height needs.
void drawPlate(const Rect& plate, const Color4B& color) {
    constexpr int kSlices = 12;
    // At most half the height, so the lower and upper curves don't overlap on a low plate.
    const float round = std::min(kRound, plate.size.height / 2);
    std::array<Quad, 2 * kSlices + 1> quads;
    // How far a circle's edge lies inside the plate's side at this height. With round 24 it is 24
    // at height 0, about 3.2 at 12, and 0 at 24. The max() keeps rounding errors from giving the
    // root a negative number.
    const auto insetAt = [round](float height) {
        const float below = round - height;
        return round - std::sqrt(std::max(round * round - below * below, 0.0f));
    };
    const auto slice = [&](float low, float high, float lowInset, float highInset) {
        const float left = plate.getMinX(), right = plate.getMaxX(), bottom = plate.getMinY();
        return Quad{{Vec2(left + lowInset, bottom + low), {}, color},
                    {Vec2(right - lowInset, bottom + low), {}, color},
                    {Vec2(left + highInset, bottom + high), {}, color},
                    {Vec2(right - highInset, bottom + high), {}, color}};
    };
    const float top = plate.size.height;
    for (int i = 0; i < kSlices; ++i) {
        const float low = round * static_cast<float>(i) / kSlices;
        const float high = round * static_cast<float>(i + 1) / kSlices;
        quads[2 * i] = slice(low, high, insetAt(low), insetAt(high));
        // The mirror image at the top, hence the swapped insets.
        quads[2 * i + 1] = slice(top - high, top - low, insetAt(high), insetAt(low));
    }
    // The straight part between the curves; it has no height when the plate is just two rounds
    // high.
    quads.back() = slice(round, top - round, 0, 0);
    Renderer::get().drawQuads(quads.data(), quads.size(), nullptr, BlendFunc(), nullptr);
}

}  // namespace

void show(const std::string& text, float seconds) {
    current() = {Label::createWithSystemFont(text, "", kFontSize, {}, HAlign::center), seconds};
}

std::string shown() {
    return current().label ? current().label->getString() : "";
}

void count(float seconds) {
    current().secondsLeft -= seconds;
    // With nothing shown the time is below zero at once, and the reset changes nothing.
    if (current().secondsLeft <= 0) reset();
}

void reset() {
    current() = {};
}

void draw(const Size& window) {
    Label* label = current().label;
    if (!label) return;
    const float widest = window.width - 4 * kMargin;
    // Wrapped here, where the window's width is known, and only while no width is set. In a window
    // 640 wide the limit is 544; such a label gives a plate of 592, 24 from either edge.
    if (label->getDimensions().width == 0 && label->getContentSize().width > widest)
        label->setDimensions(widest, 0);
    // Full strength until the last 0.3 s, then fading: with 0.15 s left it is 0.5, which gives the
    // plate an alpha of 112 and the label 127.
    const float visible = std::clamp(current().secondsLeft / kFadeSeconds, 0.0f, 1.0f);
    const Vec2 middle(window.width / 2, window.height * kHeight);
    const Size size = label->getContentSize() + Size(2 * kMargin, kMargin);
    drawPlate(Rect(middle.x - size.width / 2, middle.y - size.height / 2, size.width, size.height),
              Color4B(30, 32, 48, static_cast<std::uint8_t>(225 * visible)));
    label->setOpacity(static_cast<std::uint8_t>(255 * visible));
    label->setPosition(middle);
    // The label has no place in the scene, so it is visited by hand, after the plate it must
    // cover.
    label->visit();
}

}  // namespace engine::notice
