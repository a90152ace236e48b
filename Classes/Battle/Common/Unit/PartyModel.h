#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

// The party, which shares its hit points. Its units are its children.
class PartyModel : public Model {
public:
    static constexpr const char* kTypeName = "PartyModel";
    explicit PartyModel(const char* type = kTypeName) : Model(type) {}
    void InitModelParams() override;
};

}  // namespace Battle
