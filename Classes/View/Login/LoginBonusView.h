#pragma once

#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

#include <string>

class LoginBonusModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// After the first login of a day: the board of the days to come, and today's bonus. Then the first screen.
class LoginBonusView : public Quorvane::ViewBase, public Quorvane::HierarchicalScene::Delegate {
public:
    static LoginBonusView* create() { return engine::make<LoginBonusView>(); }  // null without a bonus
    bool init() override;
    void onEnter() override;
    void onExit() override;
    bool canBack() override { return false; }
    std::string getViewId() const override { return "LoginBonusView"; }

private:
    void showRound();
    void showSquare(int square, LoginBonusModel* bonus);
    void play(const std::string& name);
    void timelineEnded(const std::string& name);
    void waitForTap(const char* next);
    void leave();

    Drelm::Framework::UI::UILayer* layout = nullptr;
    int today = 0;
    std::string timeline;         // the latest, or the first to come
    std::string pendingTimeline;  // the next tap starts it; "" while nothing waits
};
