/*
 * Describes a lent unit as eleven plain numbers, one for each column of its row, and offers the
 * ways to load them. The loaders build on one another: selectValues fetches the text cells,
 * loadFromId turns them into a record, and loadUnitFromId turns the record into a unit. A record
 * that was never filled has 0 in each field.
 */
#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>
#include <vector>

namespace Quorvane {
class SQLiteManager;
}
class UnitModel;

// A unit that a stage lends to whoever plays it, as the master data describe it.
class HelpUnitStatusModel : public Quorvane::ModelBase {
public:
    using Row = std::vector<std::string>;

    static HelpUnitStatusModel* create();
    // Never null, so a caller has to look for an id of 0 to notice a missing row; the id asked for
    // isn't copied into the empty record.
    static HelpUnitStatusModel* loadFromId(int helpUnitStatusId);  // all 0 when there is none
    // Also null when the row names no character above 0, or when no unit can be created for it.
    static UnitModel* loadUnitFromId(int helpUnitStatusId);        // null when there is none
    // The caller chooses the database. The result is empty for an unknown id, otherwise the cells
    // come as text in the order of the query.
    static std::vector<Row> selectValues(Quorvane::SQLiteManager* db, int helpUnitStatusId);
    virtual bool init() { return true; }

    virtual int getHelpUnitStatusId() const { return helpUnitStatusId; }
    virtual void setHelpUnitStatusId(int value) { helpUnitStatusId = value; }
    virtual int getCharacterId() const { return characterId; }
    virtual void setCharacterId(int value) { characterId = value; }
    virtual int getLevel() const { return level; }
    virtual void setLevel(int value) { level = value; }
    virtual int getSkillLevel() const { return skillLevel; }
    virtual void setSkillLevel(int value) { skillLevel = value; }
    // Not the whole limit: loadUnitFromId adds GiftItemModel::kPlusLimit to it.
    virtual int getLimitPlus() const { return limitPlus; }  // above the limit of every unit
    virtual void setLimitPlus(int value) { limitPlus = value; }
    virtual int getHpPlus() const { return hpPlus; }
    virtual void setHpPlus(int value) { hpPlus = value; }
    virtual int getAttackPlus() const { return attackPlus; }
    virtual void setAttackPlus(int value) { attackPlus = value; }
    virtual int getDefencePlus() const { return defencePlus; }
    virtual void setDefencePlus(int value) { defencePlus = value; }
    virtual int getHealPlus() const { return healPlus; }
    virtual void setHealPlus(int value) { healPlus = value; }
    virtual int getBug() const { return bug; }
    virtual void setBug(int value) { bug = value; }
    virtual int getHelpUnitLink() const { return helpUnitLink; }
    virtual void setHelpUnitLink(int value) { helpUnitLink = value; }

private:
    // The zeros are needed, since loadFromId returns the record untouched when it finds no row.
    int helpUnitStatusId = 0, characterId = 0, level = 0, skillLevel = 0, limitPlus = 0, hpPlus = 0,
        attackPlus = 0, defencePlus = 0, healPlus = 0, bug = 0, helpUnitLink = 0;
};
