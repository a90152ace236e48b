#pragma once

#include "Classes/Keeper/Title/TitleKeeper.h"
#include "Classes/View/Home/MyPageView.h"

// Home while the tutorial isn't over: the player gets a name, and is shown around.
class TutorialMyPageView : public MyPageView, public TitleKeeper::Delegate {
private:
    std::vector<Step> arrivalSteps() override { return {}; }
    void finishArrival() override;
    bool guidesPlayer() const override { return true; }
    void askForName();

    // ---- The end of the tutorial: told to the server until it has heard it ----
    void complete();
    void report();
    void login();
    void successReportTutorialProgress() override { login(); }
    void failReportTutorialProgress(int code) override;
    void successLogin() override;
    void failLogin(int code) override;
    void inquireQuests();
    void welcome();
    void retryAfter(int code, void (TutorialMyPageView::*again)());

    RefPtr<TitleKeeper> titleKeeper;
};

// Home until the first guide mission is done: it points there.
class TutorialGuideMissionMyPageView : public MyPageView {
public:
    void onEnter() override;

private:
    std::vector<Step> arrivalSteps() override { return {}; }
    void finishArrival() override;
    void missionsArrived() override;
    bool guidesPlayer() const override { return true; }
    void guide();

    bool isSettled = false, hasMissions = false;  // since the player has come
};
