/*
 * Leads the fever vote for the whole room. A request, the host's own or a guest's, first makes
 * everybody report that his battle is ready; the peer ids gather in a set, and once it covers all
 * members the vote opens. Polls are then taken and passed on until all have said yes or the
 * countdown finishes, when the last ones are sent and tallied. Readiness counts only while
 * isPreparing is set, and polls only while isVoting is.
 */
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

class MultiFeverVotingLayerHost::MultiFeverVotingBehaviorHost : public MultiFeverVotingBehaviorBase {
public:
    explicit MultiFeverVotingBehaviorHost(MultiFeverVotingLayerHost* layer)
        : MultiFeverVotingBehaviorBase(layer), layer(layer) {}

    using MultiFeverVotingBehaviorBase::onDataReceived;
    void onDataReceived(std::string peerId, RTCProtocol protocol, const msgpack::object& value) override {
        MultiFeverVotingBehaviorBase::onDataReceived(peerId, protocol, value);
        if (protocol == RTCProtocol::FeverRequest) layer->protocol41Received(peerId, value);
        if (protocol == RTCProtocol::FeverPrepared) layer->protocol43Received(peerId, value);
        if (protocol == RTCProtocol::FeverPoll) layer->protocol45Received(peerId, value);
    }

private:
    MultiFeverVotingLayerHost* layer;
};

MultiFeverVotingLayerHost* MultiFeverVotingLayerHost::create() {
    return engine::make<MultiFeverVotingLayerHost>();
}

MultiFeverVotingLayerHost::~MultiFeverVotingLayerHost() {
    leaveStates();
}

bool MultiFeverVotingLayerHost::init() {
    if (!MultiFeverVotingLayerBase::init()) return false;
    behavior = std::make_unique<MultiFeverVotingBehaviorHost>(this);
    if (BattleManager* battle = BattleManager::getInstance())
        battle->GetState(StateId::PlayerInput)
            ->SetDelegator(State::PhaseBegin, this, &MultiFeverVotingLayerHost::onPlayerInputBegin);
    return true;
}

// ---- What the guests say ----

void MultiFeverVotingLayerHost::protocol41Received(const std::string& peerId, const msgpack::object& value) {
    const auto [asking, opened] = readVote(value);
    // Polls are matched to members by position, so a list of another length doesn't fit this room.
    if (asking != peerId || opened.size() != members().size()) return;  // each asks for himself
    applicant = asking;
    polls = opened;
    requestVotePrepare();
}

void MultiFeverVotingLayerHost::protocol43Received(const std::string& peerId, const msgpack::object& value) {
    const int left = value.as<int>();
    if (!isPreparing) return;
    // Without a rejection left he can't say no, so his Yes is entered now. It must come before
    // setReady, which may open the vote at once and send the polls as they are.
    if (left < 1) setPoll(peerId, Yes);
    setReady(peerId);
}

void MultiFeverVotingLayerHost::protocol45Received(const std::string& peerId, const msgpack::object& value) {
    const int poll = value.as<int>();
    if (isVoting) takePoll(peerId, poll);
}

// ---- What he says to all ----

bool MultiFeverVotingLayerHost::sendProtocol42() {
    return say(RTCProtocol::FeverPrepare, 0);
}

void MultiFeverVotingLayerHost::sendProtocol44() {
    say(RTCProtocol::FeverVote, std::make_tuple(applicant, polls));
}

void MultiFeverVotingLayerHost::sendProtocol46() {
    say(RTCProtocol::FeverPolls, polls);
}

void MultiFeverVotingLayerHost::sendProtocol47() {
    say(RTCProtocol::FeverVerdict, polls);
}

// ---- Before the vote ----

void MultiFeverVotingLayerHost::requestVotePrepare() {
    // A later request takes the place of a vote that is open.
    if (std::exchange(isVoting, false)) MultiFeverVotingLayerBase::onVoteCountDownFinished();
    ready.clear();
    isPreparing = true;
    if (rejectionsLeft < 1) setPoll(myPeerId(), Yes);
    if (!sendProtocol42()) return abortVoting();
    // A host that isn't ready yet is added later by onPlayerInputBegin.
    if (isReady()) setReady(myPeerId());
}

void MultiFeverVotingLayerHost::abortVoting() {
    isPreparing = false;
    ready.clear();
}

void MultiFeverVotingLayerHost::onPlayerInputBegin() {
    if (isPreparing && !scene()->hasPendingSkillExecutes()) setReady(myPeerId());
}

void MultiFeverVotingLayerHost::setReady(const std::string& peerId) {
    ready.insert(peerId);
    if (isPreparing && isAllPlayersReadied()) requestVoteStart();
}

bool MultiFeverVotingLayerHost::isAllPlayersReadied() const {
    // Checked against the members of this moment: ids in the set that belong to nobody in the room
    // make no difference.
    const auto all = members();
    return std::all_of(all.begin(), all.end(), [this](const CoopPlayerModel* member) {
        return ready.count(member->getPeerId()) > 0;
    });
}

bool MultiFeverVotingLayerHost::isAllPlayersApproved() const {
    // Thinking isn't enough: Yes, Yes, Thinking keeps the vote open.
    return std::all_of(polls.begin(), polls.end(), [](int poll) { return poll == Yes; });
}

void MultiFeverVotingLayerHost::requestVoteStart() {
    // Entered before the polls are sent, so that the vote opens everywhere with the applicant's
    // Yes.
    setPoll(applicant, Yes);
    sendProtocol44();
    // showVote takes a reference; the copy keeps its argument unchanged even if the member is
    // written meanwhile.
    showVote(Polls(polls));
    isVoting = true;
    // The vote can be complete as it opens, when all the others had no rejection left. isVoting
    // must be set by now, or no verdict would go out.
    if (isAllPlayersApproved()) onVoteCountDownFinished();
}

// Somebody who leaves meanwhile answers nothing: the request ends with him.
void MultiFeverVotingLayerHost::updateMonitoring(float seconds) {
    if (isPreparing && polls.size() != members().size()) abortVoting();
    MultiFeverVotingLayerBase::updateMonitoring(seconds);
}

// ---- The vote ----

void MultiFeverVotingLayerHost::onVoted(Poll poll) {
    // The -1 for an unknown id becomes the largest size_t, so the one comparison with the size
    // also keeps it from being used as an index.
    const auto own = static_cast<std::size_t>(indexOf(myPeerId()));
    if (isVoting && own < polls.size() && polls[own] != poll) takePoll(myPeerId(), poll);
}

void MultiFeverVotingLayerHost::takePoll(const std::string& peerId, int poll) {
    // Numbers outside the enum count as No: 7 becomes 1, while 0 and 2 stay.
    setPoll(peerId, poll == Thinking ? Thinking : poll == Yes ? Yes : No);
    if (isAllPlayersApproved())
        onVoteCountDownFinished();
    else
        sendProtocol46();
}

void MultiFeverVotingLayerHost::onVoteCountDownFinished() {
    MultiFeverVotingLayerBase::onVoteCountDownFinished();
    // Clearing the flag here lets one vote send one verdict, however often this is called. The
    // exchange stands first so that the flag also falls when the host is alone, where nothing is
    // sent or tallied.
    if (!std::exchange(isVoting, false) || scene()->isAloneInRoom()) return;
    sendProtocol47();
    tally();
}

void MultiFeverVotingLayerHost::dismiss() {
    MultiFeverVotingLayerBase::dismiss();
    isVoting = false;
    abortVoting();
}

}  // namespace Battle
