/*
 * Adds a grey state to a panel and keeps it when the appearance changes; bombs get a tutorial core
 * that can turn grey too.
 */
#include "Classes/Battle/Puzzle/Block/TutorialBlock.h"

#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Block/Bomb/TutorialBombBlockCore.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"

TutorialBlock* TutorialBlock::create(BlockManager* manager, const Battle::BlockData& record) {
    return engine::make<TutorialBlock>(manager, record);
}

void TutorialBlock::updateAppearance() {
    if (getBlockType() == BlockType::Bomb) {
        changeBlockCore<TutorialBombBlockCore>();
    } else {
        Block::updateAppearance();
    }
    // The update may have brought a new picture or core, which doesn't know of the grey yet.
    if (grayout) setGrayout(true);
}

void TutorialBlock::setGrayout(bool on) {
    grayout = on;
    if (engine::Sprite* picture = getBlockSprite()) {
        picture->setColor(on ? engine::Color3B(128, 128, 128) : engine::Color3B::white);
    } else if (auto* bomb = dynamic_cast<TutorialBombBlockCore*>(getCore())) {
        bomb->setGrayout(on);
    }
}
