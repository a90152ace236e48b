#pragma once

#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/Enhance/UnitEnhanceView.h"

class AbilityModel;

namespace engine {
class TouchListener;
}

// The detail of a unit that has grown: the locks of its new abilities spring open, a tap skips that. Then it
// tells what else has come of the enhancement.
class UnitEnhanceView::AbilityUnlockAnimationView : public UnitDetailView {
public:
    static AbilityUnlockAnimationView* create(UnitModel* unit, UnitEnhanceKeeper* enhancer, int levelBefore,
                                              int levelAfter, int bugBefore, int bugAfter);

    std::string getViewId() const override { return "UnitEnhanceView::AbilityUnlockAnimationView"; }
    void onEnter() override;
    void nodeActivated(bool returned) override;
    void nodeDeactivated(bool pushedOver) override;
    bool canBack() override { return !skipListener; }

protected:
    UnitDetailLayer* createLayer() override;

private:
    class Page;

    bool isNew(const AbilityModel& ability) const;
    void stopListening();
    void finish();

    RefPtr<UnitEnhanceKeeper> enhancer;
    int levelBefore = 0, levelAfter = 0, bugBefore = 0, bugAfter = 0;
    bool isShown = false;                        // once is enough
    RefPtr<engine::TouchListener> skipListener;  // while locks open
};
