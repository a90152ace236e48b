#pragma once

#include <cstddef>
#include <string>

class SkillModel;
class UnitModel;

// Level and turns of a unit's skills, as screens tell them. All its skills, and the stages in which one
// grows, share the level of the main one, and the turns that this saves.
class SkillTurns {
public:
    explicit SkillTurns(UnitModel* unit);

    const std::string& getLevel() const { return level; }  // "MAX" at the highest; "" without a skill
    int of(const SkillModel* skill) const;
    // From 1 to 4 "I" to "IV".
    static std::string stageName(std::size_t stage);

private:
    std::string level;
    int saved = 0;
};
