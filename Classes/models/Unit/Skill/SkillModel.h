#pragma once

#include "Classes/models/Unit/Skill/UnitSkillText.h"

namespace Quorvane {
class SQLiteManager;
}

// What a skill's level does.
enum class SkillLevelupType { None, PowerUp, CostDown };

// A unit's active skill at a level.
class SkillModel : public UnitSkillText {
public:
    static SkillModel* create();
    // Null without a valid skill of the id. With the lines of the character or, with a skin, the skin's.
    static SkillModel* create(long long id);
    static SkillModel* create(long long id, int characterId, int skinId = 0);

    long long getId() const { return id; }
    void setId(long long value) { id = value; }

    int getLevel() const { return level; }
    bool setLevel(int value);  // and reads what it does
    int getLevelMax() const { return levelMax; }
    void setLevelMax(int value) { levelMax = value; }
    // Without a row of the level: false, and what the former one did stays.
    bool loadLevelupPatterns();
    static SkillLevelupType toLevelUpType(const std::string& text);
    SkillLevelupType getLevelupType() const { return levelupType; }
    void setLevelupType(SkillLevelupType type) { levelupType = type; }
    int getLevelupValue() const { return levelupValue; }
    void setLevelupValue(int value) { levelupValue = value; }

    int getCost() const { return cost; }  // in turns
    void setCost(int value) { cost = value; }
    int getCostCalculate() const;  // at its level

    bool load(long long skillId);
    bool selectValues(Quorvane::SQLiteManager* db, long long skillId);

private:
    SkillModel() : UnitSkillText("skill") {}
    std::string nameOfSkin(const UnitSkinModel& skin) const override;

    long long id = 0;
    int level = 0, levelMax = 0, cost = 0, skillUpPatternId = 0;
    SkillLevelupType levelupType = SkillLevelupType::None;
    int levelupValue = 0;
};
