/*
 * Turns elapsed time into a frame number and that number into a name to look up in the frame
 * cache. A sprite starts out stopped, so nothing advances until `start` or `play`. From then on
 * `update` adds up the seconds and works out the frame. It passes this to `updateFrame` or, beyond
 * the last frame, begins another round or stops.
 */
#include "Classes/Battle/View/Effect/CCAnimationSprite.h"

#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/SpriteFrameCache.h"

#include <cstdio>

CCAnimationSprite::CCAnimationSprite() = default;
CCAnimationSprite::~CCAnimationSprite() = default;

CCAnimationSprite* CCAnimationSprite::create() {
    return engine::make<CCAnimationSprite>();
}

CCAnimationSprite* CCAnimationSprite::create(const std::string& pattern) {
    return create(pattern, 0);
}

CCAnimationSprite* CCAnimationSprite::create(const std::string& pattern, int lastFrame) {
    return create(pattern, 0, lastFrame);
}

CCAnimationSprite* CCAnimationSprite::create(const std::string& pattern, int firstFrame, int lastFrame) {
    return create(pattern, firstFrame, lastFrame, 30);
}

CCAnimationSprite* CCAnimationSprite::create(const std::string& pattern, int firstFrame, int lastFrame,
                                             float fps) {
    return engine::make<CCAnimationSprite>(pattern, firstFrame, lastFrame, fps);
}

bool CCAnimationSprite::init() {
    if (!Sprite::init()) return false;
    setPosition(100, 100);
    scheduleUpdate();
    return true;
}

// The range is set before the pattern because `setFileName` looks up a picture at once. With
// frames 5 to 20, `setStartFrame` has by then lifted `frame` from 0 to 5.
bool CCAnimationSprite::init(const std::string& pattern, int firstFrame, int lastFrame, float rate) {
    if (!init()) return false;
    setStartFrame(firstFrame);
    setEndFrame(lastFrame);
    setFPS(rate);
    setFileName(pattern);
    return true;
}

void CCAnimationSprite::setFileName(const std::string& pattern) {
    fileName = pattern;
    updateFrame();
}

void CCAnimationSprite::setStartFrame(int number) {
    startFrame = number;
    if (frame < number) frame = number;
}

void CCAnimationSprite::setEndFrame(int number) {
    endFrame = number;
    if (number < frame) frame = number;
}

// Also begins each further round, so it leaves `loopCount` alone; `stop` is what clears it.
void CCAnimationSprite::start() {
    playState = PlayState::Playing;
    frame = startFrame;
    startTime = elapsed;
    setVisible(true);
}

void CCAnimationSprite::stop() {
    playState = PlayState::Stopped;
    loopCount = 0;
    // The end action is started before the sprite leaves its parent, and the removal comes last
    // because it may release the sprite.
    atEnd.run();
    if (autoClean) {
        unscheduleUpdate();
        removeFromParent();
    } else {
        setVisible(false);
    }
}

void CCAnimationSprite::update(float seconds) {
    // A pause holds the clock itself, so `play` resumes at the same frame. While stopped the clock
    // runs on, which does no harm: `start` measures from its own `startTime`.
    if (playState == PlayState::Paused) return;
    elapsed += seconds;
    if (playState == PlayState::Stopped) return;
    // At 30 frames a second and a first frame of 10, 0.51 seconds give 10 + 15 = 25.
    frame = startFrame + static_cast<int>((elapsed - startTime) / (1 / fps));
    if (frame <= endFrame) return updateFrame();
    frame = endFrame;
    // `loop` counts rounds in all: 3 lets `loopCount` go from 0 to 2 and then stops, while 0 and 1
    // both play once.
    if (loop == LoopForever || loopCount < loop - 1) {
        ++loopCount;
        atRound.run();
        start();
    } else {
        stop();
    }
}

void CCAnimationSprite::updateFrame() {
    if (frame == shownFrame) return;
    atFrame.run();
    char name[128];
    // Frame 7 of "seq_Break_Fire_%05d.png" becomes "seq_Break_Fire_00007.png". A name longer than
    // 127 characters is cut.
    std::snprintf(name, sizeof name, fileName.c_str(), frame);
    engine::SpriteFrame* found = engine::SpriteFrameCache::getInstance()->getSpriteFrameByName(name);
    // `shownFrame` stays as it was, so the old picture remains and the next update looks again.
    if (!found) return;
    const engine::BlendFunc blend = getBlendFunc();
    setSpriteFrame(found);
    setBlendFunc(blend);
    shownFrame = frame;
}

void CCAnimationSprite::setCallBack(Node* target, engine::CallFunc* action) {
    atEnd = {target, action};
}

void CCAnimationSprite::setCallBackInterval(Node* target, engine::CallFunc* action) {
    atRound = {target, action};
}

void CCAnimationSprite::setCallBackEnterframe(Node* target, engine::CallFunc* action) {
    atFrame = {target, action};
    atFrame.run();
}

// Copies run, so that one may still be waiting when the next begins.
void CCAnimationSprite::Callback::run() const {
    if (target.get() && action) target.get()->runAction(action->clone());
}
