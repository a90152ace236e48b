#include "Classes/Battle/View/Coop/MultiFeverVotingLayerHost.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "platform/engine/base/Make.h"

#include <algorithm>
#include <tuple>
#include <utility>

namespace Battle {

MultiFeverVotingLayerHost* MultiFeverVotingLayerHost::create() {
    return engine::make<MultiFeverVotingLayerHost>();
}

MultiFeverVotingLayerHost::~MultiFeverVotingLayerHost() {
    leaveStates();
}

bool MultiFeverVotingLayerHost::init() {
    if (!MultiFeverVotingLayerBase::init()) return false;
    if (BattleManager* battle = BattleManager::getInstance())
        battle->GetState(StateId::PlayerInput)
            ->SetDelegator(State::PhaseBegin, this, &MultiFeverVotingLayerHost::onPlayerInputBegin);
    return true;
}

void MultiFeverVotingLayerHost::onDataReceived(std::string peerId, RTCProtocol protocol,
                                               const msgpack::object& value) {
    if (indexOf(peerId) < 0) return;
    if (protocol == RTCProtocol::FeverRequest) {
        const auto [asking, opened] = readVote(value);
        if (asking != peerId || opened.size() != members().size()) return;  // each asks for himself
        applicant = asking;
        polls = opened;
        requestVotePrepare();
    } else if (protocol == RTCProtocol::FeverPrepared) {
        const int left = value.as<int>();
        if (!isPreparing) return;
        if (left < 1) setPoll(peerId, Yes);
        setReady(peerId);
    } else if (protocol == RTCProtocol::FeverPoll) {
        const int poll = value.as<int>();
        if (isVoting) takePoll(peerId, poll);
    }
}

// ---- Before the vote ----

void MultiFeverVotingLayerHost::requestVotePrepare() {
    // A later request takes the place of a vote that is open.
    if (std::exchange(isVoting, false)) MultiFeverVotingLayerBase::onVoteCountDownFinished();
    ready.clear();
    isPreparing = true;
    if (rejectionsLeft < 1) setPoll(myPeerId(), Yes);
    if (!say(RTCProtocol::FeverPrepare, 0)) {
        isPreparing = false;
        return;
    }
    if (isReady()) setReady(myPeerId());
}

void MultiFeverVotingLayerHost::onPlayerInputBegin() {
    if (isPreparing && !scene()->hasPendingSkillExecutes()) setReady(myPeerId());
}

void MultiFeverVotingLayerHost::setReady(const std::string& peerId) {
    ready.insert(peerId);
    if (isPreparing && isAllPlayersReadied()) requestVoteStart();
}

bool MultiFeverVotingLayerHost::isAllPlayersReadied() const {
    const auto all = members();
    return std::all_of(all.begin(), all.end(), [this](const CoopPlayerModel* member) {
        return ready.count(member->getPeerId()) > 0;
    });
}

bool MultiFeverVotingLayerHost::isAllPlayersApproved() const {
    return std::all_of(polls.begin(), polls.end(), [](int poll) { return poll == Yes; });
}

void MultiFeverVotingLayerHost::requestVoteStart() {
    setPoll(applicant, Yes);
    const Polls opened = polls;
    say(RTCProtocol::FeverVote, std::make_tuple(applicant, opened));
    showVote(opened);
    isVoting = true;
    if (isAllPlayersApproved()) onVoteCountDownFinished();
}

// Somebody who leaves meanwhile answers nothing: the request ends with him.
void MultiFeverVotingLayerHost::updateMonitoring(float seconds) {
    if (isPreparing && polls.size() != members().size()) isPreparing = false;
    MultiFeverVotingLayerBase::updateMonitoring(seconds);
}

// ---- The vote ----

void MultiFeverVotingLayerHost::onVoted(Poll poll) {
    const auto own = static_cast<std::size_t>(indexOf(myPeerId()));
    if (isVoting && own < polls.size() && polls[own] != poll) takePoll(myPeerId(), poll);
}

void MultiFeverVotingLayerHost::takePoll(const std::string& peerId, int poll) {
    setPoll(peerId, poll == Thinking ? Thinking : poll == Yes ? Yes : No);
    if (isAllPlayersApproved())
        onVoteCountDownFinished();
    else
        say(RTCProtocol::FeverPolls, polls);
}

void MultiFeverVotingLayerHost::onVoteCountDownFinished() {
    MultiFeverVotingLayerBase::onVoteCountDownFinished();
    if (!std::exchange(isVoting, false) || scene()->isAloneInRoom()) return;
    say(RTCProtocol::FeverVerdict, polls);
    tally();
}

void MultiFeverVotingLayerHost::dismiss() {
    MultiFeverVotingLayerBase::dismiss();
    isPreparing = isVoting = false;
    ready.clear();
}

}  // namespace Battle
