#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "Classes/debug/Panel/DebugPanelReceiver.h"
#include "libs/framework/Battle/State.h"
#include "platform/engine/Names.h"

#include <memory>

class DebugAttackLogLayer;
class DebugGameInfoLayer;
class DebugPanelMarks;
namespace engine {
class ColorLayer;
class Label;
class MenuItem;
class MenuItemLabel;
}  // namespace engine

namespace Battle {

class BattleSceneBase;
class IDebugBattleSceneBase;

// What a debug battle scene shows over the battle, as the flags of DebugSetting stand in each frame; and the
// button, which can't be seen, that opens the menu during the player's input.
class DebugOverlay : public Drelm::Framework::Battle::IStateDelegate {
public:
    DebugOverlay(BattleSceneBase& scene, IDebugBattleSceneBase& tools);
    ~DebugOverlay();

    void update();
    void showMainDebugLayer();
    void enableDebugButton();
    DebugAttackLogLayer* getAttackLog() const { return attackLog; }

private:
    engine::Label* addLabel();
    void togglePause();
    void showPause();
    void flushSkillLog();
    void flushFeverLog();
    void flushTurnLog();
    void flushTotalLog();
    void updateStateLabel();
    void updateFeverLabel();
    void updateRaidMessages();

    BattleSceneBase& scene;
    DebugPanelReceiver panelReceiver;
    IDebugBattleSceneBase& tools;
    int raidMessageFrames = 0;    // until the next one
    std::shared_ptr<void> pause;  // holds the battle
    // Children of the scene
    engine::MenuItem* debugButton = nullptr;
    engine::MenuItemLabel* pauseButton = nullptr;
    engine::Label* stateLabel = nullptr;
    engine::Label* feverBreakLabel = nullptr;
    engine::ColorLayer* statsBackdrop = nullptr;
    DebugGameInfoLayer* gameInfo = nullptr;
    DebugAttackLogLayer* attackLog = nullptr;
    DebugPanelMarks* panelMarks = nullptr;
};

}  // namespace Battle
