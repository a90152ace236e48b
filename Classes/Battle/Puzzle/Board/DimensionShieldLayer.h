#pragma once

#include "libs/framework/UI/UILayer.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <memory>

namespace Battle {
class DimensionShieldStatusNodeBase;
}
namespace engine {
class Sprite;
}

// The picture of a dimension shield over the board: its shape, with lines of noise that run over it. Whoever
// made it takes it away when it has disappeared.
class DimensionShieldLayer : public engine::Layer {
public:
    using UILayer = Drelm::Framework::UI::UILayer;

    static DimensionShieldLayer* create(Battle::DimensionShieldStatusNodeBase* status);
    virtual bool init(Battle::DimensionShieldStatusNodeBase* status);

    // Each calls back once, also without its layout.
    void startAppearAnimation(std::function<void()> onEnd);  // then it waits
    void showDisappearAnimation(std::function<void()> onEnd);
    void startWaitAnimation();
    void startFrashAnimation();  // a finger has met it

private:
    void addClipped(engine::Sprite* shape, UILayer* layer, Vec2 position);

    RefPtr<UILayer> areaLayer, noiseLayer;  // null without their files
    std::shared_ptr<char> life = std::make_shared<char>();
};
