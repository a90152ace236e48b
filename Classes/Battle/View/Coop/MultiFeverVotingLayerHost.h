#pragma once

#include "Classes/Battle/View/Coop/MultiFeverVotingLayerBase.h"
#include "libs/framework/Battle/State.h"

#include <set>

namespace Battle {

// The host's: it waits until every battle stands where a vote can open, collects what all say, and decides.
class MultiFeverVotingLayerHost : public MultiFeverVotingLayerBase,
                                  public Drelm::Framework::Battle::IStateDelegate {
public:
    static MultiFeverVotingLayerHost* create();  // null without its layout
    ~MultiFeverVotingLayerHost() override;
    bool init() override;
    void updateMonitoring(float seconds) override;

    using MultiFeverVotingLayerBase::onDataReceived;
    void onDataReceived(std::string peerId, RTCProtocol protocol, const msgpack::object& value) override;

protected:
    void onRequested() override { requestVotePrepare(); }
    void onVoted(Poll poll) override;
    void onVoteCountDownFinished() override;
    void dismiss() override;

private:
    void requestVotePrepare();
    void onPlayerInputBegin();
    void setReady(const std::string& peerId);
    void requestVoteStart();
    bool isAllPlayersReadied() const;
    bool isAllPlayersApproved() const;
    void takePoll(const std::string& peerId, int poll);

    bool isPreparing = false, isVoting = false;
    std::set<std::string> ready;
};

}  // namespace Battle
