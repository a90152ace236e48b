#include "Classes/Battle/View/Coop/ChatMultiBattleSceneBase.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Chat/BattleChat.h"
#include "Classes/Battle/View/Coop/MultiMessages.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "platform/engine/base/Clock.h"

#include <utility>

namespace Battle {

ChatMultiBattleSceneBase::ChatMultiBattleSceneBase() : lastChatTime(engine::systemTime()) {}

// ---- What is said ----

void ChatMultiBattleSceneBase::showChatMessage(BattleChatMessages message) {
    constexpr std::int64_t kPause = 500'000;
    const std::int64_t now = engine::systemTime();
    if (now >= lastChatTime && now - lastChatTime < kPause) return;
    lastChatTime = now;
    sendProtocol26(message);
}

void ChatMultiBattleSceneBase::sendProtocol26(BattleChatMessages message) {
    say(RTCProtocol::BattleChat, static_cast<std::int32_t>(message));
    if (const CoopPlayerModel* own = getMyOwnModel()) showChatMessage(own->getPeerId(), message);
}

void ChatMultiBattleSceneBase::hear(const std::string& peerId, RTCProtocol protocol,
                                    const msgpack::object& value) {
    MultiBattleSceneBase::hear(peerId, protocol, value);
    if (protocol == RTCProtocol::BattleChat) protocol26Received(peerId, value);
}

void ChatMultiBattleSceneBase::protocol26Received(const std::string& peerId, const msgpack::object& value) {
    showChatMessage(peerId, static_cast<BattleChatMessages>(value.as<std::int32_t>()));
}

std::string ChatMultiBattleSceneBase::getFixPeerId(const std::string& peerId) const {
    return isRoomMember(peerId) ? peerId : "";
}

void ChatMultiBattleSceneBase::showChatMessage(const std::string& peerId, BattleChatMessages message) {
    // Units change places there.
    const BattleManager* battle = BattleManager::getInstance();
    const std::string speaker = getFixPeerId(peerId);
    if (speaker.empty() || !battle || battle->getCurrentState().isState(StateId::PartyRotate)) return;
    if (UnitLayer* panel = getUnitShowingChat(speaker)) panel->showMessage(message);
}

// One of his units; who has none left speaks over the last one.
UnitLayer* ChatMultiBattleSceneBase::getUnitShowingChat(const std::string& peerId) const {
    UnitLayer* panel = nullptr;
    if (!partyLayer) return panel;
    for (int index = 1; index <= static_cast<int>(partyLayer->getUnitLayers().size()); ++index) {
        UnitLayer* next = partyLayer->getUnitLayerAtIndex(index);
        if (!next) continue;
        panel = next;
        if (panel->getUnitNode() && panel->getUnitNode()->getOwnerPeerId() == peerId) break;
    }
    return panel;
}

// ---- The window ----

void ChatMultiBattleSceneBase::endBattleStartState() {
    MultiBattleSceneBase::endBattleStartState();
    chatWindowOpen();
    hasOpenedByItself = chat && chat->isOpen();
}

void ChatMultiBattleSceneBase::beginPlayerInputState() {
    if (isMyTurn() && std::exchange(hasOpenedByItself, false) && chat && chat->isOpen()) chatWindowClose();
    MultiBattleSceneBase::beginPlayerInputState();
}

void ChatMultiBattleSceneBase::chatWindowOpen() {
    if (countMembers() < 2) return;
    MultiBattleSceneBase::chatWindowOpen();
    setPlayerInputEnabled(false);
}

void ChatMultiBattleSceneBase::chatWindowClose() {
    hasOpenedByItself = false;
    MultiBattleSceneBase::chatWindowClose();
    setPlayerInputEnabled(true);
}

void ChatMultiBattleSceneBase::chatButtonActivate() {
    if (countMembers() > 1) MultiBattleSceneBase::chatButtonActivate();
}

void ChatMultiBattleSceneBase::setPlayerInputEnabled(bool enabled) {
    MultiBattleSceneBase::setPlayerInputEnabled(enabled && !(chat && chat->isOpen()));
}

}  // namespace Battle
