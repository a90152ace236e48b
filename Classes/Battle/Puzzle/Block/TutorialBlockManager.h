#pragma once

#include "Classes/Battle/Puzzle/Block/BlockManager.h"

// The panels of the first battles.
class TutorialBlockManager : public BlockManager {};
