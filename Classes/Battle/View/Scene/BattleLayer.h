#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/State.h"
#include "platform/engine/node/Layer.h"

#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

class AreaLayer;
class BackgroundEffectLayer;
class BattleManager;
class BattleNode;
class ChainBonusLayer;
class EnemyLayer;
class GroundLayer;
class PartyLayer;
class SystemMessageLayer;

// The screen above the board: the enemies on their ground, the party, and the notices over them.
class BattleLayer : public engine::Layer, public Drelm::Framework::Battle::IStateDelegate {
public:
    static BattleLayer* create(BattleManager* manager, BattleNode* battle);
    virtual void adjustChildrenLayout();  // after the size has changed
    float getPartyLayerHeight() const;

    AreaLayer* getAreaLayer() const { return areaLayer; }
    PartyLayer* getPartyLayer() const { return partyLayer; }
    std::vector<EnemyLayer*> getEnemyLayers() const;  // of the current floor
    GroundLayer* getGroundLayer() const { return groundLayer; }
    ChainBonusLayer* getChainBonusLayer() const { return chainBonusLayer; }

    void showTapCountAnimation(int taps);
    void endTapCountAnimation(const char* timeline);
    void addSystemMessage(int unitId, const std::string& text);

    // The seconds that the players of a common battle have left; it warns from the second number on.
    void balloonSetup(unsigned char count, unsigned char warnFrom);
    void updateBalloonCount(unsigned char count);
    void displayBalloon();
    void hiddenBalloon();

private:
    virtual bool init(BattleManager* manager, BattleNode* battle);
    bool init() override;  // ends the program: it needs its battle
    void registerBattleState();
    void showBombBonusLayer(Message* message);
    void previewFeverPanels(Message* message);
    void showChainBonusLayer(Message* message);
    void closeBonusLayer();
    void onEndPartyRotate();

    GroundLayer* groundLayer = nullptr;  // children, all of them
    PartyLayer* partyLayer = nullptr;
    AreaLayer* areaLayer = nullptr;
    BackgroundEffectLayer* backgroundEffectLayer = nullptr;
    BattleNode* battleNode = nullptr;
    BattleManager* battleManager = nullptr;
    ChainBonusLayer* chainBonusLayer = nullptr;
    Drelm::Framework::UI::UILayer* tapCountLayer = nullptr;  // null without its layout
    SystemMessageLayer* systemMessageLayer = nullptr;
};

}  // namespace Battle
