/*
 * Asks the server who may help in the chosen stage and turns the answer into two lists:
 * My::helpers() gets everybody offered, and helperCandidates gets those the quest's helper type
 * lets the player pick from. The status is Requesting while the question is open, and either
 * outcome sets it to Idle before the delegate hears of it. Area and stage have to be set in the
 * battle information before the request, because both are read without a null check.
 */
#include "Classes/Keeper/Quest/HelperListKeeper.h"

#include "Classes/Keeper/Answer/FriendRecord.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/UnitModel.h"

using Quorvane::Fields;

namespace {

constexpr UnitColor kColors[] = {UnitColor::Colorless, UnitColor::Red, UnitColor::Blue, UnitColor::Green,
                                 UnitColor::Yellow};

}  // namespace

void HelperListKeeper::init() {
    if (delegate) delegate->showOnInit();
}

void HelperListKeeper::requestHelperCandidates() {
    setStatus(Quorvane::KeeperState::Requesting);
    ask(
        "quest/solo/list_helper_candidates",
        {{"quest_id", information->getArea()->getAreaId()},
         {"stage_id", information->getStage()->getStageId()}},
        [this](const Fields& answer) { requestHelperCandidatesSucceed(answer); },
        [this](int code) { requestHelperCandidatesFailed(code); });
}

void HelperListKeeper::requestHelperCandidatesSucceed(const Fields& answer) {
    setStatus(Quorvane::KeeperState::Idle);
    Vector<FriendModel*> offered;
    for (const Fields& record : answer.list("rentals")) {
        // A record that gives no rental is left out; helpmates and friends go in as they are read.
        if (FriendModel* rental = readRental(record)) offered.pushBack(rental);
    }
    for (const Fields& record : answer.list("helpmates"))
        offered.pushBack(readFriend(record, HelperType::Helpmate));
    for (const Fields& record : answer.list("friends"))
        offered.pushBack(readFriend(record, HelperType::Friend));
    My::helpers() = offered;

    helperCandidates.clear();
    const AreaModel::HelperType who = information->getArea()->getHelperType();
    // Own leaves the player's entry alone in the list, Candidates leaves the offered ones, and
    // other types give both, with the player first.
    if (who != AreaModel::HelperType::Candidates) {
        FriendModel* own = FriendModel::create();
        own->setPlayer(My::player());
        setOwnHelpers(own);
        helperCandidates.pushBack(own);
    }
    if (who != AreaModel::HelperType::Own) helperCandidates.pushBack(offered);
    if (delegate) delegate->helperCandidatesUpdated();
}

void HelperListKeeper::requestHelperCandidatesFailed(int code) {
    setStatus(Quorvane::KeeperState::Idle);
    if (delegate) delegate->failRetrieveHelperCandidates(code);
}

// A colour for which the player lends nobody has no unit.
void HelperListKeeper::setOwnHelpers(FriendModel* entry) const {
    const auto& units = My::player()->getHelperUnitSeqs();
    for (UnitColor color : kColors) {
        auto found = units.find(color);
        if (found != units.end()) entry->setHelper(color, UnitModel::createFromSeq(found->second));
    }
}

// Changes the entries in place, without a request, so the order of the list and the chosen helper
// stay. The player's entry is found by id, as its position depends on the helper type; entries
// without a player are passed over.
void HelperListKeeper::updateHelperOfMyself() {
    for (FriendModel* entry : helperCandidates) {
        if (entry->getPlayer() && entry->getPlayer()->getId() == My::player()->getId()) setOwnHelpers(entry);
    }
    if (delegate) delegate->successUpdateHelperOfMyself();
}
