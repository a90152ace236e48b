#include "Classes/View/TotalWar/Enemy/TotalWarEnemyView.h"

#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Quest/Area/ListStart.h"
#include "Classes/View/Quest/Detail/StageInfoButton.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/TotalWar/Corps/CorpsBars.h"
#include "Classes/View/TotalWar/Corps/TotalWarCorpsFormView.h"
#include "Classes/View/TotalWar/Enemy/TotalWarEnemyCard.h"
#include "Classes/View/TotalWar/Enemy/TotalWarEnemyCorpsPanel.h"
#include "Classes/View/TotalWar/Enemy/TotalWarHelp.h"
#include "Classes/View/TotalWar/Enemy/TotalWarTopView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Stage/TotalWarStageModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/ClippingNode.h"

#include <algorithm>

using Quorvane::Number;
using Folder = TotalWarUnionUnitModel::Folder;

namespace {

bool isAnyTeamValid() {
    const Folder folder = TotalWarUnionUnitModel::readFolder();
    for (const TotalWarCorpsModel* corps : My::TotalWarCorpsList()->getCorps()) {
        for (const TotalWarTeamModel* team : corps->getTeams()) {
            if (team->isValid(folder)) return true;
        }
    }
    return false;
}

bool isReady(const TotalWarCorpsModel& corps) {
    const Folder folder = TotalWarUnionUnitModel::readFolder();
    return std::all_of(corps.getTeams().begin(), corps.getTeams().end(),
                       [&folder](const TotalWarTeamModel* team) { return team->isValid(folder); });
}

}  // namespace

TotalWarEnemyView::TotalWarEnemyView() = default;
TotalWarEnemyView::~TotalWarEnemyView() = default;

// ---- Building ----

bool TotalWarEnemyView::init(TotalWarEnemyKeeper* given, bool isFromBattle) {
    if (!ViewBase::init()) return false;
    keeper = given;
    returnFromBattle = isFromBattle;
    area = keeper->getBattleInformationModel()->getArea();
    stage = dynamic_cast<TotalWarStageModel*>(keeper->getBattleInformationModel()->getStage());
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/TotalWar/TotalWar_Enemy_Top.ccbi");
    card = layout ? layout->GetChildLayer("totalwar_enemy_topitem_ccb") : nullptr;
    Node* window = layout ? layout->GetUIComponent("scroll_rect") : nullptr;
    if (!stage || !getEnemy() || !card || !window) return false;
    keeper->setDelegate(this);
    addChild(layout);
    showTotalWarEnemy(card, *getEnemy());
    layout->setText("current_damage", Number::separate(getEnemy()->currentDamage));
    for (const char* hidden : {"sprCheck", "new_record", "encounter_disabled", "buttom", "corps"})
        layout->setShown(hidden, false);

    const TotalWarCorpsListModel* corps = My::TotalWarCorpsList();
    auto* clip = engine::ClippingRectangleNode::create(Rect(Vec2(), window->getContentSize()));
    window->addChild(clip);
    corpsRing = PageRing::create(this, static_cast<long>(corps->getCorps().size()), corps->currentCorpsIndex);
    if (!corpsRing) return false;
    corpsRing->setPosition(Vec2(window->getContentSize() / 2));
    clip->addChild(corpsRing);

    layout->setText("used_enegy", Number::toString(-stage->getCost()));
    const Node* title = layout->GetUIComponent("titOverskillItemCount");
    Node* count = layout->GetUIComponent("overskillItemCount");
    constexpr float kGap = 10;
    if (title && count) count->setPositionX(title->getPositionX() + title->getContentSize().width + kGap);
    addButtons();
    SetButtonEnabledByState();
    updateItemCount();
    return true;
}

void TotalWarEnemyView::addButtons() {
    const auto on = [this](const char* button, std::function<void()> act) {
        layout->whenTapped(button, [this, act] { whenQuestsAreThere(this, engine::whileAlive(this, act)); });
    };
    on("CursorBack", [this] { corpsRing->movePrevious(); });
    on("CursorNext", [this] { corpsRing->moveNext(); });
    on("button_attack", [this] { attack(); });
    on("button_reattack", [this] { reattack(); });
    on("btnCheckBox", [this] {
        Node* check = layout->GetUIComponent("sprCheck");
        if (check) check->setVisible(!check->isVisible());
    });
    on("button_overkill_help", [] { showTotalWarHelp("#battle_overkill"); });
    on("button_reattack_help", [] { showTotalWarHelp("#battle_reattack"); });
    on("button_edit", [this] {
        DefaultTransition::pushTo(TotalWarCorpsFormView::create(keeper->getBattleInformationModel(),
                                                                static_cast<int>(corpsRing->getIndex())),
                                  true);
    });
    on("btn_encounter", [] { DefaultTransition::popToPrevious(true); });
    on("btn_totalwar_top", [this] {
        AreaListKeeper* list = AreaListKeeper::create(keeper->getBattleInformationModel());
        list->setAreaListType(AreaListKeeper::AreaListType::TotalWar);
        DefaultTransition::replaceTo(TotalWarTopView::create(list), true, true, true);
    });
}

// ---- On the stage ----

void TotalWarEnemyView::onEnter() {
    ViewBase::onEnter();
    touches = TouchInterceptor::hold(this);
    // Other screens share the choice.
    keeper->getBattleInformationModel()->setArea(area);
    keeper->getBattleInformationModel()->setStage(stage);
    layout->playTimeline(returnFromBattle ? "result" : "show");
    showCorpsBars(stage->getName(), true, stageInfoButton(stage->getArea(), stage));
    if (!returnFromBattle) showWhetherFormed();
    beginEnemyShow();
}

void TotalWarEnemyView::onExit() {
    unscheduleUpdate();
    touches = loading = nullptr;
    ViewBase::onExit();
}

void TotalWarEnemyView::beginEnemyShow() {
    whenQuestsAreThere(this, engine::whileAlive(this, [this] {
                           loading = LoadingLayer::hold(this);
                           keeper->show(getEnemy());
                       }));
}

void TotalWarEnemyView::successShow() {
    constexpr float kPause = 0.2f;
    loading = nullptr;
    updateView();
    if (getEnemy()->attackCount > 0 && !isDefeated()) scheduleUpdate();
    touches = nullptr;
    scheduleOnce([this](float) { showRewardDialog(); }, kPause, "show rewards");
}

void TotalWarEnemyView::failShow(int code) {
    touches = loading = nullptr;
    if (!isRunning()) return;
    showFailure(code, engine::whileAlive(this, [] { DefaultTransition::popToPrevious(true); }));
}

// ---- What it shows ----

TotalWarModel* TotalWarEnemyView::getEnemy() const {
    return stage->getTotalWarModel();
}

bool TotalWarEnemyView::isDefeated() const {
    return getEnemy()->hp <= 0;
}

void TotalWarEnemyView::updateView() {
    const TotalWarModel& enemy = *getEnemy();
    layout->setShown("buttom", true);
    layout->setShown("corps", true);
    showTotalWarFight(card, enemy);
    card->setShown("enemy_defeat", isDefeated());
    if (isDefeated()) updateOpenTime();
    layout->setText("max_damage", Number::separate(enemy.maxDamage));
    layout->setText("current_damage", Number::separate(enemy.currentDamage));
    layout->setShown("new_record", enemy.isNewRecord);
    showWhetherFormed();
    SetButtonEnabledByState();
    const auto& corps = My::TotalWarCorpsList()->getCorps();
    const long count = static_cast<long>(corps.size());
    corpsRing->set(count, std::min(corpsRing->getIndex(), count - 1));
    updateAttackButtonState();
}

void TotalWarEnemyView::showWhetherFormed() {
    isNothingFormed = !isAnyTeamValid();
    if (UILayer* edit = layout->GetChildLayer("button_corps_edit"))
        edit->playTimeline(isNothingFormed ? "Blink" : "Idle");
}

void TotalWarEnemyView::setUsable(const char* button, bool on) {
    using Drelm::Framework::UI::Component::UIInputComponent;
    if (auto* input = dynamic_cast<UIInputComponent*>(layout->GetUIComponentAtAll(button)))
        input->SetEnabled(on);
}

// Of a beaten enemy only the ways out are left; an attack can be repeated once there was one.
void TotalWarEnemyView::SetButtonEnabledByState() {
    const bool isAlive = !isDefeated(), wasHurt = getEnemy()->maxDamage >= 1;
    for (const char* part :
         {"nodeOverkill", "nodeAttaack", "nodeReattack", "button_edit", "CursorBack", "CursorNext"})
        layout->setShown(part, isAlive);
    for (const char* part : {"nodeEncounter", "nodeTotalWarTop"}) layout->setShown(part, !isAlive);
    for (const char* part : {"spr_reattaack_frame", "spr_reattack"}) layout->setShown(part, wasHurt);
    for (const char* part : {"spr_reattaack_frame_out", "spr_reattack_out"}) layout->setShown(part, !wasHurt);
    setUsable("button_reattack", wasHurt);
}

void TotalWarEnemyView::updateAttackButtonState() {
    const TotalWarCorpsModel* corps =
        My::TotalWarCorpsList()->getCorpsFromIndex(static_cast<int>(corpsRing->getIndex()));
    const bool canFight = corps && isReady(*corps);
    setUsable("button_attack", canFight);
    layout->setShown("spr_attack", canFight);
    layout->setShown("spr_attack_out", !canFight);
    layout->setShown("used_enegy", canFight);
}

void TotalWarEnemyView::updateOpenTime() {
    showTotalWarOpenTime(card, *getEnemy());
}

// ---- The player's corps ----

Node* TotalWarEnemyView::createPage() {
    return TotalWarEnemyCorpsPanel::create();
}

void TotalWarEnemyView::fillPage(Node* page, long index) {
    TotalWarCorpsModel* corps = My::TotalWarCorpsList()->getCorpsFromIndex(static_cast<int>(index));
    if (corps) static_cast<TotalWarEnemyCorpsPanel*>(page)->updateUI(corps, isNothingFormed);
}
