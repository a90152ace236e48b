#pragma once

#include "libs/Quorvane/View/FixedPriorityListener.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <memory>

namespace engine {
class Action;
}

namespace Quorvane {

class FrameRate;

// Items on a ring seen from the front: the chosen one stands low, large and bright before the others. A drag
// turns the ring, and an item settles at the front.
class Carousel : public engine::Layer {
    template <class T>
    struct Same {
        using type = T;
    };

public:
    class CarouselDataSource : public Ref {
    public:
        virtual Node* createItem() = 0;
    };

    class CarouselItem : public Node {
    public:
        // The action, if any, starts anew whenever the item is placed.
        static CarouselItem* create(Carousel* carousel, CarouselDataSource* source, engine::Action* action);
        CarouselItem();
        ~CarouselItem() override;
        bool init(Carousel* carousel, CarouselDataSource* source, engine::Action* action);

        void arrange(int degrees);  // 0 is the front, counter-clockwise
        int getAngle() const { return angle; }
        CarouselDataSource* getSource() const { return source; }
        void setOpacity(std::uint8_t value) override;  // its node's

    private:
        bool init() override;

        Carousel* carousel = nullptr;
        CarouselDataSource* source = nullptr;  // the carousel holds it
        Node* node = nullptr;
        RefPtr<engine::Action> action;
        int angle = 0;
    };

    using Arranger = std::function<void(Carousel*, CarouselItem*, int degrees)>;

    static Carousel* create(const Vector<CarouselDataSource*>& sources, engine::Action* action = nullptr);
    Carousel();
    ~Carousel() override;
    virtual bool init(const Vector<CarouselDataSource*>& sources, engine::Action* action);

    // The index among the sources of the item at the front; -1 without items.
    int getSelectedIndex() const;
    void setSelectedIndex(int index);
    // Turns the ring, with all touches blocked, and calls back. An unknown index does nothing.
    void bringToFront(int index, std::function<void()> done = nullptr);

    void setItemScale(float scale);
    float getItemScale() const { return itemScale; }
    // Places the items in place of the ring.
    void setCustomArranger(Arranger arranger) { customArranger = std::move(arranger); }
    void rearrange();

    // Member functions of the target, which isn't held. They hear the index of a tapped item, and of the
    // front one when the ring is held for a second.
    template <class T>
    void setTapTarget(T* target, void (Same<T>::type::*tap)(int), void (Same<T>::type::*hold)(int)) {
        onTap = call<int>(target, tap);
        onHold = call<int>(target, hold);
    }
    // They hear whether the finger went left.
    template <class T>
    void setScrollTarget(T* target, void (Same<T>::type::*start)(bool), void (Same<T>::type::*end)(bool)) {
        onScrollStart = call<bool>(target, start);
        onScrollEnd = call<bool>(target, end);
    }

    // Takes touches there too, without swallowing them; 0 removes it.
    void setFixedPriority(int priority);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override { onTouchEnded(touch, event); }
    void onEnter() override;
    void onExit() override;

private:
    template <class Given, class T>
    static std::function<void(Given)> call(T* target, void (T::*member)(Given)) {
        if (!target || !member) return nullptr;
        return [target, member](Given value) { (target->*member)(value); };
    }
    bool init() override;  // a carousel is made from sources

    void place(float rotation);
    bool rotateTo(int index);
    int indexOf(const CarouselItem* item) const;
    CarouselItem* itemAt(Vec2 point) const;
    bool isAboveMiddle(Touch* touch) const;
    void chooseBySwipe();
    void touchHolded(float);
    void settle();
    void moveInertial(float);
    void turnToFront();
    void comeToRest();

    Vector<CarouselDataSource*> sources;
    Vector<CarouselItem*> items;  // the front one first
    std::function<void(int)> onTap, onHold;
    std::function<void(bool)> onScrollStart, onScrollEnd;
    Arranger customArranger;
    float itemScale = 1;

    // The touch under way or the last one.
    Vec2 touchStart;
    float rotation = 0;  // degrees beyond the items' places
    float lastDelta = 0;
    int directionSign = 1, moves = 0;
    bool held = false, swipedLeft = false;

    // What the ring does after it.
    int remaining = 0;  // degrees
    float fade = 0;
    bool bringing = false, owesScrollEnd = false;
    std::shared_ptr<void> touchHold;  // while an item is being brought to the front
    std::function<void()> onArrival;

    std::unique_ptr<FrameRate> frameRate;
    FixedPriorityListener ahead;
};

}  // namespace Quorvane
