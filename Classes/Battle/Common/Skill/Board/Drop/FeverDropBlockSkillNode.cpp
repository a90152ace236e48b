#include "Classes/Battle/Common/Skill/Board/Drop/FeverDropBlockSkillNode.h"

#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

void FeverDropBlockSkillNode::invoke(CharacterNode* performer) {
    giveStatus(performer, PuzzleNode::getInstance(), [this](Model& status) {
        status.SetValue("block_type", text("block_type"));
        status.SetValue("rate", real("rate"));
    });
}

}  // namespace Battle
