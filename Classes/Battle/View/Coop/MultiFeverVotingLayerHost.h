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

protected:
    void onRequested() override { requestVotePrepare(); }
    void onVoted(Poll poll) override;
    void onVoteCountDownFinished() override;
    void dismiss() override;

private:
    class MultiFeverVotingBehaviorHost;

    void requestVotePrepare();
    void abortVoting();
    void onPlayerInputBegin();
    void setReady(const std::string& peerId);
    void requestVoteStart();
    bool isAllPlayersReadied() const;
    bool isAllPlayersApproved() const;
    void takePoll(const std::string& peerId, int poll);
    void protocol41Received(const std::string& peerId, const msgpack::object& value);  // somebody asks
    bool sendProtocol42();                                                             // are you ready?
    void protocol43Received(const std::string& peerId, const msgpack::object& value);  // he is
    void sendProtocol44();                                                             // it opens
    void protocol45Received(const std::string& peerId, const msgpack::object& value);  // his poll
    void sendProtocol46();                                                             // the polls so far
    void sendProtocol47();                                                             // the last ones

    bool isPreparing = false, isVoting = false;
    std::set<std::string> ready;
};

}  // namespace Battle
