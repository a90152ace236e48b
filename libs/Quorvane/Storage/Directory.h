#pragma once

#include <string>
#include <vector>

namespace Quorvane {

// Folders of the file system and, for relative names, of the packaged assets. Any thread. Nothing reports an
// error: what can't be read is an empty list.
class Directory {
public:
    // Regular files and folders directly inside, each with the given directory in front. Links are skipped.
    static std::vector<std::string> getFiles(const std::string& directory);
    static std::vector<std::string> getDirectories(const std::string& directory);

    // The content of the source, with everything below it, into the target.
    static void copyFiles(const std::string& source, const std::string& target);
    // The source itself: "/d/src" and "/d/dst" fill "/d/dst/src". A target inside the source is refused.
    static void copy(const std::string& source, const std::string& target);

    // Through the host. An absolute directory lies in the file system, a relative one in the packaged assets.
    static std::vector<std::string> getFilesIn(const std::string& directory);
    static std::vector<std::string> getFilesIn(const std::string& directory, const std::string& extension);
    static std::string getDirectory(const std::string& path);
    // True for "": it names the current directory.
    static bool exists(const std::string& directory);
    static void create(const std::string& directory);
    static void remove(const std::string& directory);
    // Leaves an existing folder out of the device's backups, where the platform can.
    static bool setDoNotBackupAttr(const std::string& directory);
};

}  // namespace Quorvane
