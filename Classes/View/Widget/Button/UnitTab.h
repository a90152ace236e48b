#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Node.h"

// Switches between the folders of the unit list.
class UnitTab : public engine::Node {
public:
    static UnitTab* create() { return engine::make<UnitTab>(); }
};
