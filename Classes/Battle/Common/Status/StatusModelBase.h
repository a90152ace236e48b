#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/ModelFactory.h"

namespace Battle {

// Any status of a unit, an enemy or the field: poison, barriers, panels that drop ... Each kind uses a few of
// these values. Where a block of a skill text has a key of the same name, the value comes from there.
class StatusModelBase : public Model {
public:
    static constexpr const char* kTypeName = "StatusModelBase";
    StatusModelBase() : Model(kTypeName) {}
    void InitModelParams() override;
};

using StatusModelFactory = Drelm::Framework::Battle::Model::ModelFactory<StatusModelBase>;

}  // namespace Battle
