#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Quorvane {

// Zip archives and file names. Any thread.
class DrelmFileUtils {
public:
    // Also true when it exists. Its parent must.
    static bool createDirectory(const char* path, unsigned int mode);
    // Unpacks what it can below the directory, then deletes the archive. Folders must be entries of their
    // own, ahead of their files. An entry that would leave the directory ends the unpacking.
    static void unzipFileToDir(const char* zipPath, const char* directory);  // nobody calls it yet
    // The sum of all entries; 0 when it is no archive.
    static std::uint64_t getZipUncompressSize(const char* zipPath);  // nobody calls it yet

    static std::string getFileName(const std::string& path);  // "a/b/" gives "b"
    // Without its dot; a name without one is all extension.
    static std::string getExtension(const std::string& path);
    static bool isImageFile(const std::string& path);     // by its name; the next one opens it
    static bool checkImageFile(const std::string& path);  // nobody calls it yet
    static bool isZipFile(const std::string& path);
    static bool checkZipFile(const std::string& path);  // nobody calls it yet

    // With a "/" between parts, unless the first one ends with it.
    static std::string combinePath(const std::vector<std::string>& parts);
    static std::string combinePath(const std::string& first, const std::string& second);
    // Searches the packaged assets too.
    static std::string readAllText(const std::string& name);
};

}  // namespace Quorvane
