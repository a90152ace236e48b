// The pictures and layouts of obstacles, and of statuses on panels: parts of BlockResourceManager.
#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"

using engine::Sprite;
using UILayer = Drelm::Framework::UI::UILayer;

namespace {

// Relies on the five colours being numbered in a row, from Red as 1 to Heal as 5. The tables below
// are indexed by attribute minus 1, so this test also guards them.
bool isColor(BlockAttribute attribute) {
    return attribute >= BlockAttribute::Red && attribute <= BlockAttribute::Heal;
}

// Of the attributes 1 to 5; all others have no picture.
std::string forColor(const char* before, BlockAttribute attribute, const char* after) {
    return isColor(attribute) ? before + BlockResourceManager::getElementWord(attribute) + after : "";
}

// May give null when the layout can't be read; the functions below test for it before they touch
// the layer.
UILayer* readLayer(const std::string& file) {
    return Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
}

// Takes the path of an image file, while setFrame below takes the name of a sprite frame. A layout
// without the node is left as it is.
void setPicture(UILayer* layer, const char* node, const std::string& file) {
    if (auto* sprite = layer->GetUIComponentAtAll<Sprite>(node)) sprite->setTexture(file);
}
void setFrame(UILayer* layer, const char* node, const std::string& frame) {
    if (auto* sprite = layer->GetUIComponentAtAll<Sprite>(node)) sprite->setSpriteFrame(frame);
}

}  // namespace

std::string BlockResourceManager::getColorJammerBlockSpriteFrameName(BlockAttribute attribute) {
    return forColor("block_jamming_", attribute, ".png");
}
// The result is still a pattern: %05d stands for the number of the picture in the sequence, so 7
// becomes 00007.
std::string BlockResourceManager::getColorJammerBlockBurstSpriteFrameName(BlockAttribute attribute) {
    return forColor("seq_Break_block_jamming", attribute, "_%05d.png");
}

// Gives the stem without number or ending; getDurableBlockLayer adds "_01.png" and "_02.png". Blue
// is 3, so it reads entry 2 and gives "pl_base_blue".
std::string BlockResourceManager::getDurableBlockTextureName(BlockAttribute attribute) {
    static constexpr const char* kColors[] = {"red", "green", "blue", "yellow", "hert"};
    return isColor(attribute) ? std::string("pl_base_") + kColors[static_cast<int>(attribute) - 1] : "";
}

// The same block has two layouts, one for the blast and one for the panel at rest. The caller gets
// null if the layout can't be read.
UILayer* BlockResourceManager::getDurableBlockLayer(BlockAttribute attribute,
                                                    DurableBlockAnimationType type) {
    UILayer* layer = readLayer(type == Blast ? "asset/interface/battle/CCBELM_panel_lock_blast.ccbi"
                                             : "asset/interface/battle/CCBELM_panel_lock_panel.ccbi");
    if (!layer) return nullptr;
    // The sheet has to be in the cache before setFrame asks for its frames by name.
    engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(
        "asset/images/battle/panel_lock/panel_lock_block.plist");
    const std::string picture = getDurableBlockTextureName(attribute);
    setFrame(layer, "panelImage01", picture + "_01.png");
    // The second picture is set for the Panel layout alone.
    if (type == Panel) setFrame(layer, "panelImage02", picture + "_02.png");
    layer->setScale(0.7f);
    return layer;
}

std::string BlockResourceManager::getTimeBombBlockTextureName(BlockAttribute attribute) {
    return forColor("bgi_timebomb_", attribute, ".png");
}
// Unlike the durable block, this one loads no sheet here, so the frame has to be available by the
// time the layer is made.
UILayer* BlockResourceManager::getTimeBombBlockLayer(BlockAttribute attribute) {
    UILayer* layer = readLayer("asset/interface/battle/CCBELM_0101_TimeBomb.ccbi");
    if (layer) setFrame(layer, "image", getTimeBombBlockTextureName(attribute));
    return layer;
}

// The underline tells a 6 from a 9 when the panel has rolled over.
std::string BlockResourceManager::getWormBlockTextureName(BlockAttribute attribute, int count) {
    return "asset/images/battle/WormPanel/wormpanel_" + getElementWord(attribute) +
           (count == 6 || count == 9 ? "_Underline.png" : ".png");
}
// The picture fits the count at the moment of reading. When the count moves on to or away from 6
// or 9, WormBlockCore::updateTimeline has to exchange it.
UILayer* BlockResourceManager::getWormBlockLayer(BlockAttribute attribute, int count) {
    UILayer* layer = readLayer("asset/interface/battle/CCBELM_WormPanel.ccbi");
    if (layer) setPicture(layer, "image", getWormBlockTextureName(attribute, count));
    return layer;
}

// No test for a colour here, unlike in forColor: a path comes out for whatever attribute is given.
// getDamageBlockLayer does the test itself.
std::string BlockResourceManager::getDamageBlockTextureName(BlockAttribute attribute) {
    return "asset/images/battle/DamagePanel/ico_DamageP_" + getElementWord(attribute) + ".png";
}
UILayer* BlockResourceManager::getDamageBlockLayer(BlockAttribute attribute) {
    static constexpr engine::Color3B kColors[] = {
        {255, 40, 34}, {29, 255, 26}, {32, 166, 255}, {255, 232, 72}, {253, 155, 255}};
    // Has to come before the table is read, since attribute minus 1 would lie outside it for
    // anything but the five colours.
    if (!isColor(attribute)) return nullptr;
    UILayer* layer = readLayer("asset/interface/battle/CCBELM_0102_DamagePanel.ccbi");
    if (!layer) return nullptr;
    setPicture(layer, "image", getDamageBlockTextureName(attribute));
    const engine::Color3B color = kColors[static_cast<int>(attribute) - 1];
    for (const char* name : {"peace01", "peace02", "peace03", "peace04", "peace05", "peace06", "common"}) {
        // The parts share one drawing for the five colours and get theirs as a tint; a part that
        // the layout lacks is skipped.
        if (Node* part = layer->GetUIComponentAtAll(name)) part->setColor(color);
    }
    // Started last, so that the picture and the tints are in place when the panel appears.
    layer->playTimeline("Appear");
    return layer;
}

std::string BlockResourceManager::getHackingBlockTextureName(BlockAttribute attribute) {
    return "asset/images/battle/hacking_panel/bgi_hacking_" + getElementWord(attribute) + ".png";
}
// Built like the damage panel but without tints: the colour lies wholly in the picture.
UILayer* BlockResourceManager::getHackingBlockLayer(BlockAttribute attribute) {
    UILayer* layer = readLayer("asset/interface/battle/CCBELM_0102_HackingPanel.ccbi");
    if (!layer) return nullptr;
    setPicture(layer, "image", getHackingBlockTextureName(attribute));
    layer->playTimeline("Appear");
    return layer;
}

std::string BlockResourceManager::getPoisonBlockTextureName(BlockAttribute attribute) {
    return "asset/images/battle/Poison_panel/poisonpanel_" + getElementWord(attribute) + ".png";
}
std::string BlockResourceManager::getPoisonBlockBackTextureName(BlockAttribute attribute) {
    return "asset/images/battle/Poison_panel/poisonpanel_" + getElementWord(attribute) + "_2.png";
}
// One layout serves the different colours, whatever its file name says, because its pictures are
// exchanged here. Two nodes get the back picture, ending in "_2.png", and three get the front one.
UILayer* BlockResourceManager::getPoisonBlockLayer(BlockAttribute attribute) {
    UILayer* layer = readLayer("asset/interface/battle/CCBELM_poisonBreak_Aqua.ccbi");
    if (!layer) return nullptr;
    for (const char* name : {"image_01", "image_01_02"}) {
        setPicture(layer, name, getPoisonBlockBackTextureName(attribute));
    }
    for (const char* name : {"image_02", "image_02_02", "common_03"}) {
        setPicture(layer, name, getPoisonBlockTextureName(attribute));
    }
    layer->playTimeline("Appear");
    return layer;
}

// A frame name, not a path: MagnetBlockCore hands it to createWithSpriteFrameName.
std::string BlockResourceManager::getMagnetBlockTextureName(BlockAttribute attribute, bool hyper) {
    return (hyper ? "ico_HyperMagnet_" : "ico_Magnet_") + getElementWord(attribute) + ".png";
}
// The colour plays no part in the choice. MagnetBlockCore::updateBlockSprite tints the parts
// afterwards, and its init starts the timeline, so a new caller has to do both.
UILayer* BlockResourceManager::getMagnetBlockLayer(BlockAttribute, bool hyper) {
    return readLayer(hyper ? "asset/interface/battle/CCBELM_0102_HyperMagnet.ccbi"
                           : "asset/interface/battle/CCBELM_0102_Magnet.ccbi");
}

// Null means that there is no dark picture for this type, or that a normal panel has no colour;
// callers have to expect it.
Sprite* BlockResourceManager::getDarkPanelImage(BlockType type, BlockAttribute attribute) {
    // Applies to the pictures taken from sprite frames. ColorBreak and Magnet have files of their
    // own, which are the same in both areas.
    const std::string ending = isVarnekArea() ? "_varnek.png" : ".png";
    switch (type) {
        case BlockType::Bomb: {
            Sprite* picture = Sprite::createWithSpriteFrameName("dark_crash_panel" + ending);
            picture->setScale(0.7f);
            return picture;
        }
        case BlockType::CrackBomb:
            return Sprite::createWithSpriteFrameName("dark_black_bomb" + ending);
        case BlockType::ColorBreak:
            return Sprite::create("asset/images/battle/ColorBreak/ico_CBP_Black.png");
        case BlockType::Magnet:
            return Sprite::create("asset/images/battle/Magnet/dark_Magnet.png");
        case BlockType::Normal:
            if (!isColor(attribute)) return nullptr;
            // Blue is 3 and gives "dark_block_03.png", or "dark_block_03_varnek.png" in the Varnek
            // area.
            return Sprite::createWithSpriteFrameName("dark_block_0" +
                                                     std::to_string(static_cast<int>(attribute)) + ending);
        default:
            return nullptr;
    }
}
// One picture for whatever type and colour; the parameters are ignored.
Sprite* BlockResourceManager::getDarkPaintPanelImage(BlockType, BlockAttribute, bool) {
    return Sprite::create("asset/images/ui/paintpanel/dark_paintpanel.png");
}
// The dark picture depends on hyper alone, so a panel shows no colour while it is dark.
Sprite* BlockResourceManager::getDarkMagnetPanelImage(BlockType, BlockAttribute, bool hyper) {
    return Sprite::createWithSpriteFrameName(hyper ? "ico_HyperMagnet_dark.png" : "dark_Magnet.png");
}

// Here the colour picks the layout file itself, so a new attribute needs a file of its own. Null
// is passed on to the caller.
UILayer* BlockResourceManager::getUnDispanelLayer(BlockAttribute attribute) {
    return readLayer("asset/interface/battle/CCBELM_0202_UnDis_" + getElementWord(attribute) + ".ccbi");
}
