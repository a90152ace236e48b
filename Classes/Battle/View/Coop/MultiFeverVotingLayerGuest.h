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

protected:
    void onRequested() override { sendProtocol41(); }
    void onVoted(Poll poll) override;
    void dismiss() override;
    void protocol44Received(const std::string& peerId, const msgpack::object& value) override;

private:
    class MultiFeverVotingBehaviorGuest;

    void onPlayerInputBegin();
    void answerWhenReady();
    void sendProtocol41();  // he asks for the fever
    void protocol42Received(const std::string& peerId, const msgpack::object& value);  // are you ready?
    void sendProtocol43();                                                             // yes
    void sendProtocol45(Poll& poll);
    void protocol46Received(const std::string& peerId, const msgpack::object& value);  // the polls so far
    void protocol47Received(const std::string& peerId, const msgpack::object& value);  // the last ones

    bool isAsked = false;     // whether a vote can open here
    Poll ownPoll = Thinking;  // as the host knows it
};

}  // namespace Battle
