#pragma once

#include "Classes/Battle/Common/Factory/BaseCreator.h"

namespace Battle {

// Puts the debug variants of party, enemies, scenes and layers in place of the usual ones.
class DebugCreator : public BaseCreator {
public:
    DebugCreator() : BaseCreator(Debug) {}
    void initNodeFactories() override;
};

}  // namespace Battle
