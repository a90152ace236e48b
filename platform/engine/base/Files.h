#pragma once

#include "platform/engine/base/Value.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {

// Reading by absolute path or by a name on the search paths. Any thread. Nothing is cached but within a
// `Glance`: files come with downloads, are replaced, and whole folders are deleted while the game runs.
class Files {
public:
    // Absolute, ends with "/". Databases, settings and downloads lie in it.
    static std::string writablePath();
    static std::string cachesPath() { return writablePath(); }
    static void setWritablePath(const std::string& path);
    // The packaged assets: always searched, last when the search paths lack it.
    static std::string assetsPath();
    static void setAssetsPath(const std::string& path);

    static bool isAbsolute(const std::string& path) { return !path.empty() && path[0] == '/'; }
    // A name that isn't found comes back unchanged.
    static std::string fullPath(const std::string& name);
    static bool exists(const std::string& name);
    // Every byte of the file; "" when it can't be read.
    static std::string readBytes(const std::string& name);
    static std::string readText(const std::string& name) { return readBytes(name); }
    // Writes a temporary file beside the target, then renames it: never leaves half a file. With `toDisk` the
    // bytes also survive a loss of power right after, which takes some milliseconds.
    static bool writeBytes(const std::string& path, const std::string& bytes, bool toDisk = false);

    // While one lives, its thread looks for each name only once: for work that asks for the same files over
    // and over and is done before anything else can happen. One inside another adds nothing.
    class Glance {
    public:
        Glance();
        ~Glance();
        Glance(const Glance&) = delete;
        Glance& operator=(const Glance&) = delete;
    };

    static std::vector<std::string> getSearchPaths();
    static void setSearchPaths(std::vector<std::string> paths);

    // A property list, as XML or as a JSON object. Missing or malformed: an empty map and a log line.
    static ValueMap readValueMap(const std::string& name);
    static std::string readZipEntry(const std::string& archive, const std::string& entry);
    // The same from an archive's bytes; none when it can't be read.
    static std::optional<std::string> unzipEntry(const std::string& archive, const std::string& entry);
};

}  // namespace engine
