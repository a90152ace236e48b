#pragma once

#include "Classes/debug/Skill/SkillSettingLayer.h"

namespace Battle {

// Gives an enemy another skill, which it uses from then on whenever it can. An empty text: it chooses as
// usual again.
class EnemySkillSettingLayer : public SkillSettingLayer {
public:
    static EnemySkillSettingLayer* create(SkillNodeBase* skill) {
        return engine::make<EnemySkillSettingLayer>(skill);
    }

private:
    void ok() override;
    std::vector<DebugSkillInfo> getSamples() const override { return enemySkillSamples(); }
    const char* getFileName() const override { return "TestEnemySkill.txt"; }
    DebugSkillInfo findSkill(int id) const override;
};

}  // namespace Battle
