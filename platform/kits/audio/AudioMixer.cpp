/*
 * Builds a tree of mixers and changes their settings under the output's lock, because the mixing
 * thread reads them.
 */
#include "platform/kits/audio/AudioMixer.h"

#include "platform/kits/audio/AudioOutput.h"

#include <algorithm>

namespace engine {

using Lock = std::lock_guard<std::mutex>;

AudioMixer* AudioMixer::master() {
    static AudioMixer* mixer = new AudioMixer("Master", nullptr);
    return mixer;
}

AudioMixer* AudioMixer::create(const std::string& name, AudioMixer* parent) {
    // Without a parent it goes below the master, so the master's volume and pause reach it too.
    return new AudioMixer(name, parent ? parent : master());
}

void AudioMixer::setVolume(float wanted) {
    Lock lock(AudioOutput::get().mutex);
    volume = wanted > 0 ? std::min(wanted, 1.0f) : 0;  // not a number: silent
}

float AudioMixer::getVolume() const {
    Lock lock(AudioOutput::get().mutex);
    return volume;
}

void AudioMixer::setPaused(bool pause) {
    Lock lock(AudioOutput::get().mutex);
    paused = pause;
}

}  // namespace engine
