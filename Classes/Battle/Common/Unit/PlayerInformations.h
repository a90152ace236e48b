#pragma once

#include <string>

namespace Battle {

// Texts of skills and stories may speak of the player and the party's leader: "[player_name]",
// "[leader_level]" ... Unknown words in brackets stay.
std::string fillInPlayerInformations(std::string text);

}  // namespace Battle
