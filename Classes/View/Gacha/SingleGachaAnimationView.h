#pragma once

#include "Classes/View/Gacha/GachaView.h"
#include "Classes/View/Gacha/LinkGachaShow.h"
#include "platform/engine/base/Make.h"

// Brings one unit that links have drawn, and leads on to all about it.
class GachaView::SingleGachaAnimationView : public LinkGachaShow {
public:
    // Null when nothing has been drawn.
    static SingleGachaAnimationView* create(GachaKeeper* keeper) {
        return engine::make<SingleGachaAnimationView>(keeper);
    }
    bool init(GachaKeeper* keeper);
    std::string getViewId() const override { return "SingleGachaAnimationView"; }

private:
    const char* getResultTimeline(bool) const override { return "AfterBreak"; }
    void leave() override;

    RefPtr<UnitModel> unit;
};
