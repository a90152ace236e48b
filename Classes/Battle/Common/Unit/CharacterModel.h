#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

#include <vector>

namespace Battle {

// What units and enemies have in common.
class CharacterModel : public Model {
public:
    static constexpr const char* kTypeName = "CharacterModel";
    explicit CharacterModel(const char* type = kTypeName) : Model(type) {}
    void InitModelParams() override;

    // All values, the name of the type first. They stay the model's.
    virtual std::vector<IParameter*> getCharacterParam() const { return getParameters(); }
};

}  // namespace Battle
