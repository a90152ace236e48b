#pragma once

#include "Classes/debug/Skill/SkillBattleBase.h"

#include <string>
#include <vector>

namespace Battle {

class UnitNode;

// Tries unit skills from a file, one in each turn, on whoever's turn it is; then the battle is the player's.
//
// "CheckUnitSkill.txt" lies in the caches folder, a line for each skill: label@skill text.
class UnitSkillDebugScene : public SkillBattleBase {
public:
    static engine::Scene* scene(BattleModel* model) { return sceneOf(create(model)); }
    static UnitSkillDebugScene* create(BattleModel* model);
    bool init(BattleModel* model) override;

protected:
    void onPlayerInput() override;

private:
    void useSkill(UnitNode& unit, const std::string& name, const std::string& text);

    std::vector<std::string> skillLines;  // not used yet
    int skillLineCount = 0;               // taken so far
};

}  // namespace Battle
