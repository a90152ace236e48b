/*
 * Lists folders, copies them whole, and makes, removes or marks them. Listing reads the file
 * system itself; the host-backed calls settle an empty name first and then go to IOWrapper. A copy
 * runs from copy through copyFiles, which refuses a target inside its source, to copyTree, which
 * copies the files of one level and calls itself for each folder below. No state is kept between
 * calls.
 */
#include "libs/Quorvane/Storage/Directory.h"

#include "libs/Quorvane/Internal/IOWrapper.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/Path.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"

#include <filesystem>

namespace fs = std::filesystem;

namespace Quorvane {
namespace {

using Texts = std::vector<std::string>;
using Internal::IOWrapper;

// symlink_status looks at the entry itself and not at what it points to, so a link matches neither
// type asked for here. That also keeps copyTree from running in circles through a link.
Texts list(const std::string& directory, fs::file_type type) {
    Texts paths;
    std::error_code error;
    // Opening and stepping both report through the error code instead of throwing: a folder that
    // can't be opened gives an empty list.
    for (fs::directory_iterator entry(directory, error), end; !error && entry != end;
         entry.increment(error)) {
        std::error_code ignored;
        if (entry->symlink_status(ignored).type() != type) continue;
        paths.push_back(Path::combine(directory, entry->path().filename().string()));
    }
    return paths;
}

// A copy into the source itself would find its own files again, for ever.
bool isInside(const std::string& target, const std::string& source) {
    std::error_code error;
    fs::path inner = fs::weakly_canonical(target, error), outer = fs::weakly_canonical(source, error);
    if (error) return false;
    fs::path way = inner.lexically_relative(outer);
    // "/d/src/new" seen from "/d/src" is "new" and lies inside; "/d/dst" is "../dst" and doesn't.
    // The source itself gives "." and counts as inside.
    return !way.empty() && *way.begin() != "..";
}

void copyTree(const std::string& source, const std::string& target) {
    // Made before its content is listed, so an empty source folder still gets its counterpart.
    if (!Directory::exists(target)) Directory::create(target);
    for (const std::string& file : Directory::getFiles(source)) {
        File::copy(file, Path::combine(target, Path::getFilename(file)));
    }
    for (const std::string& directory : Directory::getDirectories(source)) {
        // The listed paths begin with the source as it was given, so cutting it off leaves "/sub",
        // and combine puts that behind the target with a single slash.
        copyTree(directory, Path::combine(target, Path::getRelativePath(source, directory)));
    }
}

}  // namespace

Texts Directory::getFiles(const std::string& directory) {
    return list(directory, fs::file_type::regular);
}

Texts Directory::getDirectories(const std::string& directory) {
    return list(directory, fs::file_type::directory);
}

void Directory::copyFiles(const std::string& source, const std::string& target) {
    if (source.empty() || target.empty()) return;
    if (isInside(target, source)) {
        engine::log(engine::LogPriority::error, "storage", "%s lies inside %s: not copied", target.c_str(),
                    source.c_str());
        return;
    }
    copyTree(source, target);
}

void Directory::copy(const std::string& source, const std::string& target) {
    if (source.empty() || target.empty()) return;
    // The check in copyFiles sees the longer path: "/d/src" copied to "/d" becomes "/d/src", the
    // source itself, and is refused.
    copyFiles(source, Path::combine(target, Path::getDirectoryName(source)));
}

Texts Directory::getFilesIn(const std::string& directory) {
    if (directory.empty()) return {};
    return engine::Files::isAbsolute(directory) ? IOWrapper::getFilesInDirectory(directory)
                                                : IOWrapper::getFilesInResources(directory);
}

Texts Directory::getFilesIn(const std::string& directory, const std::string& extension) {
    if (directory.empty()) return {};
    return engine::Files::isAbsolute(directory) ? IOWrapper::getFilesInDirectory(directory, extension)
                                                : IOWrapper::getFilesInResources(directory, extension);
}

std::string Directory::getDirectory(const std::string& path) {
    return path.empty() ? "" : IOWrapper::getDirectory(path);
}

bool Directory::exists(const std::string& directory) {
    return directory.empty() || IOWrapper::existsDirectory(directory);
}

void Directory::create(const std::string& directory) {
    if (!directory.empty()) IOWrapper::createDirectory(directory);
}

void Directory::remove(const std::string& directory) {
    if (!directory.empty()) IOWrapper::removeDirectory(directory);
}

bool Directory::setDoNotBackupAttr(const std::string& directory) {
    // The empty name needs its own test, because exists is true for it.
    return !directory.empty() && exists(directory) && IOWrapper::setDoNotBackupAttr(directory);
}

}  // namespace Quorvane
