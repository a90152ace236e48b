/*
 * Gives counters a common base whose invokeCounter does nothing, so a subclass that doesn't
 * override it never strikes back.
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Its character hits back.
class CounterStatusNodeBase : public StatusNodeBase {
public:
    explicit CounterStatusNodeBase(const char* type = "CounterStatusNodeBase") : StatusNodeBase(type) {}

    virtual void invokeCounter(CharacterNode* owner, CharacterNode* attacker) {}
};

}  // namespace Battle
