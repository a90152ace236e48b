#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"

#include <cstdint>
#include <string>

namespace Battle {

// One act of the player that an enemy answers with a skill, as its icon and its line in a list tell it.
struct TriggerModel {
    enum Type : std::uint8_t {
        PanelBreak = 3,
        PanelRemain = 4,
        UnitSkill = 5,
        LockPanelUpper = 6,
        LockPanelLower = 7,
        LockPanelEqual = 8
    };
    enum State { New, Noticed, Met, Fires };  // Fires: the enemy acts in this turn, and with this skill

    std::string textureName;
    std::string description;  // only for lists
    std::uint8_t type = 0;
    bool isPanelBreakCount = false, isPanelRemainCount = false;
    BlockAttribute panelAttribute = BlockAttribute::None;  // any
    BlockType ownPanelType = BlockType::None;
    BlockType panelType = BlockType::None;  // the one whose icon it has
    std::string panelStatus;
    int panelCount = -1;  // of panels that break or remain
    bool isUnitSkillTrigger = false;
    int upperLockPanelCount = -1, lowerLockPanelCount = -1;  // on a locked panel
    bool isLockPanelTrigger = false;
    int attentionType = 0;  // 0: the skill helps the enemy
    int state = New;
};

}  // namespace Battle
