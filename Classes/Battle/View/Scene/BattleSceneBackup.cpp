#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Record/BattleBackup.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void BattleSceneBase::saveBackup() {
    StateSnapshot state = battleManager->getCurrentState();
    // What the last tap broke isn't damage yet, and would be lost.
    bool isTapPending = !battleManager->getDamageController()->getBreakInfoGroup().empty();
    if (state.isState(StateId::PlayerInput) && isTapPending) return;
    battleManager->getRootModel()->SetValue("aborted_state", state.getStateId());
    PuzzleNode::getInstance()->setBlocks(puzzleLayer->collectBlockData());
    BattleBackup::Rows backup = BattleBackup::makeRows(battleManager->ConvToJsonStr());
    if (!state.isState(StateId::BattleEnd)) return BattleBackup::save(std::move(backup));
    // Safe before anybody sees it: a guest whose program ends now couldn't win it again.
    BattleBackup::saveNow(std::move(backup));
}

}  // namespace Battle
