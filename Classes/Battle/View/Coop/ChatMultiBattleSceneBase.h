#pragma once

#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"

#include <cstdint>
#include <string>

namespace Battle {

class UnitLayer;

// Shows over its players' units what they say to each other. The window for that opens with the battle, and
// makes room for the player's first turn.
class ChatMultiBattleSceneBase : public MultiBattleSceneBase {
public:
    ChatMultiBattleSceneBase();

    void endBattleStartState() override;
    void beginPlayerInputState() override;
    void chatWindowClose() override;
    void chatWindowOpen() override;
    void chatButtonActivate() override;
    // While the window is open nothing else takes touches.
    void setPlayerInputEnabled(bool enabled) override;

    void showChatMessage(BattleChatMessages message) override;  // this player's; two in a second at most
    virtual void showChatMessage(const std::string& peerId, BattleChatMessages message);

protected:
    void hear(const std::string& peerId, RTCProtocol protocol, const msgpack::object& value) override;
    virtual void sendProtocol26(BattleChatMessages message);
    virtual void protocol26Received(const std::string& peerId, const msgpack::object& value);

private:
    std::string getFixPeerId(const std::string& peerId) const;       // "": nobody of this room
    UnitLayer* getUnitShowingChat(const std::string& peerId) const;  // null without units

    std::int64_t lastChatTime;  // microseconds
    bool hasOpenedByItself = false;
};

}  // namespace Battle
