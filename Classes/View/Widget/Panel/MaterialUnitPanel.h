#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

// The units that a unit is strengthened with.
class MaterialUnitPanel : public engine::Layer {
public:
    static MaterialUnitPanel* create() { return engine::make<MaterialUnitPanel>(); }
};
