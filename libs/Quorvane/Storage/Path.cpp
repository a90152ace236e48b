/*
 * Joins paths and takes them apart as texts, searching for slashes from the end. getFilename is
 * the case of no parent folders, and getDirectoryPath and getDirectoryName build on the same
 * search. Only isDirectory, and getDirectoryName through it, ask the file system here.
 */
#include "libs/Quorvane/Storage/Path.h"

#include "libs/Quorvane/Internal/IOWrapper.h"

#include <filesystem>

namespace Quorvane {

std::string Path::combine(const std::string& first, const std::string& second) {
    std::string path;
    path.reserve(first.size() + second.size() + 1);
    path = first;
    if (path.empty() || path.back() != '/') path += '/';
    // Skips the second part's own slash, since one is already there. An empty second part leaves
    // it at the end: "a" and "" give "a/".
    std::size_t start = !second.empty() && second[0] == '/' ? 1 : 0;
    return path.append(second, start, std::string::npos);
}

std::string Path::combine(const std::string& first, const std::string& second, const std::string& third) {
    return combine(combine(first, second), third);
}

std::string Path::combine(const std::string& first, const std::string& second, const std::string& third,
                          const std::string& fourth) {
    return combine(combine(first, second, third), fourth);
}

std::string Path::getFilenameWithParentDirectory(const std::string& path, int count) {
    std::size_t slash = path.rfind('/');
    for (int i = 0; i < count && slash != std::string::npos; ++i) {
        // Steps to the slash before. At position 0 there is none, and slash - 1 would wrap round
        // to npos and find the last slash again.
        slash = slash == 0 ? std::string::npos : path.rfind('/', slash - 1);
    }
    return slash == std::string::npos ? path : path.substr(slash + 1);
}

std::string Path::getFilename(const std::string& path) {
    return getFilenameWithParentDirectory(path, 0);
}

std::string Path::getFilenameWithoutExtension(const std::string& path) {
    return path.empty() ? "" : Internal::IOWrapper::getFilenameWithoutExtensionOfPath(path);
}

std::string Path::getDirectoryPath(const std::string& path) {
    std::string directory = path;
    if (!directory.empty() && directory.back() == '/') directory.pop_back();
    // Cutting off the last component leaves "a/b/" of "a/b/c.png". The slash then goes too, unless
    // it is all there is, which is the root.
    directory.resize(directory.size() - getFilename(directory).size());
    if (directory.size() > 1 && directory.back() == '/') directory.pop_back();
    return directory;
}

std::string Path::getExtension(const std::string& path) {
    std::size_t dot = path.rfind('.');
    return dot == std::string::npos ? "" : path.substr(dot);
}

std::string Path::getRelativePath(const std::string& base, const std::string& path) {
    // Compares characters, not components: the base "/a" and the path "/ab" give "b".
    return path.compare(0, base.size(), base) == 0 ? path.substr(base.size()) : "";
}

bool Path::isDirectory(const std::string& path) {
    std::error_code ignored;
    return std::filesystem::is_directory(path, ignored);
}

std::string Path::getDirectoryName(const std::string& path) {
    std::string given = path;
    if (!given.empty() && given.back() == '/') given.pop_back();
    // This asks the disk, so a folder that doesn't exist is treated like a file and gives its
    // parent's name.
    if (isDirectory(given)) return getFilename(given);
    std::string withParent = getFilenameWithParentDirectory(given, 1);
    // "b/c.png" gives "b". A bare "c.png" has no slash and comes back whole.
    return withParent.substr(0, withParent.find('/'));
}

}  // namespace Quorvane
