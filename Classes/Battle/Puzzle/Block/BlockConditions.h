#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"

#include <string>
#include <vector>

// The board's rules and words, a nested class for each subject. Some answers are fixed for a kind of panel,
// others also look at the battle: at its state and at the statuses of the unit in front.
class BlockConditions {
public:
    class Types;
    class Touch;
    class Burst;
    class Physics;
    class NormalChainProbe;
    class ChangeBlockSkill;
    class DarkOut;
    class DisPanel;
    class EnhanceBlock;
    class StatusEnhanceBlock;
};

// Names of kinds and colours, as skill and status texts write them: to the letter.
class BlockConditions::Types {
public:
    static BlockType getTypeFromName(const std::string& name);  // None for a name it doesn't know
    static std::string getNameFromType(BlockType type);         // "normal" for a kind without a name
    static bool isBadStatusType(BlockType type);                // the obstacles
    static BlockAttribute getAttributeFromName(const std::string& name);
    static std::string getNameFromfAttribute(BlockAttribute attribute);  // to be shown
    static std::string getDescriptionBlockStatusNameFromStatus(const std::string& status);
};

// What the finger may do. None stands for frozen panels.
class BlockConditions::Touch {
public:
    static bool isTouchBreakTarget(BlockType type);  // everything while the laser is on
    static bool isTouchBreakTargetInLaserBreak(BlockType type);
    static bool isTouchBreakableFreezePanel() { return isTouchBreakTarget(BlockType::None); }
    static bool isTouchableType(BlockType type);
    static bool isUnTouchableType(BlockType type);
    static bool isNeedShowCrackPreviewType(BlockType type);

    // How often a unit stands viruses. All others are ignored.
    static bool isTouchToleranceTarget(BlockType type);
    static void initToleranceTapCount(BlockType type);
    static void checkToleranceTapCount(BlockType type);  // one more tap
    static void checkToleranceCount(BlockType type);     // one less left
};

// What a blast does to panels.
class BlockConditions::Burst {
public:
    static bool isBurstBreakTarget(BlockType type);
    static bool isBurstBreakableFreezePanel() { return isBurstBreakTarget(BlockType::None); }
    static bool isActiveProtectPanelBreakStatusNodes(BlockType type);
    static bool isBurstToleranceTarget(BlockType type);
};

// The board stands still while the finger holds such a panel.
class BlockConditions::Physics {
public:
    static bool isSelectedFrozenType(BlockType type);
};

class BlockConditions::NormalChainProbe {
public:
    static bool isProbeableType(BlockType type);  // joins the chain of a tap
    static bool isChangeableType(BlockType type);
};

class BlockConditions::ChangeBlockSkill {
public:
    static bool isChangeableToSomeType(BlockType type);
};

// The kinds that a status acts on.
class BlockConditions::DarkOut {
public:
    static std::vector<BlockType> getTargetTypes();
    static bool isTargetType(BlockType type);
};
class BlockConditions::DisPanel {
public:
    static std::vector<BlockType> getTargetTypes();
    static bool isTargetType(BlockType type);
};
class BlockConditions::EnhanceBlock {
public:
    static std::vector<BlockType> getTargetTypes();
    static bool isTargetType(BlockType type);
};
class BlockConditions::StatusEnhanceBlock {
public:
    static std::vector<BlockType> getTargetTypes();
    static bool isTargetType(BlockType type);
};
