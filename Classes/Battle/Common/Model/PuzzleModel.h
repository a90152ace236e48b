#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

// The board: its panels when the backup was last written, and what new ones are like.
class PuzzleModel : public Model {
public:
    static constexpr const char* kTypeName = "PuzzleModel";
    PuzzleModel() : Model(kTypeName) {}
    void InitModelParams() override;
    void SetParamFromJsonData(const cJSON* array) override;  // reads the panels, too
};

}  // namespace Battle
