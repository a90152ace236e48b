#include "libs/Quorvane/View/FrameRate/FrameRateManager.h"

#include "platform/engine/runtime/Director.h"

namespace Quorvane {

FrameRateManager* FrameRateManager::getInstance() {
    static auto* only = new FrameRateManager;
    return only;
}

FrameRate FrameRateManager::getMaximumFrameRate() const {
    const double interval = engine::Director::getInstance()->getAnimationInterval();
    return FrameRate::withFrameDuration(static_cast<float>(interval));
}

}  // namespace Quorvane
