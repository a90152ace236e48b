#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Node.h"

// Shows a unit's bugs.
class BugIcon : public engine::Node {
public:
    static BugIcon* create() { return engine::make<BugIcon>(); }
};
