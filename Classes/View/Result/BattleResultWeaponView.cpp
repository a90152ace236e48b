#include "Classes/View/Result/BattleResultWeaponView.h"

#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Result/TutorialBattleResultWeaponView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/runtime/Director.h"

using Drelm::Framework::UI::Component::UIInputComponent;
using engine::whileAlive;

UnitModel* BattleResultWeaponView::getWearer() const {
    return My::currentTeam() ? My::currentTeam()->getLeader() : nullptr;
}

std::string BattleResultWeaponView::textOf(const char* key) const {
    return Quorvane::Localized::textOf("BattleResultWeaponView", key);
}

bool BattleResultWeaponView::isNeeded() {
    return !WeaponModel::getNotPossessedWeapons().empty();
}

BattleResultWeaponView* BattleResultWeaponView::create(BattleResultKeeper* keeper) {
    if (TutorialModel::getRunningFunction() == TutorialModel::Function::Accessor)
        return engine::make<TutorialBattleResultWeaponView>(nullptr);
    return engine::make<BattleResultWeaponView>(keeper);
}

// The lesson goes on where it was left, once its quest is won.
BattleResultWeaponView* BattleResultWeaponView::createForResume() {
    const int quest = Quorvane::MyBase::application()->getConstantAsInt("TUTORIAL_ACCESSOR_QUEST_ID", 0);
    const RefPtr<AreaModel> area = AreaModel::create(quest);
    if (TutorialModel::getState(TutorialModel::Function::Accessor) == TutorialModel::State::Available &&
        area && area->getStatus() == QuestStatus::Clear) {
        TutorialModel::run(TutorialModel::Function::Accessor);
        return engine::make<TutorialBattleResultWeaponView>(nullptr);
    }
    return engine::make<BattleResultWeaponView>(nullptr);
}

bool BattleResultWeaponView::init(BattleResultKeeper* keeper) {
    if (!Layer::init()) return false;
    resultKeeper = keeper;
    retry = BattleRetry::create(this, keeper, BattleRetry::Screen::Weapons);
    if (!readLayout("View/BattleResult_accessor.ccbi")) return false;
    layoutLayer->AddInputDelegate("btn_detail", this);
    My::teams() = TeamModel::getAllTeams();
    showLeader();
    listWeapons(WeaponModel::getNotPossessedWeapons());
    Node* place = layoutLayer->GetUIComponent("scroll_anchor");
    addTable(place, place->getContentSize(), -15);
    updateContents();
    layoutLayer->setTimelineEndCallback(
        [this](const std::string&) { layoutLayer->GetChildLayer("navi")->playTimeline("Default Timeline"); });
    layoutLayer->playTimeline("appear");
    return true;
}

void BattleResultWeaponView::onEnter() {
    ViewBase::onEnter();
    Bars::hide();
    showGuidance("AccessorTutorial2");
}

void BattleResultWeaponView::showGuidance(const char* place) {
    constexpr int kAnyRank = 32767;
    GuidanceDialogLayer::show(GuidanceModel::createFromDisplayPlace(place, kAnyRank), true, 0);
}

void BattleResultWeaponView::showLeader() {
    constexpr float kPictureWidth = 768;
    if (UnitModel* leader = getWearer())
        layoutLayer->GetUIComponent<Quorvane::QuorSprite>("unit")->showInWidth(leader->getCutin(),
                                                                               kPictureWidth);
}

void BattleResultWeaponView::OnTouchEnded(Touch* touch, Node* node) {
    WeaponChoiceView::OnTouchEnded(touch, node);
    if (UIInputComponent::nameOf(node) == "btn_detail" && getWearer())
        DefaultTransition::pushTo(UnitDetailView::createForWeaponResult(
                                      getWearer(), whileAlive(this, [this] { updateContents(); })),
                                  true);
}
