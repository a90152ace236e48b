/*
 * Moves all playing sounds on, through a device or by the clock. With a device, its callback
 * thread runs `mix`, which adds up the sounds and advances them; without one, `update` advances
 * them by the frame clock, so that a sound isn't moved twice. The mutex guards the list and the
 * state of the sounds, which the main thread changes while the callback may be running.
 */
#include "platform/kits/audio/AudioOutput.h"

#include "platform/engine/base/Log.h"
#include "platform/engine/runtime/Application.h"
#include "platform/engine/runtime/Director.h"
#include "platform/kits/audio/AudioMixer.h"
#include "platform/kits/audio/CkSound.h"
#include "platform/kits/audio/Wave.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr int kMostVoices = 32;  // further sounds run silently
constexpr int kRate = 44100;

}  // namespace

AudioOutput& AudioOutput::get() {
    static AudioOutput& instance = *new AudioOutput;
    return instance;
}

void AudioOutput::open() {
    // Time before the opening must not count as playing time at the first `update`.
    lastClock = Director::getInstance()->frameClock();
    suspended = false;
    if (device || runOptions().headless) return;
    SDL_AudioSpec wanted{};
    wanted.freq = kRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    // A stereo frame is two floats, 8 bytes: a buffer of 8192 bytes holds 1024 frames.
    wanted.callback = [](void*, Uint8* bytes, int length) {
        get().mix(reinterpret_cast<float*>(bytes), length / static_cast<int>(2 * sizeof(float)), kRate);
    };
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (device) {
        // SDL opens devices paused; the callback starts running here.
        SDL_PauseAudioDevice(device, 0);
    } else {
        log(LogPriority::info, "Audio", "no sound device (%s): everything plays silently", SDL_GetError());
    }
}

void AudioOutput::close() {
    // The callback takes the lock in `mix`: closing while holding it could wait forever.
    if (device) SDL_CloseAudioDevice(device);  // waits for its thread, so without the lock
    device = 0;
    std::lock_guard<std::mutex> lock(mutex);
    for (CkSound* sound : sounds) sound->playing = false;
}

// Without a device, sounds run by the time of the frames: in real time, whatever the speed of the battle.
void AudioOutput::update() {
    double now = Director::getInstance()->frameClock(), seconds = now - lastClock;
    // Moved on even when nothing is played by it, so that suspended time isn't made up for later.
    lastClock = now;
    if (device || suspended || seconds <= 0) return;
    std::lock_guard<std::mutex> lock(mutex);
    for (CkSound* sound : sounds) {
        if (sound->sounds()) sound->advance(seconds * sound->wave->framesPerSecond());
    }
}

void AudioOutput::setSuspended(bool suspend) {
    if (suspended == suspend) return;
    // Must come before the switch. On suspending, the time since the last frame still counts; on
    // resuming, `suspended` is still set, so the pause is skipped and only the clock moves on.
    update();
    std::lock_guard<std::mutex> lock(mutex);
    suspended = suspend;
}

void AudioOutput::add(CkSound* sound) {
    std::lock_guard<std::mutex> lock(mutex);
    sounds.push_back(sound);
}

void AudioOutput::destroy(CkSound* sound) {
    std::lock_guard<std::mutex> lock(mutex);
    sounds.erase(std::remove(sounds.begin(), sounds.end(), sound), sounds.end());
    // Still under the lock and off the list, so the callback can't be using the sound.
    delete sound;
}

void AudioOutput::mix(float* samples, int frames, int framesPerSecond) {
    // Comes before the early return, so a suspended output delivers silence and not whatever the
    // buffer held.
    std::fill(samples, samples + 2 * frames, 0.0f);
    std::lock_guard<std::mutex> lock(mutex);
    if (suspended) return;
    int voices = 0;
    for (CkSound* sound : sounds) {
        if (!sound->sounds()) continue;
        // Only sounds that are running count, in the order they were added. Those past the limit
        // still advance, so they end on time.
        if (++voices <= kMostVoices) {
            mixSound(*sound, samples, frames, framesPerSecond);
        } else {
            sound->advance(static_cast<double>(frames) * sound->wave->framesPerSecond() / framesPerSecond);
        }
    }
    for (int i = 0; i < 2 * frames; ++i) samples[i] = std::clamp(samples[i], -1.0f, 1.0f);
}

void AudioOutput::mixSound(CkSound& sound, float* samples, int frames, int framesPerSecond) {
    const Wave& wave = *sound.wave;
    float volume = sound.mixer->wholeVolume();
    // Wave frames per device frame: a wave of 22050 on a device of 44100 gives 0.5.
    double step = static_cast<double>(wave.framesPerSecond()) / framesPerSecond;
    // Each turn mixes at most to the end of the current pass; `advance` then wraps to the next one
    // or ends the sound, which ends the loop.
    for (int done = 0; done < frames && sound.playing;) {
        // As many as this pass of the sound still has.
        double left = std::ceil((static_cast<double>(wave.frameCount()) - sound.position) / step);
        // At least 1, because a position set to the very end leaves 0, and the loop would never
        // move on.
        int count = std::max(1, static_cast<int>(std::min<double>(left, frames - done)));
        auto first = static_cast<std::int64_t>(sound.position);
        double offset = sound.position - static_cast<double>(first);
        // Room for the neighbour that the blending below reads: offset 0.5, step 1 and count 4
        // reach index 3 and its neighbour 4, within the 6 frames read.
        int needed = static_cast<int>(offset + step * count) + 2;
        source.resize(static_cast<std::size_t>(2 * needed));
        wave.read(first, needed, source.data());
        // With 100 frames in the wave, `first` at 98 and 6 needed, 2 come from this pass and 4
        // from the start of the next.
        auto inThisPass = static_cast<int>(std::min<std::int64_t>(needed, wave.frameCount() - first));
        if (sound.passesLeft != 0 && inThisPass < needed) {  // the next pass joins without a gap
            wave.read(0, needed - inThisPass, &source[static_cast<std::size_t>(2 * inThisPass)]);
        }
        for (int i = 0; i < count; ++i) {
            double at = offset + step * i;
            int index = static_cast<int>(at);
            // Blends two neighbouring frames: at 2.25, three quarters of frame 2 and one quarter
            // of frame 3.
            auto part = static_cast<float>(at - index);
            const float* pair = &source[static_cast<std::size_t>(2 * index)];
            float* target = samples + 2 * (done + i);
            for (int side = 0; side < 2; ++side) {
                target[side] += volume * (pair[side] + (pair[side + 2] - pair[side]) * part);
            }
        }
        sound.advance(step * count);
        done += count;
    }
}

}  // namespace engine
