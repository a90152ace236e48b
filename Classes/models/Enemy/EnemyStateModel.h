#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>

// One of an enemy's forms, as the master data describes it.
class EnemyStateModel : public Quorvane::ModelBase {
public:
    static EnemyStateModel* create();

    int getId() const { return id; }
    void setId(int value) { id = value; }
    const std::string& getName() const { return name; }  // in the current language
    void setName(const std::string& text) { name = text; }

private:
    int id = 0;
    std::string name;
};
