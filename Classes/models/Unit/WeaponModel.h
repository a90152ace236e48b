#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>

// A weapon: one of the player's, or one as the master data describes it.
class WeaponModel : public Quorvane::ModelBase {
public:
    static WeaponModel* create();

    const std::string& getName() const { return name; }
    void setName(const std::string& text) { name = text; }

private:
    std::string name;
};
