#pragma once

#include <string>
#include <vector>

namespace Quorvane::Internal {

// Files and folders as the host sees them, the packaged assets included. Any thread. Nothing reports an
// error.
class IOWrapper {
public:
    // The extension may come with or without its dot.
    static std::vector<std::string> getFilesInDirectory(const std::string& directory);
    static std::vector<std::string> getFilesInDirectory(const std::string& directory,
                                                        const std::string& extension);
    static std::vector<std::string> getFilesInResources(const std::string& directory);
    static std::vector<std::string> getFilesInResources(const std::string& directory,
                                                        const std::string& extension);
    static std::string getDirectory(const std::string& path);
    static bool existsDirectory(const std::string& path);
    static void createDirectory(const std::string& path);
    static void removeDirectory(const std::string& path);
    static std::string getFilenameOfPath(const std::string& path);  // nobody calls it yet
    static std::string getFilenameWithoutExtensionOfPath(const std::string& path);
    static void copyFile(const std::string& source, const std::string& target);
    // This platform has no such mark: always true.
    static bool setDoNotBackupAttr(const std::string& path);
    // Of the whole file; what can't be read counts as empty.
    static std::string getMd5Hash(const std::string& path);
};

}  // namespace Quorvane::Internal
