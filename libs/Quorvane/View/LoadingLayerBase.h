#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <memory>
#include <utility>

namespace Quorvane {

// The loading indicator over everything, which takes every touch. There is one at most. Holds show it for
// those who wait; beside them one call hides it however often it was shown. Derived classes draw it.
class LoadingLayerBase : public engine::ColorLayer {
public:
    LoadingLayerBase();
    ~LoadingLayerBase() override;
    bool init() override;

    // Nothing while another one is shown or showing is suspended.
    void show();
    static void hideLoading();
    static bool isShowing();
    // By a call of `show`, not only by holds.
    static bool isAskedFor();
    // Nobody may leave the screen: someone waits, or has to answer a notice first.
    static bool isWaiting();
    // Hides it, and none shows until `resumeShowLoading`: somebody has to answer a notice. What is held comes
    // back then.
    static void suspendShowLoading();
    static void resumeShowLoading();
    // Suspended until its end. Let the notice's callback capture one: a notice that goes unanswered, with its
    // scene, ends it, too. Of several the last one's end counts.
    class Suspension {
    public:
        Suspension() {
            ++lasting;
            suspendShowLoading();
        }
        ~Suspension() { end(); }
        Suspension(const Suspension&) = delete;
        Suspension& operator=(const Suspension&) = delete;
        void end() {
            if (!std::exchange(hasEnded, true) && --lasting == 0) resumeShowLoading();
        }

    private:
        static inline int lasting = 0;
        bool hasEnded = false;
    };

    void onEnter() override;
    void onExit() override;

protected:
    // Shows one from when the owner is on the stage until the last copy is gone or the owner has left.
    static std::shared_ptr<void> hold(Node* owner, std::function<void()> showOne);

    virtual void setPortraitLayout() = 0;
    virtual void setLandscapeLayout() = 0;

private:
    static void showHeld();
    static void remove();
    void initPosition();
    void stopTakingTouches();

    RefPtr<engine::TouchListener> listener;
};

}  // namespace Quorvane
