#pragma once

#include <string>

// Why somebody could not be asked to be friends. `section`: whose words tell it.
void showRequestFailure(int code, const std::string& section);
