#pragma once

#include "Classes/Keeper/Title/TitleKeeper.h"
#include "Classes/View/Home/MyPageView.h"

// A home that ends by pointing at the guide missions, once it knows that there are any.
class GuidingMyPageView : public MyPageView {
public:
    void onEnter() override;

protected:
    void missionsArrived() override;
    bool guidesPlayer() const override { return true; }
    void guide();

    bool isSettled = false;  // nothing else is to be said

private:
    bool hasMissions = false;  // since the player has come
};

// Home while the tutorial isn't over: the player gets a name, and is shown around.
class TutorialMyPageView : public GuidingMyPageView, public TitleKeeper::Delegate {
private:
    std::vector<Step> arrivalSteps() override { return {}; }
    void finishArrival() override;
    void askForName();
    static void pointAtNextTab();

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
class TutorialGuideMissionMyPageView : public GuidingMyPageView {
private:
    std::vector<Step> arrivalSteps() override;
    void finishArrival() override;
};
