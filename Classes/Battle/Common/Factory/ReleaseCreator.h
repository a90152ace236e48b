#pragma once

#include "Classes/Battle/Common/Factory/BaseCreator.h"

namespace Battle {

// What players get.
class ReleaseCreator : public BaseCreator {
public:
    ReleaseCreator() : BaseCreator(Release) {}
    void initNodeFactories() override;
};

}  // namespace Battle
