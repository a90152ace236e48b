#pragma once

#include <cstdint>
#include <mutex>
#include <string>
#include <vector>

namespace engine {

class AudioMixer;
class CkSound;

// The list of all sounds, and the device that they are mixed for, if there is one. The device's thread and
// the main thread share it under one lock. Never destroyed: the game shuts the kit down while static objects
// go.
class AudioOutput {
public:
    static AudioOutput& get();

    void open();
    void close();
    void update();
    void setSuspended(bool suspended);

    void add(CkSound* sound);
    void destroy(CkSound* sound);

    // Adds up `frames` stereo frames for a device of this rate, and moves all sounds on.
    void mix(float* samples, int frames, int framesPerSecond);

    std::mutex mutex;

private:
    AudioOutput() = default;
    void mixSound(CkSound& sound, float* samples, int frames, int framesPerSecond);

    std::vector<CkSound*> sounds;
    std::vector<float> source;
    std::uint32_t device = 0;  // 0: silent
    bool suspended = false;
    double lastClock = 0;
};

}  // namespace engine
