#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"

#include <algorithm>
#include <utility>

namespace engine {
class Sprite;
}

namespace Battle {

class EnhanceStatusNode;
class SkillSerifNode;
struct DamageInfo;

// Who fights: the party's units and the enemies. The children are skills and statuses. Values are worked out
// from model and children at each call.
class CharacterNode : public NodeBase {
public:
    explicit CharacterNode(const char* type) : NodeBase(type) {}

    int getIndex() const { return number(indexPosition, "index"); }  // in party or floor, from 1
    virtual int getUnitId() const { return number("unit_id"); }
    virtual int getBaseUnitId() const { return number("base_unit_id"); }
    virtual std::string getName() const { return text("name"); }
    int getLv() const { return number("level"); }
    int getMaxLv() const { return number("max_level"); }
    virtual int getRarity() const { return number("rarity"); }
    virtual bool isExAwake() const { return number("isExAwake") == 1; }
    int getSkinId() const { return number("skin_id"); }                   // 0: none
    virtual int getUnitSkillLv() const { return number("skill_level"); }  // of units only
    virtual BlockAttribute getAttribute() const;                          // one of the four colours, or None

    // Words, as skills name them
    virtual std::string getTribeMainId() const;
    virtual std::string getTribeSubId() const;
    virtual std::string getType() const;
    virtual std::string getTribeMainName() const { return text("tribe_main_name"); }
    virtual std::string getTribeSubName() const { return text("tribe_sub_name"); }
    virtual std::string getTypeName() const { return text("type_name"); }

    // Base value, what was added to it for good, and the value in this battle
    virtual long long getHp() const { return bigNumber("hp"); }
    virtual long long getMaxHpBase() const { return bigNumber("max_hp"); }
    virtual int getMaxHpPlus() const { return number("max_hp_plus"); }
    virtual int getMaxHpBuffByPotential() const { return number("max_hp_buff_by_potential"); }
    virtual long long getRootHp() const;  // without statuses
    virtual long long getMaxHp();
    virtual long long getAttackBase() const { return bigNumber("attack"); }
    virtual int getAttackPlus() const { return number("attack_plus"); }
    virtual int getAttackBuffByPotential() const { return number("attack_buff_by_potential"); }
    int getAttackPointLimitValue() const { return number("limit_attack_point"); }  // above 0: a cap
    virtual long long getAttack();
    virtual long long getDefenseBase() const { return bigNumber("defense"); }
    virtual int getDefensePlus() const { return number("defense_plus"); }
    virtual int getDefenseBuffByPotential() const { return number("defense_buff_by_potential"); }
    int getDefensePointLimitValue() const { return number("limit_defense_point"); }
    virtual long long getDefense();
    // The value with all statuses that act on it. A "charge" is used up by that: whoever only shows or logs a
    // value asks peek(&CharacterNode::getAttack).
    virtual long long getEnhancedVal(long long value, std::string key);
    template <class Character>
    long long peek(long long (Character::*value)()) {
        bool wasPeeking = std::exchange(peeking, true);
        long long result = (static_cast<Character*>(this)->*value)();
        peeking = wasPeeking;
        return result;
    }
    // What the statuses add, for displays: value * rate + add.
    void getEnhanceValue(const std::string& status, float& rate, int& add);

    // Factors of single skills: "attack_command". 1 without one.
    virtual bool isBuffOffValue(std::string key) const;
    virtual float getBuffOffValue(std::string key) const;

    // Of the first skill; empty without one
    virtual std::string getSkillName() const;
    virtual std::string getSkillComment() const;
    virtual std::vector<SkillSerifNode*> getSkillSerifs() const;
    virtual std::vector<std::string> getSkillAnimationIds() const;  // of all, the last skill's first

    template <class Status>
    std::vector<Status*> getActiveStatusList() const {
        return activeStatuses<Status>(this);
    }
    template <class Status>
    std::vector<Status*> getStatusListByType(int skillKindType) const {  // active or not
        std::vector<Status*> found = GetChildren<Status>();
        found.erase(
            std::remove_if(found.begin(), found.end(),
                           [=](Status* status) { return status->getSkillKindType() != skillKindType; }),
            found.end());
        return found;
    }
    std::vector<std::string> getStatusIconNameList() const;  // nobody calls it yet

    // Pictures, in the skin it wears
    std::string getCutin() const;
    std::string getThumbnail() const;
    std::string getFullImage() const;
    void applyImage(engine::Sprite* sprite, bool animated) const;
    void applyImage(engine::Sprite* sprite, int unitId, bool animated) const;

    virtual void invokeCounter(CharacterNode* attacker);  // one at most; a skill's goes first
    virtual void invokeReflect(DamageInfo info);          // each barrier
    virtual void invokeAbility();                         // by their priorities

protected:
    int number(const char* name) const { return GetModel()->GetValue<int>(name); }
    long long bigNumber(const char* name) const { return GetModel()->GetValue<long long>(name); }
    const std::string& text(const char* name) const { return GetModel()->GetValue<std::string>(name); }

private:
    // For what is asked of every panel and hit: the name is looked up once.
    int number(int& position, const char* name) const;
    void enhance(long long& value, long long base, EnhanceStatusNode& status) const;

    mutable int indexPosition = -1, attributePosition = -1;
    bool peeking = false;
};

}  // namespace Battle
