#pragma once

#include "Classes/Battle/View/Message/AnimationLayer.h"

namespace Battle {

// In the tutorial's battle, what enemies call out always stands its full time, without the hint to skip it.
class TutorialAnimationLayer : public AnimationLayer {
public:
    bool init() override;
};

}  // namespace Battle
