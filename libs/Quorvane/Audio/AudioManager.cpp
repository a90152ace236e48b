#include "libs/Quorvane/Audio/AudioManager.h"

#include "platform/kits/audio/AudioKit.h"

namespace Quorvane {

AudioManager* AudioManager::getInstance() {
    static AudioManager manager;
    return &manager;
}

void AudioManager::playEffect(const char*, int, bool, float, bool, float, std::function<void()> onEnd, bool) {
    if (onEnd) onEnd();
}

void AudioManager::playEffect(const char* name) {
    playEffect(name, 3, false, 1, false, 1, nullptr, false);
}

void AudioManager::playEffectFrameMax(const std::string&, int) {}

void AudioManager::pauseBackgroundMusicAndAllEffects() {
    CkSuspend();
}

void AudioManager::resumeBackgroundMusicAndAllEffects() {
    CkResume();
}

}  // namespace Quorvane
