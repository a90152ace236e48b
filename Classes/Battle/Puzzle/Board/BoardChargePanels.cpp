// The panels that skills have put on the board: a part of PuzzleLayer.
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/ChargePanelStatusNode.h"
#include "Classes/Battle/Puzzle/Board/ChargePanel.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"

#include <algorithm>

namespace {

constexpr int kPanelLocalZ = 500;

}  // namespace

void PuzzleLayer::updateChargePanels() {
    std::vector<ChargePanel*> before = std::exchange(chargePanels, {});
    for (auto* status : puzzleNode->GetChildren<Battle::ChargePanelStatusNode>()) {
        const auto known = std::find_if(before.begin(), before.end(), [=](const ChargePanel* panel) {
            return panel->getGenerateNumber() == status->getGenerateNumber();
        });
        if (known != before.end()) {
            (*known)->updateView();
            chargePanels.push_back(*known);
            before.erase(known);
        } else if (ChargePanel* panel = ChargePanel::create(status, world.get())) {
            addChild(panel, kPanelLocalZ);
            chargePanels.push_back(panel);
        }
    }
    for (ChargePanel* panel : before) {
        panel->destroyPanelBody();
        panel->removeFromParent();
        stepWorldOnce();
    }
}
