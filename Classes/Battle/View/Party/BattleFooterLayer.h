#pragma once

#include "platform/engine/node/Layer.h"

#include <functional>

namespace Battle {

// Below the board: the taps left and the fever gauge.
class BattleFooterLayer : public engine::Layer {
public:
    // The finger lies on a chain of so many panels; 0: too few to make a crash panel.
    virtual void onStartCrackPreview(int count) {}
    virtual void onEndCrackPreview() {}

    virtual bool isTurnLockFever() const { return false; }  // no fever in this turn
    virtual void onTurnUnlockFever() {}
    virtual void showAutoStopDialog() {}

    void setCallbackChatOpenButton(std::function<void()> callback) { openChat = std::move(callback); }
    virtual void setChatOpenButtonEnabled(bool on) { chatEnabled = on; }
    bool isChatOpenButtonEnabled() const { return chatEnabled; }

protected:
    std::function<void()> openChat;
    bool chatEnabled = false;
};

}  // namespace Battle
