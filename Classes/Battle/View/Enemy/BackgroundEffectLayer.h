#pragma once

#include "platform/engine/node/Layer.h"

#include <string>

namespace Battle {

// What falls or drifts over the whole stage, in areas that have such a thing.
class BackgroundEffectLayer : public engine::Layer {
public:
    static BackgroundEffectLayer* create();
    bool init() override;

private:
    void show(const std::string& particles);
};

}  // namespace Battle
