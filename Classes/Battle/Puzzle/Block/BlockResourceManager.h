#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"

#include <string>

class CCAnimationSprite;
namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Node;
class Sprite;
}  // namespace engine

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

    // Crash panels, which show their unit in a frame of two parts: "under" and "top".
    static std::string getBombBlockTextureName(BlockAttribute attribute, const std::string& part);
    static std::string getBombBlockBurstSpriteFrameName(BlockAttribute attribute);  // a pattern
    static CCAnimationSprite* getBombBlockBurstSpriteAnimation(BlockAttribute attribute);
    static UILayer* getBombBlockLayer(int unitIndex, BlockAttribute attribute);
    static UILayer* getBombBlockLayerByUnitId(int unitId, BlockAttribute attribute, int skinId);

    // Crack bombs, and big crash panels that wait to go off
    static std::string getRemainBurstBlockTextureName(BlockAttribute attribute);
    static UILayer* getRemainBurstBlockLayer(BlockAttribute attribute);
    static std::string getExplosionAreaTextureName(BlockAttribute attribute);
    static engine::Node* createRemainBurstFlareEffect(float scale);  // goes when it has played

    // Colour breaks and paint panels. The names are files.
    static UILayer* getColorBreakBlockLayer(BlockAttribute attribute);
    static std::string getPaintBlockTextureName(BlockAttribute attribute, bool enemyPaint);
    static UILayer* getPaintBlockLayer(BlockAttribute attribute, bool enemyPaint);
    static UILayer* getPaintBurstLayer(BlockAttribute attribute, bool enemyPaint);

    // Icons of skills that chain or drop panels
    static std::string getChainBlockTextureName(BlockAttribute attribute);
    static std::string getChainBlockTextureName(BlockType type);

    // Panels of the fever, and of the collaboration's
    static std::string getBlockTexture(FeverBlockType type);  // nobody calls it yet
    static std::string getNirraFeverBlockSpriteFrameName(BlockAttribute attribute);
    static std::string getNirraFeverBlockBurstSpriteFrameName(BlockAttribute attribute);  // a pattern
    static std::string getNirraFeverBombBlockSpriteFrameName();
    static std::string getNirraFeverBombBlockBurstSpriteFrameName();  // a pattern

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
