#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"

#include <string>

class CCAnimationSprite;

bool isVarnekArea();  // a stage of the collaboration, which has pictures of its own

// The names of the panels' pictures, frames and layouts, by kind and colour. "" for what has none.
class BlockResourceManager {
public:
    static std::string getNormalBlockSpriteFrameName(BlockAttribute attribute);
    static std::string getNormalBlockBurstSpriteFrameName(BlockAttribute attribute);  // a pattern
    static CCAnimationSprite* getNormalBlockBurstSpriteAnimation(BlockAttribute attribute);
};
