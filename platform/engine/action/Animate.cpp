/*
 * Shows the frames of a flip-book on a sprite as its time runs. Animate takes its length from the
 * Animation at creation, then counts in each update how many frames are due and sets the newest.
 * `next` only grows during a run, so a new run has to begin with startWithTarget.
 */
#include "platform/engine/action/Animate.h"

#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrame.h"
#include "platform/engine/drawing/TextureCache.h"

namespace engine {

Animation* Animation::create(const Vector<SpriteFrame*>& frames, float delayPerFrame) {
    auto* animation = new Animation;
    animation->frames = frames;
    animation->delayPerFrame = delayPerFrame;
    animation->autorelease();
    return animation;
}

void Animation::addSpriteFrame(SpriteFrame* frame) {
    if (frame) frames.pushBack(frame);
}

void Animation::addSpriteFrameWithFile(const std::string& file) {
    if (Texture* texture = TextureCache::getInstance()->addImage(file)) {
        addSpriteFrame(SpriteFrame::createWithTexture(texture, Rect(Vec2(), texture->getContentSize())));
    }
}

Animate* Animate::create(Animation* animation) {
    auto* animate = new Animate;
    animate->animation = animation;
    float frames = animation ? static_cast<float>(animation->getFrames().size()) : 0;
    // Four frames of 0.1 s last 0.4 s. The length stays fixed here, while update reads the current
    // list: frames added later quicken the pace.
    animate->initWithDuration(frames > 0 ? frames * animation->getDelayPerFrame() : 0);
    animate->autorelease();
    return animate;
}

Action* Animate::clone() const {
    return create(animation);
}

void Animate::startWithTarget(Node* node) {
    TimedAction::startWithTarget(node);
    next = 0;
}

void Animate::update(float progress) {
    if (!animation) return;
    const Vector<SpriteFrame*>& frames = animation->getFrames();
    float frameCount = static_cast<float>(frames.size());
    // The tolerance of all times: a frame is not a step late for the last digit.
    float due = progress * frameCount + (duration > 0 ? tolerance / duration * frameCount : 0);
    std::size_t shown = next;
    while (next < frames.size() && static_cast<float>(next) <= due) ++next;
    // With 4 frames and a progress of 0.5, frames 0 to 2 are due and `next` becomes 3. Frames
    // jumped over are never set. Past this check `next` is at least 1, so the index below holds.
    if (next == shown) return;
    if (auto* sprite = dynamic_cast<Sprite*>(target)) sprite->setSpriteFrame(frames[next - 1]);
}

}  // namespace engine
