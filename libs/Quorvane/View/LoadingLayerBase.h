#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

namespace Quorvane {

// The loading indicator over everything, which takes every touch. There is one at most, and one call hides
// it however often it was shown. Derived classes draw it.
class LoadingLayerBase : public engine::ColorLayer {
public:
    LoadingLayerBase();
    ~LoadingLayerBase() override;
    bool init() override;

    // Nothing while another one is shown or showing is suspended.
    void show();
    static void hideLoading();
    static bool isShowing();
    // Hides it, and none shows until `resumeShowLoading`: somebody has to answer a notice.
    static void suspendShowLoading();
    static void resumeShowLoading();

    void onEnter() override;
    void onExit() override;

protected:
    virtual void setPortraitLayout() = 0;
    virtual void setLandscapeLayout() = 0;

private:
    void initPosition();
    void stopTakingTouches();

    RefPtr<engine::TouchListener> listener;
};

}  // namespace Quorvane
