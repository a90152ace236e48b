#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

// How far the scripted battle of the tutorial has come, and how smoothly it ran.
class TutorialBattleModel : public Model {
public:
    static constexpr const char* kTypeName = "TutorialBattleModel";
    TutorialBattleModel() : Model(kTypeName) {}
    void InitModelParams() override;
};

}  // namespace Battle
