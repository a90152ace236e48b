#pragma once

#include "platform/engine/node/Layer.h"

#include <string>

namespace Quorvane {

// A screen.
class ViewBase : public engine::Layer {
public:
    // Names the screen in crash reports, and finds its guidance pages.
    virtual std::string getViewId() const = 0;
    // Whether the guidance may open by itself.
    virtual bool canDisplayGuidance() const { return true; }
};

}  // namespace Quorvane
