#pragma once

#include "libs/framework/Battle/Model/Model.h"

namespace Drelm::Framework::Battle::Model {

// The least that any status has. The game's statuses have a model of their own.
class StatusModel : public Model {
public:
    static constexpr const char* kTypeName = "StatusModel";
    explicit StatusModel(const char* type = kTypeName) : Model(type) {}
    void InitModelParams() override { AddParams({{Int, "status_id", -1}}); }
};

}  // namespace Drelm::Framework::Battle::Model
