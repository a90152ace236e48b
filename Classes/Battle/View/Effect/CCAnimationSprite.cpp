#include "Classes/Battle/View/Effect/CCAnimationSprite.h"

#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/SpriteFrameCache.h"

#include <cstdio>

CCAnimationSprite* CCAnimationSprite::create(const std::string& pattern, int firstFrame, int lastFrame,
                                             float fps) {
    auto* sprite = engine::make<CCAnimationSprite>();
    sprite->pattern = pattern;
    sprite->startFrame = sprite->frame = firstFrame;
    sprite->endFrame = lastFrame;
    sprite->fps = fps;
    sprite->updateFrame();
    return sprite;
}

void CCAnimationSprite::start() {
    playing = true;
    frame = startFrame;
    elapsed = 0;
    setVisible(true);
    scheduleUpdate();
}

void CCAnimationSprite::stop() {
    playing = false;
    unscheduleUpdate();
    if (autoClean) {
        removeFromParent();
    } else {
        setVisible(false);
    }
}

void CCAnimationSprite::update(float seconds) {
    if (!playing) return;
    elapsed += seconds;
    frame = startFrame + static_cast<int>(elapsed * fps);
    if (frame <= endFrame) {
        updateFrame();
    } else {
        stop();
    }
}

void CCAnimationSprite::updateFrame() {
    if (frame == shownFrame) return;
    char name[128];
    std::snprintf(name, sizeof name, pattern.c_str(), frame);
    engine::SpriteFrame* found = engine::SpriteFrameCache::getInstance()->getSpriteFrameByName(name);
    if (!found) return;
    setSpriteFrame(found);
    shownFrame = frame;
}
