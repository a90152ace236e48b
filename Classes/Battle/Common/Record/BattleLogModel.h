#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

// One entry of the battle's log, for the report at its end.
class BattleLogModel : public Model {
public:
    static constexpr const char* kTypeName = "BattleLogModel";
    BattleLogModel() : Model(kTypeName) {}
    void InitModelParams() override;
};

}  // namespace Battle
