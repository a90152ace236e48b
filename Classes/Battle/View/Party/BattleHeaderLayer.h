#pragma once

#include "libs/framework/Battle/State.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

class DropAggregateNode;

// At the top: what the battle has brought so far, the score where one counts, and in raids the turns left.
class BattleHeaderLayer : public engine::Layer, public Drelm::Framework::Battle::IStateDelegate {
public:
    bool init() override;

    void updateDropLabel();
    void updateScoreLabel();
    virtual void updateRaidTurnLabel();
    void animationHeaderLayer();
    Vec2 getHeaderEggWorldPos() const;  // where drops fly to
    void setVisible(bool on) override;  // of what it shows

private:
    void show(const char* part, bool on) const;
    void setText(const char* label, const std::string& text) const;

    Drelm::Framework::UI::UILayer* layout = nullptr;  // null without its file
    DropAggregateNode* dropNode = nullptr;
};

}  // namespace Battle
