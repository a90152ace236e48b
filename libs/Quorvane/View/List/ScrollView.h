#pragma once

#include "libs/Quorvane/View/FixedPriorityListener.h"
#include "platform/engine/Names.h"
#include "platform/engine/widget/ScrollView.h"

#include <functional>

namespace Quorvane {

// The screens' scroll view. Content that fits stands still under the finger, and offsets count from the top.
class ScrollView : public engine::ScrollView, public engine::ScrollViewDelegate {
public:
    static ScrollView* create();
    static ScrollView* create(Size view, Node* container = nullptr);

    // Takes touches there too, swallowing them; the first priority stays until 0 removes it.
    void setFixedPriority(int priority);
    void setSwallowsTouches(bool on) override;
    bool isSwallowsTouches() const override;

    void setMinScale(float scale) { minScale = scale; }
    void setMaxScale(float scale) { maxScale = scale; }

    // After every scroll. It takes the delegate's place, so a scroll bar is attached after this call.
    void setScrolledCallback(std::function<void()> callback);
    // The finger loses hold of the content, which glides on and settles.
    void cancelScrolling();

    // 0 shows the top; y grows on the way down. Kept within the content.
    Vec2 getGLContentOffset() const;
    void setGLContentOffset(Vec2 offset, bool animated = false);

    void onTouchMoved(Touch* touch, Event* event) override;
    void scrollViewDidScroll(engine::ScrollView* view) override;
    void visit() override;

private:
    bool canScroll() const;
    bool isInEnclosingView() const;

    FixedPriorityListener ahead;
    std::function<void()> scrolled;
};

}  // namespace Quorvane
