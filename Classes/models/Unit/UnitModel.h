#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>

// A unit: one of the player's, or one as the master data describes it.
class UnitModel : public Quorvane::ModelBase {
public:
    static UnitModel* create();

    const std::string& getName() const { return name; }
    void setName(const std::string& text) { name = text; }

private:
    std::string name;
};
