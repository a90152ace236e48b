/*
 * Plays a second participant in a room over a real manager, in step with the test's frames. open()
 * and enter() go through connection, lobby and room one after another, and each request is
 * followed by await(), which steps frames until a callback sets isThere. Received messages are
 * stored and may set off an answer; joins, losses and failures are noted as events.
 */
#include "tests/support/Partner.h"

#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

#include <algorithm>

using Quorvane::RTC::Photon::RealtimeManager;

Partner::~Partner() {
    leave();
}

RealtimeManager::Session Partner::begin() {
    manager = engine::RefPtr<RealtimeManager>::adopt(new RealtimeManager(this));
    RealtimeManager::Session session;
    session.displayName = name;
    return session;
}

void Partner::await(const char* what) {
    EXPECT_TRUE(app.waitUntil([this] { return isThere; })) << what;
    // Cleared for the next stage, which would otherwise pass on the signal of this one.
    isThere = false;
}

std::string Partner::open(const std::string& lobby, const std::map<std::string, std::string>& properties) {
    const auto session = begin();
    EXPECT_TRUE(manager->initSessionForServer(session));
    await("the connection");
    EXPECT_TRUE(manager->joinLobby(lobby));
    await("the lobby");
    EXPECT_TRUE(manager->createRoom(properties));
    await("the room");
    return manager->getJoinedRoomName();
}

void Partner::enter(std::string room) {
    const auto session = begin();
    EXPECT_TRUE(manager->initSessionForClient(session));
    await("the connection");
    if (room.empty()) {
        EXPECT_TRUE(manager->joinLobby(""));
        await("the lobby");
        // Being in the lobby doesn't mean that its list of rooms has arrived, so this waits for a
        // first entry before taking it.
        EXPECT_TRUE(app.waitUntil([this] { return !manager->getRoomMapList().empty(); })) << "a room";
        room = manager->getRoomMapList().begin()->first;
    }
    EXPECT_TRUE(manager->joinRoom(room));
    await("the room");
}

void Partner::leave() {
    // The destructor calls this too; after an earlier leave() the manager is null and nothing is
    // disposed twice.
    if (manager) manager->dispose();
    manager = nullptr;
}

void Partner::onDataReceived(std::string peerId, RTCProtocol protocol, const msgpack::object& value) {
    msgpack::sbuffer copy;  // its own copy of an empty text would be undefined
    msgpack::pack(copy, value);
    // Stored before the answer runs, so that an answer can already read this message with last()
    // or count().
    messages.push_back({peerId, protocol, msgpack::unpack(copy.data(), copy.size())});
    const auto answer = answers.find(protocol);
    if (answer != answers.end()) answer->second();
}

void Partner::onConnected(std::string peerId) {
    isThere = true;
    events.push_back("with " + peerId);
}

int Partner::count(RTCProtocol protocol) const {
    return static_cast<int>(std::count_if(messages.begin(), messages.end(),
                                          [=](const Heard& heard) { return heard.protocol == protocol; }));
}

void Partner::onConnectionFailed(std::string, int code, std::string) {
    // Doesn't set isThere: a stage that fails lets await() run into its limit, and the event tells
    // the code.
    events.push_back("failed " + std::to_string(code));
}

void Partner::onFailed(long code, std::string, Quorvane::RTC::RTCInternalType) {
    events.push_back("failed " + std::to_string(code));
}
