#pragma once

#include <string>

// Leads the player from screen to screen. Links from outside lead somewhere whatever the game is doing.
class DefaultTransition {
public:
    static void transitFromUrl(const std::string& token);       // an invitation to a co-op room
    static void transitFromEventPage(const std::string& name);  // a screen's keyword
    static void transitFromRaid(const std::string& hostCode, const std::string& discoveryCode);
    static void transitFromOtherApp(const std::string& type, const std::string& code);
};
