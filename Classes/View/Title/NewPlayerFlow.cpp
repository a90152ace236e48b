#include "Classes/View/Title/NewPlayerFlow.h"

#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Title/ConfirmResumeBattleView.h"
#include "Classes/View/Title/StartUp.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Internal/AppsFlyerWrapper.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/base/WhileAlive.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::AudioManager;
using Quorvane::Localized;

namespace {

std::string text(const char* key) {
    return Localized::textOf("TitleView", key);
}

void track(const char* step) {
    Quorvane::AppsFlyerWrapper::addTrackValueStr("af_content_id", step);
    Quorvane::AppsFlyerWrapper::sendTrackingWithName("af_tutorial_completion");
}

}  // namespace

TitleView::TutorialLoginFlow::TutorialLoginFlow() = default;
TitleView::TutorialLoginFlow::~TutorialLoginFlow() {
    if (story) story->RemoveDelegate(this);
}

// The numbers are those of the list in `init`.
int TitleView::TutorialLoginFlow::firstState() {
    const int progress = My::player()->getTutorialProgress();
    if (progress == TutorialStep::FirstBattle) return 13;
    if (progress != TutorialStep::NotStarted) return 0;
    if (My::player()->getId() != 0) return 5;
    return engine::SettingsStore::getBool("AlreadySelectedLanguage", false) ? 1 : 0;
}

bool TitleView::TutorialLoginFlow::init(TitleView* title) {
    battle = BattleInformationModel::create();
    questsReady = My::player()->getTutorialProgress() == TutorialStep::FirstBattle;
    auto scene = [this](const char* timeline) {
        return Step{[this, timeline] { playScene(timeline); }, Event::StoryTap};
    };
    return StartUpFlow::init(title,
                             {
                                 {nullptr, Event::Own},
                                 {[this] { view->ShowSelectLanguageDialg(); }, Event::Own},
                                 {[this] { askForAgreement(); }, Event::Own},
                                 {nullptr, Event::Tap},
                                 {[this] { showProgress(); }, Event::TimelineEnd},
                                 {[this] { createPlayer(); }, Event::Answer},
                                 {[this] { checkVersions(); }, Event::Answer},
                                 {[this] { inquireHighResolutions(); }, Event::Answer},
                                 {[this] { chooseResolution(); }, Event::Own},
                                 {[this] { confirmDownload(); }, Event::Own},
                                 {[this] { downloadMasters(); }, Event::Download},  // 10
                                 {[this] { logIn(); }, Event::Answer},
                                 {[this] { startDownloads(); }, Event::Download},
                                 {[this] { reportProgress(); }, Event::Answer},
                                 {[this] { measureRegion(); }, Event::Answer},
                                 {[this] { greet(); }, Event::TimelineEnd},
                                 {[this] { tellStory(); }, Event::StoryTap},
                                 scene("text2"),
                                 scene("text3"),
                                 scene("text4"),
                                 scene("text5"),  // 20
                                 scene("text6"),
                                 {[this] {
                                      story->AddDelegate(this);
                                      playScene("text7");
                                  },
                                  Event::Own},
                                 {[this] {
                                      TutorialDialogLayer::showDialog(text("TUTORIAL_WELCOME"),
                                                                      laterHere([this] { updateState(); }),
                                                                      engine::Color4B(0, 0, 0, 0));
                                  },
                                  Event::Own},
                                 {[this] { scan(); }, Event::Answer},
                                 {[this] { keeper()->crackForTutorial(battle); }, Event::Answer},
                                 {[this] { enterBattle(); }, Event::Own},
                             },
                             firstState());
}

// There is no way on but to agree. Who wants to read the terms is asked again over them.
void TitleView::TutorialLoginFlow::askForAgreement() {
    auto answered = [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
        if (button == DialogLayer::Button2) return updateState();
        if (button == DialogLayer::Button1) {
            const bool isKorean = Localized::currentLanguage() == "ko";
            Quorvane::BrowserWrapper::showWebView(Quorvane::NetworkManager::contentAddress() +
                                                  (isKorean ? "app/kiyaku-KO.html" : "app/kiyaku.html"));
            return stateUpdated();
        }
        DialogLayer::showOKDialog(text("AGREEMENT_AGAIN"),
                                  [again = laterHere([this] { stateUpdated(); })](auto*, auto) { again(); });
    };
    DialogLayer* dialog = DialogLayer::showThreeButtonDialog(
        text("AGREEMENT_MESSAGE"), text("AGREEMENT_SHOW_LICENSE"), text("AGREEMENT_AGREE"),
        text("AGREEMENT_DISAGREE"), engine::whileAlive(this, answered), view);
    if (!dialog) return;
    dialog->setHeaderVisible(true);
    dialog->setHeaderTitle(text("AGREEMENT_TITLE"));
}

// ---- The player, and all that is needed ----

void TitleView::TutorialLoginFlow::createPlayer() {
    say("MESSAGE_CREATE_PLAYER");
    keeper()->createPlayer();
    track("01_tutorial_start");
}

void TitleView::TutorialLoginFlow::logIn() {
    MainScene::createCommonUi();
    if (takeNewMasters()) keeper()->login();
}

void TitleView::TutorialLoginFlow::startDownloads() {
    auto* server = BackgroundCommunicator::getInstance();
    server->inquireTipsAndBanners(nullptr, nullptr, false);
    server->inquireQuests(engine::whileAlive(this, [this] { questsReady = true; }),
                          engine::whileAlive(this, [this](int code) { fail(code); }), false);
    server->inquireMissions(nullptr, nullptr);
    server->inquirePotentialList(nullptr, nullptr);
    keeper()->shrinkDownloadList();
    keeper()->beginForegroundDownload();
    keeper()->beginBackgroundDownload();
}

void TitleView::TutorialLoginFlow::reportProgress() {
    view->ProceedWithProgressComplete(100);
    say("MESSAGE_TUTORIAL_PROGRESS");
    My::player()->setTutorialProgress(TutorialStep::FirstBattle);
    keeper()->reportTutorialProgress();
    track("02_tutorial_resource");
}

// ---- The story ----

void TitleView::TutorialLoginFlow::tellStory() {
    if (BattleMediator::hasStashedData() && BattleMediator::isValidStashedData()) {
        DefaultTransition::replaceTo(ConfirmResumeBattleView::create(), true, false, false);
        return;
    }
    view->runAction(engine::CallFunc::create([this] { decreaseBgmVolume(); }));
    story = view->replaceTitleLayer("View/title_story.ccbi");
    if (!story) return fail(-9999);
    story->setTimelineEndCallback(
        engine::whileAlive(this, [this](const std::string&) { view->setViewState(ViewStates::Finished); }));
    playScene("text1");
}

void TitleView::TutorialLoginFlow::playScene(const char* timeline) {
    view->setViewState(ViewStates::Transiting);
    story->playTimeline(timeline);
}

// The guide enters in the middle of the last scene, and with the end of that the story is over.
void TitleView::TutorialLoginFlow::OnEventCallback(Node*, const std::string& name) {
    if (name != "ZozorOdoz") return;
    UILayer* place = story->GetChildLayer("ZozorOdoz");
    UILayer* guide = CCBManager::getInstance()->readFile<UILayer>("View/ZozorOdoz.ccbi");
    if (!place || !guide) return updateState();
    guide->setPosition(place->getPosition());
    guide->setScale(place->getScaleX(), place->getScaleY());
    guide->setTimelineEndCallback([done = laterHere([this] {
                                       view->setViewState(ViewStates::Finished);
                                       updateState();
                                   })](const std::string&) { done(); });
    Node* parent = place->getParent();
    place->removeFromParent();
    parent->addChild(guide);
}

void TitleView::TutorialLoginFlow::decreaseBgmVolume() {
    constexpr float kStep = 0.1f;
    AudioManager* audio = AudioManager::getInstance();
    const float volume = audio->getBackgroundMusicVolume();
    if (volume <= kStep) return;
    audio->setBackgroundMusicVolume(volume - kStep, false);
    auto more = engine::whileAlive(this, [this] { decreaseBgmVolume(); });
    view->runAction(
        engine::Sequence::create(engine::DelayTime::create(kStep), engine::CallFunc::create(more)));
}

// ---- The first battle ----

void TitleView::TutorialLoginFlow::scan() {
    constexpr float kPauseSeconds = 1;
    LoadingLayer::showLoading();
    if (!questsReady) return stateUpdatedIn(kPauseSeconds);
    const auto quests = My::questsOf(QuestType::Tutorial);
    const auto stages = quests.empty() ? Vector<StageModel*>() : quests.front()->getAvailableStages();
    if (stages.empty()) return fail(-9999);
    battle->setArea(quests.front());
    battle->setStage(stages.front());
    battle->setTeam(My::currentTeam());
    keeper()->scanForTutorial(battle);
}

void TitleView::TutorialLoginFlow::enterBattle() {
    AudioManager* audio = AudioManager::getInstance();
    audio->stopBackgroundMusic();
    audio->reloadMusicOption();
    track("03_tutorial_battle1");
    BattleMediator::gotoBattle(battle);
}
