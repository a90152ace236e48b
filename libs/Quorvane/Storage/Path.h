#pragma once

#include <string>

namespace Quorvane {

// Path texts with "/" between their parts. Nothing is normalised: "." and ".." and repeated separators stay.
class Path {
public:
    // Exactly one "/" at the seam: "a/" and "/b" give "a/b". An empty first part gives "/b".
    static std::string combine(const std::string& first, const std::string& second);
    static std::string combine(const std::string& first, const std::string& second, const std::string& third);
    static std::string combine(const std::string& first, const std::string& second, const std::string& third,
                               const std::string& fourth);

    // The last component with `count` folders before it: "a/b/c.png" and 1 give "b/c.png". The whole path
    // when it has fewer.
    static std::string getFilenameWithParentDirectory(const std::string& path, int count);
    static std::string getFilename(const std::string& path);
    static std::string getFilenameWithoutExtension(const std::string& path);
    // "a/b/c.png" and "a/b/" give "a/b" and "a"; "/c.png" gives "/"; "c.png" gives "".
    static std::string getDirectoryPath(const std::string& path);
    // From the last "." of the whole path on, dot included: "a.b/c" gives ".b/c".
    static std::string getExtension(const std::string& path);
    // The path without the base at its start; the "/" after the base stays. "" when it starts differently.
    static std::string getRelativePath(const std::string& base, const std::string& path);

    static bool isDirectory(const std::string& path);
    // The last component of a folder; for a file, the name of the folder it is in.
    static std::string getDirectoryName(const std::string& path);
};

}  // namespace Quorvane
