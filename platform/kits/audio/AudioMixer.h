#pragma once

#include <string>

namespace engine {

// A group of sounds with a common volume. The pointer is the identity, names may repeat; mixers are never
// destroyed.
class AudioMixer {
public:
    static AudioMixer* master();
    static AudioMixer* create(const std::string& name, AudioMixer* parent);

    void setVolume(float volume);  // linear, 0 to 1, heard at once
    float getVolume() const;
    void setPaused(bool paused);  // with everything below it
    const std::string& getName() const { return name; }

private:
    friend class AudioOutput;
    friend class CkSound;

    AudioMixer(std::string name, AudioMixer* parent) : name(std::move(name)), parent(parent) {}
    // With all mixers above; under the output's lock.
    float wholeVolume() const { return volume * (parent ? parent->wholeVolume() : 1); }
    bool isPaused() const { return paused || (parent && parent->isPaused()); }

    std::string name;
    AudioMixer* parent;
    float volume = 1;
    bool paused = false;
};

}  // namespace engine
