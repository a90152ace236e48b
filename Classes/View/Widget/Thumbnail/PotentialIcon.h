#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Node.h"

// Shows a unit's potential.
class PotentialIcon : public engine::Node {
public:
    static PotentialIcon* create() { return engine::make<PotentialIcon>(); }
};
