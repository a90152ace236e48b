// What layout timelines run as: ordinary actions on the layout's nodes.
#pragma once

#include "platform/engine/action/Action.h"

#include <string>

namespace engine {

// The way between two rotation keys.
class LayoutRotateTo : public TimedAction {
public:
    static LayoutRotateTo* create(float seconds, float from, float to);
    Action* clone() const override;
    void update(float progress) override;
    float getRotation() const { return to - from; }  // degrees, clockwise

private:
    float from = 0, to = 0;
};

// One sound key. Playing it is the game's matter.
class TimelineSound : public InstantAction {
public:
    static TimelineSound* create(const std::string& file, float pitch, float pan, float gain);
    virtual bool init(std::string file, float pitch, float pan, float gain);
    Action* clone() const override;
    void update(float progress) override {}

    const std::string& getFile() const { return file; }
    float getPitch() const { return pitch; }
    float getPan() const { return pan; }
    float getGain() const { return gain; }

private:
    std::string file;
    float pitch = 1, pan = 0, gain = 1;
};

}  // namespace engine
