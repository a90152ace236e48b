#pragma once

#include "libs/Quorvane/View/FixedPriorityListener.h"
#include "platform/engine/Names.h"
#include "platform/engine/widget/ScrollView.h"

namespace engine {
class NineSlice;
}

namespace Quorvane {

enum class ScrollBarVisibility {
    Always,
    Never,
    Auto,      // while there is something to scroll
    AutoFade,  // the same, after a scroll only
};

// Bars on a scroll view, which becomes this layer's child: put the bar where the view was to stand. A finger
// may drag the knobs. It takes the view's delegate slot and passes the calls on to the one it found there.
class ScrollBar : public engine::Layer, public engine::ScrollViewDelegate {
public:
    static ScrollBar* create(engine::ScrollView* view);
    static ScrollBar* create(engine::ScrollView* view, engine::NineSlice* verticalSlot,
                             engine::NineSlice* verticalKnob, engine::NineSlice* horizontalSlot,
                             engine::NineSlice* horizontalKnob);
    ScrollBar();
    ~ScrollBar() override;
    virtual bool init(engine::ScrollView* view, engine::NineSlice* verticalSlot,
                      engine::NineSlice* verticalKnob, engine::NineSlice* horizontalSlot,
                      engine::NineSlice* horizontalKnob);

    engine::ScrollView* getScrollView() const { return scrollView; }
    // Call it when the view's size has changed. A change of the content's is seen at its next move, and lists
    // that read their rows again always move.
    void resetPosition();
    void resetScrollBarVisibility();

    void setMargin(Vec2 value);  // moves the bars
    Vec2 getMargin() const { return margin; }
    void setBarScaleX(float scale);  // nobody calls it yet
    void setBarScaleY(float scale);
    float getBarScaleX() const { return barScaleX; }
    float getBarScaleY() const { return barScaleY; }

    void setVerticalScrollBarVisibility(ScrollBarVisibility value);
    void setHorizontalScrollBarVisibility(ScrollBarVisibility value);
    ScrollBarVisibility getVerticalScrollBarVisibility() const { return vertical.visibility; }
    ScrollBarVisibility getHorizontalScrollBarVisibility() const { return horizontal.visibility; }
    // Whether there is a bar to touch, also while it is faded out.
    bool verticalScrollBarIsVisible() const { return isShown(vertical); }
    bool horizontalScrollBarIsVisible() const { return isShown(horizontal); }
    void showVerticalScrollBar() { show(vertical); }
    void showHorizontalScrollBar() { show(horizontal); }
    void hideVerticalScrollBar() { hide(vertical); }
    void hideHorizontalScrollBar() { hide(horizontal); }
    void fadeVerticalScrollBar(float = 0) { fade(vertical); }
    void fadeHorizontalScrollBar(float = 0) { fade(horizontal); }

    // Seconds after the last scroll, and what the fading takes.
    void setTimeToFadeStart(float seconds) { timeToFadeStart = seconds; }
    void setTimeInFade(float seconds) { timeInFade = seconds; }
    float getTimeToFadeStart() const { return timeToFadeStart; }
    float getTimeInFade() const { return timeInFade; }

    // Takes touches there too, swallowing them; the first priority stays until 0 removes it.
    void setFixedPriority(int priority);
    // No touches any more.
    void removeListeners();

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void scrollViewDidScroll(engine::ScrollView* view) override;
    void scrollViewDidZoom(engine::ScrollView* view) override;

private:
    bool init() override;  // a scroll bar has a view

    struct Bar {
        engine::NineSlice *slot = nullptr, *knob = nullptr;
        ScrollBarVisibility visibility = ScrollBarVisibility::AutoFade;
        float lowest = 0;  // the offset at the content's far end
        float knobLength = 0;
        const char* timer = "";
    };

    bool isShown(const Bar& bar) const;
    void show(Bar& bar);
    void hide(Bar& bar);
    void fade(Bar& bar);
    void setOpacity(Bar& bar, std::uint8_t opacity);
    Size contentSize() const;
    void placeKnobs();
    float along(const Bar& bar, Vec2 v) const;
    float room(const Bar& bar) const;
    bool isReached(const engine::NineSlice* part, Vec2 point) const;

    RefPtr<engine::ScrollView> scrollView;
    engine::ScrollViewDelegate* previousDelegate = nullptr;
    Node* barContainer = nullptr;
    Bar vertical, horizontal;
    Bar* dragged = nullptr;
    Vec2 margin;
    Size measured;  // the content's, when the bars were last fitted to it
    float barScaleX = 1, barScaleY = 1;
    float timeToFadeStart = 1, timeInFade = 0.5f;
    RefPtr<engine::TouchListener> listener;
    FixedPriorityListener ahead;
};

}  // namespace Quorvane
