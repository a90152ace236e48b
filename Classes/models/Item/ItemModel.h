#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>

// An item of the master data and how many there are of it.
class ItemModel : public Quorvane::ModelBase {
public:
    static ItemModel* create();

    const std::string& getName() const { return name; }
    void setName(const std::string& text) { name = text; }
    int getCount() const { return count; }
    void setCount(int value) { count = value; }

private:
    std::string name;
    int count = 0;
};
