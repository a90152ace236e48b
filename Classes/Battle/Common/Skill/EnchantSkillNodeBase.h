#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/models/Battle/RandomGenerator.h"

#include <algorithm>

namespace Battle {

// An effect that doesn't hurt by itself: it puts statuses on somebody, or changes gauges, turns, the board
// ... It does the same whichever way its skill is set off, and tells the display whom it has touched.
class EnchantSkillNodeBase : public SkillFactorNode,
                             public ICrashSkillNode,
                             public IFeverSkillNode,
                             public IAbilitySkillNode {
public:
    explicit EnchantSkillNodeBase(const char* type = "EnchantSkillNodeBase") : SkillFactorNode(type) {}

    void invokeCrash(CharacterNode* performer, int) override { invoke(performer); }
    void invokeFever(CharacterNode* performer, int, int, int) override { invoke(performer); }
    void invokeAbility(CharacterNode* performer) override { invoke(performer); }

    // One message for all; nothing without a target.
    virtual void sendEffectMessage(int messageType, std::vector<NodeBase*> targets);
    virtual void sendEffectMessage(int messageType, NodeBase* target);
    // Its type follows from the sides of performer and first target.
    virtual void sendEnhanceEffectMessage(NodeBase* performer, std::vector<NodeBase*> targets);

protected:
    // An effect on the whole party, shown on each unit.
    void sendPartyEnhanceEffectMessage(CharacterNode* performer);

    using Nodes = std::vector<NodeBase*>;
    using Fill = std::function<void(Model& status)>;

    Nodes aim(const std::string& target) const;
    // One status for each: with the effect's own word, turns and animation, unless `fill` says otherwise.
    // The displays hear of it, unless `notify` is off.
    void give(const Nodes& targets, const Fill& fill, bool notify = true);

    // Whom "target" names, without those who have such a status already. "unit_one" and "enemy_one" draw one
    // of the candidates.
    template <class Character, class Status>
    std::vector<NodeBase*> getSelectableTargets(std::vector<Character*> candidates,
                                                NodeBase* performer) const {
        std::vector<NodeBase*> free = getFreeTargets<Character, Status>(std::move(candidates), performer);
        if (free.empty() || !isForOne()) return free;
        const int count = static_cast<int>(free.size());
        return {free[static_cast<std::size_t>(
            RandomGenerator::getInstance(RandomKey::Battle)->getRandomInt(count))]};
    }
    // The same before the draw. For questions: they move no stream of chance.
    template <class Character, class Status>
    std::vector<NodeBase*> getFreeTargets(std::vector<Character*> candidates, NodeBase* performer) const {
        const std::string target = text("target");
        std::vector<NodeBase*> free;
        if (target == "myself") {
            if (performer) free.push_back(performer);
        } else if (isForOne()) {
            free.assign(candidates.begin(), candidates.end());
        } else if (!target.empty()) {
            free = TargetingStrategy::findSkillTargets(performer, target, false, false, false);
        }
        free.erase(std::remove_if(free.begin(), free.end(),
                                  [](NodeBase* node) { return !node->GetChildren<Status>().empty(); }),
                   free.end());
        return free;
    }

private:
    bool isForOne() const {
        const std::string target = text("target");
        return target == "unit_one" || target == "enemy_one";
    }
};

}  // namespace Battle
