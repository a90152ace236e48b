#pragma once

#include "Classes/View/Main/MainScene.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/node/Layer.h"

#include <string>

namespace engine {
class ParticleSystem;
}

// A few sparks under each touch. An event may bring its own. The touch goes on to what lies below.
class MainScene::TouchEffectLayer : public engine::Layer {
public:
    bool init() override;
    bool onTouchBegan(Touch* touch, Event* event) override;  // false

private:
    engine::ParticleSystem* EventEffectParticle();  // null: the usual sparks
    void lookUp(const Quorvane::DateTime& now);

    std::string particleFile;  // "" while there is no event
    Quorvane::DateTime nextCheck = Quorvane::DateTime::min();
};
