#pragma once

#include "platform/engine/base/RefPtr.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

struct _JNIEnv;
class _jobject;

namespace engine {
class AudioBank;
class AudioMixer;
class CkSound;
class CustomEventListener;
}  // namespace engine

namespace Quorvane {

class DrelmSound;

// All sounds of the game: effects and voices from banks of named sounds, and one piece of music. One bank
// came with the application, others are downloaded ("cloud"). Main thread.
//
// A name may be written as a file's: "BGM/se_click.mp3" plays the effect se_click.
class AudioManager {
public:
    static AudioManager* getInstance();
    ~AudioManager();
    static void resetForTest();

    // The host calls the first, once. Before that nothing is played, and whoever waits for an effect's end is
    // called back at once.
    void initialize(_JNIEnv* env, _jobject* activity);
    void setup();
    void update(float seconds);  // each frame

    // Banks. True when there are sounds in it. Asking again costs nothing, and repeats a failed try.
    static void loadBanks();
    bool loadDefaultBank();
    bool loadBank(const char* path, bool fromFileSystem);
    bool loadCloudBank(const std::string& path, bool fromFileSystem);
    bool loadCloudBankGbl(const std::string& path, bool fromFileSystem);
    bool isDefaultCkSound(const std::string& name) const;
    bool isCloudCkSound(const std::string& name) const;
    std::vector<std::string> getEffectSEList() const;
    std::vector<std::string> getCloudSEList() const;  // nobody calls it yet
    // A new sound, which the caller destroys; null when no such bank has it.
    engine::CkSound* getCkSound(const std::string& name) const;
    engine::CkSound* getCloudCkSound(const std::string& name) const;
    engine::CkSound* getCloudCkSoundGbl(const std::string& name) const;

    // Calls back when the effect has ended, or at once when nothing is played. When many effects play, more
    // than `maxSame` of one name start the oldest anew in place of another one. While a voice plays, the
    // player's volume of music and effects can be multiplied by a factor.
    void playEffect(const char* name, int maxSame, bool fadeBGM, float bgmFactor, bool fadeSE, float seFactor,
                    const std::function<void()>& onEnd, bool noFade);
    void playEffect(const char* name);
    // With the next frame. However often it is asked for in this one, it plays at most so many times.
    void playEffectFrameMax(const std::string& name, int maxPerFrame);
    // Without any limit. Null when there is no such sound; then nobody is called back. An effect with
    // `noFade` stays loud while a voice lowers the others.
    engine::CkSound* playCkSound(const std::string& name, const std::function<void()>& onEnd, bool noFade);
    // A packaged effect as loud as a voice.
    void playVoiceTest(const std::string& name);
    void stopEffect(const std::string& name);
    void stopAllEffects();
    void pauseAllEffects();   // nobody calls it yet
    void resumeAllEffects();  // nobody calls it yet
    // Everything stands still in between.
    void pauseBackgroundMusicAndAllEffects();
    void resumeBackgroundMusicAndAllEffects();

    // The player's options. What isn't saved is undone by `reloadMusicOption`.
    void loadMusicOption();
    void saveMusicOption();
    void applyMusicOption();
    void reloadMusicOption();
    void setEffectsVolume(float volume, bool save = true);
    void setCloudSEVolume(float volume, bool save = true);
    void setBackgroundMusicVolume(float volume, bool save = true);
    void setNoFadeEffectsVolume(float volume) { noFadeEffectsVolume = volume; }  // from the next effect on
    float getEffectsVolume() const { return effectsVolume; }
    float getCloudSEVolume() const { return cloudSEVolume; }
    float getBackgroundMusicVolume() const { return backgroundMusicVolume; }
    void muteEffects(bool mute, bool save = true);
    void muteCloudSE(bool mute, bool save = true);
    void muteBackgroundMusic(bool mute, bool save = true);
    bool isMutingEffects() const { return mutingEffects; }
    bool isMutingCloudSE() const { return mutingCloudSE; }
    bool isMutingBackgroundMusic() const { return mutingBackgroundMusic; }

    // Lowers what is heard; the player's volume stays. The music rises again until the longest effect ends.
    void fadeOutBGM(float factor);
    void fadeOutSE(float factor);
    void fadeInBGM(engine::CkSound* sound);
    float getLongestSecond() const;
    void initElapsedTime() { fadeElapsedTime = 0; }

    // Music, by the path of its file; ".cks" may be left out. A piece that plays already goes on, one that is
    // still being downloaded starts when it is there, unless something else was asked for since.
    void playBackgroundMusic(const char* name, bool loop);
    void playBackgroundMusicMainTheme();
    static std::string getCurrentBgm();  // what the calendar asks for
    void playCurrentBgm() { playBackgroundMusic(getCurrentBgm().c_str(), true); }
    void checkBgmDownloaded(const std::string& path);  // nobody calls it yet
    void stopBackgroundMusic();
    void setPausedBackGroundMusic(bool paused);
    void pauseBackgroundMusic() { setPausedBackGroundMusic(true); }
    void resumeBackgroundMusic() { setPausedBackGroundMusic(false); }
    void setLoopCount(int extraPasses);  // -1: endless
    // 1 plays; 0 has ended, or there is no music; -1 another piece was started.
    int isBackgroundMusicPlaying(const char* name) const;
    const std::string& getPlayingBGMName() const { return playingBgmName; }
    // Starts a piece unheard beside the one before. The caller moves both faders, 0 to 1, and then stops the
    // old piece.
    void crossFadeBackgroundMusic(const char* name, bool loop);
    void setBackgroundMusicFader(float part);
    void setFadeBackgroundMusicFader(float part);
    void stopFadeBackgroundMusic();

    static bool isOtherAudioPlay();

private:
    struct SoundData {
        std::string name;
        int maxCount, count;
    };
    using Banks = std::map<std::string, std::unique_ptr<engine::AudioBank>>;

    AudioManager();

    static bool loadInto(Banks& banks, const std::string& path, bool fromFileSystem);
    static engine::CkSound* soundFrom(const Banks& banks, const std::string& name);

    void playAllFrameEffect();
    bool reduceConcurrentEffect(const std::string& name, int maxSame);
    void track(engine::CkSound* sound, engine::AudioMixer* mixer, const std::string& name,
               const std::function<void()>& onEnd);
    void destroySoundEffects(const std::function<bool(const DrelmSound&)>& isMeant);

    bool isMusicRising() const;
    void raiseMusic(float seconds);
    void applyEffectsVolumes();
    void applyMusicVolume();
    void waitForMusic(const std::string& path, const std::string& name);
    void stopWaitingForMusic();

    // The player's options.
    bool mutingEffects = false, mutingBackgroundMusic = false, mutingCloudSE = false;
    float effectsVolume = 1, cloudSEVolume = 1, backgroundMusicVolume = 1, noFadeEffectsVolume = 1;

    // What is heard of them while a voice plays.
    float currentBgmVolume = 1, currentEffectsVolume = 1;
    float fadeElapsedTime = 0, fadeSeconds = 0;
    std::vector<engine::CkSound*> loweringVoices;

    engine::AudioMixer *bgmMixer = nullptr, *fadeBgmMixer = nullptr;
    engine::AudioMixer *seMixer = nullptr, *cloudSeMixer = nullptr, *noFadeSeMixer = nullptr;

    std::unique_ptr<engine::AudioBank> defaultBank;
    Banks cloudBanks, cloudBanksGbl;
    std::vector<DrelmSound*> playingEffects;  // the oldest first
    std::vector<SoundData> frameEffects;

    std::string playingBgmName;  // as it was asked for
    engine::CkSound *bgmSound = nullptr, *fadingBgmSound = nullptr;
    float bgmFader = 1, fadingBgmFader = 1;
    engine::RefPtr<engine::CustomEventListener> bgmDownloadListener;
};

}  // namespace Quorvane
