#pragma once

#include <functional>
#include <string>

// Asks the player for a team's name. The function gets one that others may see; it doesn't run when he
// changes his mind. Words come from the screen's section.
void askForTeamName(const char* section, const std::function<void(const std::string& name)>& named);
