#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Node.h"

#include <functional>
#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}

// Shows a figure of a unit in one of several states. Base of the icons that layouts name.
class UnitIcon : public Node {
public:
    using Ended = std::function<void(const char* timeline)>;

    void onEnter() override;

protected:
    struct Parts {
        const char* layoutFile;
        const char* idleTimeline;
        std::vector<const char*> states;  // the nodes of which one is visible
        std::vector<const char*> labels, balloons;
    };

    bool init(const Parts& parts);
    void showState(int value, const char* state, const char* timeline);
    // `ended` hears of all timelines from then on.
    void showState(int value, const char* state, const char* timeline, const Ended& ended);
    // Moves the balloons to their place in the layout and by this much.
    void moveBalloons(const Vec2& offset);
    void setShown(const char* node, bool shown);

private:
    const Parts* parts = nullptr;
    Drelm::Framework::UI::UILayer* layout = nullptr;
    Vec2 balloonOffset;
};
