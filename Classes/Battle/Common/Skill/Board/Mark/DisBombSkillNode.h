#pragma once

#include "Classes/Battle/Common/Skill/Board/Mark/DisPanelSkillNode.h"

namespace Battle {

// "dis_bomb": the same for the bombs of a colour. The status's word makes the difference.
class DisBombSkillNode : public DisPanelSkillNode {
public:
    DisBombSkillNode() : DisPanelSkillNode("DisBombSkillNode") {}
};

}  // namespace Battle
