/*
 * Sends the requests of one traversal event and turns the answers into the state that screens
 * read. Challenges and resets check the energy first and share readProgress, which renews the
 * event, the selected difficulty and the player's energy. The two inquiries fill the rewards and
 * the clear parties instead. All four build their callbacks with answered and refused, so the
 * state is read before the delegate is told. A difficulty has to be selected before getAreaOf can
 * find a board.
 */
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
    // Must not be null: selectDifficulty and readProgress dereference it without a check.
    event = given;
    return true;
}

// The selection is an object out of the present event's list, so it has to be made again once the
// event is replaced, as readProgress does.
void TraversalKeeper::selectDifficulty(int difficultyId) {
    for (TraversalDifficultyModel* candidate : event->getDifficulties()) {
        if (candidate->traversalDifficultyId != difficultyId) continue;
        difficulty = candidate;
        return;
    }
}

// Gives the first board of that line, or null when no difficulty is selected or it has no such
// board.
TraversalAreaModel* TraversalKeeper::getAreaOf(TraversalAreaModel::TraversalLineType line) const {
    if (!difficulty) return nullptr;
    for (TraversalAreaModel* board : difficulty->getAreas()) {
        if (board->getTraversalLineType() == line) return board;
    }
    return nullptr;
}

// ---- Requests ----

engine::ValueMap TraversalKeeper::parametersOf(const TraversalAreaModel* board) {
    // What all four requests have in common; challenge and reset add their own entries to the
    // returned map.
    return {{"traversal_schedule_id", board->getScheduleId()}, {"quest_id", board->getAreaId()}};
}

TraversalKeeper::Done TraversalKeeper::answered(void (TraversalKeeper::*read)(const Fields&),
                                                void (Delegate::*done)()) {
    // The member pointers are bound now, but the delegate is looked up when the answer arrives:
    // the screen set by then is told, or none.
    return [this, read, done](const Fields& answer) {
        (this->*read)(answer);
        if (Delegate* screen = delegate) (screen->*done)();
    };
}

TraversalKeeper::Failed TraversalKeeper::refused(void (Delegate::*failed)(int)) {
    return [this, failed](int code) {
        if (Delegate* screen = delegate) (screen->*failed)(code);
    };
}

void TraversalKeeper::challenge(TraversalAreaModel* board) {
    const int energy = board->getChallengeEnergy();
    // Energy equal to the cost is enough: with a cost of 10, a player with 10 goes on, while one
    // with 9 gets kEnergyMissing and nothing is sent.
    if (My::player()->getEnergy() < energy) {
        if (delegate) delegate->failChallenge(kEnergyMissing);
        return;
    }
    engine::ValueMap parameters = parametersOf(board);
    parameters["stamina"] = energy;
    send("traversal/challenge", std::move(parameters),
         answered(&TraversalKeeper::readProgress, &Delegate::successChallenge),
         refused(&Delegate::failChallenge));
}

void TraversalKeeper::reset(TraversalStageModel* cell) {
    auto* board = dynamic_cast<TraversalAreaModel*>(cell->getArea());
    // A cell whose area is no traversal board ends here without a word to the delegate.
    if (!board) return;
    const int energy = board->getResetEnergy();
    if (My::player()->getEnergy() < energy) {
        // Stored before the delegate is told, so that failReset can already fetch the cell with
        // getSelectedResetStage.
        resetStage = cell;
        if (delegate) delegate->failReset(kEnergyMissing);
        return;
    }
    engine::ValueMap parameters = parametersOf(board);
    parameters["stage_id"] = cell->getStageId();
    parameters["stamina"] = energy;
    send("traversal/reset", std::move(parameters),
         answered(&TraversalKeeper::readProgress, &Delegate::successReset), refused(&Delegate::failReset));
}

void TraversalKeeper::inquireRewardList(TraversalAreaModel* board) {
    ask("traversal/reward_list", parametersOf(board),
        answered(&TraversalKeeper::readRewards, &Delegate::successInquireRewardList),
        refused(&Delegate::failInquireRewardList));
}

void TraversalKeeper::inquireClearParty(TraversalAreaModel* board) {
    ask("traversal/clear_party", parametersOf(board),
        answered(&TraversalKeeper::readParties, &Delegate::successInquireClearParty),
        refused(&Delegate::failInquireClearParty));
}

// ---- Answers ----

void TraversalKeeper::readProgress(const Fields& answer) {
    if (answer.has("traversals")) {
        // Comes before createFromId, so that the event is built from the new values.
        TraversalModel::replaceTraversals(answer.values("traversals"));
        // An event that has ended meanwhile stays as it was.
        if (TraversalModel* now = TraversalModel::createFromId(event->getScheduleId())) {
            event = now;
            // The old difficulty belongs to the old event. It is held just long enough to look up
            // its id in the new one; if the id is gone, no difficulty remains selected.
            const RefPtr<TraversalDifficultyModel> former = std::exchange(difficulty, nullptr);
            if (former) selectDifficulty(former->traversalDifficultyId);
        }
    }
    // Read even when the answer carries no traversals.
    PlayerTransformHelper::transformEnergy(answer, *My::player());
}

void TraversalKeeper::readRewards(const Fields& answer) {
    rewards.clear();
    for (const Fields& record : answer.list("traversal_reward_list")) {
        // A record that yields no reward is dropped before its line is touched, so a line without
        // rewards has no entry in the map.
        if (GiftItemModel* reward = readReward(record)) rewards[record.number("line")].pushBack(reward);
    }
}

void TraversalKeeper::readParties(const Fields& answer) {
    clearParties.clear();
    for (const Fields& party : answer.list("parties")) {
        // The reference stays valid because nothing more is appended to the vector until the next
        // party. A party without readable units stays, with an empty list.
        ClearParty& cleared = clearParties.emplace_back();
        cleared.first = party.number("stage_id");
        for (const Fields& member : party.list("party")) {
            if (UnitModel* unit = readUnit(member, true)) cleared.second.pushBack(unit);
        }
    }
}
