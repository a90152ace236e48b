/*
 * Plays sound effects from the sound kit's banks and keeps track of them until they end. A request
 * has its name reduced and perhaps replaced, may be answered by restarting an effect that already
 * runs, and otherwise starts a sound from the default bank or the cloud banks on one of the
 * mixers. `playingEffects` holds the started effects; `update` starts the queued ones, lets the
 * kit work and clears away those that ended. The mixers come from `setup`, which needs the kit
 * initialized; before that, `playCkSound` starts nothing.
 */
#include "libs/Quorvane/Audio/AudioManager.h"

#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Audio/DrelmSound.h"
#include "libs/Quorvane/Internal/AudioManagerHelper.h"
#include "libs/Quorvane/Internal/JavaCall.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"
#include "platform/kits/audio/AudioKit.h"

#include <algorithm>

namespace Quorvane {
namespace {

constexpr int kMostSame = 3;
constexpr std::size_t kManyEffects = 12, kManyOfOneName = 9;

// Held by a pointer and not as a static object, so that `resetForTest` can destroy the manager and
// `getInstance` make a new one.
std::unique_ptr<AudioManager>& instance() {
    static std::unique_ptr<AudioManager> manager;
    return manager;
}

// Turns "BGM/se_x.ogg" into "se_x". Only the first directory goes, so "a/b/c.wav" becomes "b/c",
// and a name that begins with a slash keeps its path. Without an extension `find` gives npos and
// `min` keeps the whole name.
std::string validateFilePath(std::string name) {
    for (const char* extension : {".m4a", ".ogg", ".mp3", ".wav"}) {
        name.resize(std::min(name.size(), name.find(extension)));
    }
    std::size_t slash = name.find('/');
    return slash == std::string::npos || slash == 0 ? name : name.substr(slash + 1);
}

// Stages of a collaboration break their panels with its own sound.
std::string soundOfStage(const std::string& name) {
    bool isPanelBreak = name == "sse_PanelBreak_01" || name == "sse_PanelBreak_01_M";
    return isPanelBreak && GameHooks::shared().hasStageOption("varnek") ? "tos_varnek_panel_break" : name;
}

std::string soundOfSeason(const std::string& name) {
    static constexpr struct {
        const char *usual, *seasonal, *start, *end;
    } kReplacements[] = {
        {"se_popShoot", "otoko_soiya", "2022-03-25 06:00:00", "2022-04-08 05:59:59"},
        {"LoginBonus", "otoko_soiya", "2022-03-25 06:00:00", "2022-04-08 05:59:59"},
        {"se_eggBreak", "otoko_soiya", "2022-03-25 06:00:00", "2022-04-08 05:59:59"},
        {"SE_Laser_02fire", "otoko_soiya-", "2022-03-25 06:00:00", "2022-04-08 05:59:59"},
    };
    // Both ends belong to the period. Outside the period of its row a name goes on to the later
    // rows, so one name may have several periods.
    for (const auto& each : kReplacements) {
        if (name != each.usual) continue;
        DateTime now = DateTime::now(true);
        if (DateTime::fromString(each.start) <= now && now <= DateTime::fromString(each.end))
            return each.seasonal;
    }
    return name;
}

bool hasEnded(const DrelmSound& effect) {
    return effect.sound->getPlayPosition() >= effect.sound->getLength() || !effect.sound->isPlaying();
}

void appendNames(std::vector<std::string>& names, const AudioBank* bank) {
    for (std::size_t i = 0; bank && i < bank->count(); ++i) names.push_back(bank->name(i));
}

}  // namespace

AudioManager* AudioManager::getInstance() {
    if (!instance()) instance().reset(new AudioManager);
    return instance().get();
}

AudioManager::AudioManager() {
    loadMusicOption();
    currentBgmVolume = backgroundMusicVolume;
    currentEffectsVolume = effectsVolume;
}

// Nobody is called back any more: whoever waits may have gone before.
AudioManager::~AudioManager() {
    // The scheduler has held `this` since `setup` and would go on calling `update` on a destroyed
    // object.
    engine::Director::getInstance()->getScheduler()->unscheduleAll(this);
    stopBackgroundMusic();
    stopFadeBackgroundMusic();
    for (DrelmSound* effect : playingEffects) {
        effect->sound->destroy();
        effect->forget();
        delete effect;
    }
    CkShutdown();
}

void AudioManager::resetForTest() {
    instance() = nullptr;
}

void AudioManager::initialize(_JNIEnv* env, _jobject* activity) {
    AudioConfig config(env, activity);
    config.logMask = 4;  // errors
    config.maxRenderLoad = 5;
    CkInit(config);
    setup();
}

void AudioManager::setup() {
    AudioMixer* master = AudioMixer::master();
    master->setVolume(1);
    bgmMixer = AudioMixer::create("BGM-Mixer", master);
    fadeBgmMixer = AudioMixer::create("BGM-Mixer", master);
    seMixer = AudioMixer::create("SE-Mixer", master);
    cloudSeMixer = AudioMixer::create("SE-Cloud-Mixer", master);
    noFadeSeMixer = AudioMixer::create("SE-No-Fade-Mixer", master);
    initElapsedTime();
    applyMusicOption();
    engine::Director::getInstance()->getScheduler()->scheduleUpdate(this, 0, false);
}

void AudioManager::update(float) {
    // Queued effects start before the kit's turn, and ended ones are looked for after it, when
    // their state is current.
    playAllFrameEffect();
    CkUpdate();
    destroySoundEffects(hasEnded);
}

void AudioManager::loadBanks() {
    getInstance()->loadDefaultBank();
}

bool AudioManager::loadDefaultBank() {
    return defaultBank || loadBank(Path::combine("BGM/", "effect.ckb").c_str(), false);
}

bool AudioManager::loadBank(const char* path, bool fromFileSystem) {
    defaultBank.reset(AudioBank::load(path, !fromFileSystem));
    return defaultBank && defaultBank->count() > 0;
}

bool AudioManager::loadCloudBank(const std::string& path, bool fromFileSystem) {
    return loadInto(cloudBanks, path, fromFileSystem);
}

bool AudioManager::loadCloudBankGbl(const std::string& path, bool fromFileSystem) {
    return loadInto(cloudBanksGbl, path, fromFileSystem);
}

// A path already loaded is not read again. A failed load leaves a null bank under its path, which
// is why `isCloudCkSound` and `appendNames` test for null, and the next call tries once more.
bool AudioManager::loadInto(Banks& banks, const std::string& path, bool fromFileSystem) {
    if (path.empty()) return false;
    auto& bank = banks[path];
    if (bank) return true;
    bank.reset(AudioBank::load(path, !fromFileSystem));
    return bank && bank->count() > 0;
}

bool AudioManager::isDefaultCkSound(const std::string& name) const {
    return defaultBank && defaultBank->contains(name);
}

bool AudioManager::isCloudCkSound(const std::string& name) const {
    auto has = [&](const auto& entry) { return entry.second && entry.second->contains(name); };
    return std::any_of(cloudBanks.begin(), cloudBanks.end(), has) ||
           std::any_of(cloudBanksGbl.begin(), cloudBanksGbl.end(), has);
}

std::vector<std::string> AudioManager::getEffectSEList() const {
    std::vector<std::string> names;
    appendNames(names, defaultBank.get());
    return names;
}

std::vector<std::string> AudioManager::getCloudSEList() const {
    std::vector<std::string> names;
    for (const auto& entry : cloudBanks) appendNames(names, entry.second.get());
    return names;
}

// The caller owns the new sound: `track` passes it on to `playingEffects`, and
// `destroySoundEffects` destroys it.
CkSound* AudioManager::getCkSound(const std::string& name) const {
    return CkSound::newBankSound(defaultBank.get(), name);
}

CkSound* AudioManager::getCloudCkSound(const std::string& name) const {
    return soundFrom(cloudBanks, name);
}

CkSound* AudioManager::getCloudCkSoundGbl(const std::string& name) const {
    return soundFrom(cloudBanksGbl, name);
}

CkSound* AudioManager::soundFrom(const Banks& banks, const std::string& name) {
    for (const auto& entry : banks) {
        if (CkSound* sound = CkSound::newBankSound(entry.second.get(), name)) return sound;
    }
    return nullptr;
}

void AudioManager::playEffect(const char* name) {
    playEffect(name, kMostSame, false, 1, false, 1, nullptr, false);
}

void AudioManager::playEffect(const char* wanted, int maxSame, bool fadeBGM, float bgmFactor, bool fadeSE,
                              float seFactor, const std::function<void()>& onEnd, bool noFade) {
    // Extension and directory go first, since both replacements compare bare names.
    std::string name = soundOfSeason(soundOfStage(validateFilePath(wanted)));
    CkSound* sound = reduceConcurrentEffect(name, maxSame) ? nullptr : playCkSound(name, onEnd, noFade);
    if (!sound) {
        // Nothing new started: the name is unknown, `setup` has not run, or a running effect was
        // restarted. Whoever waits for the end hears of it at once instead of never.
        if (onEnd) onEnd();
        return;
    }
    if (mutingCloudSE || cloudSEVolume <= 0.01f) return;  // no voice is heard: nothing makes way for it
    if (fadeSE) {
        loweringVoices.push_back(sound);
        fadeOutSE(seFactor);
    }
    if (fadeBGM && backgroundMusicVolume > 0.01f) {
        fadeOutBGM(bgmFactor);
        fadeInBGM(sound);
    }
}

// Decides whether a running effect restarts in place of a new one. Take a `maxSame` of 3 and 10
// effects playing: with 3 of this name the limit is 9 and the oldest restarts; with 2 the limit is
// 12 and a new one may start. A `maxSame` above 3 counts as 3, and a name not playing yet passes
// however many others play.
bool AudioManager::reduceConcurrentEffect(const std::string& name, int maxSame) {
    auto isSame = [&](const DrelmSound* effect) { return effect->name == name; };
    auto same = std::count_if(playingEffects.begin(), playingEffects.end(), isSame);
    std::size_t many = same < std::min(maxSame, kMostSame) ? kManyEffects : kManyOfOneName;
    if (same == 0 || playingEffects.size() <= many) return false;
    auto oldest = std::find_if(playingEffects.begin(), playingEffects.end(), isSame);
    (*oldest)->sound->setPlayPosition(0);
    // Moved to the end as the newest, so that the next surplus request restarts another one: a1,
    // b, a2 becomes b, a2, a1.
    std::rotate(oldest, oldest + 1, playingEffects.end());
    return true;
}

CkSound* AudioManager::playCkSound(const std::string& name, const std::function<void()>& onEnd, bool noFade) {
    if (!seMixer) return nullptr;
    applyEffectsVolumes();
    noFadeSeMixer->setVolume(mutingEffects ? 0 : noFadeEffectsVolume);
    loadDefaultBank();
    if (name.empty()) return nullptr;
    AudioMixer* mixer = noFade ? noFadeSeMixer : seMixer;
    CkSound* sound = getCkSound(name);
    if (!sound && !cloudBanks.empty()) {
        // A sound from the cloud banks goes to their own mixer, even if `noFade` was asked for.
        mixer = cloudSeMixer;
        sound = getCloudCkSound(name);
        if (!sound) sound = getCloudCkSoundGbl(name);
    }
    if (sound) track(sound, mixer, name, onEnd);
    return sound;
}

void AudioManager::track(CkSound* sound, AudioMixer* mixer, const std::string& name,
                         const std::function<void()>& onEnd) {
    sound->setMixer(mixer);
    sound->setLoopCount(0);
    sound->play();
    playingEffects.push_back(new DrelmSound(sound, name, onEnd));
}

// Sends a sound of the default bank through the cloud mixer, so that it is heard at that mixer's
// volume. The limit on equal effects does not apply.
void AudioManager::playVoiceTest(const std::string& name) {
    if (!cloudSeMixer) return;
    applyEffectsVolumes();
    loadDefaultBank();
    if (CkSound* sound = getCkSound(name)) track(sound, cloudSeMixer, name, nullptr);
}

// Collects requests for the next `update`. Five for one name with a maximum of 2 count 1, 2, 2, 2,
// 2 and ask for two plays; the maximum of the first request holds for the others.
void AudioManager::playEffectFrameMax(const std::string& wanted, int maxPerFrame) {
    std::string name = soundOfStage(wanted);
    for (SoundData& each : frameEffects) {
        if (each.name != name) continue;
        each.count = std::min(each.count + 1, each.maxCount);
        return;
    }
    frameEffects.push_back({name, maxPerFrame, 1});
}

void AudioManager::playAllFrameEffect() {
    for (const SoundData& each : std::exchange(frameEffects, {})) {
        for (int i = 0; i < std::min(each.count, each.maxCount); ++i) playEffect(each.name.c_str());
    }
}

// Compares with the name under which the effect was tracked. For `playEffect` that is the name
// after all replacements, without extension or first directory.
void AudioManager::stopEffect(const std::string& name) {
    destroySoundEffects([&](const DrelmSound& effect) { return effect.name == name; });
}

void AudioManager::stopAllEffects() {
    destroySoundEffects([](const DrelmSound&) { return true; });
}

// Whoever hears of an effect's end may start and stop others, so the list is in order again before.
void AudioManager::destroySoundEffects(const std::function<bool(const DrelmSound&)>& isMeant) {
    std::vector<DrelmSound*> ended;
    auto isOver = [&](DrelmSound* effect) {
        if (!isMeant(*effect)) return false;
        ended.push_back(effect);
        return true;
    };
    playingEffects.erase(std::remove_if(playingEffects.begin(), playingEffects.end(), isOver),
                         playingEffects.end());
    for (DrelmSound* effect : ended) {
        auto voice = std::find(loweringVoices.begin(), loweringVoices.end(), effect->sound);
        // With this voice off the list, the volumes it had lowered are worked out anew.
        if (voice != loweringVoices.end()) {
            loweringVoices.erase(voice);
            applyEffectsVolumes();
        }
        effect->sound->stop();
        effect->sound->destroy();
    }
    // Deleting comes last because it tells `onEnd`, which may call `playEffect` or `stopEffect`;
    // by then neither list may point to a destroyed sound.
    for (DrelmSound* effect : ended) delete effect;
}

void AudioManager::pauseAllEffects() {
    // Only `seMixer` stops; effects on the cloud and no-fade mixers play on.
    if (seMixer) seMixer->setPaused(true);
}

void AudioManager::resumeAllEffects() {
    if (seMixer) seMixer->setPaused(false);
}

void AudioManager::pauseBackgroundMusicAndAllEffects() {
    CkSuspend();
}

void AudioManager::resumeBackgroundMusicAndAllEffects() {
    CkResume();
}

bool AudioManager::isOtherAudioPlay() {
    return AudioManagerHelper::isOtherAudioPlay();
}

}  // namespace Quorvane

// Java enters here. Makes the manager if there is none yet, then starts the kit with the activity
// and creates the mixers.
JAVA_ENTRY(void, CricketAudioHelper_initLibrary)(JNIEnv* env, jclass, jobject activity) {
    Quorvane::AudioManager::getInstance()->initialize(env, activity);
}
