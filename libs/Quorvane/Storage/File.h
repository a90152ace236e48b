#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Quorvane {

// Single files, whole and byte for byte. Any thread. Paths are absolute or relative to the working directory;
// only the operations that say so also search the packaged assets. Whatever is written appears all at once:
// a process that is killed meanwhile leaves the old file.
class File {
public:
    // An empty file, also where there was a full one.
    static void create(const std::string& path);
    static void copy(const std::string& source, const std::string& target);

    // "" when there is nothing to read.
    static std::string read(const std::string& path);
    static std::string readAllText(const std::string& path) { return read(path); }
    // The lines without their line feed; a line feed at the very end starts no new line.
    static std::vector<std::string> readAllLine(const std::string& path);

    static bool write(const std::string& path, const std::string& bytes);
    static bool writeAllText(const std::string& path, const std::string& text) { return write(path, text); }
    // A line feed after every line but the last.
    static bool writeAllLine(const std::string& path, const std::vector<std::string>& lines);

    // In the caches directory.
    static std::string readFromCache(const std::string& name);                    // nobody calls it yet
    static bool writeToCache(const std::string& name, const std::string& bytes);  // nobody calls it yet

    // Searches the packaged assets too.
    static bool isExist(const std::string& path);
    // The same by opening the file, which only works for files outside the application's package.
    static bool isExistFaster(const std::string& path);  // nobody calls it yet
    // -1 when there is no such file.
    static std::int64_t sizeOf(const std::string& path);
    // Compares the file's MD5 digest, in capitals or not. False for an empty digest. Searches the assets too.
    static bool hashCheck(const std::string& path, const std::string& expected);
};

}  // namespace Quorvane
