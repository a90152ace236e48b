// The sound manager's volumes: the player's options, and what is heard of them while a voice plays.
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Audio/DrelmSound.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"
#include "platform/kits/audio/AudioKit.h"

#include <algorithm>

using engine::SettingsStore;

namespace Quorvane {
namespace {

constexpr const char* kRiseKey = "fadeInMusicVolume";
// The floor for lowered volumes, and also the limit below which the player's own volume is no
// longer lowered.
constexpr float kLeastVolume = 0.1f;

// Voices lower others, but never silence them.
float lowered(float volume, float factor) {
    // A volume of 0.8 with factor 0.5 gives 0.4; 0.5 with factor 0.1 would give 0.05 and is held
    // at 0.1.
    return std::max(kLeastVolume, volume * factor);
}

}  // namespace

void AudioManager::loadMusicOption() {
    mutingEffects = SettingsStore::getBool("mutingSE", false);
    // Where nothing is saved for cloud sounds, they take the effects' setting, so that one has to
    // be read first. The same goes for their volume below.
    mutingCloudSE = SettingsStore::getBool("mutingCloudSE", mutingEffects);
    mutingBackgroundMusic = SettingsStore::getBool("mutingBGM", false);
    effectsVolume = noFadeEffectsVolume = SettingsStore::getFloat("volumeSE", 1);
    cloudSEVolume = SettingsStore::getFloat("volumeCloudSE", effectsVolume);
    backgroundMusicVolume = SettingsStore::getFloat("volumeBGM", 1);
}

void AudioManager::saveMusicOption() {
    SettingsStore::setBool("mutingSE", mutingEffects);
    SettingsStore::setBool("mutingBGM", mutingBackgroundMusic);
    SettingsStore::setBool("mutingCloudSE", mutingCloudSE);
    SettingsStore::setFloat("volumeSE", effectsVolume);
    SettingsStore::setFloat("volumeBGM", backgroundMusicVolume);
    SettingsStore::setFloat("volumeCloudSE", cloudSEVolume);
    SettingsStore::flush();
}

void AudioManager::applyMusicOption() {
    // While the music rises it must not jump up to a new option: at 0.3, an option of 0.8 leaves
    // it there and raiseMusic goes on towards 0.8, but an option of 0.2 takes effect at once.
    // Otherwise the option is what is heard.
    currentBgmVolume =
        isMusicRising() ? std::min(currentBgmVolume, backgroundMusicVolume) : backgroundMusicVolume;
    applyMusicVolume();
    applyEffectsVolumes();
}

void AudioManager::reloadMusicOption() {
    loadMusicOption();
    applyMusicOption();
}

void AudioManager::applyMusicVolume() {
    // Without mixers the values wait in the members. One check stands for both music mixers, so
    // they have to be created together.
    if (!bgmMixer) return;
    // Muting leaves currentBgmVolume alone, so the music comes back as loud as it would have been.
    float volume = mutingBackgroundMusic ? 0 : currentBgmVolume;
    // Fader and volume multiply: half a fader at volume 0.4 gives 0.2.
    bgmMixer->setVolume(bgmFader * volume);
    fadeBgmMixer->setVolume(fadingBgmFader * volume);
}

void AudioManager::applyEffectsVolumes() {
    // While voices are listed, a new option can make the effects quieter but not louder. The last
    // voice must be out of loweringVoices before this call brings them back to the player's
    // volume.
    currentEffectsVolume =
        loweringVoices.empty() ? effectsVolume : std::min(currentEffectsVolume, effectsVolume);
    if (!seMixer) return;
    seMixer->setVolume(mutingEffects ? 0 : currentEffectsVolume);
    // Cloud sounds get the player's volume directly; voices don't lower them here.
    cloudSeMixer->setVolume(mutingCloudSE ? 0 : cloudSEVolume);
}

void AudioManager::setEffectsVolume(float volume, bool save) {
    effectsVolume = volume;
    applyEffectsVolumes();
    if (save) saveMusicOption();
}

void AudioManager::setCloudSEVolume(float volume, bool save) {
    cloudSEVolume = volume;
    applyEffectsVolumes();
    if (save) saveMusicOption();
}

void AudioManager::setBackgroundMusicVolume(float volume, bool save) {
    backgroundMusicVolume = volume;
    applyMusicOption();
    if (save) saveMusicOption();
}

void AudioManager::muteEffects(bool mute, bool save) {
    mutingEffects = mute;
    applyMusicOption();
    if (save) saveMusicOption();
}

void AudioManager::muteCloudSE(bool mute, bool save) {
    mutingCloudSE = mute;
    applyMusicOption();
    if (save) saveMusicOption();
}

void AudioManager::muteBackgroundMusic(bool mute, bool save) {
    mutingBackgroundMusic = mute;
    applyMusicOption();
    if (save) saveMusicOption();
}

void AudioManager::fadeOutBGM(float factor) {
    // When neither kind of effect can be heard, there is no voice for which the music should make
    // room.
    bool isNoEffectHeard =
        (mutingEffects && mutingCloudSE) || (effectsVolume <= kLeastVolume && cloudSEVolume <= kLeastVolume);
    if (isNoEffectHeard || mutingBackgroundMusic || backgroundMusicVolume < kLeastVolume) return;
    // A second voice doesn't raise the music that the first one lowered.
    currentBgmVolume = std::min(currentBgmVolume, lowered(backgroundMusicVolume, factor));
    applyMusicVolume();
}

void AudioManager::fadeOutSE(float factor) {
    if (mutingEffects || effectsVolume < kLeastVolume) return;
    // The factor applies to the player's volume, not to the lowered one, so voices don't add up:
    // two with factor 0.5 leave volume 1 at 0.5, not at 0.25.
    currentEffectsVolume = std::min(currentEffectsVolume, lowered(effectsVolume, factor));
    if (seMixer) seMixer->setVolume(currentEffectsVolume);
}

float AudioManager::getLongestSecond() const {
    // Counted in whole milliseconds and turned into seconds at the end. Without effects it is 0,
    // and the music is back at full volume on the first step of its rise.
    int longest = 0;
    for (const DrelmSound* effect : playingEffects) {
        longest = std::max(longest, effect->sound->getLength() - effect->sound->getPlayPosition());
    }
    return static_cast<float>(longest) / 1000;
}

bool AudioManager::isMusicRising() const {
    // The scheduled step itself is the mark of a rise; there is no flag to keep in line with it.
    return engine::Director::getInstance()->getScheduler()->isScheduled(this, kRiseKey);
}

void AudioManager::fadeInBGM(CkSound*) {
    initElapsedTime();
    // The length is fixed here from the effects playing now; the sound passed in plays no part,
    // and later effects don't prolong the rise.
    fadeSeconds = getLongestSecond();
    engine::Director::getInstance()->getScheduler()->schedule(
        this, kRiseKey, [this](float seconds) { raiseMusic(seconds); }, 0, engine::Scheduler::forever, 0);
}

// Sounds take their time whatever the speed of the battle, so the music must too.
void AudioManager::raiseMusic(float seconds) {
    engine::Scheduler* scheduler = engine::Director::getInstance()->getScheduler();
    // At time scale 2, a step of 0.04 seconds counts as 0.02.
    seconds /= scheduler->getTimeScale();
    float left = fadeSeconds - fadeElapsedTime;
    fadeElapsedTime += seconds;
    // This also catches a rise of no length. In the other branch `left` is therefore above zero
    // and can be divided by.
    if (seconds >= left) {
        scheduler->unschedule(this, kRiseKey);
        initElapsedTime();
        currentBgmVolume = backgroundMusicVolume;
    } else {
        // Each step covers its share of the way still left, which makes an even rise: from 0.2 to
        // 1 with 2 seconds left, half a second adds 0.2, and with 1.5 seconds left the next adds
        // 0.2 again. An option changed in between simply becomes the new goal.
        currentBgmVolume += (backgroundMusicVolume - currentBgmVolume) * seconds / left;
    }
    applyMusicVolume();
}

}  // namespace Quorvane
