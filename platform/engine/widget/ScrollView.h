#pragma once

#include "platform/engine/node/Layer.h"

namespace engine {

class ScrollView;

struct ScrollViewDelegate {
    virtual ~ScrollViewDelegate() = default;
    virtual void scrollViewDidScroll(ScrollView* view) {}
    virtual void scrollViewDidZoom(ScrollView* view) {}
};

enum class ScrollDirection { none = -1, horizontal = 0, vertical = 1, both = 2 };

// A window of fixed size onto a container that is dragged, flung and pinched. Children added to the view
// itself stand still and are clipped too; what is to scroll goes into the container. The offset is the
// container's position: along an axis it ranges from view - content to 0.
class ScrollView : public Layer {
public:
    static ScrollView* create();
    static ScrollView* create(Size view, Node* container = nullptr);
    ScrollView();
    ~ScrollView() override;
    bool init() override;
    virtual bool initWithViewSize(Size view, Node* container);

    // Replaces the old one. It gets the anchor (0, 0), whatever it had.
    void setContainer(Node* node);
    Node* getContainer() const { return container; }
    virtual void setViewSize(Size size);
    Size getViewSize() const { return viewSize; }
    // The container's size, which may also change behind the view's back.
    void setContentSize(const Size& size) override;
    Size getContentSize() const override;
    Rect getBoundingBox() const override;  // the visible rectangle
    bool isPointInView(Vec2 world) const;

    // At once, with did-scroll before it returns, or in 0.15 s. Without bouncing the offset is kept in range.
    void setContentOffset(Vec2 offset, bool animated = false);
    Vec2 getContentOffset() const;
    Vec2 minContainerOffset() const;  // above the maximum when the content fits
    Vec2 maxContainerOffset() const { return {}; }

    virtual void setDirection(ScrollDirection value) { direction = value; }
    ScrollDirection getDirection() const { return direction; }
    void setBounceable(bool on) { bounceable = on; }
    bool isBounceable() const { return bounceable; }
    // Within the limits; the middle of the view keeps its place.
    void setZoomScale(float scale);
    float getZoomScale() const;
    // One slot, not held: whoever takes it passes the calls on to the one it found.
    void setScrollDelegate(ScrollViewDelegate* value) { scrollDelegate = value; }
    ScrollViewDelegate* getScrollDelegate() const { return scrollDelegate; }
    bool isDragging() const { return dragging; }
    bool isTouchMoved() const { return touchMoved; }

    void setTouchEnabled(bool on) override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    void onEnter() override;
    void onExit() override;
    void visit() override;

protected:
    // One step of the glide, once a frame.
    virtual void decelerate(float seconds);
    void startDeceleration();  // harmless when running
    void stopDeceleration();
    // Brings the content back into range.
    void relocateContainer(bool animated);
    void updateInset();

    Node* container = nullptr;
    ScrollDirection direction = ScrollDirection::both;
    float minScale = 1, maxScale = 1;
    bool dragging = false, touchMoved = false;
    Vec2 touchPoint;          // of the last move, in the view's space
    Vec2 scrollDistance;      // of the last move; the glide's speed per frame
    Vec2 minInset, maxInset;  // the range widened by a fifth of the view
    Vector<Touch*> touches;   // tracked ones, two at most

private:
    bool scrollsX() const {
        return direction == ScrollDirection::horizontal || direction == ScrollDirection::both;
    }
    bool scrollsY() const {
        return direction == ScrollDirection::vertical || direction == ScrollDirection::both;
    }
    Vec2 lowestOffset() const;
    Vec2 highestOffset() const;
    Vec2 inRange(Vec2 offset) const;
    void moveContainer(Vec2 offset);
    void zoomAround(Vec2 centre, float scale);
    void drag(Vec2 point);
    void pinch();
    void forgetTouches();
    void stopAnimation();
    void stepAnimation(float seconds);

    ScrollViewDelegate* scrollDelegate = nullptr;
    Size viewSize;
    bool bounceable = true;
    float fingerDistance = 0;
    Vec2 animationStart, animationEnd;
    float animationSeconds = 0;
    bool animating = false;
    // Something stopped a movement: the content may stand out of range.
    bool unsettled = false;
};

}  // namespace engine
