#pragma once

#include "platform/engine/drawing/Sprite.h"

#include <string>

// A flip-book: shows numbered frames of the frame cache, "seq_Break_Fire_%05d.png". Frames that are missing
// are passed over. Hidden once it has ended.
class CCAnimationSprite : public engine::Sprite {
public:
    static CCAnimationSprite* create(const std::string& pattern, int firstFrame, int lastFrame, float fps);

    void setAutoClean(bool on) { autoClean = on; }  // leaves its parent at the end
    void start();                                   // from the first frame
    void stop();
    void update(float seconds) override;

private:
    void updateFrame();

    std::string pattern;
    int startFrame = 0, endFrame = 0, frame = 0, shownFrame = -1;
    float fps = 30, elapsed = 0;
    bool playing = false, autoClean = false;
};
