#pragma once

#include <functional>
#include <string>

namespace Quorvane {

// Sounds and music.
class AudioManager {
public:
    static AudioManager* getInstance();

    // At most so many of one name at once. Music and other effects may fade meanwhile. Calls back when the
    // effect has ended, or at once when nothing is played.
    void playEffect(const char* name, int maxSame, bool fadeBGM, float bgmFactor, bool fadeSE, float seFactor,
                    std::function<void()> onEnd, bool noFade);
    void playEffect(const char* name);  // three at once
    // Queued until the frame ends: however often it is asked for, it plays at most so many times.
    void playEffectFrameMax(const std::string& name, int limit);

    // Everything stands still in between.
    void pauseBackgroundMusicAndAllEffects();
    void resumeBackgroundMusicAndAllEffects();
};

}  // namespace Quorvane
