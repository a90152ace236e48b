#include "Classes/View/Battle/OpenBattle.h"

#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Record/BattleBackup.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Keeper/Quest/DirectBattle.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Title/ConfirmResumeBattleView.h"
#include "libs/Quorvane/Text/Localized.h"

bool isBattleOpen() {
    return BattleMediator::hasStashedData() || BattleBackup::isDamaged() || DirectBattle::isOpen();
}

bool isOpenBattleWon() {
    const Battle::Model* battle = BattleMediator::getStashedBattleModel();
    return battle && BattleMediator::isWon(*battle);
}

void askToStartAgain(std::function<void()> yes, std::function<void()> no) {
    const auto answered = [yes, no](auto*, DialogLayer::ButtonID button) {
        if (const auto& next = button == DialogLayer::Yes ? yes : no) next();
    };
    const std::string question = Quorvane::Localized::textOf("ConfirmResumeBattleView", "START_NOT_ANSWERED");
    if (!DialogLayer::showYesNoDialog(question, answered) && no) no();
}

void showStartFailure(int code, std::function<void()> again) {
    DirectBattle::isOpen() ? askToStartAgain(std::move(again)) : showFailure(code);
}

// Even if screens are changing, and drop it: the other battle must not begin.
bool isOpenBattleFirst() {
    if (!isBattleOpen()) return false;
    DefaultTransition::replaceTo(ConfirmResumeBattleView::create(), true, false, false);
    return true;
}
