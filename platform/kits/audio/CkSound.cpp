/*
 * Holds the state of one playing, which the main thread sets and the output moves on. The
 * constructor enters the sound in the output's list; `destroy` takes it off and frees it, so the
 * pointer is dead afterwards. Public methods that touch the changing state take the output's lock,
 * while `sounds` and `advance` expect their caller to hold it: the mutex isn't recursive, so they
 * must not lock again.
 */
#include "platform/kits/audio/CkSound.h"

#include "platform/engine/base/Files.h"
#include "platform/kits/audio/AudioBank.h"
#include "platform/kits/audio/AudioMixer.h"
#include "platform/kits/audio/AudioOutput.h"
#include "platform/kits/audio/Wave.h"

#include <algorithm>
#include <cmath>

namespace engine {

using Lock = std::lock_guard<std::mutex>;

CkSound::CkSound(std::shared_ptr<const Wave> wave) : wave(std::move(wave)), mixer(AudioMixer::master()) {
    AudioOutput::get().add(this);
}

CkSound* CkSound::newBankSound(AudioBank* bank, const std::string& name) {
    auto wave = bank ? bank->wave(name) : nullptr;
    return wave ? new CkSound(std::move(wave)) : nullptr;
}

CkSound* CkSound::newStreamSound(const std::string& path, bool packaged) {
    auto wave = Wave::fromFile(packaged ? Files::fullPath(path) : path);
    return wave ? new CkSound(std::move(wave)) : nullptr;
}

void CkSound::destroy() {
    AudioOutput::get().destroy(this);
}

void CkSound::setMixer(AudioMixer* wanted) {
    Lock lock(AudioOutput::get().mutex);
    mixer = wanted ? wanted : AudioMixer::master();
}

void CkSound::setLoopCount(int extraPasses) {
    Lock lock(AudioOutput::get().mutex);
    passesLeft = extraPasses;
}

void CkSound::play() {
    Lock lock(AudioOutput::get().mutex);
    // A sound that has run out stands at its end and starts over; any earlier position, such as
    // one set before `play`, is kept.
    if (position >= static_cast<double>(wave->frameCount())) position = 0;
    playing = true;
}

void CkSound::stop() {
    Lock lock(AudioOutput::get().mutex);
    playing = false;
    position = 0;
}

void CkSound::setPaused(bool pause) {
    Lock lock(AudioOutput::get().mutex);
    paused = pause;
}

bool CkSound::isPlaying() const {
    Lock lock(AudioOutput::get().mutex);
    return playing;
}

int CkSound::getLength() const {
    // Needs no lock: the wave stays the same from construction on.
    return wave->milliseconds();
}

int CkSound::getPlayPosition() const {
    Lock lock(AudioOutput::get().mutex);
    return std::min(wave->milliseconds(), static_cast<int>(position * 1000 / wave->framesPerSecond()));
}

void CkSound::setPlayPosition(int milliseconds) {
    Lock lock(AudioOutput::get().mutex);
    // 1500 milliseconds at 44100 frames per second are frame 66150; the clamp keeps values outside
    // the wave at its start or end.
    double wanted = static_cast<double>(milliseconds) * wave->framesPerSecond() / 1000;
    position = std::clamp(wanted, 0.0, static_cast<double>(wave->frameCount()));
}

bool CkSound::sounds() const {
    return playing && !paused && !mixer->isPaused();
}

void CkSound::advance(double frames) {
    auto length = static_cast<double>(wave->frameCount());
    position += frames;
    // One step may cross several passes. From 90 of 100 frames, 250 more with 2 passes left go
    // from 340 to 240 to 140, and then the sound stops at 100.
    while (position >= length) {
        if (passesLeft == 0) {
            position = length;
            playing = false;
            return;
        }
        // A negative count is left alone and so never reaches 0. Passes used up don't come back
        // with `stop` or `play`, only with `setLoopCount`.
        if (passesLeft > 0) --passesLeft;
        position -= length;
    }
}

}  // namespace engine
