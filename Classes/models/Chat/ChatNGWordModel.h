#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>

// A word that players may not use in names and chats.
class ChatNGWordModel : public Quorvane::ModelBase {
public:
    // Whether the text holds one anywhere, in capitals or not.
    static bool isNG(const std::string& text);
};
