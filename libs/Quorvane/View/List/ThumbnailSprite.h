#pragma once

#include "libs/Quorvane/View/FixedPriorityListener.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>

namespace engine {
class CustomEventListener;
class Sprite;
}  // namespace engine

namespace Quorvane {

// A picture in a box that can be tapped and held. The thumbnails of units, items and weapons derive from it.
class ThumbnailSprite : public engine::Layer {
    template <class T>
    struct Same {
        using type = T;
    };

public:
    using Callback = std::function<void(ThumbnailSprite*)>;

    static ThumbnailSprite* create(float width, float height);
    ThumbnailSprite();
    ~ThumbnailSprite() override;
    virtual bool init(float width, float height);

    // Fills the box with the whole picture.
    virtual bool setImageFromFile(const std::string& path);

    // Either may be empty. Both forms replace what was set before.
    void setTarget(Callback tap, Callback longPress);
    // Member functions that take the thumbnail's tag; the target isn't held.
    template <class T>
    void setTarget(T* target, void (Same<T>::type::*tap)(int), void (Same<T>::type::*longPress)(int)) {
        setTarget(call(target, tap), call(target, longPress));
    }
    void setTimeToHoldedEvent(float seconds) { holdSeconds = seconds; }
    // How far a finger may stray and still hold.
    void setGapToCancelHolded(float points) { cancelGap = points; }

    // Takes touches there too, swallowing them; 0 removes it.
    void setFixedPriority(int priority);
    void setSwallowsTouches(bool on) override;
    bool isSwallowsTouches() const override { return swallows; }

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    void onEnter() override;
    void onExit() override;

protected:
    engine::Sprite* image = nullptr;  // a child; subclasses may put another in its place

private:
    template <class T>
    static Callback call(T* target, void (T::*member)(int)) {
        if (!target || !member) return nullptr;
        return [target, member](ThumbnailSprite* sender) { (target->*member)(sender->getTag()); };
    }
    bool init() override;  // a thumbnail has a size
    void longPressed(float);

    RefPtr<engine::TouchListener> listener;
    RefPtr<engine::CustomEventListener> cancelListener;
    FixedPriorityListener ahead;
    Callback tap, longPress;
    Vec2 start;
    float holdSeconds = 0.5f, cancelGap = 20;
    bool swallows = false, held = false, cancelled = false;
};

}  // namespace Quorvane
