#pragma once

#include "Classes/models/Unit/Skill/UnitSkillText.h"

namespace Quorvane {
class SQLiteManager;
}

// What a unit's crash panels do. It has no levels.
class CrashSkillModel : public UnitSkillText {
public:
    static CrashSkillModel* create();
    // Null without a valid skill of the id. With the lines of the character or, with a skin, the skin's.
    static CrashSkillModel* create(int id);
    static CrashSkillModel* create(int id, int characterId, int skinId = 0);

    int getId() const { return id; }
    void setId(int value) { id = value; }

    bool load(int skillId);
    bool selectValues(Quorvane::SQLiteManager* db, int skillId);

private:
    CrashSkillModel() : UnitSkillText("cskill") {}
    std::string nameOfSkin(const UnitSkinModel& skin) const override;

    int id = 0;
};
