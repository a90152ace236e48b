#pragma once

#include <string>

// Sells what the built-in server has for money, for nothing. `answer`: "yes", "no", "fail", "late" or "die".
// What is unfinished stands in the data folder.
void openSampleStore(const std::string& dataFolder, const std::string& answer);
