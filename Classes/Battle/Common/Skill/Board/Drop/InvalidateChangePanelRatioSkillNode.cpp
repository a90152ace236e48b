#include "Classes/Battle/Common/Skill/Board/Drop/InvalidateChangePanelRatioSkillNode.h"

#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"

namespace Battle {

void InvalidateChangePanelRatioSkillNode::invoke(CharacterNode* performer) {
    std::vector<std::string> colors = {text("block_color")};
    if (colors[0] == "block_all" || colors[0] == "all") {
        colors = {"block_red", "block_green", "block_blue", "block_yellow", "block_heart"};
    }
    for (const std::string& color : colors) {
        giveStatus(performer, PartyNode::ofBattle(), [&](Model& status) { status.SetValue("color", color); });
    }
}

}  // namespace Battle
