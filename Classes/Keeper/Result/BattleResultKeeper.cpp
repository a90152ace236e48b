#include "Classes/Keeper/Result/BattleResultKeeper.h"

#include "Classes/Keeper/Coop/AppDataLogKeeper.h"
#include "Classes/Keeper/Friend/FriendSearchKeeper.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/Make.h"

#include <algorithm>

using engine::ValueVector;
using PlayMode = BattleInformationModel::PlayMode;

namespace {

// Up to this version of the tutorial, its battle is reported in a way of its own.
constexpr int kLastTutorialWithItsOwnReport = 3;

}  // namespace

BattleResultKeeper* BattleResultKeeper::create() {
    return engine::make<BattleResultKeeper>();
}

void BattleResultKeeper::sendResult(BattleInformationModel* battle, bool isKnown) {
    battleInformationModel = battle;
    isBooked = isKnown;
    ValueMap parameters = describeBattle();
    switch (battle->getResult()) {
        case Battle::Cleared: {
            ValueVector others;
            for (CoopPlayerModel* player : battle->coopPlayers) {
                if (player->getPlayerId() != My::player()->getId()) others.push_back(player->getPlayerId());
            }
            parameters["helpers"] = std::move(others);
            if (battle->getRentalId() > 0) parameters["unit_rental_id"] = battle->getRentalId();
            return report("complete", std::move(parameters), &BattleResultKeeper::successComplete);
        }
        case Battle::GameOver:
            parameters["battle_count"] = battle->getFloor();
            return report("failure", std::move(parameters), &BattleResultKeeper::successFailure);
        default:
            engine::log(engine::LogPriority::error, "result", "No battle ends with result %d",
                        battle->getResult());
            [[fallthrough]];
        case Battle::GivenUp:
        case Battle::RoomClosed:
        case Battle::EnemiesEscaped:
            parameters["battle_count"] = battle->getFloor();
            parameters["disconnected"] = 0;
            return report("abort", std::move(parameters), &BattleResultKeeper::successGiveup);
    }
}

engine::ValueMap BattleResultKeeper::describeBattle() const {
    BattleInformationModel* battle = battleInformationModel;
    PlayerModel* player = My::player();
    const bool hasScores = !battle->scores.empty();
    if (hasScores && battle->getArea()->getType() == QuestType::Ranking)
        player->setRankingBestScore(std::max(player->getRankingBestScore(), battle->getTotalScore()));

    ValueMap parameters{{"player_id", player->getId()},
                        {"quest_id", battle->getArea()->getAreaId()},
                        {"stage_id", battle->getStage()->getStageId()},
                        {"statistics", battle->statistics},
                        {"scores", hasScores ? engine::Value(battle->scores) : engine::Value(ValueVector())},
                        {"field_score", hasScores ? battle->getFloorScore() : 0LL},
                        {"total_score", hasScores ? battle->getTotalScore() : 0LL}};
    addRequestRaidData(parameters);
    return parameters;
}

void BattleResultKeeper::report(const std::string& ending, ValueMap parameters,
                                void (BattleResultKeeper::*done)(const Fields&)) {
    BattleInformationModel* battle = battleInformationModel;
    const bool isClear = ending == "complete", isHost = battle->getPlayMode() == PlayMode::Host;
    if (battle->getPlayMode() != PlayMode::Solo) {
        CoopPlayerModel* host = battle->getHostModel();
        parameters["host_id"] = isHost ? My::player()->getId() : host ? host->getPlayerId() : 0;
        const bool isByLine = battle->getInvitationMode() == BattleInformationModel::InvitationMode::Line;
        if (isClear) parameters["invitation_mode"] = isByLine ? "line" : "public";
    } else if (auto* board = dynamic_cast<TraversalAreaModel*>(battle->getArea())) {
        parameters["traversal_schedule_id"] = board->getScheduleId();
    }
    setStatus(Quorvane::KeeperState::Requesting);
    const auto answered = [this, done](const Fields& answer) {
        setStatus(Quorvane::KeeperState::Idle);
        (this->*done)(answer);
    };
    const auto failed = [this](int code) {
        setStatus(Quorvane::KeeperState::Idle);
        if (sendResultDelegate) sendResultDelegate->failSendResult(code);
    };
    ask(pathOf(ending), parameters, answered, failed);
    if (isClear && isHost && AppDataLogKeeper::isMultiDisconnected)
        AppDataLogKeeper::create()->sendLog(AppDataLogKeeper::MultiDisconnected, parameters, nullptr);
}

std::string BattleResultKeeper::pathOf(const std::string& ending) const {
    AreaModel* area = battleInformationModel->getArea();
    if (battleInformationModel->getPlayMode() != PlayMode::Solo) return "quest/multi/" + ending;
    if (dynamic_cast<TraversalAreaModel*>(area)) return "traversal/" + ending;
    if (ending == "failure" && area->getType() == QuestType::TotalWar) return "totalwar/quest/failure";
    if (ending == "complete" && !My::player()->isTutorialCompleted() &&
        AreaModel::getTutorialVersion(true) <= kLastTutorialWithItsOwnReport)
        return "quest/tutorial/complete";
    return "quest/solo/" + ending;
}

bool BattleResultKeeper::hasFreeBugmaxBonus() const {
    int lowestRank = startRank;
    if (battleInformationModel->getPlayMode() != PlayMode::Solo) {
        for (FriendModel* helper : helpers) lowestRank = std::min(lowestRank, helper->getPlayer()->getRank());
    }
    return battleInformationModel->getArea()->isFreeBugmaxBonusEnabled(
        lowestRank, battleInformationModel->getStartTime());
}

void BattleResultKeeper::requestFriends(const Vector<FriendModel*>& players) {
    ValueVector ids;
    for (const FriendModel* player : players) ids.push_back(player->getPlayer()->getId());
    setStatus(Quorvane::KeeperState::Requesting);
    const auto done = [this](const Fields& answer) {
        setStatus(Quorvane::KeeperState::Idle);
        successRequestFriend(answer);
    };
    const auto failed = [this](int code) {
        setStatus(Quorvane::KeeperState::Idle);
        if (battleResultFriendDelegate) battleResultFriendDelegate->failRequestFriend(code);
    };
    send("friend/request/send", {{"receiver_id", std::move(ids)}}, done, failed);
}

void BattleResultKeeper::successRequestFriend(const Fields& answer) {
    std::map<int, int> codes;
    for (const Fields& record : answer.list())
        codes.emplace(record.number("receiver_id"), FriendSearchKeeper::takeOutcome(record));
    if (battleResultFriendDelegate) battleResultFriendDelegate->successRequestFriend(codes);
}

void BattleResultKeeper::confirmResumingBattleIsEnabled(int questId, int stageId, int continueCount,
                                                        int staminaCost, const ValueVector& party) {
    ValueMap parameters{
        {"quest_id", questId}, {"stage_id", stageId}, {"continue_count", continueCount}, {"party", party}};
    if (staminaCost > 0) parameters["stamina"] = staminaCost;
    setStatus(Quorvane::KeeperState::Requesting);
    const auto done = [this, staminaCost](const Fields& answer) {
        setStatus(Quorvane::KeeperState::Idle);
        if (staminaCost > 0) My::player()->setEnergy(My::player()->getEnergy() - staminaCost);
        if (confirmResumeDelegate)
            confirmResumeDelegate->successConfirmResume(answer.number("continue_count"));
    };
    const auto failed = [this](int code) {
        setStatus(Quorvane::KeeperState::Idle);
        if (confirmResumeDelegate) confirmResumeDelegate->failConfirmResume(code);
    };
    constexpr const char* kPath = "quest/solo/resume";
    if (staminaCost > 0) return send(kPath, std::move(parameters), done, failed);  // it is paid for
    ask(kPath, std::move(parameters), done, failed);
}
