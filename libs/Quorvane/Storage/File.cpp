/*
 * Reads, writes, measures and compares single files. The variants for lines and for the caches
 * directory only shape the text or the path and end in read and write, which leave the bytes to
 * engine::Files; copies and digests come from IOWrapper. No state is kept between calls.
 */
#include "libs/Quorvane/Storage/File.h"

#include "libs/Quorvane/Internal/IOWrapper.h"
#include "platform/engine/base/Files.h"

#include <strings.h>

#include <cstdio>
#include <filesystem>

using engine::Files;

namespace Quorvane {

void File::create(const std::string& path) {
    if (FILE* file = std::fopen(path.c_str(), "wb")) std::fclose(file);
}

void File::copy(const std::string& source, const std::string& target) {
    Internal::IOWrapper::copyFile(source, target);
}

std::string File::read(const std::string& path) {
    if (path.empty() || Files::isAbsolute(path)) return Files::readBytes(path);
    std::error_code ignored;
    // A relative path is tied to the working directory first, so readBytes gets a full path. The
    // empty one was passed on above, because made absolute it could name the working directory.
    return Files::readBytes(std::filesystem::absolute(path, ignored).string());
}

std::vector<std::string> File::readAllLine(const std::string& path) {
    std::string text = read(path);
    std::vector<std::string> lines;
    for (std::size_t start = 0; start < text.size();) {
        // Without another line feed the search gives npos, which min turns into the text's end.
        // "a\n\nb\n" gives "a", "" and "b".
        std::size_t end = std::min(text.find('\n', start), text.size());
        lines.push_back(text.substr(start, end - start));
        start = end + 1;
    }
    return lines;
}

bool File::write(const std::string& path, const std::string& bytes) {
    return Files::writeBytes(path, bytes);
}

bool File::writeAllLine(const std::string& path, const std::vector<std::string>& lines) {
    std::string text;
    for (const std::string& line : lines) {
        // Compares addresses, so a later line with the same text as the first still gets its
        // separator.
        if (&line != &lines.front()) text += '\n';
        text += line;
    }
    return write(path, text);
}

std::string File::readFromCache(const std::string& name) {
    // Nothing is put between the two, so the separator has to be part of one of them.
    return read(Files::cachesPath() + name);
}

bool File::writeToCache(const std::string& name, const std::string& bytes) {
    return write(Files::cachesPath() + name, bytes);
}

bool File::isExist(const std::string& path) {
    return Files::exists(path);
}

bool File::isExistFaster(const std::string& path) {
    FILE* file = std::fopen(Files::fullPath(path).c_str(), "rb");
    if (file) std::fclose(file);
    return file != nullptr;
}

std::int64_t File::sizeOf(const std::string& path) {
    std::error_code error;
    auto size = std::filesystem::file_size(path, error);
    return error ? -1 : static_cast<std::int64_t>(size);
}

bool File::hashCheck(const std::string& path, const std::string& expected) {
    // An empty expectation is refused up front, as it would equal an empty digest.
    if (expected.empty() || !isExist(path)) return false;
    std::string digest = Internal::IOWrapper::getMd5Hash(path);
    return strcasecmp(digest.c_str(), expected.c_str()) == 0;
}

}  // namespace Quorvane
