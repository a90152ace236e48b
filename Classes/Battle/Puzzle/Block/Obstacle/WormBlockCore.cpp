/*
 * Shows a worm panel's picture and count, and lets it wriggle on onInvokeWorm; endTimelineCallback
 * then brings it back to its usual timeline.
 */
#include "Classes/Battle/Puzzle/Block/Obstacle/WormBlockCore.h"

#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "platform/engine/drawing/Sprite.h"

using engine::Sprite;

BlockCoreBase::UILayer* WormBlockCore::readPanelLayer() const {
    return BlockResourceManager::getWormBlockLayer(block->getBlockAttribute(), turnsLeft());
}

Sprite* WormBlockCore::createPicture() const {
    return Sprite::create(
        BlockResourceManager::getWormBlockTextureName(block->getBlockAttribute(), turnsLeft()));
}

void WormBlockCore::updateTimeline() {
    auto* image = panelLayer ? panelLayer->GetUIComponentAtAll<Sprite>("image") : nullptr;
    // The picture depends on the turns left: going from 7 to 6 brings in the underline, going on
    // to 5 takes it away.
    if (image) image->setSpriteFrame(createPicture()->getSpriteFrame());
    CountDownBlockCore::updateTimeline();
}

void WormBlockCore::onInvokeWorm() {
    if (!panelLayer || !panelLayer->hasTimeline("vibration")) return;
    // Marks the counting timeline as not running, since the vibration takes its place.
    counting = false;
    panelLayer->playTimeline("vibration");
}

void WormBlockCore::endTimelineCallback(const std::string& name) {
    CountDownBlockCore::endTimelineCallback(name);
    if (name == "vibration") updateTimeline();
}
