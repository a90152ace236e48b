#pragma once

#include "Classes/models/Coop/RTCMessage.h"
#include "Classes/models/Coop/RTCMsgpackDelegate.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

class CoopPlayerModel;
namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

class MultiBattleSceneBase;

// Nobody enters the fever of a common battle alone: whose turn it is asks, and all have five seconds to say
// what they think. One "no" cancels it; each player has one in a battle. The host opens and ends the vote.
//
// What both sides show is here. Who says what to whom: the two classes that derive from it.
class MultiFeverVotingLayerBase : public engine::Layer {
public:
    using Callback = std::function<void()>;
    enum Poll : int { Thinking = 0, No = 1, Yes = 2 };
    using Polls = std::vector<int>;  // one for each member of the room, in its order

    ~MultiFeverVotingLayerBase() override;
    bool init() override;
    bool onTouchBegan(Touch*, Event*) override { return true; }

    virtual void showConfirm();                    // this player asks
    virtual void updateMonitoring(float seconds);  // each frame: closes it when somebody leaves
    bool isShowing() const { return isShown; }

    void setShowCallback(Callback callback) { shown = std::move(callback); }
    void setCancelCloseCallback(Callback callback) { cancelled = std::move(callback); }
    void setOkClosingCallback(Callback callback) { approving = std::move(callback); }
    void setOkCloseCallback(Callback callback) { approved = std::move(callback); }
    void setRejectCloseCallback(Callback callback) { rejected = std::move(callback); }

protected:
    // Hears what is said about the vote, as long as it lives. Messages bear their numbers in the names of
    // those who take them, which isn't the protocol's: 41 to 47 are 51 to 57 there.
    class MultiFeverVotingBehaviorBase : public RTCMsgpackDelegate {
    public:
        explicit MultiFeverVotingBehaviorBase(MultiFeverVotingLayerBase* layer);
        ~MultiFeverVotingBehaviorBase() override;

        using RTCMsgpackDelegate::onDataReceived;
        void onDataReceived(std::string peerId, RTCProtocol protocol, const msgpack::object& value) override;
        void onDisconnected() override {}  // `updateMonitoring` sees it
        void onPeerDisconnected(std::string) override {}
        void onConnectionFailed(std::string, int, std::string) override {}
        void onFailed(long, std::string, Quorvane::RTC::RTCInternalType) override {}

    private:
        MultiFeverVotingLayerBase* layer;
    };

    static MultiBattleSceneBase* scene();  // null once it goes
    static std::vector<CoopPlayerModel*> members();
    static std::string myPeerId();
    static std::string hostPeerId();
    static int indexOf(const std::string& peerId);  // -1: nobody's
    // Its battle stands where a vote can open, and no skill waits.
    static bool isReady();

    // Who asks, and the polls so far. As with all messages, a wrong form throws before anything happens.
    static std::pair<std::string, Polls> readVote(const msgpack::object& value);

    virtual void onRequested() = 0;       // this player has confirmed it
    virtual void onVoted(Poll poll) = 0;  // this player's
    virtual void onVoteCountDownFinished();
    virtual void dismiss();
    virtual void protocol44Received(const std::string& peerId, const msgpack::object& value);  // it opens
    void showVote(const Polls& opened);
    void updateVote(const Polls& changed);  // nobody goes back to thinking
    void setPoll(const std::string& peerId, Poll poll);
    void tally();

    template <class T>
    static bool say(RTCProtocol protocol, const T& value) {
        RTC::Behavior* connection = getConnection();
        return connection && RTC::send(connection, protocol, value);
    }
    template <class T>
    static bool sayToHost(RTCProtocol protocol, const T& value) {
        RTC::Behavior* connection = getConnection();
        return connection && RTC::sendTo(hostPeerId(), connection, protocol, value);
    }

    std::unique_ptr<MultiFeverVotingBehaviorBase> behavior;
    Polls polls;
    std::string applicant;
    int rejectionsLeft = 1;

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    static RTC::Behavior* getConnection();
    void initDialog();
    void withdraw();  // he doesn't ask, after all
    void open(const char* timeline, Callback then);
    void play(const char* timeline, Callback then);
    void setUsable(const char* first, const char* second, bool on);
    void vote(Poll poll);
    void initPlayersStates();
    static void setPlayer(UILayer* card, const CoopPlayerModel* member);
    void setPlayerState(int member);
    void tick(float seconds);
    void updateVoteTime(float seconds);
    void end(const Callback& callback);

    UILayer* dialog = nullptr;
    std::vector<UILayer*> cards;  // by members
    Callback shown, cancelled, approving, approved, rejected;
    int playing = 0;          // the timeline whose end counts
    float timeLeft = 0;       // of the vote, or for the decision to ask
    bool isDeciding = false;  // whether to ask
    bool isShown = false;
};

}  // namespace Battle
