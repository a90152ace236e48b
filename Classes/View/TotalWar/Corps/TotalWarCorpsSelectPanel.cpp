/*
 * Builds a corps page from a layout with one row per team and shows the sum of the rows' figures.
 * `setUp` needs the layout that `init` loads, and may be called again for another corps, since it
 * starts its sum anew each time.
 */
#include "Classes/View/TotalWar/Corps/TotalWarCorpsSelectPanel.h"

#include "Classes/View/TotalWar/Corps/CorpsFigures.h"
#include "Classes/View/TotalWar/Corps/TotalWarCorpsMemberItem.h"
#include "Classes/models/TotalWar/TotalWarCorpsModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

using Drelm::Framework::UI::UILayer;

bool TotalWarCorpsSelectPanel::init(const std::function<void()>& edit) {
    if (!Node::init()) return false;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/TotalWar/TotalWar_CorpsSelect_TeamPanel.ccbi");
    if (!layout) return false;
    addChild(layout);
    layout->whenTapped("btnEdit", edit);
    return true;
}

void TotalWarCorpsSelectPanel::setUp(TotalWarCorpsModel* corps) {
    CorpsFigures total;
    int index = 0;
    for (TotalWarTeamModel* team : corps->getTeams()) {
        const std::string name = "Slot_" + std::to_string(index + 1);
        auto* row = layout->getOptionalComponent<TotalWarCorpsMemberItem>(name);
        // A team without a row is left out of the sum too, so the total matches what is shown. The
        // index moves on regardless: team index 2 belongs to "Slot_3" even if "Slot_2" is missing.
        if (row) {
            row->setUp(index, team);
            total += CorpsFigures::of(*team);
        }
        ++index;
    }
    total.show(layout, "lbl");
    layout->setText("lblName", corps->corpsName);
}
