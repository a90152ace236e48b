#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>
#include <vector>

// What a unit does for its team as its leader.
class LeaderSkillModel : public Quorvane::ModelBase {
public:
    static LeaderSkillModel* create();
    static LeaderSkillModel* create(int characterId);  // null when it has none
    bool selectLeaderSkillInfo(int characterId);

    const std::string& getLeaderSkillName() const { return name; }
    void setLeaderSkillName(const std::string& text) { name = text; }
    const std::string& getLeaderSkillComment() const { return comment; }
    void setLeaderSkillComment(const std::string& text) { comment = text; }
    const std::vector<std::string>& getLeaderSkillAbilities() const { return abilities; }  // their texts

private:
    std::string name, comment;
    std::vector<std::string> abilities;
};
