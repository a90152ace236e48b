#pragma once

#include "Classes/debug/Skill/SkillSettingLayerBase.h"

namespace Battle {

// Puts an ability together.
//
// Stand-in: only the way back is there.
class AbilitySettingLayer : public SkillSettingLayerBase {
public:
    static AbilitySettingLayer* create(SkillNodeBase* ability) {
        return engine::make<AbilitySettingLayer>(ability);
    }
};

}  // namespace Battle
