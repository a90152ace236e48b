#pragma once

#include <string>

class WorldServer;

// Sells what the built-in server has for money, for nothing. `answer`: "yes", "no", "fail", "late" or "die".
// What is unfinished stands in the data folder.
void openSampleStore(WorldServer& server, const std::string& dataFolder, const std::string& answer);
