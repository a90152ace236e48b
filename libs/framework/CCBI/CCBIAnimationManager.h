#pragma once

#include "platform/engine/layout/AnimationManager.h"
#include "platform/engine/layout/TimelineActions.h"

namespace Drelm::Framework::CCBI {

// A sound of a timeline, played by the game's own sound manager.
class CCBISoundEffect : public engine::TimelineSound {
public:
    static CCBISoundEffect* actionWithSoundFile(const std::string& file, float pitch, float pan, float gain);
    engine::Action* clone() const override;
    void update(float progress) override;
};

class CCBIAnimationManager : public engine::AnimationManager {
protected:
    engine::TimelineSound* makeSound(const std::string& file, float pitch, float pan, float gain) override;
};

}  // namespace Drelm::Framework::CCBI
