#pragma once

namespace Quorvane {

// Sounds and music.
class AudioManager {
public:
    static AudioManager* getInstance();

    // Everything stands still in between.
    void pauseBackgroundMusicAndAllEffects();
    void resumeBackgroundMusicAndAllEffects();
};

}  // namespace Quorvane
