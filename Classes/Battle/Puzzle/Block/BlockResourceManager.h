#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"

#include <string>

class CCAnimationSprite;
namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Sprite;
}

bool isVarnekArea();  // a stage of the collaboration, which has pictures of its own

// The names of the panels' pictures, frames and layouts, by kind and colour. "" for what has none.
class BlockResourceManager {
public:
    using UILayer = Drelm::Framework::UI::UILayer;

    // As file names call the colours: "Fire" for red. "" for what isn't one.
    static std::string getElementWord(BlockAttribute attribute);

    static std::string getNormalBlockSpriteFrameName(BlockAttribute attribute);
    static std::string getNormalBlockBurstSpriteFrameName(BlockAttribute attribute);  // a pattern
    static CCAnimationSprite* getNormalBlockBurstSpriteAnimation(BlockAttribute attribute);

    // Obstacles. Layers come with their pictures set, and null where the file is missing. Names that end in
    // "TextureName" are frames of the panels' sheet, but for damage, hacking, poison and worm: files.
    enum DurableBlockAnimationType { Panel = 0, Blast = 1 };
    static std::string getColorJammerBlockSpriteFrameName(BlockAttribute attribute);
    static std::string getColorJammerBlockBurstSpriteFrameName(BlockAttribute attribute);  // a pattern
    static std::string getDurableBlockTextureName(BlockAttribute attribute);  // add "_01.png" or "_02.png"
    static UILayer* getDurableBlockLayer(BlockAttribute attribute, DurableBlockAnimationType type);
    static std::string getTimeBombBlockTextureName(BlockAttribute attribute);
    static UILayer* getTimeBombBlockLayer(BlockAttribute attribute);
    static std::string getWormBlockTextureName(BlockAttribute attribute, int count);
    static UILayer* getWormBlockLayer(BlockAttribute attribute, int count);
    static std::string getDamageBlockTextureName(BlockAttribute attribute);
    static UILayer* getDamageBlockLayer(BlockAttribute attribute);
    static std::string getHackingBlockTextureName(BlockAttribute attribute);
    static UILayer* getHackingBlockLayer(BlockAttribute attribute);
    static std::string getPoisonBlockTextureName(BlockAttribute attribute);
    static std::string getPoisonBlockBackTextureName(BlockAttribute attribute);
    static UILayer* getPoisonBlockLayer(BlockAttribute attribute);
    static std::string getMagnetBlockTextureName(BlockAttribute attribute, bool hyper);
    static UILayer* getMagnetBlockLayer(BlockAttribute attribute, bool hyper);

    // What statuses show on panels. Null where a kind has no dark picture.
    static engine::Sprite* getDarkPanelImage(BlockType type, BlockAttribute attribute);
    static engine::Sprite* getDarkPaintPanelImage(BlockType type, BlockAttribute attribute, bool enemyPaint);
    static engine::Sprite* getDarkMagnetPanelImage(BlockType type, BlockAttribute attribute, bool hyper);
    static UILayer* getUnDispanelLayer(BlockAttribute attribute);
};
