// The attacks of TotalWarEnemyView, from the tap until the battle begins or the repeated blow has fallen.
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/View/Battle/OpenBattle.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/EnergyRecovery.h"
#include "Classes/View/Team/Picker/StartRefusal.h"
#include "Classes/View/TotalWar/Enemy/TotalWarEnemyView.h"
#include "Classes/View/TotalWar/Enemy/TotalWarReattackConfirmDialog.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Stage/TotalWarStageModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "Classes/models/TotalWar/TotalWarSettingModel.h"
#include "libs/Quorvane/Network/INetworkManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "platform/engine/base/WhileAlive.h"

using engine::whileAlive;
using Quorvane::Localized;

bool TotalWarEnemyView::m_isShowConfirmDialog = false;

namespace {

long long countOf(const std::string& itemCode) {
    const ItemModel* item = My::itemOf(itemCode);
    return item ? item->getCount() : 0;
}

}  // namespace

void TotalWarEnemyView::updateItemCount() {
    const TotalWarSettingModel* rules = TotalWarSettingModel::getInstance();
    layout->setText("overskillItemCount", Quorvane::Number::toString(countOf(rules->getOverKillItemCode())));
    layout->setText("ReattackItemCount", Quorvane::Number::toString(countOf(rules->getReattackItemCode())));
}

void TotalWarEnemyView::withEnergy(const std::function<void()>& then) {
    const auto isEnough = [cost = stage->getCost()] { return My::player()->getEnergy() >= cost; };
    if (isEnough()) return then();
    showEnergyRecovery(stage, whileAlive(this, [isEnough, then] {
                           if (isEnough()) then();
                       }));
}

// ---- What a tap asks ----

void TotalWarEnemyView::attack() {
    if (isOpenBattleFirst()) return;
    withEnergy([this] {
        My::TotalWarCorpsList()->currentCorpsIndex = static_cast<int>(corpsRing->getIndex());
        keeper->getBattleInformationModel()->setPlayMode(BattleInformationModel::PlayMode::Solo);
        begin(false);
    });
}

void TotalWarEnemyView::reattack() {
    if (isOpenBattleFirst()) return;
    if (countOf(TotalWarSettingModel::getInstance()->getReattackItemCode()) <= 0) {
        DialogLayer::showOneButtonDialog(Localized::textOf(2952),
                                         Localized::textOf("DialogLayer", "BUTTON_CLOSE"), nullptr);
        return;
    }
    withEnergy([this] {
        if (m_isShowConfirmDialog || !TotalWarReattackConfirmDialog::m_isShowDialog) return executeReattack();
        TotalWarReattackConfirmDialog::showDialog(
            getEnemy()->maxDamage, stage->getCost(),
            whileAlive(this, [this](Quorvane::DialogLayerBase*, auto) { executeReattack(); }));
    });
}

// The best attack happens once more.
void TotalWarEnemyView::executeReattack() {
    BattleInformationModel* battle = keeper->getBattleInformationModel();
    const TotalWarModel* enemy = getEnemy();
    battle->setTotalWarEnemyDamage(enemy->maxDamage);
    battle->statistics.clear();  // those of a battle before it have been reported
    battle->battleLogs.clear();
    battle->setResult(enemy->hp <= enemy->maxDamage ? Battle::Cleared : Battle::GameOver);
    begin(true);
}

// ---- The server's answers ----

void TotalWarEnemyView::begin(bool isReattack) {
    BattleInformationModel* battle = keeper->getBattleInformationModel();
    const Node* overkill = layout->GetUIComponent("sprCheck");
    battle->totalWarReattack = isReattack;
    battle->totalWarOverKillMode = overkill && overkill->isVisible();
    if (battleKeeper) {
        battleKeeper->setDelegate(nullptr);
        battleKeeper->setResultDelegate(nullptr);
    }
    loading = LoadingLayer::hold(this);
    battleKeeper = TotalWarBattleKeeper::create(battle);
    battleKeeper->setDelegate(this);
    battleKeeper->setResultDelegate(this);
    battleKeeper->requestScan(isReattack);
}

void TotalWarEnemyView::successScan() {
    const BattleInformationModel* battle = keeper->getBattleInformationModel();
    loading = LoadingLayer::hold(this);
    battleKeeper->requestCrack(battle->totalWarReattack, battle->totalWarOverKillMode);
}

void TotalWarEnemyView::successCrack() {
    BattleInformationModel* battle = keeper->getBattleInformationModel();
    updateItemCount();
    if (battle->totalWarReattack) return battleKeeper->sendResult(true);
    if (!BattleMediator::gotoBattle(battle)) loading = nullptr;
}

void TotalWarEnemyView::successResult() {
    loading = nullptr;
    isRunning() ? playAttackEffect() : attackEffectEnded();
}

void TotalWarEnemyView::failScan(int code) {
    loading = nullptr;
    showStartRefusal(code);
}

// The same start may come again. A battle that was to begin is in the backup.
void TotalWarEnemyView::failCrack(int code) {
    const bool isLost = Quorvane::isAnswerLost(code);
    loading = nullptr;
    isLost ? askToStartAgain(whileAlive(this, [this] { successScan(); })) : showStartRefusal(code);
}

void TotalWarEnemyView::failResult(int code) {
    loading = nullptr;
    showStartRefusal(code);
}
