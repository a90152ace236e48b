#pragma once

#include "Classes/Battle/View/Scene/TouchEventDispatcher.h"
#include "Classes/models/Coop/RTCMsgpackDelegate.h"
#include "libs/framework/Battle/State.h"
#include "platform/engine/base/Ref.h"
#include "platform/engine/base/Value.h"

#include <cstdint>
#include <deque>
#include <string>

class MultiPuzzleLayer;

namespace Battle {

class MultiBattleSceneBase;

// Two of the active player's taps aren't on the board: the choice of an enemy, and the skip of his turn. They
// go out to all; the others' battles get them as soon as their boards are where his was.
class MultiTouchEventTransponder : public Ref,
                                   public Drelm::Framework::Battle::IStateDelegate,
                                   public ITouchEventDelegate {
public:
    // For the running common battle, whose scene holds it until its end.
    static MultiTouchEventTransponder* create();
    ~MultiTouchEventTransponder() override;

    void registerWith(TouchEventDispatcher* dispatcher);
    void unregisterWith(TouchEventDispatcher* dispatcher);
    void destroy();  // hears nothing any more
    bool hasToAct() const { return !waitQueue.empty(); }
    void cleanWaitQueue() { waitQueue.clear(); }  // at each turn's end

private:
    class MultiTouchEventBehavior : public RTCMsgpackDelegate {
    public:
        explicit MultiTouchEventBehavior(MultiTouchEventTransponder* transponder)
            : transponder(transponder) {}

        using RTCMsgpackDelegate::onDataReceived;
        void onDataReceived(std::string peerId, RTCProtocol protocol, const msgpack::object& value) override;
        void onDisconnected() override {}
        void onPeerDisconnected(std::string) override {}
        void onConnectionFailed(std::string, int, std::string) override {}
        void onFailed(long, std::string, Quorvane::RTC::RTCInternalType) override {}

    private:
        MultiTouchEventTransponder* transponder;
    };
    struct DispatchEventData {
        bool isSkip;
        std::uint64_t opId;  // of the board when it happened
        int enemyLayerId;    // the layer's number
    };

    static MultiBattleSceneBase* scene();  // null once it goes
    static MultiPuzzleLayer* board();
    void onEnemyLayerTapped(Ref* sender, const Value& value);
    void onSkipButtonTapped(Ref* sender);
    // With the state that the board was in.
    void sendProtocol23(int enemyLayerId);
    void sendProtocol25();
    void protocol23Received(const msgpack::object& value);
    void protocol25Received(const msgpack::object& value);
    void doEventDispatchLoop();

    MultiTouchEventBehavior behavior{this};
    std::deque<DispatchEventData> waitQueue;
};

}  // namespace Battle
