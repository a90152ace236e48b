/*
 * Asks the server how the fight against one enemy stands and writes the answer into the battle's
 * enemy, then into the player's total war data, before the delegate hears of it.
 */
#include "Classes/Keeper/TotalWar/TotalWarEnemyKeeper.h"

#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/Keeper/Answer/TotalWarRecord.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "platform/engine/base/Make.h"

namespace {

// Reported when there is no enemy to ask about, or no use for the answer.
constexpr int kNothingToApply = -9999;

}  // namespace

TotalWarEnemyKeeper* TotalWarEnemyKeeper::create(BattleInformationModel* battle,
                                                 TotalWarCollectModel* collect) {
    return engine::make<TotalWarEnemyKeeper>(battle, collect);
}

// Both may be null: successShow checks the battle before it uses it.
bool TotalWarEnemyKeeper::init(BattleInformationModel* information, TotalWarCollectModel* gains) {
    battle = information;
    collect = gains;
    return true;
}

void TotalWarEnemyKeeper::show(TotalWarModel* enemy) {
    if (!enemy) return failShow(kNothingToApply);
    ask(
        "totalwar/show",
        {{"total_war_discovery_id", enemy->discoveryId},
         {"quest_id", enemy->questId},
         {"stage_id", enemy->stageId},
         {"total_war_id", enemy->totalWarId}},
        [this](const Fields& answer) { successShow(answer); }, [this](int code) { failShow(code); });
}

void TotalWarEnemyKeeper::successShow(const Fields& answer) {
    // The enemy given to show only fills the request. The answer goes to the battle's enemy, and
    // without one, or without a status, nothing is changed.
    TotalWarModel* enemy = battle ? battle->getTotalWarModel() : nullptr;
    if (!enemy || !answer.has("total_war_status")) return failShow(kNothingToApply);
    readTotalWar(answer, *enemy);
    PlayerTransformHelper::transformTotalWars(answer);
    if (delegate) delegate->successShow();
}

void TotalWarEnemyKeeper::failShow(int code) {
    if (delegate) delegate->failShow(code);
}
