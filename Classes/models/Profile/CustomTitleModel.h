#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>

// One of the two parts of the title that a player shows.
class CustomTitleModel : public Quorvane::ModelBase {
public:
    static CustomTitleModel* create();

    const std::string& getTitle() const { return title; }
    void setTitle(const std::string& text) { title = text; }

private:
    std::string title;
};
