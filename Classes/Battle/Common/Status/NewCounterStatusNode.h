/*
 * Adds only a type name to CounterStatusNodeBase; a derived class can pass a name of its own.
 */
#pragma once

#include "Classes/Battle/Common/Status/CounterStatusNodeBase.h"

namespace Battle {

// A unit's counter.
class NewCounterStatusNode : public CounterStatusNodeBase {
public:
    explicit NewCounterStatusNode(const char* type = "NewCounterStatusNode") : CounterStatusNodeBase(type) {}
};

}  // namespace Battle
