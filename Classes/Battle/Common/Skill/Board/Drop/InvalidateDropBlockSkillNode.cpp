#include "Classes/Battle/Common/Skill/Board/Drop/InvalidateDropBlockSkillNode.h"

#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

void InvalidateDropBlockSkillNode::invoke(CharacterNode* performer) {
    giveStatus(performer, PuzzleNode::getInstance(), [this](Model& status) {
        status.SetValue("block_type", text("block_type"));
        status.SetValue("color", text("block_color"));
    });
}

}  // namespace Battle
