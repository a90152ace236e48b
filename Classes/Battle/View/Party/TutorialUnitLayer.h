#pragma once

#include "Classes/Battle/View/Party/UnitLayer.h"

namespace Battle {

// A unit of the guided battle: a tap asks for its skill once that has been taught.
class TutorialUnitLayer : public UnitLayer {
public:
    static constexpr int kSkillLesson = 49;  // the step, and the unit whose skill it is about
    static constexpr int kSkillUnit = 2;

    void onTouchEnded(Touch* touch, Event* event) override;
};

}  // namespace Battle
