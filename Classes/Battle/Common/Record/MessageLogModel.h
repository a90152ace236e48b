#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

// A line that the player can read again.
class MessageLogModel : public Model {
public:
    static constexpr const char* kTypeName = "MessageLogModel";
    MessageLogModel() : Model(kTypeName) {}
    void InitModelParams() override;
};

}  // namespace Battle
