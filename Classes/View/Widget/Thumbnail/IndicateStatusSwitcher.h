#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

// Chooses which value the thumbnails of a list show.
class IndicateStatusSwitcher : public engine::Layer {
public:
    static IndicateStatusSwitcher* create() { return engine::make<IndicateStatusSwitcher>(); }
};
