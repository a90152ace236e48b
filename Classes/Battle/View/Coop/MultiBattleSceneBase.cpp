#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"

#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "libs/Quorvane/RTC/IRTCBehavior.h"
#include "platform/engine/base/Log.h"

#include <algorithm>

namespace Battle {

MultiBattleSceneBase::MultiBattleSceneBase() = default;
MultiBattleSceneBase::~MultiBattleSceneBase() = default;

bool MultiBattleSceneBase::init(BattleModel* model, BattleInformationModel* information, const Progress&) {
    battleInformation = information;
    delete model;
    engine::log(engine::LogPriority::error, "battle", "There are no common battles yet");
    return false;
}

CoopPlayerModel* MultiBattleSceneBase::getHostModel() const {
    return battleInformation->getHostModel();
}

CoopPlayerModel* MultiBattleSceneBase::getMyOwnModel() const {
    return battleInformation->getMyOwnModel();
}

bool MultiBattleSceneBase::isRoomMember(const std::string& peerId) const {
    const auto& players = battleInformation->coopPlayers;
    return !peerId.empty() && std::any_of(players.begin(), players.end(), [&](CoopPlayerModel* player) {
        return player->getPeerId() == peerId;
    });
}

bool MultiBattleSceneBase::isAloneInRoom() const {
    return battleInformation->coopPlayers.size() < 2;
}

RTC::Behavior* MultiBattleSceneBase::getConnection() const {
    return RTC::getRTC(battleInformation);
}

void MultiBattleSceneBase::setupRTC() {
    getConnection()->setDelegate(this);
}

bool MultiBattleSceneBase::isConnected() const {
    return battleInformation && getConnection()->isConnected();
}

void MultiBattleSceneBase::addMessageBehavior(RTCMsgpackDelegate* behavior) {
    messageBehaviors.push_back(behavior);
}

void MultiBattleSceneBase::removeMessageBehavior(RTCMsgpackDelegate* behavior) {
    messageBehaviors.erase(std::remove(messageBehaviors.begin(), messageBehaviors.end(), behavior),
                           messageBehaviors.end());
}

void MultiBattleSceneBase::tellBehaviors(const std::function<void(RTCMsgpackDelegate&)>& tell) {
    const auto all = messageBehaviors;
    for (RTCMsgpackDelegate* behavior : all) {
        const auto& still = messageBehaviors;
        if (std::find(still.begin(), still.end(), behavior) != still.end()) tell(*behavior);
    }
}

void MultiBattleSceneBase::onReady() {
    tellBehaviors([](auto& behavior) { behavior.onReady(); });
}

void MultiBattleSceneBase::onAvailable(std::string roomName) {
    tellBehaviors([&](auto& behavior) { behavior.onAvailable(roomName); });
}

void MultiBattleSceneBase::onUnavailable(std::string roomName) {
    tellBehaviors([&](auto& behavior) { behavior.onUnavailable(roomName); });
}

void MultiBattleSceneBase::onDataReceived(std::string peerId, RTCProtocol protocol,
                                          const msgpack::object& value) {
    tellBehaviors([&](auto& behavior) { behavior.onDataReceived(peerId, protocol, value); });
}

void MultiBattleSceneBase::onAccepted(std::string peerId) {
    tellBehaviors([&](auto& behavior) { behavior.onAccepted(peerId); });
}

void MultiBattleSceneBase::onConnected(std::string peerId) {
    tellBehaviors([&](auto& behavior) { behavior.onConnected(peerId); });
}

void MultiBattleSceneBase::onDisconnected() {
    tellBehaviors([](auto& behavior) { behavior.onDisconnected(); });
}

void MultiBattleSceneBase::onPeerDisconnected(std::string peerId) {
    disconnectedPeerIds.push_back(peerId);
    tellBehaviors([&](auto& behavior) { behavior.onPeerDisconnected(peerId); });
}

void MultiBattleSceneBase::onConnectionFailed(std::string peerId, int code, std::string message) {
    tellBehaviors([&](auto& behavior) { behavior.onConnectionFailed(peerId, code, message); });
}

void MultiBattleSceneBase::onFailed(long code, std::string message, Quorvane::RTC::RTCInternalType kind) {
    tellBehaviors([&](auto& behavior) { behavior.onFailed(code, message, kind); });
}

}  // namespace Battle
