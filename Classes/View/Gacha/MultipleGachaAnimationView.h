#pragma once

#include "Classes/View/Gacha/GachaView.h"
#include "Classes/View/Gacha/LinkGachaShow.h"
#include "platform/engine/base/Make.h"

#include <vector>

// Brings up to ten units at once that links have drawn, each out of an egg of its own.
class GachaView::MultipleGachaAnimationView : public LinkGachaShow {
public:
    // Null when nothing has been drawn.
    static MultipleGachaAnimationView* create(GachaKeeper* keeper) {
        return engine::make<MultipleGachaAnimationView>(keeper);
    }
    bool init(GachaKeeper* keeper);
    std::string getViewId() const override { return "MultipleGachaAnimationView"; }
    void onEnter() override;

private:
    const char* getResultTimeline(bool isSkipped) const override { return isSkipped ? "Skip" : "Start"; }
    void resultShown() override;
    void leave() override;
    void addEggs();
    void breakEgg(std::size_t index);
    void onThumbnailTapped(int index);

    std::vector<UILayer*> eggLayers;  // hidden until they open
};
