#pragma once

#include "libs/framework/Battle/State.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Layer.h"

#include <vector>

class CaptionBar;
namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

// The menu over a battle: where the player is, the settings that matter here, giving up, and the way back to
// the turn's beginning. Alone, the battle waits at its next step meanwhile.
class SettingLayer : public engine::Layer,
                     public Drelm::Framework::Battle::IStateDelegate,
                     public Drelm::Framework::UI::IUIInputDelegate {
public:
    static SettingLayer* create();  // null when its layout is missing
    ~SettingLayer() override;
    bool init() override;

    // Whether it may be opened: not while a story is told, nor when the last enemy is down.
    static void setAvailable(bool on) { available = on; }
    static bool isAvailable();
    static bool isBattleEnded();
    // In these no menu opens, and an open one leaves.
    static const std::vector<int>& getDisableStates();
    static bool isDisableState(int stateId);
    // At these the battle can be held.
    static const std::vector<int>& getSuspendingStates();
    static bool canSuspend();

    void remove();  // at the next step of the actions
    virtual void onBackButtonClicked(Ref* sender) { remove(); }
    void OnTouchEnded(Touch* touch, Node* node) override;
    void onKeyReleased(engine::KeyCode code, Event* event) override;
    bool onTouchBegan(Touch* touch, Event* event) override { return true; }
    void update(float seconds) override;

private:
    static constexpr int kResetTag = 11000;
    static inline bool available = true;

    bool addCaption(bool withTurnReset);
    bool addMenu(bool isAlone);
    void askForTurnReset();
    void showMenu(bool on);

    CaptionBar* caption = nullptr;
    Drelm::Framework::UI::UILayer* menu = nullptr;
    bool suspended = false;
};

}  // namespace Battle
