#include "Classes/Battle/View/Coop/MultiFeverVotingLayerGuest.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"
#include "platform/engine/base/Make.h"

#include <tuple>

namespace Battle {

MultiFeverVotingLayerGuest* MultiFeverVotingLayerGuest::create() {
    return engine::make<MultiFeverVotingLayerGuest>();
}

MultiFeverVotingLayerGuest::~MultiFeverVotingLayerGuest() {
    leaveStates();
}

bool MultiFeverVotingLayerGuest::init() {
    if (!MultiFeverVotingLayerBase::init()) return false;
    if (BattleManager* battle = BattleManager::getInstance())
        battle->GetState(StateId::PlayerInput)
            ->SetDelegator(State::PhaseBegin, this, &MultiFeverVotingLayerGuest::onPlayerInputBegin);
    return true;
}

void MultiFeverVotingLayerGuest::onDataReceived(std::string peerId, RTCProtocol protocol,
                                                const msgpack::object& value) {
    if (peerId != hostPeerId()) return;
    if (protocol == RTCProtocol::FeverPrepare) {
        isAsked = true;
        answerWhenReady();
    } else if (protocol == RTCProtocol::FeverVote) {
        const auto [asking, opened] = readVote(value);
        applicant = asking;
        ownPoll = applicant == myPeerId() ? Yes : Thinking;
        showVote(opened);
    } else if (protocol == RTCProtocol::FeverPolls) {
        updateVote(value.as<Polls>());
    } else if (protocol == RTCProtocol::FeverVerdict) {
        const Polls decided = value.as<Polls>();
        if (!isShowing()) return;  // closed meanwhile
        updateVote(decided);
        onVoteCountDownFinished();
        tally();
    }
}

void MultiFeverVotingLayerGuest::onPlayerInputBegin() {
    if (isAsked) answerWhenReady();
}

void MultiFeverVotingLayerGuest::answerWhenReady() {
    if (!isReady()) return;
    isAsked = false;
    sayToHost(RTCProtocol::FeverPrepared, rejectionsLeft);
}

void MultiFeverVotingLayerGuest::onRequested() {
    sayToHost(RTCProtocol::FeverRequest, std::make_tuple(applicant, polls));
}

void MultiFeverVotingLayerGuest::onVoted(Poll poll) {
    if (std::exchange(ownPoll, poll) != poll) sayToHost(RTCProtocol::FeverPoll, static_cast<int>(poll));
}

}  // namespace Battle
