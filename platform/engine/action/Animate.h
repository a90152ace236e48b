#pragma once

#include "platform/engine/action/Action.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/Vector.h"

#include <string>

namespace engine {

class SpriteFrame;

// A flip-book: frames that are shown equally long.
class Animation : public Ref {
public:
    static Animation* create(const Vector<SpriteFrame*>& frames = {}, float delayPerFrame = 0);

    void addSpriteFrame(SpriteFrame* frame);               // null: nothing
    void addSpriteFrameWithFile(const std::string& file);  // a whole picture; a missing one is left out
    const Vector<SpriteFrame*>& getFrames() const { return frames; }
    float getDelayPerFrame() const { return delayPerFrame; }

private:
    Vector<SpriteFrame*> frames;
    float delayPerFrame = 0;
};

// Plays an animation on a sprite and leaves its last frame there.
class Animate : public TimedAction {
public:
    static Animate* create(Animation* animation);
    Action* clone() const override;
    void startWithTarget(Node* node) override;
    void update(float progress) override;

private:
    RefPtr<Animation> animation;
    std::size_t next = 0;
};

}  // namespace engine
