#pragma once

namespace Quorvane {

// How the game's sound shares the device with other applications. This platform sees to it by itself.
class AudioManagerHelper {
public:
    static void setAmbient() {}
    static bool isOtherAudioPlay() { return false; }
};

}  // namespace Quorvane
