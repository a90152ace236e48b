#pragma once

#include "Classes/View/Widget/Button/ResponsiveButton.h"
#include "libs/Quorvane/View/Pager/CCScrollLayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"

#include <functional>

namespace Quorvane {

// Shows a page for each model of a list and tells which one the player has turned to. Two buttons beside the
// pages turn them, too.
template <class T>
class AbstPagerSelectorLayer : public engine::Layer, public CCScrollLayerDelegate {
public:
    bool init() override {
        if (!Layer::init()) return false;
        nextButton = makeButton(1);
        previousButton = makeButton(-1);
        return nextButton && previousButton;
    }

    // `circular`: the last page is followed by the first. The subclass hears of the first page at once.
    void showPager(const Vector<T*>& models, bool loop) {
        pageModels = Vector<T*>(models);
        circular = loop;
        Vector<engine::Layer*> pages;
        for (std::size_t i = 0; i < pageModels.size(); ++i)
            pages.pushBack(getPagerItemLayer(static_cast<unsigned>(i), pageModels[i]));
        if (scrollLayer) scrollLayer->removeFromParent();
        scrollLayer = CCScrollLayer::nodeWithLayers(pages, 0, circular);
        scrollLayer->setDelegate(this);
        scrollLayer->setMarginOffset(0);  // nothing lies beyond the first and the last page
        addChild(scrollLayer, kPages);
        initPosition();
        scrollLayerScrolledToPageNumber(scrollLayer, scrollLayer->getCurrentScreen());
    }

    void onNextButtonClick() { turn(1); }
    void onPreviousButtonClick() { turn(-1); }
    // Tells of it as a turned page does: animated ones when they have come.
    void setSelectedIndex(unsigned index, bool animated) {
        const long page = index;
        if (!scrollLayer || page >= scrollLayer->getTotalScreens()) return;
        scrollStartPage = scrollLayer->getCurrentScreen();
        if (animated) return scrollLayer->moveToPage(page);
        scrollLayer->selectPage(page);
        scrollLayerScrolledToPageNumber(scrollLayer, page);
    }
    long getPageIndex() const { return scrollLayer ? scrollLayer->getCurrentScreen() : -1; }

    void scrollLayerScrollingStarted(CCScrollLayer* layer) override {
        if (scrollStartPage == kSettled) scrollStartPage = layer->getCurrentScreen();
    }
    // One that springs back has changed nothing.
    void scrollLayerScrolledToPageNumber(CCScrollLayer*, long page) override {
        const bool isNew = scrollStartPage != kSettled && scrollStartPage != page;
        scrollStartPage = kSettled;
        if (isNew) handlePageChange();
    }
    void scrollLayerTapped(CCScrollLayer*, long page) override {
        if (itemTapped && page >= 0 && page < static_cast<long>(pageModels.size()))
            itemTapped(pageModels[page]);
    }

protected:
    virtual engine::Layer* getPagerItemLayer(unsigned index, T* model) = 0;
    virtual void onSelectedIndexChange(unsigned index, T* model) {}
    // After the window has turned, too.
    virtual void initPosition() {
        const Size window = engine::Director::getInstance()->getWinSize();
        const bool isPortrait = window.width < window.height;
        isPortrait ? setPortraitLayout() : setLandscapeLayout();
        if (scrollLayer) isPortrait ? setPagerPortraitLayout() : setPagerLandscapeLayout();
    }
    // The arrows
    virtual void setPortraitLayout() { placeArrows(); }
    virtual void setLandscapeLayout() { placeArrows(); }
    // The row of pages, then each page
    virtual void setPagerPortraitLayout() {
        placePages();
        layOutPages(&AbstPagerSelectorLayer::setPagerItemLayerPortraitLayout);
    }
    virtual void setPagerLandscapeLayout() {
        placePages();
        layOutPages(&AbstPagerSelectorLayer::setPagerItemLayerLandscapeLayout);
    }
    virtual void setPagerItemLayerPortraitLayout(unsigned index, engine::Layer* page, Size size) {}
    virtual void setPagerItemLayerLandscapeLayout(unsigned index, engine::Layer* page, Size size) {}
    // For whose layout has arrows of its own. In `setPagerItemLayerPortraitLayout`, for turned pages show
    // them.
    void hideArrowsAndMarks() {
        constexpr float kOutOfSight = 100;
        previousButton->setPositionX(-kOutOfSight);
        nextButton->setPositionX(engine::Director::getInstance()->getWinSize().width + kOutOfSight);
        scrollLayer->setShowPagesIndicator(false);
    }

    std::function<void(T* model)> itemTapped;
    CCScrollLayer* scrollLayer = nullptr;  // null before `showPager`
    ResponsiveButton *nextButton = nullptr, *previousButton = nullptr;
    Vector<T*> pageModels;

private:
    static constexpr int kPages = 100, kButtons = 200;
    static constexpr float kButtonMargin = 50;
    static constexpr long kSettled = -1, kNeverShown = -2;

    ResponsiveButton* makeButton(int direction) {
        auto* button = ResponsiveButton::create();
        if (!button) return nullptr;
        button->setImageFile("06_Unit/btn_Carousel.png");
        button->setAnchorPoint(Vec2(0.5f, 0.5f));
        button->setScaleX(static_cast<float>(direction));
        button->setVisible(false);
        button->setTarget([this, direction] { turn(direction); });
        addChild(button, kButtons);
        return button;
    }
    void placeArrows() {
        const Size window = engine::Director::getInstance()->getWinSize();
        nextButton->setPosition(window.width - kButtonMargin, window.height / 2);
        previousButton->setPosition(kButtonMargin, window.height / 2);
    }
    void placePages() {
        const Size window = engine::Director::getInstance()->getWinSize();
        scrollLayer->setContentSize(window);
        scrollLayer->setPagesIndicatorPosition(Vec2(window.width / 2, window.height / 10));
        scrollLayer->updatePages();
        scrollLayer->selectPage(scrollLayer->getCurrentScreen());
    }
    void layOutPages(void (AbstPagerSelectorLayer::*layOut)(unsigned, engine::Layer*, Size)) {
        unsigned index = 0;
        for (engine::Layer* page : scrollLayer->getPages())
            (this->*layOut)(index++, page, scrollLayer->getPageSize());
    }
    void turn(long direction) {
        if (!scrollLayer) return;
        const long current = scrollLayer->getCurrentScreen(), next = current + direction;
        if (!circular && (next < 0 || next >= scrollLayer->getTotalScreens())) return;
        scrollStartPage = current;
        scrollLayer->moveToPage(next);
    }
    void handlePageChange() {
        const long page = scrollLayer->getCurrentScreen();
        if (page < 0) return;
        previousButton->setVisible(circular || page > 0);
        nextButton->setVisible(circular || page + 1 < scrollLayer->getTotalScreens());
        onSelectedIndexChange(static_cast<unsigned>(page), pageModels[static_cast<std::size_t>(page)]);
    }

    long scrollStartPage = kNeverShown;
    bool circular = false;
};

}  // namespace Quorvane
