#pragma once

#include "Classes/models/Enemy/EnemySkillModel.h"
#include "Classes/models/Unit/UnitColor.h"
#include "platform/engine/base/Value.h"

#include <string>
#include <vector>

namespace Quorvane {
class SQLiteManager;
}

// One of an enemy's forms: who it is and how strong, by the master data; and how fast, how much stronger and
// with which skills it stands on its floor.
class EnemyStateModel : public Quorvane::ModelBase {
public:
    static EnemyStateModel* create();
    // As the master data has it at exactly that level, without skills; null when there is none.
    static EnemyStateModel* create(int characterId, int level);
    // Rows that `createFromRow` reads, by character and level. Conditions name the character `c`, the level
    // `l`.
    using Row = std::vector<std::string>;
    static std::vector<Row> selectRows(Quorvane::SQLiteManager* db, const std::string& conditions,
                                       const engine::ValueVector& values);
    // With the skills that its character has everywhere, if asked for.
    static EnemyStateModel* createFromRow(const Row& row, bool withSkills);

    int getId() const { return id; }  // of the character
    void setId(int value) { id = value; }
    int getBaseCharacterId() const { return baseCharacterId; }
    void setBaseCharacterId(int value) { baseCharacterId = value; }
    const std::string& getName() const { return name; }  // in the current language
    void setName(const std::string& text) { name = text; }
    // 15, 20, 30 or 60, of a floor's size.
    int getSize() const { return size; }
    void setSize(int value);
    UnitColor getColor() const { return color; }
    void setColor(UnitColor value) { color = value; }
    const std::string& getType() const { return type; }
    void setType(const std::string& text) { type = text; }
    const std::string& getTypeName() const { return typeName; }
    void setTypeName(const std::string& text) { typeName = text; }
    const std::string& getTribe() const { return tribe; }
    void setTribe(const std::string& text) { tribe = text; }
    const std::string& getTribeName() const { return tribeName; }
    void setTribeName(const std::string& text) { tribeName = text; }
    const std::string& getSubTribe() const { return subTribe; }
    void setSubTribe(const std::string& text) { subTribe = text; }
    const std::string& getSubTribeName() const { return subTribeName; }
    void setSubTribeName(const std::string& text) { subTribeName = text; }
    int getRarity() const { return rarity; }
    void setRarity(int value) { rarity = value; }

    int getLevel() const { return level; }
    void setLevel(int value) { level = value; }
    long long getHp() const { return hp; }
    void setHp(long long value) { hp = value; }
    int getAttack() const { return attack; }
    void setAttack(int value) { attack = value; }
    int getDefense() const { return defense; }
    void setDefense(int value) { defense = value; }

    // ---- What its floor adds ----

    int getSpeed() const { return speed; }
    void setSpeed(int value) { speed = value; }
    float getHpCoefficient() const { return hpCoefficient; }
    void setHpCoefficient(float value) { hpCoefficient = value; }
    float getAttackCoefficient() const { return attackCoefficient; }
    void setAttackCoefficient(float value) { attackCoefficient = value; }
    int getDefenseCorrection() const { return defenseCorrection; }
    void setDefenseCorrection(int value) { defenseCorrection = value; }
    engine::Vector<EnemySkillModel*> getSkills() const { return skills; }
    void setSkills(const engine::Vector<EnemySkillModel*>& list) { skills = list; }

private:
    int id = 0, baseCharacterId = 0, size = 0;
    std::string name, type, typeName, tribe, tribeName, subTribe, subTribeName;
    UnitColor color = UnitColor::Colorless;
    int rarity = 0, level = 0, attack = 0, defense = 0;
    long long hp = 0;
    int speed = 0, defenseCorrection = 0;
    float hpCoefficient = 1, attackCoefficient = 1;
    engine::Vector<EnemySkillModel*> skills;
};
