/*
 * Declares the title's banner strip, a set of sliding pictures fed from a list of event contents.
 * create() passes the list on to init(), the public methods give the base's movements names of
 * their own, and the private overrides answer its questions from the stored list.
 */
#pragma once

#include "Classes/View/Title/SlidingPictures.h"
#include "Classes/View/Title/TitleView.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/Vector.h"

class EventInformationModel;

// What the title screen advertises. A tap opens its page.
class TitleView::Banners : public SlidingPictures {
public:
    using List = engine::Vector<EventInformationModel*>;

    static Banners* create(const List& contents) { return engine::make<Banners>(contents); }
    ~Banners() override;
    bool init(const List& contents);

    // Starts again from the first picture, so an earlier selection is lost.
    void updateImages() { showFromStart(); }
    void resetBannerPosition() { resetPositions(); }
    void bannerSlideLeft() { slide(true); }
    void bannerSlideRight() { slide(false); }

    bool onTouchBegan(Touch* touch, Event* event) override;

private:
    int countPictures() const override { return static_cast<int>(contents.size()); }
    void showPicture(engine::Sprite* picture, int index) override;
    // Pictures beside the middle one shrink to four fifths, whatever their index.
    float scaleOf(int index, bool isInMiddle) const override { return isInMiddle ? 1 : 0.8f; }
    void tapped() override;

    // Its order is that of the picture indices.
    List contents;
};
