#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>

// A hint for a stage.
class HintModel : public Quorvane::ModelBase {
public:
    static HintModel* create();

    const std::string& getHint() const { return hint; }
    void setHint(const std::string& text) { hint = text; }
    const std::string& getTitle() const { return title; }
    void setTitle(const std::string& text) { title = text; }
    const std::string& getFilename() const { return filename; }
    void setFilename(const std::string& text) { filename = text; }
    int getBaseCharacterId() const { return baseCharacterId; }  // for those who have that unit; 0: for all
    void setBaseCharacterId(int value) { baseCharacterId = value; }

private:
    std::string hint, title, filename;
    int baseCharacterId = 0;
};
