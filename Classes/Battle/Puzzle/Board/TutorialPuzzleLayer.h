#pragma once

#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"

// The board of the first battles.
class TutorialPuzzleLayer : public PuzzleLayer {};
