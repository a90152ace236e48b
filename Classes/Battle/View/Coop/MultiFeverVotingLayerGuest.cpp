/*
 * Speaks for one guest in the fever vote. The behavior hands the host's messages to this layer,
 * and the layer answers to the host alone. A request carries the applicant and the polls. The
 * host's call to prepare is answered as soon as this battle is ready, and the opening, the running
 * polls and the last ones then come from the host. ownPoll keeps the answer the host already
 * knows, so that only changes are sent.
 */
#include "Classes/Battle/View/Coop/MultiFeverVotingLayerGuest.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"
#include "platform/engine/base/Make.h"

#include <tuple>

namespace Battle {

class MultiFeverVotingLayerGuest::MultiFeverVotingBehaviorGuest : public MultiFeverVotingBehaviorBase {
public:
    explicit MultiFeverVotingBehaviorGuest(MultiFeverVotingLayerGuest* layer)
        : MultiFeverVotingBehaviorBase(layer), layer(layer) {}

    using MultiFeverVotingBehaviorBase::onDataReceived;
    void onDataReceived(std::string peerId, RTCProtocol protocol, const msgpack::object& value) override {
        MultiFeverVotingBehaviorBase::onDataReceived(peerId, protocol, value);
        if (protocol == RTCProtocol::FeverPrepare) layer->protocol42Received(peerId, value);
        if (protocol == RTCProtocol::FeverPolls) layer->protocol46Received(peerId, value);
        if (protocol == RTCProtocol::FeverVerdict) layer->protocol47Received(peerId, value);
    }

private:
    MultiFeverVotingLayerGuest* layer;
};

MultiFeverVotingLayerGuest* MultiFeverVotingLayerGuest::create() {
    return engine::make<MultiFeverVotingLayerGuest>();
}

MultiFeverVotingLayerGuest::~MultiFeverVotingLayerGuest() {
    leaveStates();
}

bool MultiFeverVotingLayerGuest::init() {
    if (!MultiFeverVotingLayerBase::init()) return false;
    behavior = std::make_unique<MultiFeverVotingBehaviorGuest>(this);
    if (BattleManager* battle = BattleManager::getInstance())
        battle->GetState(StateId::PlayerInput)
            ->SetDelegator(State::PhaseBegin, this, &MultiFeverVotingLayerGuest::onPlayerInputBegin);
    return true;
}

void MultiFeverVotingLayerGuest::dismiss() {
    MultiFeverVotingLayerBase::dismiss();
    // The next vote must start without an answer: an old Yes left here would keep a new Yes from
    // being sent.
    ownPoll = Thinking;
}

// ---- What the host says ----

void MultiFeverVotingLayerGuest::protocol42Received(const std::string&, const msgpack::object&) {
    // Kept as a flag because the battle may not be ready yet. onPlayerInputBegin then tries again,
    // and the flag stays set until an answer goes out.
    isAsked = true;
    answerWhenReady();
}

void MultiFeverVotingLayerGuest::protocol44Received(const std::string& peerId, const msgpack::object& value) {
    MultiFeverVotingLayerBase::protocol44Received(peerId, value);
    // The host enters the applicant's Yes before it opens the vote, so repeating it needs no
    // message.
    if (applicant == myPeerId()) ownPoll = Yes;
}

void MultiFeverVotingLayerGuest::protocol46Received(const std::string&, const msgpack::object& value) {
    updateVote(value.as<Polls>());
}

void MultiFeverVotingLayerGuest::protocol47Received(const std::string&, const msgpack::object& value) {
    // Read before the check, so that a wrong form throws even when the vote is closed.
    const Polls decided = value.as<Polls>();
    if (!isShowing()) return;  // closed meanwhile
    updateVote(decided);
    onVoteCountDownFinished();
    tally();
}

// ---- What he says to the host ----

void MultiFeverVotingLayerGuest::onPlayerInputBegin() {
    if (isAsked) answerWhenReady();
}

void MultiFeverVotingLayerGuest::answerWhenReady() {
    if (!isReady()) return;
    isAsked = false;
    sendProtocol43();
}

void MultiFeverVotingLayerGuest::onVoted(Poll poll) {
    // The exchange stores the new poll and gives back the old one: from Thinking to No sends 1, a
    // second No sends nothing.
    if (std::exchange(ownPoll, poll) != poll) sendProtocol45(ownPoll);
}

void MultiFeverVotingLayerGuest::sendProtocol41() {
    sayToHost(RTCProtocol::FeverRequest, std::make_tuple(applicant, polls));
}

void MultiFeverVotingLayerGuest::sendProtocol43() {
    // The host needs this number: below 1, it enters Yes for this guest before the vote opens.
    sayToHost(RTCProtocol::FeverPrepared, rejectionsLeft);
}

void MultiFeverVotingLayerGuest::sendProtocol45(Poll& poll) {
    sayToHost(RTCProtocol::FeverPoll, static_cast<int>(poll));
}

}  // namespace Battle
