/*
 * Sends the sounds of timelines to the game's audio manager. The animation manager's makeSound
 * supplies a CCBISoundEffect in place of the engine's own sound action, and that action asks for
 * its file to be played when it is updated.
 */
#include "libs/framework/CCBI/CCBIAnimationManager.h"

#include "libs/Quorvane/Audio/AudioManager.h"
#include "platform/engine/base/Make.h"

namespace Drelm::Framework::CCBI {

CCBISoundEffect* CCBISoundEffect::actionWithSoundFile(const std::string& file, float pitch, float pan,
                                                      float gain) {
    return engine::make<CCBISoundEffect>(file, pitch, pan, gain);
}

// Builds a new action from the four stored values, so nothing of the original's progress is
// carried over.
engine::Action* CCBISoundEffect::clone() const {
    return actionWithSoundFile(getFile(), getPitch(), getPan(), getGain());
}

// The progress doesn't matter: each call asks for the sound anew.
void CCBISoundEffect::update(float) {
    constexpr int mostAtOnce = 5;
    Quorvane::AudioManager::getInstance()->playEffect(getFile().c_str(), mostAtOnce, false, 1, false, 1,
                                                      nullptr, false);
}

engine::TimelineSound* CCBIAnimationManager::makeSound(const std::string& file, float pitch, float pan,
                                                       float gain) {
    return CCBISoundEffect::actionWithSoundFile(file, pitch, pan, gain);
}

}  // namespace Drelm::Framework::CCBI
