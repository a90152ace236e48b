#pragma once

#include <string>

// What has grown with the player's rank, a line each: "Energy: 20 → 22". The texts are in this section; ""
// when nothing has.
std::string rankNews(const char* textSection, int before, int now);
