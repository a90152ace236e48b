#pragma once

#include "Classes/View/Title/SlidingPictures.h"
#include "platform/engine/base/Make.h"

#include <functional>
#include <map>
#include <vector>

namespace TalvekGUI {

// Pictures of units that go by while files are downloaded. Those in high resolution are shown as large as the
// others.
class CarouselPanel : public SlidingPictures {
public:
    static CarouselPanel* create(const std::vector<int>& unitIds) {
        return engine::make<CarouselPanel>(unitIds);
    }
    bool init(const std::vector<int>& ids);

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(Touch* touch, Event* event) override { return true; }

    void panelSlideLeft(float = 0) { slide(true); }
    void panelSlideRight() { slide(false); }  // nobody calls it yet
    // The arrows still work.
    void stopDragging() { setTouchEnabled(false); }

    float slideInterval = 1;  // seconds
    std::function<void(int previous, int selected)> selectChangedCallback;

private:
    int countPictures() const override { return static_cast<int>(unitIds.size()); }
    void showPicture(engine::Sprite* picture, int index) override;
    float scaleOf(int index, bool isInMiddle) const override;
    void selectionChanges(int from, int to) override;
    void pictureHasComeIn() override;
    void loadUnitScaleList();

    std::vector<int> unitIds;
    std::map<int, float> normalScales;
};

}  // namespace TalvekGUI
