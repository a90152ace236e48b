#pragma once

#include "Classes/Battle/View/Party/UnitLayer.h"

namespace Battle {

// A unit of the tutorial's battle.
class TutorialUnitLayer : public UnitLayer {};

}  // namespace Battle
