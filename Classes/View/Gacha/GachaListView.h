#pragma once

#include "Classes/View/Main/StandInView.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "platform/engine/base/Make.h"

#include <functional>

// Stand-in: shows only its name. The gachas that are open. A newcomer's first draw is missing, too, with the
// lesson on teams and the exam that follow it: for whoever is sent here, the tutorial's last step is done.
class GachaListView : public StandInView {
public:
    static GachaListView* create(std::function<void()> completion) { return engine::make<GachaListView>(); }
    std::string getViewId() const override { return "GachaListView"; }

    void onEnter() override {
        StandInView::onEnter();
        if (My::player()->getTutorialProgress() == TutorialStep::Named)
            My::player()->setTutorialProgress(TutorialStep::ExamDone);
    }

protected:
    std::string messageKey() const override { return "MESSAGE_EGG"; }
};
