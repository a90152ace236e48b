/*
 * Plays the looks of panels that hurt the party and decides at the burst which ending they get.
 * Burst asks harmsParty once, then plays "Break" or "Clearing", and the end of that timeline takes
 * the last state step. In between, the layer reports its events to this object as a delegate,
 * which is how the explosion is started. The subclasses supply layer, picture and explosion.
 */
#include "Classes/Battle/Puzzle/Block/Obstacle/HarmfulBlockCore.h"

#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/Puzzle/Block/PanelHarm.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "platform/engine/drawing/Sprite.h"

HarmfulBlockCore::~HarmfulBlockCore() {
    // The layer is reference counted and may outlive this object, and it would then call a
    // delegate that is gone.
    if (panelLayer) panelLayer->RemoveDelegate(this);
}

bool HarmfulBlockCore::init() {
    if (!ObstacleBlockCore::init()) return false;
    panelLayer = readPanelLayer();
    if (panelLayer) panelLayer->AddDelegate(this);
    addLayer(panelLayer);
    return true;
}

engine::Sprite* HarmfulBlockCore::createBlockSprite() {
    return engine::Sprite::create(pictureFile());
}

void HarmfulBlockCore::initBlockSprite() {
    blockSprite = createBlockSprite();
    addChild(blockSprite);
}

void HarmfulBlockCore::update(float) {
    const bool isOnBoard = block->isVisibleOnPuzzleBoard();
    // Acts only on a change. As shownOnBoard starts as true, a panel that begins above the board
    // plays "Disable" on its first Idle update, while one that begins on it is left alone.
    if (state != BlockState::Idle || isOnBoard == shownOnBoard) return;
    shownOnBoard = isOnBoard;
    if (panelLayer) panelLayer->playTimeline(isOnBoard ? "Wait" : "Disable");
    if (blockSprite) blockSprite->setVisible(isOnBoard);
}

void HarmfulBlockCore::onChangeBlockAnimationEnd() {
    if (panelLayer) panelLayer->playTimeline("Appear");
}

void HarmfulBlockCore::burst() {
    BlockCoreBase::burst();
    updateState();
    // Settled once and captured by value, so that the look and the onBroken call agree even if the
    // protection changes while the timeline runs.
    const bool harms = harmsParty(block);
    playTimeline(panelLayer, harms ? "Break" : "Clearing", [this, harms] {
        if (harms) onBroken();
        updateState();
    });
}

void HarmfulBlockCore::OnEventCallback(Node*, const std::string& name) {
    // An event inside the timeline, not its end, so the explosion can come while the panel is
    // still breaking.
    if (name == "Break") showExplosion();
}

BlockCoreBase::UILayer* DamageBlockCore::readPanelLayer() const {
    return BlockResourceManager::getDamageBlockLayer(block->getBlockAttribute());
}
std::string DamageBlockCore::pictureFile() const {
    return BlockResourceManager::getDamageBlockTextureName(block->getBlockAttribute());
}
void DamageBlockCore::showExplosion() {
    shootAtParty(&Battle::BattleEffectLayer::startExplosionTimeBombShot);
    Quorvane::AudioManager::getInstance()->playEffect("bomb");
}

BlockCoreBase::UILayer* HackingBlockCore::readPanelLayer() const {
    return BlockResourceManager::getHackingBlockLayer(block->getBlockAttribute());
}
std::string HackingBlockCore::pictureFile() const {
    return BlockResourceManager::getHackingBlockTextureName(block->getBlockAttribute());
}
void HackingBlockCore::showBreakablePreview() {
    // Read before the base call, which may add or remove the preview. Newly shown gives "Wait2",
    // just removed gives "Wait", and with none before or after the timeline is left alone.
    const bool wasShown = breakablePreview != nullptr;
    HarmfulBlockCore::showBreakablePreview();
    const bool isShown = breakablePreview != nullptr;
    // It may be bursting already: that timeline has to come to its end.
    if (panelLayer && state == BlockState::Idle && (wasShown || isShown))
        panelLayer->playTimeline(isShown ? "Wait2" : "Wait");
}
