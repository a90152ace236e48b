/*
 * Carries a player through the tutorial at home and points at the guide missions when there are
 * any to do. finishArrival picks the next act from the stored progress: ask for a name, point at a
 * tab, or close the tutorial. Closing is a chain of requests, report, login, inquireQuests and
 * then welcome, in which a failed request goes through retryAfter and is sent again. The guided
 * tap needs two things that can come in either order, isSettled and the arrival of the missions,
 * so guide() is called after each and does nothing until both hold.
 */
#include "Classes/View/Home/TutorialMyPageView.h"

#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "Classes/View/Main/TutorialFooter.h"
#include "Classes/View/Mission/TutorialMissionDialog.h"
#include "Classes/View/Setting/RenameDialogLayer.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/LoginBonus/LoginBonusModel.h"
#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "libs/Quorvane/Internal/AppsFlyerWrapper.h"
#include "libs/Quorvane/Internal/FacebookWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/WhileAlive.h"

namespace {

constexpr engine::Color4B kVeil{255, 255, 255, 204};

// Newcomers are told of nothing else meanwhile.
void keepNewsSilent() {
    PlayerModel* player = My::player();
    player->setShouldShowInformation(false);
    player->setShouldShowGuideMissionChallenge(false);
    player->setShouldShowRemindItemStore(false);
    My::loginBonuses().clear();  // their gifts wait in the gift box
}

bool endsAtGuideMissions() {
    // A tutorial version of 5 or more ends at the guide missions; 4 or less leaves isSettled false
    // in TutorialMyPageView, so its guided tap doesn't show.
    constexpr int kLastWithout = 4;
    return AreaModel::getTutorialVersion(true) > kLastWithout;
}

}  // namespace

void TutorialMyPageView::finishArrival() {
    My::helpResults().clear();
    keepNewsSilent();
    My::player()->getInformationBanners().clear();
    const int progress = My::player()->getTutorialProgress();
    // Whoever gets here without the first battle isn't held up.
    if (progress == TutorialStep::NameMissing || progress == TutorialStep::FirstBattle) return askForName();
    // From here on complete() leads to welcome(), which sets isSettled itself when its dialogs are
    // through.
    if (progress == TutorialStep::ExamDone) return complete();
    if (progress != TutorialStep::Completed) return pointAtNextTab();
    // From a mission that wasn't begun, or from where a link led.
    isSettled = !loading && endsAtGuideMissions();
    // While loading is held, isSettled is false and this call has no effect. If only the missions
    // are still awaited, missionsArrived calls guide() again.
    guide();
}

void TutorialMyPageView::pointAtNextTab() {
    // The cast gives null when there is no footer or when it is of another kind; then nothing is
    // pointed at.
    if (auto* footer = dynamic_cast<TutorialFooter*>(Footer::getInstance())) footer->startTutorial();
}

void TutorialMyPageView::askForName() {
    // Runs only after two dialogs, by which time the view may be gone, hence whileAlive. The
    // progress moves to Named when the rename dialog calls back, not when it opens.
    auto named = engine::whileAlive(this, [this] {
        My::player()->setTutorialProgress(TutorialStep::Named);
        pointAtNextTab();
    });
    auto ask = [named] { TutorialRenameDialogLayer::showDialog([named](auto*, auto) mutable { named(); }); };
    TutorialDialogLayer::showDialog(Quorvane::Localized::textOf("MyPageView", "TUTORIAL_NAME_INPUT"), ask,
                                    kVeil);
}

void TutorialMyPageView::complete() {
    // Must exist before report(), which uses it at once. Later retries and the login go through
    // the same keeper.
    titleKeeper = TitleKeeper::create();
    titleKeeper->setDelegate(this);
    report();
    Quorvane::FacebookWrapper::sendTrackingCompleteTutorial();
    Quorvane::AppsFlyerWrapper::addTrackValueInt("af_success", 1);
    Quorvane::AppsFlyerWrapper::sendTrackingWithName("af_tutorial_completion");
}

void TutorialMyPageView::report() {
    // Set ahead of the answer; failReportTutorialProgress puts ExamDone back, so a new arrival
    // would start complete() again.
    My::player()->setTutorialProgress(TutorialStep::Completed);
    loading = LoadingLayer::hold(this);
    titleKeeper->reportTutorialProgress();
}

void TutorialMyPageView::login() {
    loading = LoadingLayer::hold(this);
    titleKeeper->login();
}

// Lets go of the loading layer so that the failure can be answered, then calls the given step
// again. Each step passed here takes a new hold itself: a failed login passes login, which sets
// loading before it asks.
void TutorialMyPageView::retryAfter(int code, void (TutorialMyPageView::*again)()) {
    loading = nullptr;
    showFailure(code, engine::whileAlive(this, [this, again] { (this->*again)(); }));
}

// It isn't over before the server knows: until then no link leads away from the question.
void TutorialMyPageView::failReportTutorialProgress(int code) {
    My::player()->setTutorialProgress(TutorialStep::ExamDone);
    retryAfter(code, &TutorialMyPageView::report);
}

void TutorialMyPageView::failLogin(int code) {
    retryAfter(code, &TutorialMyPageView::login);
}

void TutorialMyPageView::successLogin() {
    inquireQuests();
}

void TutorialMyPageView::inquireQuests() {
    keepNewsSilent();
    loading = LoadingLayer::hold(this);
    BackgroundCommunicator::getInstance()->inquireQuests(
        engine::whileAlive(this, [this] { welcome(); }),
        engine::whileAlive(this, [this](int code) { retryAfter(code, &TutorialMyPageView::inquireQuests); }),
        true);
}

void TutorialMyPageView::welcome() {
    loading = nullptr;
    using Communicator = BackgroundCommunicator;
    // The steps run in this order, each handing on through next. Where a dialog returns false it
    // wasn't shown and won't call next, so the step does so itself, or the chain would stop there.
    // The last one ignores next because it ends the chain.
    tell({telling(&Communicator::showSpecialLoginBonusIfNecessary),
          telling(&Communicator::showLoginBonusCalenderIfNecessary),
          [](const Next& next) {
              if (!TutorialMissionDialog::showTutorialComplete(next)) next();
          },
          [](const Next& next) {
              if (!TutorialMissionDialog::showWelcome(next)) next();
          },
          [this](const Next&) {
              isSettled = endsAtGuideMissions();
              guide();
          }});

    auto* background = Communicator::getInstance();
    // The missions may arrive while the dialogs above are still open. guide() then waits for
    // isSettled, and the last step calls it again.
    background->inquireMissions(engine::whileAlive(this, [this] { missionsArrived(); }), nullptr);
    background->inquireTipsAndBanners(nullptr, nullptr, true);
    background->inquireStoreList(nullptr, nullptr);
    background->inquirePotentialList(nullptr, nullptr);
    keeper->inquireBadgeCounts();
}

// ---- To the guide missions ----

void GuidingMyPageView::onEnter() {
    // Cleared before the base class runs, so that whatever it sets off can set them anew and isn't
    // wiped afterwards.
    isSettled = hasMissions = false;
    MyPageView::onEnter();
}

void GuidingMyPageView::missionsArrived() {
    MyPageView::missionsArrived();
    // Has to precede guide(), which checks it.
    hasMissions = true;
    guide();
}

// Until the answer is there, and without it, all of home is free: the button may not show.
void GuidingMyPageView::guide() {
    if (isSettled && hasMissions && !My::missions().isFirstGuideMissionDone() &&
        Missions::hasActiveGuideMission())
        GuidedTap::button(this, layout, "btn_guide_mission");
}

std::vector<MyPageView::Step> TutorialGuideMissionMyPageView::arrivalSteps() {
    using Communicator = BackgroundCommunicator;
    return {telling(&Communicator::showSpecialLoginBonusIfNecessary),
            telling(&Communicator::showLoginBonusCalenderIfNecessary),
            telling(&Communicator::showGuideMissionChallengeIfNecessary)};
}

void TutorialGuideMissionMyPageView::finishArrival() {
    // Unlike in TutorialMyPageView, no tutorial version is asked for: once the arrival steps are
    // through, only the missions are awaited.
    isSettled = true;
    guide();
}
