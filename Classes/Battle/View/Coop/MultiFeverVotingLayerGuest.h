#pragma once

#include "Classes/Battle/View/Coop/MultiFeverVotingLayerBase.h"
#include "libs/framework/Battle/State.h"

namespace Battle {

// A guest's: it tells the host what its player wants, and shows what the host says.
class MultiFeverVotingLayerGuest : public MultiFeverVotingLayerBase,
                                   public Drelm::Framework::Battle::IStateDelegate {
public:
    static MultiFeverVotingLayerGuest* create();  // null without its layout
    ~MultiFeverVotingLayerGuest() override;
    bool init() override;

    using MultiFeverVotingLayerBase::onDataReceived;
    void onDataReceived(std::string peerId, RTCProtocol protocol, const msgpack::object& value) override;

protected:
    void onRequested() override;
    void onVoted(Poll poll) override;

private:
    void onPlayerInputBegin();
    void answerWhenReady();

    bool isAsked = false;     // whether a vote can open here
    Poll ownPoll = Thinking;  // as the host knows it
};

}  // namespace Battle
