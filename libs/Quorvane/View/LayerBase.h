#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

namespace Quorvane {

// A layer that lays itself out for an upright or a lying window, and anew when the window turns.
class LayerBase : public engine::Layer {
public:
    enum Orientation : int { Portrait, Landscape };

    void onEnter() override;
    // Removes every listener of this layer, those of derived classes too.
    void onExit() override;
    void onKeyReleased(engine::KeyCode code, Event* event) override {}

protected:
    virtual void initPosition();
    virtual void setPortraitLayout() {}
    virtual void setLandscapeLayout() {}
    virtual void onOrientationChanged();

    Orientation orientation = Portrait;
};

}  // namespace Quorvane
