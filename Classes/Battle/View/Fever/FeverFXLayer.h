#pragma once

#include "libs/framework/Battle/State.h"
#include "platform/engine/node/Layer.h"

namespace engine {
class Label;
}

namespace Battle {

// Over everything while the fever lasts: the time left, and what the taps broke. It ends the fever.
class FeverFXLayer : public engine::Layer, public Drelm::Framework::Battle::IStateDelegate {
public:
    bool init() override;
    // After each tap: the panels that attack, and those that heal.
    virtual void setBlockBreackCount(float attack, float heal);

private:
    void updateFever(float seconds);
    void beginFeverEnd();
    void onFeverEndMessage(Drelm::Framework::Battle::Message* message);

    engine::Label* label = nullptr;
    float secondsLeft = 0, broken = 0;
    bool isTimeOver = false;
};

}  // namespace Battle
