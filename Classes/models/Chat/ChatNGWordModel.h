#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>
#include <vector>

// A word that players may not use in names and chats.
class ChatNGWordModel : public Quorvane::ModelBase {
public:
    static ChatNGWordModel* create();
    // Whether the text holds one anywhere, in capitals or not.
    static bool isNG(const std::string& text);
    // All of them, a row each.
    static std::vector<std::vector<std::string>> getValues();  // nobody calls it yet

    const std::string& getValue() const { return value; }
    void setValue(const std::string& text) { value = text; }

private:
    std::string value;
};
