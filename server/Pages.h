#pragma once

#include "server/Rows.h"

#include <string>

namespace world {

// The web pages that the game leads to. Most are texts of the table "pages", which may hold HTML. What a draw
// or a ranking brings is told from its own rows, so that it is true.
class Pages {
public:
    explicit Pages(const Rows& rows) : rows(rows) {}

    // "" when there is none. Korean players get the twin "app/kiyaku-KO.html", where there is one.
    std::string find(const std::string& path, bool isKorean) const;

private:
    std::string written(const std::string& path) const;
    std::string chances(int gacha, bool isKorean) const;
    std::string rewards(int quest, bool isKorean) const;
    std::string say(const std::string& text, bool isKorean) const;
    std::string name(const std::string& table, const char* key, int id, const char* column,
                     bool isKorean) const;

    const Rows& rows;
};

// Where the chances of a draw stand.
std::string drawPage(int gacha);

}  // namespace world
