#pragma once

#include "platform/engine/Names.h"

#include <functional>
#include <vector>

// The steps in which a screen shows itself. Each lasts until `next` is called: by itself, at the end of what
// it plays, by a tap. While the screen is off the stage, they wait.
class StepDriver {
public:
    struct Step {
        std::function<void()> run;
        float seconds = 0;     // before it runs
        bool repeats = false;  // every so often; every frame without seconds
    };

    explicit StepDriver(Node* screen) : screen(screen) {}  // which has it as a member

    void start(std::vector<Step> list);
    void next();
    int getStep() const { return step; }  // from 1; past the last one when all are over
    bool isOver() const { return step > static_cast<int>(steps.size()); }

    // Nothing runs before `goOn`, whatever `next` does meanwhile.
    void hold();
    void goOn();
    bool isHeld() const { return held; }

private:
    void schedule();

    Node* screen;
    std::vector<Step> steps;
    int step = 0;
    bool held = false;
};
