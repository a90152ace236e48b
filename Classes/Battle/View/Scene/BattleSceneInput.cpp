// The player's turn.
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"

namespace Battle {

void BattleSceneBase::beginPlayerInputState() {
    boardCover->setVisible(false);
    puzzleLayer->setTouchEnabled(true);
}

void BattleSceneBase::beginPuzzleEndState() {
    puzzleLayer->notifyPuzzleEnd();
    battleManager->goToNextState();
}

}  // namespace Battle
