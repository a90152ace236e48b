#include "platform/engine/base/Ref.h"

#include "platform/engine/base/ReleasePool.h"

namespace engine {

void (*Ref::dropScheduled)(Ref* target) = nullptr;

Ref::~Ref() {
    if (wasScheduled && dropScheduled) dropScheduled(this);
}

Ref* Ref::autorelease() {
    ReleasePool::add(this);
    return this;
}

}  // namespace engine
