#pragma once

#include "Classes/Keeper/Unit/UnitEnhanceKeeper.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}

// The second half of an enhancement's detail: the questions, the request, and the show in which the unit
// grows before the player's eyes. Who derives from it adds the first half: the unit, what is spent on it, and
// the preview.
class EnhanceResultView : public Quorvane::ViewBase,
                          public UnitEnhanceKeeper::Delegate,
                          public Quorvane::HierarchicalScene::Delegate {
public:
    EnhanceResultView();
    ~EnhanceResultView() override;

    // Begins the show when the animation has been seen.
    void nodeActivated(bool returned) override;
    bool canBack() override { return !show; }
    void successEnhance() override;
    void failEnhance(int code) override;
    void failFatally(int code) override;

protected:
    // ---- What the first half does for it ----

    // All figures: the unit as it is, and as it will be. The show passes copies of its own.
    virtual void updateThumbnails(UnitModel* now, UnitModel* after) = 0;
    // Thirty times a second: "Next_EXP" and "EXP_Gage" alone; "EXP_Gage_Gain" is empty. `needed`: for the
    // next level, 0 at the highest.
    virtual void updateExperience(float experience, int needed) = 0;
    // What was chosen automatically is spent: no switch is on.
    virtual void resetChoices() = 0;

    // ---- What the first half calls ----

    void askToEnhance();  // "btn_enhance"
    // From the server's yes to the end of the show the figures are the show's.
    bool isShowing() const { return isAccepted || show; }
    static bool isFullyGrown(UnitModel* unit);

    // Set by the first half's `init`.
    RefPtr<UnitEnhanceKeeper> keeper;
    Drelm::Framework::UI::UILayer* layout = nullptr;

    // ---- For the lessons ----

    virtual void enhance();  // asks the next question, or sends the request
    void send();
    virtual void request() { keeper->enhance(); }
    // What the show has come to.
    struct Growth {
        int levelBefore = 0, levelAfter = 0, bugBefore = 0, bugAfter = 0;
        bool hasOpenedAbilities = false;
    };
    virtual void endLevelupAnimation(const Growth& growth);
    virtual void beginLimitBreakTimeline() {}  // the plus values rise
    virtual void endLimitBreakTimeline(const std::function<void()>& goOn) { goOn(); }

private:
    class Show;  // EnhanceShow.h

    void beginUnlockAbility(const Growth& growth);
    bool openGuideMission();
    void tellNextAim(const Growth& growth);

    std::vector<std::string> questions;  // still to be asked, the next one last
    int promisedBugs = 0;                // what the preview said
    std::shared_ptr<void> loading;
    bool isAccepted = false;  // the animation runs, the show is still to come
    RefPtr<Show> show;
};
