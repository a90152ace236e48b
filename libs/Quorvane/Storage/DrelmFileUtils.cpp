/*
 * Unpacks and measures zip archives with minizip, and tells kinds of files by their names.
 * Unpacking goes from unzipFileToDir to unpack, which takes the entries in archive order:
 * entryName vets each name before writeEntry may create a file for it. The tests by name all rest
 * on lastPiece, and the check methods add an attempt to open the file. Archives and files are held
 * by smart pointers with their own deleters, so every early return closes them.
 */
#include "libs/Quorvane/Storage/DrelmFileUtils.h"

#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/Zip.h"
#include "platform/engine/drawing/Image.h"

#include <sys/stat.h>

#include <cerrno>
#include <cstdio>
#include <memory>

namespace Quorvane {
namespace {

// Octal: the owner may do everything, the others only read. The process's umask can take more
// away.
constexpr unsigned int kFolderMode = 0744;

// unique_ptr doesn't call its deleter for null, so an archive that failed to open needs no test
// here.
struct CloseArchive {
    void operator()(void* zip) const { unzClose(zip); }
};
using Archive = std::unique_ptr<void, CloseArchive>;

struct CloseFile {
    void operator()(FILE* file) const { std::fclose(file); }
};

// The last piece between separators; one at the very end adds none.
std::string lastPiece(const std::string& text, char separator) {
    std::vector<std::string> pieces = StringUtil::split(text, separator);
    return pieces.empty() ? "" : pieces.back();
}

// Whatever the archive says, nothing is written outside the target folder.
bool staysInside(const std::string& name) {
    if (name.empty() || name[0] == '/') return false;
    // Only a whole part counts: "a/../b" is refused, "a..b/c" is not.
    for (const std::string& part : StringUtil::split(name, '/')) {
        if (part == "..") return false;
    }
    return true;
}

// The name of the archive's current entry, or "" when it can't be used.
std::string entryName(unzFile zip) {
    char name[512];
    unz_file_info info{};
    if (unzGetCurrentFileInfo(zip, &info, name, sizeof name, nullptr, 0, nullptr, 0) != UNZ_OK) return "";
    // minizip cuts a longer name to the buffer and then leaves out the closing zero, so a name of
    // 512 bytes or more is refused before it is read as text.
    if (info.size_filename >= sizeof name) return "";
    std::string text(name, info.size_filename);
    if (staysInside(text)) return text;
    engine::log(engine::LogPriority::error, "storage", "an archive's entry leaves its folder: %s", name);
    return "";
}

void writeEntry(unzFile zip, const std::string& target) {
    std::unique_ptr<FILE, CloseFile> file(std::fopen(target.c_str(), "wb"));
    char buffer[16384];
    int count;
    // The count is 0 at the entry's end and negative on an error; both end the loop. Without an
    // open file nothing is read at all.
    while (file && (count = unzReadCurrentFile(zip, buffer, sizeof buffer)) > 0) {
        std::fwrite(buffer, 1, static_cast<std::size_t>(count), file.get());
    }
}

void unpack(unzFile zip, const std::string& directory) {
    // Stepping past the last entry returns a code of its own, which ends the loop just as an error
    // does.
    for (int code = unzGoToFirstFile(zip); code == UNZ_OK; code = unzGoToNextFile(zip)) {
        std::string name = entryName(zip);
        // One unusable name stops everything after it, while the entries already written stay.
        if (name.empty()) return;
        std::string target = Path::combine(directory, name);
        // A zip marks a folder by the slash at the end of its name. The target is never empty
        // here, as combine puts in at least one slash.
        if (target.back() == '/') {
            if (!DrelmFileUtils::createDirectory(target.c_str(), kFolderMode)) return;
        } else {
            if (unzOpenCurrentFile(zip) != UNZ_OK) return;
            writeEntry(zip, target);
            unzCloseCurrentFile(zip);
        }
    }
}

}  // namespace

bool DrelmFileUtils::createDirectory(const char* path, unsigned int mode) {
    return mkdir(path, mode) == 0 || errno == EEXIST;
}

void DrelmFileUtils::unzipFileToDir(const char* zipPath, const char* directory) {
    if (createDirectory(directory, kFolderMode)) {
        // The handle lives only as long as this statement, so the archive is closed before it is
        // deleted below.
        if (Archive zip{unzOpen(zipPath)}) unpack(zip.get(), directory);
    }
    // Reached on every path, also when the folder couldn't be made or the unpacking stopped early.
    std::remove(zipPath);
}

std::uint64_t DrelmFileUtils::getZipUncompressSize(const char* zipPath) {
    Archive zip(unzOpen(zipPath));
    std::uint64_t sum = 0;
    // Without an archive the loop starts with an error code, so it never runs and the sum stays 0.
    for (int code = zip ? unzGoToFirstFile(zip.get()) : UNZ_ERRNO; code == UNZ_OK;
         code = unzGoToNextFile(zip.get())) {
        unz_file_info info{};
        // The sizes come from the archive's directory, so nothing is unpacked. An error keeps the
        // sum so far.
        if (unzGetCurrentFileInfo(zip.get(), &info, nullptr, 0, nullptr, 0, nullptr, 0) != UNZ_OK) break;
        sum += info.uncompressed_size;
    }
    return sum;
}

std::string DrelmFileUtils::getFileName(const std::string& path) {
    return lastPiece(path, '/');
}

std::string DrelmFileUtils::getExtension(const std::string& path) {
    return lastPiece(getFileName(path), '.');
}

bool DrelmFileUtils::isImageFile(const std::string& path) {
    std::string extension = StringUtil::toLower(getExtension(path));
    return extension == "png" || extension == "jpg" || extension == "jpeg";
}

bool DrelmFileUtils::checkImageFile(const std::string& path) {
    if (!engine::Files::exists(path) || !isImageFile(path)) return false;
    // The cheap tests come first; the image is loaded only to see whether that works, and dropped
    // at once.
    return engine::Image().initWithImageFile(path);
}

bool DrelmFileUtils::isZipFile(const std::string& path) {
    // Capitals count here, unlike in isImageFile: "a.ZIP" is no zip file.
    return getExtension(path) == "zip";
}

bool DrelmFileUtils::checkZipFile(const std::string& path) {
    if (!engine::Files::exists(path) || !isZipFile(path)) return false;
    // unzOpen takes a plain file path, so the name is resolved first. The temporary closes the
    // archive again at the end of the statement.
    return Archive(unzOpen(engine::Files::fullPath(path).c_str())) != nullptr;
}

std::string DrelmFileUtils::combinePath(const std::vector<std::string>& parts) {
    std::string path;
    for (const std::string& part : parts) {
        path += part;
        // Compares addresses, not texts, so that {"a", "a"} still gives "a/a". A slash at the
        // start of the next part stays: {"a", "/b"} gives "a//b", other than with Path::combine.
        if (&part != &parts.back() && (part.empty() || part.back() != '/')) path += '/';
    }
    return path;
}

std::string DrelmFileUtils::combinePath(const std::string& first, const std::string& second) {
    return combinePath(std::vector<std::string>{first, second});
}

std::string DrelmFileUtils::readAllText(const std::string& name) {
    return engine::Files::readText(name);
}

}  // namespace Quorvane
