#pragma once

#include "Classes/Battle/Puzzle/Fever/FeverPuzzleLayer.h"

// The fever board of the tutorial's battle.
class TutorialFeverPuzzleLayer : public FeverPuzzleLayer {};
