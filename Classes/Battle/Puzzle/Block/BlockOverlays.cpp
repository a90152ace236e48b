// The overlays that any panel can carry: parts of BlockCoreBase.
#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"

void BlockCoreBase::setGrayOut(bool) {}
void BlockCoreBase::setDisBomb(bool) {}
void BlockCoreBase::setDarkOut(bool) {}
void BlockCoreBase::setEnhanced(bool) {}
void BlockCoreBase::setBlockFrozen(bool) {}
void BlockCoreBase::onCrackFrozen() {
    initBlockParameters();
    state = BlockState::Idle;
}
void BlockCoreBase::setBlockVirus(bool) {}
void BlockCoreBase::onCrackVirus(bool cure) {
    if (!cure) state = BlockState::Cracked;
}
void BlockCoreBase::setStatusEnhanced(bool, Battle::StatusPanelStatusNode*) {}
std::string BlockCoreBase::getStatusPanelAnim(Battle::StatusPanelStatusNode*) {
    return "";
}
void BlockCoreBase::showUnDispanelEffect() {}
engine::Sprite* BlockCoreBase::createGrayOutSprite() {
    return nullptr;
}
engine::Sprite* BlockCoreBase::createDarkOutSprite() {
    return nullptr;
}
engine::Sprite* BlockCoreBase::createDisBombSprite() {
    return nullptr;
}
void BlockCoreBase::showBreakablePreview() {}
bool BlockCoreBase::shouldShowBreakablePreview() {
    return false;
}
