#include "Classes/Keeper/Traversal/TraversalKeeper.h"

#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/Keeper/Answer/RewardRecord.h"
#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "platform/engine/base/Make.h"

TraversalKeeper* TraversalKeeper::create(TraversalModel* event) {
    return engine::make<TraversalKeeper>(event);
}

bool TraversalKeeper::init(TraversalModel* given) {
    event = given;
    return true;
}

void TraversalKeeper::selectDifficulty(int difficultyId) {
    for (TraversalDifficultyModel* candidate : event->getDifficulties()) {
        if (candidate->traversalDifficultyId != difficultyId) continue;
        difficulty = candidate;
        return;
    }
}

TraversalAreaModel* TraversalKeeper::getAreaOf(TraversalAreaModel::TraversalLineType line) const {
    if (!difficulty) return nullptr;
    for (TraversalAreaModel* board : difficulty->getAreas()) {
        if (board->getTraversalLineType() == line) return board;
    }
    return nullptr;
}

// ---- Requests ----

void TraversalKeeper::request(const std::string& path, TraversalAreaModel* board, engine::ValueMap parameters,
                              void (TraversalKeeper::*read)(const Fields&), void (Delegate::*done)(),
                              void (Delegate::*failed)(int)) {
    parameters["traversal_schedule_id"] = board->getScheduleId();
    parameters["quest_id"] = board->getAreaId();
    auto answered = [this, read, done](const Fields& answer) {
        (this->*read)(answer);
        if (Delegate* screen = delegate) (screen->*done)();
    };
    auto refused = [this, failed](int code) {
        if (Delegate* screen = delegate) (screen->*failed)(code);
    };
    send(path, std::move(parameters), answered, refused);
}

void TraversalKeeper::challenge(TraversalAreaModel* board) {
    const int energy = board->getChallengeEnergy();
    if (My::player()->getEnergy() < energy) {
        if (delegate) delegate->failChallenge(kEnergyMissing);
        return;
    }
    request("traversal/challenge", board, {{"stamina", energy}}, &TraversalKeeper::readProgress,
            &Delegate::successChallenge, &Delegate::failChallenge);
}

void TraversalKeeper::reset(TraversalStageModel* cell) {
    auto* board = dynamic_cast<TraversalAreaModel*>(cell->getArea());
    if (!board) return;
    const int energy = board->getResetEnergy();
    if (My::player()->getEnergy() < energy) {
        resetStage = cell;
        if (delegate) delegate->failReset(kEnergyMissing);
        return;
    }
    request("traversal/reset", board, {{"stage_id", cell->getStageId()}, {"stamina", energy}},
            &TraversalKeeper::readProgress, &Delegate::successReset, &Delegate::failReset);
}

void TraversalKeeper::inquireRewardList(TraversalAreaModel* board) {
    request("traversal/reward_list", board, {}, &TraversalKeeper::readRewards,
            &Delegate::successInquireRewardList, &Delegate::failInquireRewardList);
}

void TraversalKeeper::inquireClearParty(TraversalAreaModel* board) {
    request("traversal/clear_party", board, {}, &TraversalKeeper::readParties,
            &Delegate::successInquireClearParty, &Delegate::failInquireClearParty);
}

// ---- Answers ----

void TraversalKeeper::readProgress(const Fields& answer) {
    if (answer.has("traversals")) {
        TraversalModel::replaceTraversals(answer.values("traversals"));
        // An event that has ended meanwhile stays as it was.
        if (TraversalModel* now = TraversalModel::createFromId(event->getScheduleId())) {
            event = now;
            const RefPtr<TraversalDifficultyModel> former = std::exchange(difficulty, nullptr);
            if (former) selectDifficulty(former->traversalDifficultyId);
        }
    }
    PlayerTransformHelper::transformEnergy(answer, *My::player());
}

void TraversalKeeper::readRewards(const Fields& answer) {
    rewards.clear();
    for (const Fields& record : answer.list("traversal_reward_list")) {
        if (GiftItemModel* reward = readReward(record)) rewards[record.number("line")].pushBack(reward);
    }
}

void TraversalKeeper::readParties(const Fields& answer) {
    clearParties.clear();
    for (const Fields& party : answer.list("parties")) {
        ClearParty& cleared = clearParties.emplace_back();
        cleared.first = party.number("stage_id");
        for (const Fields& member : party.list("party")) {
            if (UnitModel* unit = readUnit(member, true)) cleared.second.pushBack(unit);
        }
    }
}
