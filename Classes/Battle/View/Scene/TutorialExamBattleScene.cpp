/*
 * Runs the exam as a solo battle whose lessons are marked as done, whose settings are disabled and
 * whose defeat leaves no way to pay and go on.
 */
#include "Classes/Battle/View/Scene/TutorialExamBattleScene.h"

#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Node/TutorialBattleNode.h"
#include "Classes/Battle/Mediator/BattleTree.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"

namespace Battle {

// All lessons lie behind the player: else the board would wait for the first one.
bool TutorialExamBattleScene::init(BattleModel* model) {
    // A model without this part is left as it is.
    if (Model* lesson = partOf(model, "TutorialBattleModel"))
        lesson->SetValue("state", TutorialBattleNode::kLastState);
    return SoloBattleScene::init(model);
}

void TutorialExamBattleScene::initBattleView() {
    SoloBattleScene::initBattleView();
    disableSettings();
}

void TutorialExamBattleScene::moveToMain() {
    My::player()->setTutorialProgress(TutorialStep::ExamDone);
    SoloBattleScene::moveToMain();
}

void TutorialExamBattleScene::openSelectGameOverLayer() {
    // Goes past the checks of the base class, so here neither a looping auto-play nor the quest's
    // type loses the battle unasked.
    askAfterDefeat(false);
}

}  // namespace Battle
