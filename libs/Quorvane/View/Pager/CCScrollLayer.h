#pragma once

#include "libs/Quorvane/View/FixedPriorityListener.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

class CCScrollLayer;

struct CCScrollLayerDelegate {
    virtual ~CCScrollLayerDelegate() = default;
    virtual void scrollLayerTouchBegan(CCScrollLayer* layer) {}
    virtual void scrollLayerScrollingStarted(CCScrollLayer* layer) {}
    virtual void scrollLayerScrolledToPageNumber(CCScrollLayer* layer, long page) {}
    virtual void scrollLayerTapped(CCScrollLayer* layer, long page) {}
};

// A row of pages, one of which fills the screen; a swipe turns them. The layer moves itself to show a page. A
// page is the current one from the moment when the move to it starts.
class CCScrollLayer : public engine::Layer {
public:
    // A page is as wide as the layer less `widthOffset`. `loop` joins the row's ends.
    static CCScrollLayer* nodeWithLayers(const Vector<engine::Layer*>& pages, float widthOffset, bool loop);
    CCScrollLayer();
    ~CCScrollLayer() override;
    virtual bool initWithLayers(const Vector<engine::Layer*>& pages, float widthOffset, bool loop);

    void setDelegate(CCScrollLayerDelegate* value) { delegate = value; }  // not held
    CCScrollLayerDelegate* getDelegate() const { return delegate; }

    long getCurrentScreen() const { return pages.empty() ? -1 : currentScreen; }  // -1 without pages
    long getTotalScreens() const { return static_cast<long>(pages.size()); }
    Vector<engine::Layer*> getPages() const { return pages; }
    void selectPage(long page);  // at once
    void moveToPage(long page);  // -1 and the page count lead around a loop
    void moveToPageEnded();
    void addPage(engine::Layer* page);
    void addPage(engine::Layer* page, long index);
    void removePage(engine::Layer* page);
    void removePageWithNumber(long page);  // nobody calls it yet

    // After a change of sizes or of the origin.
    void updatePages();
    void updateLayerPositions();
    Vec2 positionForPageWithNumber(long page) const;
    long pageNumberForPosition(Vec2 position) const;  // the one nearest to where the layer stands
    void showAllPages();
    void hideOutOfBounds();

    float getMinimumTouchLengthToSlide() const { return minimumTouchLengthToSlide; }
    void setMinimumTouchLengthToSlide(float points) { minimumTouchLengthToSlide = points; }
    float getMinimumTouchLengthToChangePage() const { return minimumTouchLengthToChangePage; }
    void setMinimumTouchLengthToChangePage(float points) { minimumTouchLengthToChangePage = points; }
    // A slide makes everything else on the screen give up its touch.
    bool getStealTouches() const { return stealTouches; }
    void setStealTouches(bool on) { stealTouches = on; }
    bool getShowPagesIndicator() const { return showPagesIndicator; }
    void setShowPagesIndicator(bool on) { showPagesIndicator = on; }
    Vec2 getPagesIndicatorPosition() const { return pagesIndicatorPosition; }
    void setPagesIndicatorPosition(Vec2 position) { pagesIndicatorPosition = position; }
    float getPagesWidthOffset() const { return pagesWidthOffset; }
    void setPagesWidthOffset(float points) { pagesWidthOffset = points; }
    // How far the first and the last page can be pulled: 0 not at all, the window's width as far as the
    // finger goes.
    float getMarginOffset() const { return marginOffset; }
    void setMarginOffset(float points) { marginOffset = points; }
    Vec2 getOriginPosition() const { return originPosition; }
    void setOriginPosition(Vec2 position) { originPosition = position; }
    Size getPageSize() const { return pageSize; }

    // Takes touches there too, without swallowing them; the first priority stays until 0 removes it.
    void setFixedPriority(int priority);
    void claimTouch(Touch* touch) {}
    void cancelAndStoleTouch(Touch* touch, Event* event);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    void onExit() override;
    void visit() override;

private:
    float pageWidth() const;
    void placePage(long page, long place);

    CCScrollLayerDelegate* delegate = nullptr;
    float minimumTouchLengthToSlide = 30, minimumTouchLengthToChangePage = 100;
    bool stealTouches = true, showPagesIndicator = true;
    Vec2 pagesIndicatorPosition;
    long currentScreen = 0;
    float pagesWidthOffset = 0, marginOffset = 0;
    Vector<engine::Layer*> pages;
    Vec2 originPosition;
    Size pageSize;
    float swipeStart = 0;
    bool sliding = false, stealing = false, loop = false, moving = false;
    RefPtr<Touch> scrollTouch;
    Quorvane::FixedPriorityListener ahead;
};
