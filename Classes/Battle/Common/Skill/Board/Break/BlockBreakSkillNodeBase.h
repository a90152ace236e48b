#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

class Block;

namespace Battle {

// An effect that breaks panels, and is the stronger the more there are. It asks the board how many it can
// have; with the answer it acts, and tells the display to break and show them.
class BlockBreakSkillNodeBase : public SkillFactorNode {
public:
    using SkillFactorNode::SkillFactorNode;

    void invoke(CharacterNode* performer) override;
    // The board's answers. Nothing has broken yet.
    virtual void onBlockBreak(CharacterNode* invoker, int count) = 0;
    virtual void onBlockBreakList(CharacterNode* invoker, int count, std::vector<Block*> blocks) {}

    // Breaks the panels and shows what comes of it. It is told at once: a battle that waits for the board
    // hears no messages.
    static std::function<void(Message*)> display;

    // Also says which panels are to break.
    using SkillFactorNode::publishMessage;
    void publishMessage(Message* message) override;

protected:
    void readBlocks();
    void askBoard(CharacterNode* newPerformer, int messageType);
    void describeBlocks(Message& message) const;  // to the board and the display
    static bool isOfEnemy(const CharacterNode* performer);
    // The phrase for the panels; protected ones have no kind.
    std::string describeBrokenPanels(const char* protectedPanels) const;

    // Of the last use
    CharacterNode* performer = nullptr;
    int breakCount = 0;
    std::vector<std::string> typeList, ignoreList;
    std::string blockColor, blockStatus;
};

}  // namespace Battle
