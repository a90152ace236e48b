#pragma once

#include <string>

// Where pictures lie: packaged with the application, or downloaded.
class ImageStore {
public:
    // Stands in for a picture that is missing.
    static constexpr const char* noImage = "00_common/noimage.png";

    // Names stand for the file and its folder. "" when it hasn't been downloaded.
    static std::string getDownloadedPath(const std::string& name);
    // The downloaded copy when there is one, else the name when it is packaged, else a picture that says "no
    // image".
    static std::string getFilePathWithCheckDownloaded(const std::string& name);
    // The same, with "" when there is neither.
    static std::string getParticularFilePathWithCheckDownloaded(const std::string& name);
};
