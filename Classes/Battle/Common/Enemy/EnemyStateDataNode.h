/*
 * Gives typed access to the stored values of one enemy form. The node keeps no copy: getters and
 * setters go to the model by name, so a change is seen by the next read. Three private helpers do
 * the reading, one for each stored type. Health, attack and defense can be overridden by a derived
 * node, while identity and turns can't.
 */
#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <algorithm>
#include <string>

namespace Battle {

// A form of an enemy: who it is, its values, its gauge and its turns. Its skills are its children.
class EnemyStateDataNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "EnemyStateDataNode";
    explicit EnemyStateDataNode(const char* type = kTypeName) : NodeBase(type) {}

    int getId() const { return number("state_unit_id"); }
    int getBaseId() const { return number("base_unit_id"); }
    std::string getName() const { return text("name"); }
    int getRarity() const { return number("rarity"); }
    int getSize() const { return number("size"); }
    BlockAttribute getAttribute() const {  // one of the four colours, or None
        // The range is checked before the cast, so a stored 0 or 5 becomes None instead of a
        // colour that doesn't exist.
        int attribute = number("attribute");
        return attribute >= 1 && attribute <= 4 ? static_cast<BlockAttribute>(attribute)
                                                : BlockAttribute::None;
    }
    std::string getTribeMainId() const { return text("tribe_main"); }
    std::string getTribeMainName() const { return text("tribe_main_name"); }
    std::string getTribeSubId() const { return text("tribe_sub"); }
    std::string getTribeSubName() const { return text("tribe_sub_name"); }
    std::string getType() const { return text("type"); }
    std::string getTypeName() const { return text("type_name"); }

    // Stores the points as given, with no limit at 0 or at max_hp.
    virtual void setHp(long long points) { GetModel()->SetValue("hp", points); }
    virtual long long getHp() const { return bigNumber("hp"); }
    virtual long long getMaxHp() const { return bigNumber("max_hp"); }
    virtual int getMaxHpPlus() const { return number("max_hp_plus"); }
    virtual long long getAttack() const { return bigNumber("attack"); }
    virtual int getAttackPlus() const { return number("attack_plus"); }
    virtual long long getDefense() const { return bigNumber("defense"); }
    virtual int getDefensePlus() const { return number("defense_plus"); }

    // The enemies' phases left until it acts, the number that this starts from, and how often it has acted
    int getTurn() const { return number("turn"); }
    // Counting down from 0 stays at 0, so the number of turns left can't become negative this way.
    void setTurn(int turn) { GetModel()->SetValue("turn", std::max(turn, 0)); }
    int getMaxTurn() const { return number("speed"); }
    // Only the starting number changes; a countdown under way keeps its turns.
    void setMaxTurn(int turns) { GetModel()->SetValue("speed", turns); }
    int getActedTurn() const { return number("acted_turn"); }
    // The model starts at 0, so the first call gives 1.
    void updateActedTurn() { GetModel()->SetValue("acted_turn", getActedTurn() + 1); }

private:
    int number(const char* name) const { return GetModel()->GetValue<int>(name); }
    long long bigNumber(const char* name) const { return GetModel()->GetValue<long long>(name); }
    // The public getters return copies, so their callers don't hold this reference.
    const std::string& text(const char* name) const { return GetModel()->GetValue<std::string>(name); }
};

}  // namespace Battle
