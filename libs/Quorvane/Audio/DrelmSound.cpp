/*
 * Keeps the callback for an effect's end and runs it when the record is deleted, unless it was
 * forgotten before.
 */
#include "libs/Quorvane/Audio/DrelmSound.h"

#include <utility>

namespace Quorvane {

DrelmSound::DrelmSound(engine::CkSound* sound, std::string name, std::function<void()> onFinished)
    : sound(sound), name(std::move(name)), onFinished(std::move(onFinished)) {}

DrelmSound::~DrelmSound() {
    // The member is emptied before the call, so the callback can't run twice.
    if (auto callback = std::exchange(onFinished, nullptr)) callback();
}

}  // namespace Quorvane
