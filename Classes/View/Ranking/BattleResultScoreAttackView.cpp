#include "Classes/View/Ranking/BattleResultScoreAttackView.h"

bool BattleResultScoreAttackView::init(BattleResultKeeper* keeper) {
    const BattleInformationModel* battle = keeper->getBattleInformationModel();
    const long long floors = battle->getFloorScore(), bonus = battle->getClearBonus(),
                    total = battle->getTotalScore();
    return open("View/ScoreattackQuest_result.ccbi", keeper,
                {{"totalEvalutionLbl", "St_SumPoint", floors},
                 {"clearBonusLbl", "St_ClearBonus", bonus},
                 {"unitBonusLbl", "St_UnitBonus", total - floors - bonus},
                 {"lastScoreLbl", "St_GetScore", total}});
}
