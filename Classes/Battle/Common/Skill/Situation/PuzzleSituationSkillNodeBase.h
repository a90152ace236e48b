#pragma once

#include "Classes/Battle/Common/Skill/Situation/SituationPanels.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

// Makes an effect that counts the panels it breaks into one that adds up the numbers on them. The board picks
// the panels, also those that nothing else can break.
template <class BreakSkillNode>
class PuzzleSituationSkillNodeBase : public BreakSkillNode {
public:
    using BreakSkillNode::BreakSkillNode;

    void invoke(CharacterNode* performer) override {
        this->readBlocks();
        this->ignoreList.pop_back();  // durable panels are what it is mostly about
        this->askBoard(performer, MessageType::PuzzleSituation);
    }
    void onBlockBreakList(CharacterNode* invoker, int count, std::vector<Block*> blocks) override {
        if (SituationPanels::hasNumbers(*this)) {
            shares = SituationPanels::read(*this, blocks);
            this->onBlockBreak(invoker, count);
            return;
        }
        // It does nothing, but the board waits for an answer.
        auto* message = new Message(MessageType::PuzzleSituationEffect);
        message->SetValue("breakType", "situation");
        this->publishMessage(message);
    }
    SkillFactorNode::Parameters getParameters() const override {
        return SituationPanels::getParameters(this->getEffectName());
    }
    std::string getDescription(SkillCategory category) const override {
        return SituationPanels::getDescription(*this, category);
    }

protected:
    SituationPanels::Shares shares;  // of the last answer
};

}  // namespace Battle
