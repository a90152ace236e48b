// Scores of battles, and the marks that they reach.
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Ranking/BattleResultScoreAttackView.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/debug/SampleTeams.h"
#include "Classes/debug/ShowcaseScene.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Ranking/RankingModel.h"
#include "Classes/models/Ranking/StageEvaluationModel.h"
#include "Classes/models/Team/TeamModel.h"

namespace {

// The total isn't added up here: a caller passes it with the bonus of 5000 already in it, as in
// 61234 + 5000 = 66234. Screen is any view whose create() takes a BattleResultKeeper.
template <class Screen>
engine::Scene* showScore(int quest, long long floors, long long total, int newRank) {
    openBattleStore();
    saveSampleTeams();
    PlayerModel* player = My::player();
    player->setId(2);
    player->setName("Mira");
    BattleInformationModel* battle = BattleInformationModel::create();
    battle->setArea(AreaModel::create(quest));
    battle->setStage(StageModel::create(quest, 1, nullptr));
    battle->setFloorScore(floors);
    battle->setClearBonus(5000);
    battle->setTotalScore(total);
    battle->setEvaluation(StageEvaluationModel::create(64, total));
    battle->setIsHigeScore(true);
    // The player comes from place 17. The one who was passed is listed with the new rank and 1200
    // points less than the total, so 65034 in the first scene.
    battle->setOldRanking(17);
    battle->setNewRanking(newRank);
    RankingModel* passed = RankingModel::create();
    PlayerModel* other = PlayerModel::create();
    other->setId(5);
    other->setName("Juniper");
    passed->setPlayer(other);
    // Needs at least one team, so saveSampleTeams() has to come first.
    passed->setTeam(My::teams().front());
    passed->setRank(newRank);
    passed->setScore(total - 1200);
    battle->rankingList.pushBack(passed);
    BattleResultKeeper* result = BattleResultKeeper::create();
    result->setBattleInformationModel(battle);
    return MainScene::scene(Screen::create(result));
}

ShowcaseScene race("race-score", "A battle for the ranking: the best mark, and a new place",
                   [] { return showScore<BattleResultRankingView>(64, 61234, 66234, 12); });
// From place 17 to 1 with 9321 points; the player who was passed has 8121.
ShowcaseScene first("race-first", "A low mark, but the first place",
                    [] { return showScore<BattleResultRankingView>(64, 4321, 9321, 1); });
// Uses another quest and another screen, and passes 0 as the new rank.
ShowcaseScene scored("score", "A battle on a scored stage",
                     [] { return showScore<BattleResultScoreAttackView>(65, 21234, 46234, 0); });

}  // namespace
