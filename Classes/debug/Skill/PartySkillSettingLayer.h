#pragma once

#include "Classes/debug/Skill/SkillSettingLayer.h"

namespace Battle {

// Gives a unit another skill or crash skill, in place of the one that it is opened for.
class PartySkillSettingLayer : public SkillSettingLayer {
public:
    static PartySkillSettingLayer* create(SkillNodeBase* skill) {
        return engine::make<PartySkillSettingLayer>(skill);
    }

private:
    void ok() override;
    std::vector<DebugSkillInfo> getSamples() const override { return unitSkillSamples(); }
    const char* getFileName() const override { return "TestUnitSkill.txt"; }
    DebugSkillInfo findSkill(int id) const override;
};

}  // namespace Battle
