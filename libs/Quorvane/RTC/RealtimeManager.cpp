/*
 * Runs one player's session with the real-time service from connecting to the end. Either init
 * call stores the session, starts the timer and makes a client, which answers through the listener
 * callbacks: first with the regions, then with connectReturn. The timer calls update, which serves
 * the client while it counts as connected and samples the connection about once a second. Failures
 * and the end are posted to the scheduler with a reference that keeps the manager alive, and reach
 * whichever delegate is set when they run. The end goes through disconnectReturn, which also stops
 * the timer and drops the messages in hand.
 */
#include "libs/Quorvane/RTC/RealtimeManager.h"

#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/RTC/PhotonConstants.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>
#include <cstdio>

using engine::realtime::Client;
using Quorvane::Constants::PhotonConstants;

namespace Quorvane::RTC::Photon {
namespace {

constexpr int MIN_LOBBY_MAX_COUNT = 4;
constexpr float kServiceSeconds = 0.05f;

engine::Scheduler* scheduler() {
    return engine::Director::getInstance()->getScheduler();
}

}  // namespace

RealtimeManager::~RealtimeManager() = default;

// The client gets this as its version, here and in RealtimeMeasureManager. A program version of
// "1.2" with data version 7 would give "1.2_7".
std::string RealtimeManager::getMatchingVersionString() {
    return std::string(PhotonConstants::PHOTON_APPLICATION_VERSION) + "_" +
           std::to_string(MyBase::application()->getMasterDataVersion());
}

// ---- From the start to the end ----

bool RealtimeManager::initSessionForServer(const Session& value) {
    isHost = true;
    return initWithUserName(value);
}

bool RealtimeManager::initSessionForClient(const Session& value) {
    isHost = false;
    return initWithUserName(value);
}

bool RealtimeManager::initWithUserName(const Session& value) {
    session = value;
    // The default of 0 becomes 4, while 10 stays 10.
    session.lobbyScaleOutMax = std::max(session.lobbyScaleOutMax, MIN_LOBBY_MAX_COUNT);
    // An attempt already under way goes on with its client. The new session is stored all the
    // same, but the name handed to connect stays the earlier one.
    if (client && (client->getState() == Client::kConnecting || client->getState() == Client::kEntering))
        return true;
    averagePing = 0;
    setServiceInterval(kServiceSeconds);
    return connectToClient();
}

bool RealtimeManager::connectToClient() {
    // This destroys the client of any earlier session, so the timeout and the statistics have to
    // be set again on the new one.
    client =
        std::make_unique<Client>(*this, BuildSettings::realtimeApplicationId, getMatchingVersionString());
    client->setDisconnectTimeout(PhotonConstants::ClientDisconnectTimeout);
    client->setTrafficStatsEnabled(true);
    return client->connect({}, session.displayName);
}

void RealtimeManager::onAvailableRegions(const std::vector<std::string>&, const std::vector<std::string>&) {
    client->selectRegion("usw");
}

void RealtimeManager::connectReturn(int code, const std::string& text) {
    if (code != engine::realtime::kDone) {
        reportConnectionFailed(code, text);
        disconnet();
        return;
    }
    status = Connected;
    // A client that finds itself in a game room leaves it first. onConnection isn't called here
    // then; connectAfterLeave records that case.
    if (client->getIsInGameRoom()) {
        connectAfterLeave = true;
        client->opLeaveRoom(false);
    } else if (delegate) {
        delegate->onConnection();
    }
}

// Also true while the client is still connecting or disconnecting, as long as it has no cause for
// a disconnection. update relies on that: otherwise the client would get no service during those
// steps.
bool RealtimeManager::isConnected() const {
    return client && client->getState() != Client::kDisconnected && client->getDisconnectedCause() == 0;
}

bool RealtimeManager::isDisconnecting() const {
    return client && client->getState() == Client::kDisconnecting;
}

void RealtimeManager::disconnet() {
    // Without a live connection, or with one already closing, no answer is awaited. The end is run
    // directly, so a delegate hears onDisconnected even if there never was a client.
    if (!isConnected() || isDisconnecting()) return disconnectReturn();
    status = Disconnecting;
    client->disconnect();
}

void RealtimeManager::disconnectReturn() {
    engine::RefPtr<RealtimeManager> alive = this;
    // The status changes only when the posted step runs, just before the delegate is told, so that
    // getStatus gives Disconnected inside onDisconnected. Messages and timers go at once, without
    // waiting for that step.
    scheduler()->post([alive] {
        if (!alive->delegate) return;
        alive->status = Disconnected;
        alive->delegate->onDisconnected();
    });
    forgetMessages();
    unscheduleUpdate();
}

void RealtimeManager::dispose() {
    // Posted steps look at the delegate when they run, so clearing it silences those already
    // waiting too. It also keeps the Idle set below from being overwritten with Disconnected.
    delegate = nullptr;
    forgetMessages();
    unscheduleUpdate();
    status = Idle;
}

// ---- Service ----

void RealtimeManager::setServiceInterval(float seconds) {
    scheduler()->schedule(this, &RealtimeManager::update, seconds, engine::Scheduler::forever, 0);
}

void RealtimeManager::unscheduleUpdate() {
    scheduler()->unschedule(this, &RealtimeManager::update);
}

void RealtimeManager::update(float seconds) {
    constexpr std::size_t kMostPings = 240;
    const engine::RefPtr<RealtimeManager> alive = this;  // whoever hears something may drop it
    // A call that comes after unscheduleUpdate, even a direct one, neither samples nor serves.
    if (!scheduler()->isScheduled(this, &RealtimeManager::update)) return;
    sampleSeconds += seconds;
    if (sampleSeconds > 1) {
        sampleSeconds = 0;
        storePastPings(kMostPings);
        // Each sample counts for half, in whole numbers: with a steady ping of 100 the average
        // goes 0, 50, 75, 87. It therefore starts low after a new session sets it to 0.
        averagePing = (averagePing + getPing()) / 2;
        averageLongestDeltaBetweenSending =
            (averageLongestDeltaBetweenSending + getLongestDeltaBetweenSending()) / 2;
    }
    // Only the service pauses; the samples above go on.
    if (serviceSkipCount > 0) {
        --serviceSkipCount;
    } else if (isConnected()) {
        client->service(true);
    }
}

void RealtimeManager::setDisconnectTimeout(int) {
    if (client) client->setDisconnectTimeout(PhotonConstants::ClientDisconnectTimeout);
}

// ---- What went wrong ----

void RealtimeManager::report(std::function<void(RTCDelegate&)> what) {
    engine::RefPtr<RealtimeManager> alive = this;
    scheduler()->post([alive, what = std::move(what)] {
        if (alive->delegate) what(*alive->delegate);
    });
}

void RealtimeManager::reportFailure(const char* format, int code) {
    // The format has to take exactly one int. Longer texts are cut to fit, and the lambda below
    // holds a copy because this buffer is gone when it runs.
    char text[512];
    std::snprintf(text, sizeof text, format, code);
    report([code, text = std::string(text)](RTCDelegate& heard) {
        heard.onFailed(code, text, RTCInternalType::Service);
    });
}

void RealtimeManager::reportConnectionFailed(int code, const std::string& text) {
    report([code, text](RTCDelegate& heard) { heard.onConnectionFailed("", code, text); });
}

void RealtimeManager::connectionErrorReturn(int code) {
    reportConnectionFailed(code, "サーバー接続中にエラーが発生しました。[" + std::to_string(code) + "]");
}

void RealtimeManager::clientErrorReturn(int code) {
    constexpr int kBusy = 1030, kPause = 30;  // services
    // The first kBusy isn't reported but makes update skip 30 services, about 1.5 seconds at the
    // default interval of 0.05. Another one during that pause is reported like any other code.
    if (code == kBusy && serviceSkipCount <= 0) {
        serviceSkipCount = kPause;
    } else {
        reportFailure("データ送信中にエラーが発生しました。[%d]", code);
    }
}

void RealtimeManager::warningReturn(int code) {
    reportFailure("データ送信キューに警告が発生しました。[%d]", code);
}

void RealtimeManager::serverErrorReturn(int code) {
    reportFailure("マスターサーバーでエラーが発生しました。[%d]", code);
}

// ---- How good the connection is ----

void RealtimeManager::storePastPings(std::size_t most) {
    // A ping of 300 is stored as 44. The list begins with a 0 that was never measured, and it
    // stays until newer samples push it out.
    pastPings.push_back(static_cast<std::uint8_t>(getPing()));
    if (pastPings.size() > most) pastPings.erase(pastPings.begin());
}

int RealtimeManager::getLongestDeltaBetweenSending() {
    if (!client) return 0;
    // Switched on before each reading, the samples taken by update included, whatever
    // setTrafficStatsEnabled was told last.
    client->setTrafficStatsEnabled(true);
    return client->getLongestDeltaBetweenSending();
}

void RealtimeManager::setTrafficStatsEnabled(bool on) {
    if (client) client->setTrafficStatsEnabled(on);
}

void RealtimeManager::resetTrafficStatus() {
    if (!client) return;
    client->resetMaximumCounters();
    client->resetTrafficStats();
}

RealtimeManager::Properties RealtimeManager::getNetworkPerfomanceInfo() {
    if (!client) return {};
    const std::pair<const char*, int> figures[] = {
        {"TimePingInterval(ms)", client->getTimePingInterval()},
        {"Ping(ms)", client->getRoundTripTime()},
        {"PingVariance(ms)", client->getRoundTripTimeVariance()},
        {"TimestampOfLastSocketReceive(timestamp)", client->getTimestampOfLastSocketReceive()},
        {"LimitOfUnreliableCommands", client->getLimitOfUnreliableCommands()},
        {"getPacketLossByCrc", client->getPacketLossByCrc()},
        {"AVG_Ping(ms)", averagePing},
        {"ResentReliableCommands", client->getResentReliableCommands()},
        {"QueuedIncomingCommands", client->getQueuedIncomingCommands()},
        {"QueuedOutgoingCommands", client->getQueuedOutgoingCommands()},
        {"IncomingReliableCommandsCount", client->getIncomingReliableCommandsCount()},
        {"LongestDeltaBetweenSending", getLongestDeltaBetweenSending()},
        {"Avg_LongestDeltaBetweenSending", averageLongestDeltaBetweenSending},
        {"LongestDeltaBetweenDispatching", client->getLongestDeltaBetweenDispatching()}};
    Properties info{{"CrcEnabled", client->getCrcEnabled() ? "True" : "False"}};
    // The map sorts by name, so the order of the table above doesn't show in the result.
    for (const auto& [name, value] : figures) info[name] = std::to_string(value);
    return info;
}

}  // namespace Quorvane::RTC::Photon
