#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

#include <functional>

class GachaModel;

// Stand-in: shows only its name. One gacha.
class GachaView : public StandInView {
public:
    // ---- The shows that bring what was drawn; each in a header of its own ----
    class HumptyGachaAnimationView;    // from eggs: draws for polygons and tickets
    class SingleGachaAnimationView;    // draws for links: of one unit,
    class MultipleGachaAnimationView;  // and of several

    static GachaView* create(GachaModel* gacha, std::function<void()> completion) {
        return engine::make<GachaView>();
    }
    std::string getViewId() const override { return "GachaView"; }
};
