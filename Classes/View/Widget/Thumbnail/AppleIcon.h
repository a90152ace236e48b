#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Node.h"

// Shows a unit's apples.
class AppleIcon : public engine::Node {
public:
    static AppleIcon* create() { return engine::make<AppleIcon>(); }
};
