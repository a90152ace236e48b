#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"

#include <map>
#include <string>
#include <vector>

// A skin: another look of a line of units, with names of its own. The player releases it for items and puts
// it on single units.
class UnitSkinModel : public Quorvane::ModelBase {
public:
    static UnitSkinModel* create();
    // Null without texts in the current language. The line tells whether it is released for it.
    static UnitSkinModel* createFromId(int skinId, int baseCharacterId);

    int getSkinId() const { return id; }
    void setSkinId(int value) { id = value; }
    const std::string& getName() const { return name; }
    void setName(const std::string& text) { name = text; }
    const std::string& getSkillName() const { return skillName; }
    void setSkillName(const std::string& text) { skillName = text; }
    const std::string& getCrashSkillName() const { return crashSkillName; }
    void setCrashSkillName(const std::string& text) { crashSkillName = text; }
    // What releases it, and how many of that.
    int getItemId() const { return itemId; }
    void setItemId(int value) { itemId = value; }
    int getReleaseCost() const { return releaseCost; }
    void setReleaseCost(int value) { releaseCost = value; }
    const Quorvane::DateTime& getStart() const { return start; }  // shown from then on
    void setStart(const Quorvane::DateTime& date) { start = date; }
    bool isUnlocked() const { return unlocked; }
    void setUnlocked(bool value) { unlocked = value; }

    static std::vector<std::string> getItems();  // the codes of all that release skins
    static bool saveSkinReleases(int baseCharacterId, int skinId);
    static bool deleteSkinReleases();
    // The skins that units of the folder wear.
    static bool insertCurrentSkins(const std::map<int, int>& skinsBySeq);
    static bool deleteCurrentSkins();
    static bool deleteCurrentSkins(int seq);

private:
    int id = 0;
    std::string name, skillName, crashSkillName;
    int itemId = 0, releaseCost = 0;
    Quorvane::DateTime start = Quorvane::DateTime::fromString("1970-01-01 09:00:00");
    bool unlocked = false;
};
