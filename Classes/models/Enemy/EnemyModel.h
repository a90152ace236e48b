#pragma once

#include "Classes/models/Enemy/EnemyStateModel.h"

#include <string>
#include <utility>
#include <vector>

namespace Quorvane {
class Fields;
}
class RowReader;

// An enemy before its battle: its forms in their order, and what it leaves behind. It begins as the first
// form and rises again as the next.
class EnemyModel : public Quorvane::ModelBase {
public:
    using CharacterAndLevel = std::pair<int, int>;

    static EnemyModel* create();
    // With the character's form of the lowest level; null for who is no enemy.
    static EnemyModel* create(int characterId);
    // A form for each pair; one that the master data lack is replaced. Null when they lack all.
    static EnemyModel* create(const std::vector<CharacterAndLevel>& pairs);
    // Who can stand on a floor.
    static engine::Vector<EnemyModel*> getEnemies(int questId, int stageId, int floorId);
    // As the server has chosen it for a battle. Null when the master data lack all of its forms.
    static EnemyModel* createWithJsonValue(const Quorvane::Fields& record);
    static UnitColor toColor(const std::string& text);

    bool load(const std::vector<CharacterAndLevel>& pairs);
    // Adds the lowest form of at least that level; -1 stands for any.
    virtual bool selectValues(Quorvane::SQLiteManager* db, int characterId, int level);
    virtual bool selectValues(Quorvane::SQLiteManager* db, const std::vector<CharacterAndLevel>& pairs);

    engine::Vector<EnemyStateModel*>& getSoulList() { return forms; }

    // ---- How it comes onto its floor: always so many, else with a chance in percent ----

    int getFixCount() const { return fixCount; }
    void setFixCount(int value) { fixCount = value; }
    int getIncidence() const { return incidence; }
    void setIncidence(int value) { incidence = value; }
    int getBossFlg() const { return bossFlg; }  // not 0: the floor's boss, or one of its servants
    void setBossFlg(int value) { bossFlg = value; }

    // ---- What it leaves behind; 0 for nothing ----

    int getDropBits() const { return dropBits; }
    void setDropBits(int value) { dropBits = value; }
    int getDropUnitId() const { return dropUnitId; }
    void setDropUnitId(int value) { dropUnitId = value; }
    int getDropUnitLevel() const { return dropUnitLevel; }
    void setDropUnitLevel(int value) { dropUnitLevel = value; }
    int getDropUnitRarity() const { return dropUnitRarity; }
    void setDropUnitRarity(int value) { dropUnitRarity = value; }
    float getDropUnitRate() const { return dropUnitRate; }
    void setDropUnitRate(float value) { dropUnitRate = value; }
    int getDropUnitHpPlus() const { return dropUnitHpPlus; }
    void setDropUnitHpPlus(int value) { dropUnitHpPlus = value; }
    int getDropUnitAttackPlus() const { return dropUnitAttackPlus; }
    void setDropUnitAttackPlus(int value) { dropUnitAttackPlus = value; }
    int getDropUnitDefensePlus() const { return dropUnitDefensePlus; }
    void setDropUnitDefensePlus(int value) { dropUnitDefensePlus = value; }
    int getDropUnitHealPlus() const { return dropUnitHealPlus; }
    void setDropUnitHealPlus(int value) { dropUnitHealPlus = value; }
    int getDropUnitSkillLevel() const { return dropUnitSkillLevel; }
    void setDropUnitSkillLevel(int value) { dropUnitSkillLevel = value; }
    int getDropUnitBug() const { return dropUnitBug; }
    void setDropUnitBug(int value) { dropUnitBug = value; }
    int getDropItemId() const { return dropItemId; }
    void setDropItemId(int value) { dropItemId = value; }
    int getDropItemCount() const { return dropItemCount; }
    void setDropItemCount(int value) { dropItemCount = value; }
    float getDropItemRate() const { return dropItemRate; }
    void setDropItemRate(float value) { dropItemRate = value; }

protected:
    bool loadFrom(const Quorvane::Fields& record);

private:
    void readHabitat(RowReader& in);

    engine::Vector<EnemyStateModel*> forms;
    int fixCount = 0, incidence = 0, bossFlg = 0, dropBits = 0;
    int dropUnitId = 0, dropUnitLevel = 0, dropUnitRarity = 0;
    float dropUnitRate = 0;
    int dropUnitHpPlus = 0, dropUnitAttackPlus = 0, dropUnitDefensePlus = 0, dropUnitHealPlus = 0;
    int dropUnitSkillLevel = 0, dropUnitBug = 0, dropItemId = 0, dropItemCount = 0;
    float dropItemRate = 0;
};
