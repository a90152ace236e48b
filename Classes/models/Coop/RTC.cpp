#include "Classes/models/Coop/RTC.h"

#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"
#include "libs/Quorvane/RTC/Bluetooth.h"
#include "libs/Quorvane/RTC/RealTimeBehavior.h"

#include <cstdio>

namespace {

void noteSent(bool isToOne, RTCProtocol protocol, unsigned size) {
    char text[32] = {};
    auto note = [&text](const char* key) { Quorvane::CrashlyticsWrapper::setCustomKey(key, text); };
    std::snprintf(text, sizeof text, "%d", static_cast<int>(protocol));
    note(isToOne ? "最終送信プロトコル番号(宛先あり)" : "最終送信プロトコル番号(全体)");
    std::snprintf(text, sizeof text, "%u", size);
    note(isToOne ? "最終送信データサイズ(宛先あり)" : "最終送信データサイズ(全体)");
    std::snprintf(text, sizeof text, isToOne ? "sendTo prtcl[%d] size[%u]" : "send prtcl[%d] size[%u]",
                  static_cast<int>(protocol), size);
    note("RTC protocol");
}

}  // namespace

RTC::Behavior* RTC::getGameKit(Role role) {
    if (role == Host) return Quorvane::Internal::BluetoothServer::getInstance();
    if (role == Guest) return Quorvane::Internal::BluetoothClient::getInstance();
    return nullptr;
}

RTC::Behavior* RTC::getPhoton(Role role) {
    if (role == Host) return Quorvane::RTC::Photon::RealTimeServer::getInstance();
    if (role == Guest) return Quorvane::RTC::Photon::RealtimeClient::getInstance();
    return nullptr;
}

RTC::Behavior* RTC::getRTC(Mode mode, Role role) {
    if (mode == ShortRange) return getGameKit(role);
    if (mode == Hosted) return getPhoton(role);
    return nullptr;
}

RTC::Behavior* RTC::getRTC(const BattleInformationModel* battle) {
    using PlayMode = BattleInformationModel::PlayMode;
    if (battle->getPlayMode() == PlayMode::Host) return getRTC(battle->getConnectionMode(), Host);
    if (battle->getPlayMode() == PlayMode::Guest) return getRTC(battle->getConnectionMode(), Guest);
    return nullptr;
}

bool RTC::sendPacked(const std::string* peerId, Behavior* connection, RTCProtocol protocol,
                     const std::string& message, bool isReliable) {
    constexpr std::uint8_t kChatChannel = 11;
    const std::uint8_t channel = protocol == RTCProtocol::BattleChat ? kChatChannel : 0;
    const auto size = static_cast<unsigned>(message.size());
    using Quorvane::Constants::Realtime::RTCSendMode;
    connection->setSendMode(isReliable ? RTCSendMode::Reliable : RTCSendMode::Unreliable);
    noteSent(peerId != nullptr, protocol, size);
    return peerId ? connection->sendTo(*peerId, message.data(), size, channel)
                  : connection->send(message.data(), size, channel);
}
