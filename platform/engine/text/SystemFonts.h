#pragma once

#include <string>
#include <vector>

namespace engine {

// The fonts installed on this machine that together cover Latin, Thai, Japanese, Korean and Chinese, in the
// order in which a letter is looked for. The picture tool builds this file too, so it stands alone.
std::vector<std::string> systemFontFiles(bool bold);

}  // namespace engine
