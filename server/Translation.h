#pragma once

#include "server/Json.h"
#include "server/Rows.h"

#include <map>
#include <string>
#include <utility>
#include <vector>

namespace world {

// The world speaks English; this says in Korean what its answers tell players: the rows "korean" of
// world/korean.txt, and the names of draws. "From %s" has the same name or number in both languages.
class Translation {
public:
    explicit Translation(const Rows& rows);

    // What isn't known stays as it is, such as a name that a player has chosen.
    Json translate(const Json& answer) const;

private:
    struct Pattern {
        std::string begin, end, korean;
    };

    std::string say(const std::string& text) const;

    std::map<std::string, std::string> texts;
    std::vector<Pattern> patterns;
};

}  // namespace world
