#pragma once

#include <string>

namespace Quorvane {

// A picture with words may have a twin in the player's language: NAME_ko.png for NAME.png. Without one it is
// the same for everybody.
std::string localizedPicture(const std::string& file);

}  // namespace Quorvane
