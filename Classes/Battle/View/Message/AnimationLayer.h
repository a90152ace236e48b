#pragma once

#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>

namespace Battle {

enum ANIMATION_FLG {
    BattleStartBanner,
    FailedBanner,
    BossBanner,
    GameoverBanner,
    BattleEndBanner,
    TryAgainBanner
};

// The banners between the phases of a battle, and what an enemy calls out.
class AnimationLayer : public engine::Layer {
public:
    virtual void startAnimation(ANIMATION_FLG banner) {}
    virtual bool isTryAgainRunning() const { return false; }
    virtual void skipEnemySkillMessageAnimation() {}
    virtual void showSkillMessageAnimation(const std::string& text, std::function<void()> done,
                                           bool onlyWhenFree) {
        if (done) done();
    }
};

}  // namespace Battle
