#pragma once

#include "platform/engine/base/RefPtr.h"

namespace engine {

class Label;

// The frame rate as a text in the lower left corner, for debug pages.
class StatsDisplay {
public:
    StatsDisplay();
    ~StatsDisplay();

    // Real seconds, once a frame.
    void count(float seconds);
    void draw();

private:
    RefPtr<Label> label;
    float counted = 0;
    int frames = 0;
};

}  // namespace engine
