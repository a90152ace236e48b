#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Layer.h"

#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Sprite;
}

// Pictures of a list that follow one another through three places: the chosen one large in the middle, its
// neighbours beside it. The player swipes or taps the arrows; a slide begins at once, also during another
// one.
//
// The layout has the nodes "left", "center" and "right" with the sprites "tmp_Banner_left" … in them, and the
// arrows "btn_BannerLeft" and "btn_BannerRight".
class SlidingPictures : public engine::Layer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    int getSelectIndex() const { return selectIndex; }
    void setSelectIndex(int index) { selectIndex = index; }  // shows nothing new

    void slide(bool toNext);

    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override { onTouchEnded(touch, event); }
    void OnTouchEnded(Touch* touch, Node* node) override;
    void OnSwiped(Touch* touch, Node* node) override;

protected:
    enum Place { Left, Center, Right, kPlaces };
    struct Frame {
        Node* node = nullptr;
        engine::Sprite* picture = nullptr;
    };

    bool init(const std::string& file);  // hidden until there are pictures
    void showFromStart();                // the first one in the middle; without pictures nothing
    void resetPositions();

    virtual int countPictures() const = 0;
    virtual void showPicture(engine::Sprite* picture, int index) = 0;
    virtual float scaleOf(int index, bool isInMiddle) const = 0;
    virtual void selectionChanges(int from, int to) {}
    virtual void pictureHasComeIn() {}  // halfway through a slide
    virtual void tapped() {}

    int wrapped(int index) const;

    Drelm::Framework::UI::UILayer* layout = nullptr;
    Frame frames[kPlaces];  // by the place that they have now
    Vec2 rest[kPlaces];

private:
    int selectIndex = 0;
};
