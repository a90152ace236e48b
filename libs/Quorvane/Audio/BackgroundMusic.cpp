// The sound manager's music: one piece, and while it changes, the one before.
#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Internal/AudioManagerHelper.h"
#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "libs/Quorvane/Resource/ResourceDownloadedEvent.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/Path.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"
#include "platform/kits/audio/AudioKit.h"

namespace Quorvane {
namespace {

std::string mainTheme() {
    return Path::combine("BGM/", "00_System");
}

// An ending other than ".cks" stays part of the name: "BGM/a" and "BGM/a.cks" both give
// "BGM/a.cks", but "BGM/a.mp3" gives "BGM/a.mp3.cks".
std::string fileOf(const std::string& name) {
    return Path::getExtension(name) == ".cks" ? name : name + ".cks";
}

// Some name a piece with its ending, others without.
bool isSamePiece(const std::string& a, const std::string& b) {
    return fileOf(a) == fileOf(b);
}

// The pointer comes by reference and is null afterwards, so stopping twice is harmless and no
// member keeps a destroyed sound.
void stopAndDestroy(CkSound*& sound) {
    if (!sound) return;
    sound->stop();
    sound->destroy();
    sound = nullptr;
}

}  // namespace

void AudioManager::playBackgroundMusic(const char* wanted, bool loop) {
    // Copied first, because the text may belong to playingBgmName or to the waiting listener, and
    // both are given up below.
    const std::string name = wanted;
    // The latest request wins: a piece that was waited for until now must not start later over
    // this one.
    stopWaitingForMusic();
    if (name.empty()) return stopBackgroundMusic();
    std::string path = fileOf(name);
    // What plays now goes on until the missing file has arrived.
    if (!File::isExist(path)) return waitForMusic(path, name);
    // Set before the comparison below, so that a piece already playing with its fader down is
    // heard again when it is asked for.
    bgmFader = 1;
    applyMusicVolume();
    if (isSamePiece(playingBgmName, name)) return;
    // This also clears playingBgmName. If the stream can't be opened, the name stays empty and the
    // next request tries again instead of taking the piece for playing.
    stopBackgroundMusic();
    bgmSound = CkSound::newStreamSound(path, !engine::Files::isAbsolute(path));
    if (!bgmSound) {
        ErrorReport::sendError("[Sound Error] %s is not found in Stream File", path.c_str());
        return;
    }
    bgmSound->setMixer(bgmMixer);
    bgmSound->setLoopCount(loop ? -1 : 0);
    bgmSound->play();
    playingBgmName = name;
    AudioManagerHelper::setAmbient();
}

void AudioManager::playBackgroundMusicMainTheme() {
    playBackgroundMusic(mainTheme().c_str(), true);
}

std::string AudioManager::getCurrentBgm() {
    // The scheduled name is tried as it stands, then as a downloaded file. The main theme stands
    // in when nothing is scheduled or neither file exists.
    std::string name = GameHooks::shared().scheduledMusic();
    if (name.empty()) return mainTheme();
    if (File::isExist(name)) return name;
    std::string downloaded = DownloadedFiles::pathOf(name);
    return File::isExist(downloaded) ? downloaded : mainTheme();
}

void AudioManager::checkBgmDownloaded(const std::string& path) {
    waitForMusic(path, path);
}

// The event also comes when a download has failed; somebody may try it again.
void AudioManager::waitForMusic(const std::string& path, const std::string& name) {
    // There is one listener at most, so a new wait replaces the one before.
    stopWaitingForMusic();
    bgmDownloadListener = engine::CustomEventListener::create(
        ResourceDownloadedEvent::name, [this, path, name](engine::CustomEvent* event) {
            auto* downloaded = dynamic_cast<ResourceDownloadedEvent*>(event);
            // Events for other files, or without the file in place, leave the listener waiting.
            if (!downloaded || downloaded->path != path || !File::isExist(path)) return;
            // This call removes the very listener that is running.
            playBackgroundMusic(name.c_str(), true);
        });
    engine::Director::getInstance()->getEventDispatcher()->addListener(bgmDownloadListener, 1);
}

void AudioManager::stopWaitingForMusic() {
    if (!bgmDownloadListener) return;
    engine::Director::getInstance()->getEventDispatcher()->removeListener(bgmDownloadListener);
    bgmDownloadListener = nullptr;
}

void AudioManager::stopBackgroundMusic() {
    // Without this, a piece still being downloaded would start after the music was stopped.
    stopWaitingForMusic();
    stopAndDestroy(bgmSound);
    playingBgmName.clear();
}

void AudioManager::setPausedBackGroundMusic(bool paused) {
    if (bgmSound) bgmSound->setPaused(paused);
}

void AudioManager::setLoopCount(int extraPasses) {
    if (bgmSound) bgmSound->setLoopCount(extraPasses);
}

int AudioManager::isBackgroundMusicPlaying(const char* name) const {
    // Only the current piece counts, not one that is fading out. While "BGM/a" plays, "BGM/a.cks"
    // gives 1 and "BGM/b" gives -1; once it has ended by itself its name stays, and it gives 0.
    if (playingBgmName.empty()) return 0;
    if (!isSamePiece(playingBgmName, name)) return -1;
    return bgmSound && bgmSound->isPlaying();
}

// The old piece is no longer the current one: whoever asks for it again gets it anew.
void AudioManager::crossFadeBackgroundMusic(const char* wanted, bool loop) {
    const std::string name = wanted;
    // Two pieces at most are held. One still fading from an earlier change is cut off here, before
    // its pointer is overwritten.
    stopFadeBackgroundMusic();
    // The old piece must leave bgmSound before the new one is started, or playBackgroundMusic
    // would destroy it. The name is cleared too, so that even the same piece starts anew.
    fadingBgmSound = std::exchange(bgmSound, nullptr);
    playingBgmName.clear();
    // On a mixer of its own the old piece follows fadingBgmFader, while the new one follows
    // bgmFader.
    if (fadingBgmSound) fadingBgmSound->setMixer(fadeBgmMixer);
    setFadeBackgroundMusicFader(1);
    playBackgroundMusic(name.c_str(), loop);
    // This has to come after playBackgroundMusic, which sets the fader to 1.
    setBackgroundMusicFader(0);
}

void AudioManager::setBackgroundMusicFader(float part) {
    bgmFader = part;
    applyMusicVolume();
}

void AudioManager::setFadeBackgroundMusicFader(float part) {
    fadingBgmFader = part;
    applyMusicVolume();
}

void AudioManager::stopFadeBackgroundMusic() {
    stopAndDestroy(fadingBgmSound);
}

}  // namespace Quorvane
