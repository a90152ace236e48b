#pragma once

#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

// Bars at the right edge, one for each chain of the acting unit's own colour. They stack upwards, and leave
// together.
class ChainBonusLayer : public engine::Layer {
public:
    using UILayer = Drelm::Framework::UI::UILayer;

    bool init() override;
    // While bars wait to leave, they make room at once.
    virtual void showColorBonus(BlockAttribute attribute);
    virtual void reservationExitBonus(float seconds);  // until they leave
    virtual void exitBonus();
    virtual void removeBonus();  // at once
    void removeExitLayer(UILayer* bar);
    const std::vector<UILayer*>& getBars() const { return bars; }  // oldest first, leaving ones too

    // Each bar has one, which tells when it has left.
    class TimeLineHelper : public engine::Ref {
    public:
        static TimeLineHelper* create(ChainBonusLayer* owner, UILayer* bar);
        void endBonusTimeLine(const std::string& name);

    private:
        ChainBonusLayer* owner = nullptr;
        UILayer* bar = nullptr;
    };

private:
    std::vector<UILayer*> bars;  // children
    float stackHeight = 0;
};

}  // namespace Battle
