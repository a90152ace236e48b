#include "Classes/Battle/View/TotalWar/TotalWarBattleScene.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Factory/MakeForBattle.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/GroundLayer.h"
#include "Classes/Battle/View/Party/BattleHeaderLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/TotalWar/TotalWarSettingModel.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"
#include "platform/engine/text/Label.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

namespace Battle {

TotalWarBattleScene* TotalWarBattleScene::create(BattleModel* model, BattleInformationModel* information) {
    return makeForBattle<TotalWarBattleScene>(model, information);
}

TotalWarBattleScene::TotalWarBattleScene() = default;

TotalWarBattleScene::~TotalWarBattleScene() {
    if (getInstance() == this)  // else the next battle has a speed already
        engine::Director::getInstance()->getScheduler()->setTimeScale(1);
}

bool TotalWarBattleScene::init(BattleModel* model, BattleInformationModel* ofBattle) {
    information = ofBattle;
    if (!SoloBattleScene::init(model)) return false;
    teamIndex = TotalWarBattleLogic::getTeamIndex();
    teamCount = TotalWarSettingModel::getInstance()->getMaxTeamCount();
    if (!initGround() || !initDamageWindow()) return false;
    if (TotalWarBattleLogic::isTotalWarOverKillMode(false)) {
        overKillBanner =
            CCBManager::getInstance()->readFile<UILayer>("asset/interface/ui/TotalWar_OverKill.ccbi");
        if (!overKillBanner) return false;
    }
    const auto units = static_cast<int>(PartyNode::ofBattle()->getUnitList().size());
    BattleNode::getInstance()->getAreaNode()->GetModel()->SetValue("turn_limit", units * teamCount);
    registerTotalWarStates();
    return true;
}

void TotalWarBattleScene::registerTotalWarStates() {
    using Self = TotalWarBattleScene;
    const auto on = [this](int state, State::PhaseType phase, void (Self::*handler)()) {
        battleManager->GetState(state)->SetDelegator(phase, this, handler);
    };
    const auto onUpdate = [this](int state, void (Self::*handler)(float)) {
        battleManager->GetState(state)->SetDelegatorF(State::PhaseUpdate, this, handler);
    };
    on(StateId::AppearEnemy, State::PhaseBegin, &Self::beginAppearEnemyState);
    on(StateId::EnemyDeadJudge, State::PhaseEnd, &Self::endEnemyDeadJudgeState);
    on(StateId::TotalWarEnemyAllDeadJudge, State::PhaseEnd, &Self::endEnemyDeadJudgeState);
    // When the last team falls to the enemy, nobody judges any more.
    on(StateId::PartyDead, State::PhaseBegin, &Self::endEnemyDeadJudgeState);
    on(StateId::TeamRotate, State::PhaseBegin, &Self::beginTeamRotateState);
    onUpdate(StateId::TeamRotate, &Self::updateTeamRotateState);
    onUpdate(StateId::TotalWarEnemyActionChange, &Self::updateTotalWarEnemyActionChangeState);
}

// ---- What it shows ----

bool TotalWarBattleScene::initGround() {
    const GroundLayer* ground = battleLayer ? battleLayer->getGroundLayer() : nullptr;
    UILayer* layout = ground ? ground->getLayout() : nullptr;
    if (!layout) return false;
    if (auto* field = layout->GetUIComponentAtAll<engine::Sprite>("sprField")) {
        field->setTexture("tw_battle_circle_text.png");
        field->setPosition(-28, -7);
    }
    return true;
}

// In place of the header, which tells what battles bring.
bool TotalWarBattleScene::initDamageWindow() {
    constexpr int kWindowZ = 850;
    damageWindow =
        CCBManager::getInstance()->readFile<UILayer>("asset/interface/ui/TotalWar_DamageWindow.ccbi");
    if (!damageWindow) return false;
    totalDamageLabel = damageWindow->GetUIComponentAtAll<engine::Label>("lblTotalDamage");
    teamNumberLabel = damageWindow->GetUIComponentAtAll<engine::Label>("lblTeamNumber");
    if (!totalDamageLabel || !teamNumberLabel) return false;
    showTotalDamage();
    showTeamNumber();
    damageWindow->setVisible(false);
    damageWindow->setPosition(headerLayer->getPosition());
    addChild(damageWindow, kWindowZ);
    headerLayer->setVisible(false);
    return true;
}

// The header stays hidden, whatever else comes back.
HideableObjects TotalWarBattleScene::getHideableObjects() const {
    HideableObjects objects = SoloBattleScene::getHideableObjects();
    objects.headerLayer = damageWindow;
    return objects;
}

void TotalWarBattleScene::showTotalDamage() {
    totalDamageLabel->setString(Quorvane::StringUtil::int64ToCommaSeparateString(
        BattleNode::getInstance()->getTotalWarTotalDamage()));
}

void TotalWarBattleScene::showTeamNumber() {
    teamNumberLabel->setString(std::to_string(teamIndex + 1) + " / " + std::to_string(teamCount));
}

void TotalWarBattleScene::beginAppearEnemyState() {
    constexpr float kBannerHeight = 140;
    constexpr int kBannerTag = 1000;
    damageWindow->setVisible(true);
    const std::vector<EnemyLayer*> enemies = battleLayer->getEnemyLayers();
    if (!overKillBanner || enemies.empty()) return;
    overKillBanner->removeFromParent();
    enemies.front()->addChild(overKillBanner);
    overKillBanner->setPosition(enemies.front()->getContentSize().width / 2, kBannerHeight);
    overKillBanner->setTag(kBannerTag);
    overKillBanner->playTimeline("idle");
    isBannerBlinking = false;
    updateOverKillAnimation();
}

// It blinks while an enemy that is down is struck on.
void TotalWarBattleScene::updateOverKillAnimation() {
    if (!overKillBanner) return;
    bool isDown = false;
    for (EnemyLayer* enemy : battleLayer->getEnemyLayers()) isDown |= enemy->getEnemyNode()->getHp() <= 1;
    if (isDown == isBannerBlinking) return;
    isBannerBlinking = isDown;
    overKillBanner->playTimeline(isDown ? "blink" : "idle");
}

void TotalWarBattleScene::endEnemyDeadJudgeState() {
    StatisticNode* statistic = StatisticNode::getInstance();
    BattleNode* battle = BattleNode::getInstance();
    battle->setTotalWarTotalDamage(battle->getTotalWarTotalDamage() +
                                   statistic->getTotalWarAddDamageInTurn());
    statistic->setTotalWarAddDamageInTurn(0);
    showTotalDamage();
    updateOverKillAnimation();
}

// ---- Pictures and effects ----

void TotalWarBattleScene::loadResources(std::function<void()> onLoaded) {
    for (int team = teamIndex + 1; team < teamCount; ++team) {
        const std::unique_ptr<Model> party(BattleMediator::createTotalWarPartyModel(information, team));
        for (Model* unit : std::vector<Model*>(party->children())) {
            party->RemoveChild(unit);
            reserves.push_back(static_cast<UnitNode*>(battleManager->CreateNodeTree(unit)));
        }
    }
    SoloBattleScene::loadResources(std::move(onLoaded));
    for (UnitNode* unit : reserves) unit->SuicideAlone();
    reserves.clear();
}

std::vector<UnitNode*> TotalWarBattleScene::getUnitsToLoad() const {
    std::vector<UnitNode*> units = SoloBattleScene::getUnitsToLoad();
    units.insert(units.end(), reserves.begin(), reserves.end());
    return units;
}

}  // namespace Battle
