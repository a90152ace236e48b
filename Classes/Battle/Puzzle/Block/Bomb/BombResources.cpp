// The pictures and layouts of bombs and other panels that do more than burst: parts of BlockResourceManager.
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/View/Effect/CCAnimationSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/Texture.h"

using engine::Sprite;
using UILayer = Drelm::Framework::UI::UILayer;

namespace {

// Each word table has one entry per attribute value from 1 to 5, in the order red, green, blue,
// yellow, heal. A table in another order would compile but pick the wrong pictures.
constexpr int kColors = 5;
constexpr const char* kNirraColors[kColors] = {"red", "green", "blue", "yellow", "pink"};

// For red, green, blue, yellow and heal; `other` for what isn't a colour.
std::string byColor(BlockAttribute attribute, const char* const (&words)[kColors], const char* other = "") {
    // Attribute values count from 1, so 1 reads entry 0 and 5 reads entry 4. A value of 0 gives -1
    // and a value of 6 gives 5; both lie outside the table and return `other`.
    const int index = static_cast<int>(attribute) - 1;
    return index >= 0 && index < kColors ? words[index] : other;
}

// "" without a word.
std::string around(const char* before, const std::string& word, const char* after) {
    // Without this test an attribute that has no word would make a name like "BomBlast_.png". An
    // empty result tells the caller that there is no picture.
    return word.empty() ? "" : before + word + after;
}

// The suffix brings the extension with it, so callers append nothing after it.
const char* ending() {
    return isVarnekArea() ? "_varnek.png" : ".png";
}

// The functions below that go on to change the layer test it for null first; the rest hand the
// result on as it is.
UILayer* readLayer(const std::string& file) {
    return Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
}

// Needs a layer that isn't null. A node that the layout doesn't have is passed over, and the
// others still get their frames.
void setFrame(UILayer* layer, const char* node, const std::string& frame) {
    if (auto* sprite = layer->GetUIComponentAtAll<Sprite>(node)) sprite->setSpriteFrame(frame);
}

}  // namespace

// `part` is "under" or "top" here: blue with "top" gives "bgi_SpecialPanel_blue_top.png", or
// "bgi_SpecialPanel_blue_top_varnek.png" in that area. Heal and no colour both take the red
// picture, so the name always has a colour in it.
std::string BlockResourceManager::getBombBlockTextureName(BlockAttribute attribute, const std::string& part) {
    return "bgi_SpecialPanel_" + byColor(attribute, {"red", "green", "blue", "yellow", "red"}, "red") + "_" +
           part + ending();
}
// The result is a pattern and not a finished name: the frame number goes into %05d, so that frame
// 7 ends in "_00007.png". It has the plain extension in each area, as ending() isn't used.
std::string BlockResourceManager::getBombBlockBurstSpriteFrameName(BlockAttribute attribute) {
    return "seq_Break_SP" + byColor(attribute, {"Fire", "Wood", "Aqua", "Elec", "Fire"}, "Fire") +
           "_%05d.png";
}
CCAnimationSprite* BlockResourceManager::getBombBlockBurstSpriteAnimation(BlockAttribute attribute) {
    auto* burst = CCAnimationSprite::create(getBombBlockBurstSpriteFrameName(attribute), 0, 18, 30);
    burst->setScale(1.333f);
    return burst;
}

// Without a party, or without a unit at this index, it goes on with unit id 0 and skin id 0, so a
// missing unit doesn't by itself keep the panel from getting a layer.
UILayer* BlockResourceManager::getBombBlockLayer(int unitIndex, BlockAttribute attribute) {
    const Battle::PartyNode* party = Battle::PartyNode::ofBattle();
    const Battle::UnitNode* unit = party ? party->getUnitAtIndex(unitIndex) : nullptr;
    return getBombBlockLayerByUnitId(unit ? unit->getUnitId() : 0, attribute, unit ? unit->getSkinId() : 0);
}

// The layer comes back without a parent and with no timeline started here; ChangeBombBlockCore,
// for one, adds it and then plays "Default Timeline". Callers have to expect null.
UILayer* BlockResourceManager::getBombBlockLayerByUnitId(int unitId, BlockAttribute attribute, int skinId) {
    UILayer* layer = readLayer("asset/interface/ui/duv_SpecialPanel.ccbi");
    if (!layer) return nullptr;
    layer->setScale(0.7f);
    auto* pictures = EffectResourceManager::getInstance();
    // A skin id of 1 or more decides the portrait and the unit id is ignored; with 0 the unit's
    // own portrait is used.
    engine::Texture* portrait =
        skinId >= 1 ? pictures->addSkinTumbTexture(skinId) : pictures->addUnitTumbTexture(unitId);
    // If the node or the portrait is missing, the layer is still returned, with the picture its
    // layout gave it.
    auto* thumb = layer->GetUIComponentAtAll<Sprite>("thumb");
    if (thumb && portrait) thumb->setTexture(portrait);
    setFrame(layer, "bgi_PuzzleBomb_under", getBombBlockTextureName(attribute, "under"));
    setFrame(layer, "bgi_PuzzleBomb_top01", getBombBlockTextureName(attribute, "top"));
    setFrame(layer, "bgi_PuzzleBomb_top02", getBombBlockTextureName(attribute, "top"));
    return layer;
}

// Heal has a word of its own here, but an attribute outside the five gives "", so check for that
// before loading: yellow gives "BomBlast_yellow.png", none gives nothing.
std::string BlockResourceManager::getExplosionAreaTextureName(BlockAttribute attribute) {
    return around("BomBlast_", byColor(attribute, {"red", "green", "blue", "yellow", "heart"}), ".png");
}

// Falls back to Fire, so unlike the explosion area this name is never empty. CrackBombBlockCore
// makes its plain and its grey sprite from it too.
std::string BlockResourceManager::getRemainBurstBlockTextureName(BlockAttribute attribute) {
    return "bgi_Bomb_" + byColor(attribute, {"Fire", "Wood", "Aqua", "Elec", "Heart"}, "Fire") + ending();
}
UILayer* BlockResourceManager::getRemainBurstBlockLayer(BlockAttribute attribute) {
    UILayer* layer = readLayer("asset/interface/ui/duv_Bomb.ccbi");
    if (!layer) return nullptr;
    layer->setScale(1.1f);
    // The layout holds the bomb three times, and all three nodes need the same frame, or the
    // colours would differ within one panel.
    for (const char* node : {"bomb01", "bomb02", "bomb03"}) {
        setFrame(layer, node, getRemainBurstBlockTextureName(attribute));
    }
    layer->playTimeline("Wait");
    return layer;
}

// The caller only adds and places the flare; it takes itself away. `scale` acts on the ring alone:
// with 2 the ring grows to 10, while the ball still starts at 5.
Node* BlockResourceManager::createRemainBurstFlareEffect(float scale) {
    using namespace engine;
    constexpr float kBallSeconds = 0.36666667f, kRingDelay = 0.13333334f, kRingSeconds = 0.33333334f;
    Node* flare = Node::create();
    auto* ball = Sprite::create("asset/images/effect/elm_ball_005.png");
    ball->setScale(5);
    // A Spawn lasts as long as its longest part. The ball has shrunk to nothing after 0.23
    // seconds, but is removed only when the fade ends at 0.37.
    ball->runAction(
        Sequence::create(Spawn::create(ScaleTo::create(0.23333333f, 0), FadeTo::create(kBallSeconds, 0)),
                         RemoveSelf::create()));
    flare->addChild(ball);
    auto* ring = Sprite::create("asset/images/effect/elm_ball_006.png");
    // During the delay the ring already stands there at its own size; then it grows and fades at
    // once, over the same time.
    ring->runAction(
        Sequence::create(DelayTime::create(kRingDelay),
                         Spawn::create(EaseInOut::create(ScaleTo::create(kRingSeconds, 5 * scale), 2),
                                       FadeTo::create(kRingSeconds, 0)),
                         RemoveSelf::create()));
    flare->addChild(ring);
    // 0.13 + 0.33 makes 0.47 seconds, the end of the ring, which outlasts the ball. A shorter
    // delay would cut the ring off, since its parent goes.
    flare->runAction(Sequence::create(DelayTime::create(kRingDelay + kRingSeconds), RemoveSelf::create()));
    return flare;
}

// The colour selects a whole layout here, so no frames are swapped after reading, as they are for
// the bombs.
UILayer* BlockResourceManager::getColorBreakBlockLayer(BlockAttribute attribute) {
    return readLayer("asset/interface/battle/CCBELM_0102_ColorBreak_" + getElementWord(attribute) + ".ccbi");
}

// This is the path of a texture, not the name of a sprite frame, which is why the layer below
// passes it to setTexture.
std::string BlockResourceManager::getPaintBlockTextureName(BlockAttribute attribute, bool) {
    return "asset/images/ui/paintpanel/paintpanel_" + getElementWord(attribute) + ".png";
}
UILayer* BlockResourceManager::getPaintBlockLayer(BlockAttribute attribute, bool enemyPaint) {
    UILayer* layer = readLayer("asset/interface/battle/skl_paintpanel_panel.ccbi");
    auto* image = layer ? layer->GetUIComponentAtAll<Sprite>("image") : nullptr;
    if (image) image->setTexture(getPaintBlockTextureName(attribute, enemyPaint));
    return layer;
}
UILayer* BlockResourceManager::getPaintBurstLayer(BlockAttribute attribute, bool) {
    return readLayer("asset/interface/battle/skl_paintpanel_" + getElementWord(attribute) + ".ccbi");
}

// For panels told apart by colour; the overload below serves those told apart by their kind. Both
// return "" where there is no icon.
std::string BlockResourceManager::getChainBlockTextureName(BlockAttribute attribute) {
    return around("ico_pchain_", byColor(attribute, {"Fire", "Wood", "Aqua", "Elec", "Heart"}), ".png");
}
std::string BlockResourceManager::getChainBlockTextureName(BlockType type) {
    switch (type) {
        case BlockType::Jammer:
        case BlockType::ColorJammer:
            return "ico_dropOjama.png";
        case BlockType::TimeBomb:
        case BlockType::FixTimeBomb:
            return "ico_dropTimeBomb.png";
        case BlockType::Damage:
            return "ico_dropDamage.png";
        case BlockType::Hacking:
            return "ico_dropHacking.png";
        default:
            return "";
    }
}

// Both skill types share one picture; a type that isn't listed gives "".
std::string BlockResourceManager::getBlockTexture(FeverBlockType type) {
    switch (type) {
        case FeverBlockType::Normal:
            return "AttackBlock.png";
        case FeverBlockType::Skill:
        case FeverBlockType::MiniSkill:
            return "SkillBlock.png";
        case FeverBlockType::Heal:
            return "HealBlock.png";
        default:
            return "";
    }
}

// The fifth word is "pink", so heal gets a picture here too; only an attribute outside the five
// gives "".
std::string BlockResourceManager::getNirraFeverBlockSpriteFrameName(BlockAttribute attribute) {
    return around("Panel_nr_", byColor(attribute, kNirraColors), ".png");
}
// The word is joined on without any formatting, so %05d stays in the name for the frame number:
// green gives "seq_nr_green_%05d.png".
std::string BlockResourceManager::getNirraFeverBlockBurstSpriteFrameName(BlockAttribute attribute) {
    return around("seq_nr_", byColor(attribute, kNirraColors), "_%05d.png");
}
std::string BlockResourceManager::getNirraFeverBombBlockSpriteFrameName() {
    return "Panel_nr_bomb.png";
}
std::string BlockResourceManager::getNirraFeverBombBlockBurstSpriteFrameName() {
    return "seq_nr_bomb_%05d.png";
}
