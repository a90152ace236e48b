#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <vector>

class PuzzleLayer;
struct BurstBlockInfo;

namespace Battle {

class BattleEffectLayer;
class BattleFooterLayer;
class PartyLayer;

// What statuses can hide. Null where a scene has no such part.
struct HideableObjects {
    Node* areaLayer = nullptr;  // enemies and floors
    Node* partyLayer = nullptr;
    Node* transition = nullptr;  // the disk in the ground layer
    Node* attributeChart = nullptr;
    Node* headerLayer = nullptr;
    Node* settingsLayer = nullptr;
};

// Base of every battle scene; there is one at a time. Its parts are null where a scene lacks them.
class BattleSceneBase : public engine::Layer {
public:
    BattleSceneBase();
    ~BattleSceneBase() override;

    static BattleSceneBase* getInstance();

    virtual HideableObjects getHideableObjects() const { return {}; }

    PuzzleLayer* getPuzzleLayer() const { return puzzleLayer; }
    BattleEffectLayer* getEffectLayer() const { return effectLayer; }
    BattleFooterLayer* getFooterLayer() const { return footerLayer; }
    PartyLayer* getPartyLayer() const { return partyLayer; }

    // A tap's records, also those that the battle hears of in the message 28 afterwards.
    virtual void onBurstBlocks(const std::vector<BurstBlockInfo>& records) {}
    virtual void onFeverBurstBlocks(const std::vector<BurstBlockInfo>& records) {}
    virtual void onFeverPuzzleEnd() {}

    // The board can show more than its usual height.
    virtual void setPuzzleLayerExpansionState(int state) {}
    virtual void setPuzzleLayerExpansionVisible(bool visible) {}

protected:
    PuzzleLayer* puzzleLayer = nullptr;
    BattleEffectLayer* effectLayer = nullptr;
    BattleFooterLayer* footerLayer = nullptr;
    PartyLayer* partyLayer = nullptr;
};

}  // namespace Battle
