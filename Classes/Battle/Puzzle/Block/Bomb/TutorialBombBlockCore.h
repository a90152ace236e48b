#pragma once

#include "Classes/Battle/Puzzle/Block/Bomb/BombBlockCore.h"

// The crash panel of the tutorial, which greys out what shall not be tapped.
class TutorialBombBlockCore : public BombBlockCore {
public:
    using BombBlockCore::BombBlockCore;
    void setGrayout(bool on);
};
