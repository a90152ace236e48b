#pragma once

#include <functional>

namespace Quorvane {

// Sounds and music.
class AudioManager {
public:
    static AudioManager* getInstance();

    // At most so many of one name at once. Music and other effects may fade meanwhile. Calls back when the
    // effect has ended, or at once when nothing is played.
    void playEffect(const char* name, int maxSame, bool fadeBGM, float bgmFactor, bool fadeSE, float seFactor,
                    std::function<void()> onEnd, bool noFade);

    // Everything stands still in between.
    void pauseBackgroundMusicAndAllEffects();
    void resumeBackgroundMusicAndAllEffects();
};

}  // namespace Quorvane
