#pragma once

#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"

class b2Body;
class b2World;
namespace Battle {
class ChargePanelStatusNode;
}
namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Label;
class ProgressTimer;
class Sprite;
}  // namespace engine

// A fixed panel that a status has put on the board. The others rest on it; each chain through it charges it,
// as its gauge shows. It can be chained and burst like a normal panel, but it has no core, isn't the
// manager's and stays until its status ends. Its body is its own; the board has it destroyed.
class ChargePanel : public Block {
public:
    static ChargePanel* create(Battle::ChargePanelStatusNode* status, b2World* world);
    bool init(Battle::ChargePanelStatusNode* status, b2World* world);

    BlockState getCurrentState() const override { return currentState; }
    BlockType getBlockType() const override { return BlockType::Normal; }
    BlockAttribute getBlockAttribute() const override;
    void crack() override;
    void burst() override;
    void vanish() override {}
    void startCrackPreview() override;
    void endCrackPreview() override {}

    void resetState();  // ready for the next chain
    void chain(int count);
    // It belongs to the chain that bursts now.
    void setCharged(bool on) { charged = on; }
    bool isCharged() const { return charged; }

    // Shows what the status says.
    void updateView();
    void updateChargeGauge(float rate);
    virtual void showTurnCount(int turns);
    void updateTimeline(int turns);
    float getAmountCharged() const { return amountCharged; }  // 1 and more: full
    void fullCharged(float rate, bool bomb);                  // bomb: it goes off now
    void panelCleaning(bool play);

    int getGenerateNumber() const { return generateNumber; }  // its status's, also after that has gone
    void moveTo(b2World* world) { initPhysics(world); }       // the old world goes
    void destroyPanelBody();
    void fall();  // nothing holds it any more

protected:
    virtual void endTimelineCallback(const std::string& name);

private:
    using UILayer = Drelm::Framework::UI::UILayer;
    void initLabel();
    void initPhysics(b2World* world);
    void initChargeGauge();
    void updateState();
    void showCharging(bool on);
    Node* part(const char* name) const;  // of the look; a missing one is replaced by an empty node

    Battle::ChargePanelStatusNode* statusNode = nullptr;
    int generateNumber = -1;
    UILayer* panelLayer = nullptr;
    UILayer* itemLayer = nullptr;
    UILayer* thunderLayer = nullptr;  // marks the place of the item
    Node* turnWhiteNode = nullptr;    // more than one turn left
    Node* turnRedNode = nullptr;      // the last one
    engine::Label* whiteLabel = nullptr;
    engine::Label* redLabel = nullptr;
    Node* infinityNode = nullptr;
    engine::ProgressTimer* gaugeTimer = nullptr;
    engine::Sprite* itemSprite = nullptr;
    Node* electrificationNode = nullptr;
    BlockState currentState = BlockState::Idle;
    float amountCharged = 0;
    bool charged = false;
    b2World* panelWorld = nullptr;
    b2Body* panelBody = nullptr;
};
