#pragma once

#include "libs/framework/Battle/State.h"
#include "platform/engine/node/Node.h"

#include <vector>

namespace Battle {
class MultiBattleSceneBase;
class UnitNode;
}  // namespace Battle
namespace Drelm::Framework::UI {
class UILayer;
}

// In how many turns one of this player's units acts. Nothing while one does.
class MultiRotationLayer : public engine::Node, public Drelm::Framework::Battle::IStateDelegate {
public:
    using Message = Drelm::Framework::Battle::Message;

    bool init() override;
    void updateRestTurn();

    // In the order in which they act: each of the first ones goes to the end.
    static void forwardUnitList(std::vector<Battle::UnitNode*>& units, int count);

private:
    void hideLayer() { setVisible(false); }
    void onPlayerInputRecheck(Message* message);
    int countTurns() const;  // -1: he has no units

    Drelm::Framework::UI::UILayer* banner = nullptr;  // null without its layout
};
