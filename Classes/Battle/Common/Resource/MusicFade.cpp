/*
 * Changes the background music at once or in steps of a tenth of a second driven by the scheduler.
 * A single static object holds the change under way, so switchTo ends the previous one before it
 * starts the next.
 */
#include "Classes/Battle/Common/Resource/MusicFade.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>

namespace Battle {
namespace {

constexpr const char* kKey = "ScheduleKeyFadeBgm";
constexpr float kStepSeconds = 0.1f;

Quorvane::AudioManager& audio() {
    return *Quorvane::AudioManager::getInstance();
}

}  // namespace

void MusicFade::switchTo(const std::string& file, Mode mode, float seconds) {
    static MusicFade current;
    // Before the fields change, as stop still needs the old mode to end a cross-fade.
    current.stop();
    current.file = file;
    current.seconds = seconds;
    // Without a positive time there is no fade, which also keeps step from dividing by zero.
    current.start(seconds > 0 ? mode : AtOnce);
}

void MusicFade::start(Mode newMode) {
    mode = newMode;
    progress = 0;
    if (mode == Cross) {
        audio().crossFadeBackgroundMusic(file.c_str(), true);
    } else if (mode != OutAndIn) {
        audio().playBackgroundMusic(file.c_str(), true);
    }
    if (mode == AtOnce) return;
    if (mode == In) audio().setBackgroundMusicFader(0);
    engine::Director::getInstance()->getScheduler()->schedule(
        this, kKey, [this](float) { step(); }, kStepSeconds, engine::Scheduler::forever, 0);
}

void MusicFade::step() {
    if (!BattleManager::getInstance()) return stop();
    // Two seconds make 0.05 a step, about 20 steps. OutAndIn runs through this twice, so it takes
    // double the time.
    progress = std::min(progress + kStepSeconds / seconds, 1.0f);
    audio().setBackgroundMusicFader(mode == OutAndIn ? 1 - progress : progress);
    if (mode == Cross) audio().setFadeBackgroundMusicFader(1 - progress);
    if (progress < 1) return;
    if (mode == OutAndIn) return start(In);
    stop();
}

void MusicFade::stop() {
    auto* scheduler = engine::Director::getInstance()->getScheduler();
    // With nothing scheduled, the faders are left alone.
    if (!scheduler->isScheduled(this, kKey)) return;
    scheduler->unschedule(this, kKey);
    audio().setBackgroundMusicFader(1);
    if (mode == Cross) audio().stopFadeBackgroundMusic();
}

}  // namespace Battle
