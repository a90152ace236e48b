#pragma once

#include "Classes/Battle/Common/Framework.h"

#include <string>
#include <vector>

namespace Battle {

class CharacterNode;
class EnemyNode;
class UnitNode;

// Turns the words of skill texts into those whom an effect acts on: "enemy_one", "or/unit_all/enemy_all",
// "not/enemy_red". Draws come from the battle's random streams, so all players aim alike; unknown words name
// nobody.
class TargetingStrategy {
public:
    using Nodes = std::vector<NodeBase*>;

    // Defeated enemies can be added for a unit that acts: always, or when nobody else is found. The performer
    // may be null.
    static Nodes findSkillTargets(NodeBase* performer, const std::string& target, bool considerProvocation,
                                  bool addDefeatedWhenEmpty, bool alwaysAddDefeated);
    // The words without "and", "or" and "not", of which one joins them all.
    static Nodes findSkillTargetsWithLogic(NodeBase* performer, const std::vector<std::string>& pieces,
                                           const std::string& logic, bool considerProvocation);

    // For plain attacks: only "unit_one", "unit_all" and "enemy_one", "enemy_all".
    static std::vector<UnitNode*> findTargetUnitNodes(const std::string& target, bool considerProvocation);
    static std::vector<EnemyNode*> findTargetEnemyNodes(const std::string& target, bool unused);

    static UnitNode* getUnitOneTarget(const std::vector<UnitNode*>& units, bool considerProvocation);
    static std::vector<CharacterNode*> getSpecialTargets(const std::string& key, const std::string& value,
                                                         const std::vector<CharacterNode*>& candidates);
    static bool hasTargetType(const std::string& piece, const std::vector<CharacterNode*>& candidates);
    static bool hasTargetTribe(const std::string& piece, const std::vector<CharacterNode*>& candidates);
    static int toColor(const std::string& text);  // 0: none
};

}  // namespace Battle
