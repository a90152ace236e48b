#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/View/Scene/TouchEventDispatcher.h"
#include "platform/engine/node/Layer.h"

#include <list>
#include <vector>

class Block;

namespace Battle {

class PartyNode;
class UnitLayer;
class UnitNode;

// The party's units above the board.
class PartyLayer : public engine::Layer, public ITouchEventDelegate {
public:
    static PartyLayer* create(PartyNode* party);  // without a party it is empty

    virtual void adjustChildrenLayout();
    virtual void setHpBarMargin(float points) {}
    const std::vector<UnitLayer*>& getUnitLayers() const { return unitLayers; }  // in the party's order
    virtual void setSkipButtonEnable(bool on) { skipEnabled = on; }
    bool isSkipButtonEnabled() const { return skipEnabled; }
    void onSkipButtonTapped(Ref* sender);  // the turn goes on without a tap
    virtual void resetAttackTotalCount() {}

    // What the crash panels in a previewed chain would give.
    virtual void showPreviewCrashPanelCount(const std::list<Block*>& blocks, float rate,
                                            BlockAttribute attribute) {}
    virtual void showPreviewCrashPanelCountDuringCrash(UnitNode* unit, float value) {}
    virtual void hidePreviewCrashPanelCount() {}
    virtual void hidePreviewCount() {}

    // The seconds that the players of a common battle have left
    virtual void balloonSetup(unsigned char count, unsigned char warnFrom) {}
    virtual void updateBalloonCount(unsigned char count) {}
    virtual void displayBalloon() {}
    virtual void hiddenBalloon() {}

private:
    std::vector<UnitLayer*> unitLayers;  // children
    bool skipEnabled = false;
};

}  // namespace Battle
