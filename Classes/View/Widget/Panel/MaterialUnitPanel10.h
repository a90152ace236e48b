#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

// The same with ten places.
class MaterialUnitPanel10 : public engine::Layer {
public:
    static MaterialUnitPanel10* create() { return engine::make<MaterialUnitPanel10>(); }
};
