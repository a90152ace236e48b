/*
 * Averages the frame rate over spans of at least half a second, so that the text stays readable,
 * and draws its label directly.
 */
#include "platform/engine/runtime/StatsDisplay.h"

#include "platform/engine/text/Label.h"

#include <cstdio>

namespace engine {

namespace {

constexpr float kRefreshSeconds = 0.5f;

}  // namespace

StatsDisplay::StatsDisplay() : label(Label::createWithSystemFont("", "", 24)) {
    label->setAnchorPoint(Vec2());
    label->setPosition(8, 8);
    label->enableOutline(Color4B::black, 2);
}

StatsDisplay::~StatsDisplay() = default;

void StatsDisplay::count(float seconds) {
    counted += seconds;
    ++frames;
    if (counted < kRefreshSeconds) return;
    char text[32];
    // 31 frames in 0.5 s give "62.0 fps"; `counted` can't be 0 after the check above.
    std::snprintf(text, sizeof text, "%.1f fps", static_cast<double>(static_cast<float>(frames) / counted));
    label->setString(text);
    counted = 0;
    frames = 0;
}

void StatsDisplay::draw() {
    label->visit();
}

}  // namespace engine
