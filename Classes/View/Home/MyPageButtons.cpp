// Where the home screen's buttons lead.
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Keeper/Ranking/DefragEventKeeper.h"
#include "Classes/View/Battle/OpenBattle.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FolderOverlimitDialogLayer.h"
#include "Classes/View/Dialog/UnlockCriteriaDialogLayer.h"
#include "Classes/View/Friend/FriendView.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Home/OperationExplanationDialog.h"
#include "Classes/View/Login/ScratchDialogLayer.h"
#include "Classes/View/Mission/PanelMissionView.h"
#include "Classes/View/Ranking/DefragEventDetailView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Badge.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/LocalizedPicture.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"

using Drelm::Framework::UI::Component::UIInputComponent;
using Quorvane::DateTime;
using Quorvane::Localized;

namespace {

void say(const char* section, const char* key) {
    DialogLayer::showOKDialog(Localized::textOf(section, key), nullptr);
}

template <class Thing>
bool isOn(const Thing* thing, const DateTime& start, const DateTime& end) {
    const DateTime now = DateTime::now(true);
    return thing && start <= now && end >= now;
}

}  // namespace

void MyPageView::OnTouchEnded(Touch*, Node* node) {
    static const std::map<std::string, TransitViews> ways = {
        {"btn_Gift", TransitViews::Gift},
        {"btn_Quest", TransitViews::Quest},
        {"btn_Mission", TransitViews::MissionCategory},
        {"btn_Menu", TransitViews::Menu},
        {"btn_Message", TransitViews::Information},
        {"btn_raid_rescue", TransitViews::RaidBossList},
        {"btn_guide_mission", TransitViews::GuideMission}};
    using Act = void (*)(MyPageView*);
    static const std::map<std::string, Act> acts = {
        {"btn_Multi", [](MyPageView* home) { home->openMulti(); }},
        {"btn_Friend", [](MyPageView*) { DefaultTransition::pushTo(FriendView::create(), true); }},
        {"btn_Event", [](MyPageView* home) { home->openEventPage(); }},
        {"btn_Panel_Mission", [](MyPageView* home) { home->openPanelMission(); }},
        {"btn_Defrag_Event",
         [](MyPageView*) {
             DefragEventModel* event = DefragEventModel::getAvailableDefragEvent();
             if (!event) return say("MyPageView", "DEFRAG_EVENT_CLOSED");
             auto keeper = RefPtr<DefragEventKeeper>::adopt(new DefragEventKeeper(event));
             DefaultTransition::pushTo(DefragEventDetailView::create(keeper), true);
         }},
        {"btn_Magnified", [](MyPageView* home) { home->magnify(); }},
        {"btn_Magnified_Return", [](MyPageView* home) { home->leaveMagnified(true); }},
        {"btn_Hint", [](MyPageView* home) { home->explanation = OperationExplanationDialog::show(); }},
        {"btn_Scratch",
         [](MyPageView* home) {
             ScratchDialogLayer::showDialog(engine::whileAlive(home, [home] {
                 home->startRewardCountdown();
                 home->keeper->inquireBadgeCounts();  // the prize lies in the gift box
             }));
         }},
        {"btn_close", [](MyPageView* home) { home->closeRecommendedQuest(); }},
        {"btn_banner", [](MyPageView* home) { home->tapRecommendedQuest(); }}};
    const std::string name = UIInputComponent::nameOf(node);
    if (name.empty() || endSpeech()) return;
    if (auto way = ways.find(name); way != ways.end()) return transitionTo(way->second);
    if (auto act = acts.find(name); act != acts.end()) act->second(this);
}

void MyPageView::OnPressed(Touch*, Node* node, int) {
    if (UIInputComponent::nameOf(node) == "btn_Quest") goSavedPreviousQuest();
}

void MyPageView::transitionTo(TransitViews kind) {
    // A new day has new missions: home comes first, and with it the login.
    if (kind == TransitViews::MissionCategory && DefaultTransition::isDateChanged())
        kind = TransitViews::MyPage;
    const bool isTab = kind == TransitViews::MyPage || kind == TransitViews::Quest ||
                       kind == TransitViews::Unit || kind == TransitViews::GachaList;
    DefaultTransition::transitTo(kind, {isTab, isTab, isTab});
}

void MyPageView::goSavedPreviousQuest() {
    const int areaId = My::player()->getPreviousChallengeAreaId();
    const int stageId = My::player()->getPreviousChallengeStageId();
    if (areaId == 0 || stageId == 0) return;
    AreaModel* area = AreaModel::create(areaId);
    StageModel* stage = StageModel::create(areaId, stageId, nullptr);
    if (!area || !stage || dynamic_cast<TraversalAreaModel*>(area)) return;
    if (stage->isAvailable() && area->isAvailable())
        DefaultTransition::transitTo(area, stage);
    else
        say("MyPageView", "QUEST_CLOSED_DIALOG_MESSAGE");
}

void MyPageView::openMulti() {
    auto* multi = UnlockContentsModel::createFrom(UnlockContentsModel::Function::MultiJoin);
    if (multi && multi->getState() == UnlockContentsModel::State::Locked)
        UnlockCriteriaDialogLayer::showDialog(multi, nullptr, false);
    else
        transitionTo(TransitViews::CoopGuest);
}

// The notice that the screen shows, if it is still valid: another one may have begun since.
void MyPageView::openEventPage() {
    if (!eventInformation || !isOn(eventInformation.get(), eventInformation->start, eventInformation->end)) {
        DialogLayer::showOKDialog(Localized::textOf(2902), nullptr);
        return;
    }
    if (eventInformation->browserType == "default_browser")
        Quorvane::BrowserWrapper::showDefaultBrowser(eventInformation->url);
    else if (eventInformation->browserType == "webview")
        Quorvane::BrowserWrapper::showWebView(eventInformation->url);
    TemporaryStoreModel::setBoolForKey("EVENT_PAGE_DISPLAYED_" + eventInformation->id, true);
    eventPageBadge->setVisible(false);
}

void MyPageView::openPanelMission() {
    if (panelMission && isOn(panelMission.get(), panelMission->getStart(), panelMission->getEnd()))
        DefaultTransition::pushTo(PanelMissionView::create(panelMission), true);
    else
        say("PanelMissionView", "PANEL_MISSION_CLOSED");
}

// ---- The recommended quest: one tap, and the battle begins ----

void MyPageView::tapRecommendedQuest() {
    if (isOpenBattleFirst()) return;
    constexpr const char* kExplained = "RECCOMMEND_DIALOG_DISPLAYED";
    if (static_cast<int>(My::folder().size()) > My::player()->getFolderSize()) {
        DialogLayer* dialog = FolderOverlimitDialogLayer::showDialog(nullptr, false);
        if (dialog) dialog->setCloseButtonVisible(true);
        return;
    }
    StageModel* stage = recommendStageData ? recommendStageData->getStage() : nullptr;
    if (!stage || !stage->isAvailable() || stage->getArea()->isReachLimit() ||
        !isOn(stage, recommendStageData->getStartDate(), recommendStageData->getEndDate()))
        return say("MyPageView", "QUEST_CLOSED_DIALOG_MESSAGE");
    if (TemporaryStoreModel::getBoolForKey(kExplained, false)) return startRecommendedQuest();
    auto answered = [this](auto*, DialogLayer::ButtonID button) {
        if (button == DialogLayer::Button1) startRecommendedQuest();
    };
    DialogLayer* dialog = DialogLayer::showTwoButtonDialog(
        "", Localized::textOf("MissionView", "DETAIL_CHALLANGE"),
        Localized::textOf("MissionView", "DETAIL_CLOSE"), engine::whileAlive(this, answered));
    if (dialog)
        dialog->setContent(engine::Sprite::create(
            Quorvane::localizedPicture("03_mypage/present_quest/inf_ll-1tapquest.png")));
    TemporaryStoreModel::setBoolForKey(kExplained, true);
}

void MyPageView::startRecommendedQuest() {
    StageModel* stage = recommendStageData->getStage();
    loading = LoadingLayer::hold(this);
    keeper->goBattleDirect(stage->getArea()->getAreaId(), stage->getStageId());
}

void MyPageView::successGoBattleDirect() {
    loading = nullptr;
    BattleMediator::gotoBattle(keeper->getBattleInformationModel(), [] {});
}

void MyPageView::failGoBattleDirect(int code) {
    loading = nullptr;
    showStartFailure(code, engine::whileAlive(this, [this] { startRecommendedQuest(); }));
}
