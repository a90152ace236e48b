#pragma once

#include "libs/framework/Battle/State.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>

namespace Drelm::Framework::Battle {
class Message;
}
namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

// Below the board: the taps left, how long a chain must be for a crash panel, the chat, or the count and the
// end of a loop, and the fever's gauge with the button that starts one (FeverGauge.cpp).
class BattleFooterLayer : public engine::Layer,
                          public Drelm::Framework::Battle::IStateDelegate,
                          public Drelm::Framework::UI::IUIInputDelegate {
public:
    using Message = Drelm::Framework::Battle::Message;

    static BattleFooterLayer* create();  // the tutorial's own until its battle is completed
    bool init() override;

    void updateTapIcon();
    void updateCpScpChainCount();
    virtual void updateRestTurn() {}  // for battles that several play: another unit's turn has come
    // The finger lies on a chain of so many panels; 0: too few to make a crash panel.
    virtual void onStartCrackPreview(int count);
    virtual void onEndCrackPreview();
    void OnTouchEnded(Touch* touch, Node* node) override;
    // Whether to end the loop. Meanwhile the battle doesn't play itself.
    virtual void showAutoStopDialog();
    Vec2 getAutoStopButtonPos() const;  // in the world

    void setCallbackChatOpenButton(std::function<void()> callback) { openChat = std::move(callback); }
    virtual void setChatOpenButtonEnabled(bool on);
    bool isChatOpenButtonEnabled() const { return chatEnabled; }

    // The fever's gauge
    void updateFeverGauge(bool withEffect, int levelsGained);
    Vec2 getFeverGaugeWorldPos() const;  // of the middle
    // An effect over the gauge, one at a time. The battle waits for its end.
    void showFeverEnhanceAnimation(const std::string& effectId);
    void onPlayerInput();
    void onTurnLockFever();
    bool onHungupFever();  // an enemy's skill keeps the fever away
    virtual void onTurnUnlockFever() { turnLockFever = false; }
    virtual bool isTurnLockFever() const { return turnLockFever; }  // no fever in this turn
    bool isfeverAnimeAction() const { return feverAnimating; }
    // For the debug tools, while the gauge is on show: the next level is full at once.
    void debugMaxFeverGauge() { debugLevelUpFeverGauge(1); }
    void debugLevelUpFeverGauge(int levels);
    void update(float seconds) override;

protected:
    std::function<void()> openChat;
    bool chatEnabled = false;
    bool isAsking = false;                            // whether to end the loop
    Drelm::Framework::UI::UILayer* layout = nullptr;  // null without its file

private:
    void showLoop(bool on);
    void setupFeverGauge();
    void onUpdateTurn(Message* message);
    void onUpdateFeverGaugeMessage(Message* message);
    void onFeverModeEnd();
    void gainFeverLevel(int levelsBySkill = 0);
    void showFeverGauge();
    void light(int state);  // of the two chain counts: 0 none, 1 crash panel, 2 bomb

    Drelm::Framework::UI::UILayer* gaugeItem = nullptr;  // in the layout
    int crashChainCount = 6, bombChainCount = 12;
    int crackPreviewState = 0;
    bool feverReady = false, feverAnimating = false, turnLockFever = false;
    float gaugeRatio = 0;
    int displayFeverLevel = 0, displayGaugeLevel = 0;
};

}  // namespace Battle
