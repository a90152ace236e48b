#include "Classes/View/Title/ReturningPlayerFlow.h"

#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Notification/GuerillaNotifier.h"
#include "Classes/Notification/QuestReservationNotifier.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Title/NewPlayerFlow.h"
#include "Classes/View/Title/StartUp.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/DownloadResourceModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/WhileAlive.h"

#include <cstdio>

bool TitleView::LoginFlow::init(TitleView* title) {
    return StartUpFlow::init(title,
                             {
                                 {nullptr, Event::Tap},
                                 {[this] { showProgress(); }, Event::TimelineEnd},
                                 {[this] {
                                      DownloadResourceModel::removeWrongResolutions();
                                      checkVersions();
                                  },
                                  Event::Answer},
                                 {[this] { inquireHighResolutions(); }, Event::Answer},
                                 {[this] { chooseResolution(); }, Event::Own},
                                 {[this] { confirmDownload(); }, Event::Own},
                                 {[this] { downloadMasters(); }, Event::Download},
                                 {[this] { logIn(); }, Event::Download},
                                 {[this] { measureRegion(); }, Event::Answer},
                                 {[this] { waitForRequests(); }, Event::Own},
                                 {[this] {
                                      My::player()->setPreviousChallengeAreaId(0);
                                      My::player()->setPreviousChallengeStageId(0);
                                      greet();
                                  },
                                  Event::TimelineEnd},
                                 {[this] { leave(); }, Event::Own},
                             },
                             0);
}

// The files come while the player is logged in.
void TitleView::LoginFlow::logIn() {
    if (!takeNewMasters()) return;
    if (!offersNormalResolution()) startDownloadsAndLogin();
}

// Large pictures that the device has no room for.
bool TitleView::LoginFlow::offersNormalResolution() {
    constexpr long long kBytesPerPicture = 200000;
    if (!DownloadResourceModel::shouldUseHighResolutionByDefault()) return false;
    const auto pictures = DownloadResourceModel::getHighResolutionAvailables();
    const long long wanted = kBytesPerPicture * static_cast<long long>(pictures.size());
    if (Quorvane::Internal::DeviceWrapper::getDeviceAvailableStoregeSize() >= wanted) return false;
    auto answered = [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::Yes) return startDownloadsAndLogin();
        DownloadResourceModel::setUseHighResolutionByDefault(false);
        std::vector<std::string> paths;
        for (const DownloadResourceModel* picture : DownloadResourceModel::getHighResolutionAvailables()) {
            std::remove(picture->getPath().c_str());
            paths.push_back(picture->getPath());
        }
        DownloadResourceModel::makeUndownloaded(paths);
        beginAgain();
    };
    DialogLayer::showYesNoDialog(Quorvane::Localized::textOf("TitleView", "CONFIRM_UNABLE_HIGH_RESOLUTION"),
                                 engine::whileAlive(this, answered));
    return true;
}

void TitleView::LoginFlow::startDownloadsAndLogin() {
    keeper()->shrinkDownloadList();
    if (My::player()->isTutorialCompleted())
        keeper()->exchangeDownloadListInPriority();
    else
        keeper()->shrinkDownloadListInTutorial();
    keeper()->beginForegroundDownload();
    keeper()->beginBackgroundDownload();
    pendingRequests = 3;
    auto loggedIn = [this] { askForLists(); };
    auto failed = [this](int code) { fail(code); };
    BackgroundCommunicator::getInstance()->login(engine::whileAlive(this, loggedIn),
                                                 engine::whileAlive(this, failed));
}

// Home waits for three of them; how they end doesn't matter.
void TitleView::LoginFlow::askForLists() {
    view->showPolyCellsForNewcomers();
    auto* server = BackgroundCommunicator::getInstance();
    const std::function<void()> done = engine::whileAlive(this, [this] { --pendingRequests; });
    const auto failed = [done](int) { done(); };
    auto questsCame = [server, done, failed] {
        GuerillaNotifier::subscribe();
        QuestReservationNotifier::subscribe(-1);
        if (!server->inquireMissions(done, failed)) done();
    };
    server->inquireQuests(questsCame, failed, true);
    if (!server->inquireTipsAndBanners(done, failed, true)) done();
    server->inquireGeneratedPasscode(nullptr, nullptr);
    if (!server->inquireStoreList(done, failed)) done();
    server->inquirePotentialList(nullptr, nullptr);
}

void TitleView::LoginFlow::waitForRequests() {
    constexpr float kPauseSeconds = 0.5f, kNearlyDone = 99.9f;
    if (!Header::getInstance()) MainScene::createCommonUi();
    say("MESSAGE_LOGIN");
    view->ProceedWithProgressComplete(kNearlyDone);
    if (pendingRequests > 0) return stateUpdatedIn(kPauseSeconds);
    const int progress = My::player()->getTutorialProgress();
    if (progress != TutorialStep::NotStarted && progress != TutorialStep::FirstBattle) return updateState();
    My::player()->setTutorialProgress(TutorialStep::FirstBattle);
    view->switchTo(engine::make<TutorialLoginFlow>(view));
}

void TitleView::LoginFlow::leave() {
    Quorvane::HierarchicalScene::whenStill(view, [] { showFirstScreen(); });
}
