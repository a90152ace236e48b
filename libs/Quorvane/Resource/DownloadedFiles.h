#pragma once

#include <string>

namespace Quorvane {

// Finds files that were downloaded or came with the application. Of a name only the file and its folder
// count.
class DownloadedFiles {
public:
    // Stands in for a picture that is missing.
    static constexpr const char* noImage = "00_common/noimage.png";

    // Where the file of this name lies, whether it is there or not; here all of its folders count.
    static std::string pathOf(const std::string& name);
    // "" when it hasn't been downloaded.
    static std::string find(const std::string& name);
    // The downloaded copy when there is one, else the name when it is packaged, else "".
    static std::string findOrPackaged(const std::string& name);

    // All go, and the next check of the versions finds everything outdated.
    static void drop();
};

}  // namespace Quorvane
