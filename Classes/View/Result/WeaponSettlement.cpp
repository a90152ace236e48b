// The weapons are chosen: what the server makes of it, and where it goes on.
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Result/LeaveResult.h"
#include "Classes/View/Result/RaidAnnouncement.h"
#include "Classes/View/Result/RestartDialog.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Weapon/WeaponExchangeResultDialogLayer.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Team/TeamModel.h"
#include "platform/engine/base/WhileAlive.h"

#include <utility>

using engine::whileAlive;

// An interrupted battle leads back here as long as its backup is there: the answer deletes it.
void BattleResultWeaponView::settle(bool changes) {
    if (!changes) {
        BattleMediator::deleteStashedData();
        selectedInfos.clear();
        for (std::size_t i = 0; i < weaponInfos.size(); ++i) {
            if (!weaponInfos[i].isNew()) selectedInfos.push_back(i);
        }
    }
    WeaponEditKeeper::Weapons weapons;
    for (std::size_t index : selectedInfos) weapons.pushBack(weaponInfos[index].weapon);
    loading = LoadingLayer::hold(this);
    weaponEditKeeper = WeaponEditKeeper::create();
    weaponEditKeeper->setDelegate(this);
    weaponEditKeeper->setBaseUnit(My::currentTeam()->getLeader());
    weaponEditKeeper->setEquipWeapons(weapons);
    weaponEditKeeper->edit();
}

void BattleResultWeaponView::failEdit(int code) {
    loading = nullptr;
    updateChoice();
    showFailure(code);
}

void BattleResultWeaponView::successEdit() {
    loading = nullptr;
    if (selectedInfos.size() < weaponInfos.size()) return successExchange();
    showGuidance("AccessorTutorial3");
    gotoNextView();
}

void BattleResultWeaponView::successExchange() {
    const std::function<void()> goOn = whileAlive(this, [this] { gotoNextView(); });
    if (!WeaponExchangeResultDialogLayer::showDialog(
            weaponEditKeeper->getExchangedUnits(), weaponEditKeeper->getExchangedItems(),
            [goOn](auto*, auto) { goOn(); }, this))
        goOn();
    showGuidance("AccessorTutorial3");
}

// ---- On ----

void BattleResultWeaponView::gotoNextView() {
    if (!resultKeeper) return void(leaveResult(nullptr));
    if (resultKeeper->getIsRaidDiscovered()) return startRaidEncounteredView(this, resultKeeper, false);
    BattleInformationModel* battle = resultKeeper->getBattleInformationModel();
    if (battle->getPlayMode() != BattleInformationModel::PlayMode::Solo || retry->isUsedUp())
        return void(leaveResult(battle));
    restartDialog =
        RestartDialog::show(whileAlive(this, [this](const std::string& button) { restart(button); }), this);
}

void BattleResultWeaponView::restart(const std::string& button) {
    My::teams() = TeamModel::getAllTeams();
    if (button == "RetryNoChange") return retry->retryNoChange();
    if (button == "RetryChange") return retry->retryChange();
    std::exchange(restartDialog, nullptr)->close();
    DefaultTransition::popToPrevious(true);
}
