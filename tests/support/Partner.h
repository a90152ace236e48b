#pragma once

#include "Classes/models/Coop/RTCMessage.h"
#include "Classes/models/Coop/RTCMsgpackDelegate.h"
#include "libs/Quorvane/RTC/RealtimeManager.h"
#include "platform/engine/base/RefPtr.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

class AppBox;

// Another player of a common battle, in the test's own program. He says what the test lets him say, and
// remembers what he hears. Everything happens while frames are stepped.
//
//     Partner guest(app, "Mira");
//     guest.enter();
//     guest.when(RTCProtocol::BattleRequested, [&] { guest.say(RTCProtocol::ReadyForBattle, 0); });
class Partner : public RTCMsgpackDelegate {
public:
    struct Heard {
        std::string peerId;
        RTCProtocol protocol;
        msgpack::object_handle value;
    };

    // The name is what the others read: in rooms it is the player's heavy text.
    Partner(AppBox& app, std::string name) : app(app), name(std::move(name)) {}
    ~Partner() override;

    // As a host, in that lobby. Tells the room's name.
    std::string open(const std::string& lobby = "",
                     const std::map<std::string, std::string>& properties = {});
    void enter(std::string room = "");  // "": the first that the usual lobby shows
    void leave();                       // his program has died

    template <class T>
    bool say(RTCProtocol protocol, const T& value) {
        const std::string message = packRTCMessage(protocol, value);
        return manager->sendData(message.data(), message.size(), true, 0);
    }
    template <class T>
    bool sayTo(const std::string& peerId, RTCProtocol protocol, const T& value) {
        const std::string message = packRTCMessage(protocol, value);
        return manager->sendDataTo(peerId, message.data(), message.size(), true, 0);
    }
    // After each message of that kind.
    void when(RTCProtocol protocol, std::function<void()> then) { answers[protocol] = std::move(then); }

    int count(RTCProtocol protocol) const;
    template <class T>
    T last(RTCProtocol protocol) const {  // the newest of that kind; T() without one
        for (auto heard = messages.rbegin(); heard != messages.rend(); ++heard)
            if (heard->protocol == protocol) return heard->value->as<T>();
        return T();
    }
    std::string id() const { return manager->getMyPlayerId(); }
    std::vector<std::string> members() const { return manager->getMemberFromCurrentJoinRoom(); }

    std::vector<Heard> messages;
    std::vector<std::string> events;                                 // "+2", "-3", "lost"
    engine::RefPtr<Quorvane::RTC::Photon::RealtimeManager> manager;  // null before and after

private:
    using RTCMsgpackDelegate::onDataReceived;
    void onDataReceived(std::string peerId, RTCProtocol protocol, const msgpack::object& value) override;
    void onReady() override { isThere = true; }
    void onConnection() override { isThere = true; }
    void onJoinLobby() override { isThere = true; }
    void onAccepted(std::string peerId) override { events.push_back("+" + peerId); }
    void onConnected(std::string peerId) override;
    void onPeerDisconnected(std::string peerId) override { events.push_back("-" + peerId); }
    void onDisconnected() override { events.push_back("lost"); }
    void onConnectionFailed(std::string, int code, std::string) override;
    void onFailed(long code, std::string, Quorvane::RTC::RTCInternalType) override;
    Quorvane::RTC::Photon::RealtimeManager::Session begin();
    void await(const char* what);

    AppBox& app;
    const std::string name;
    bool isThere = false;
    std::map<RTCProtocol, std::function<void()>> answers;
};
