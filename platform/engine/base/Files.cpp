/*
 * Finds files in an ordered list of folders, reads them whole, replaces them by renaming a
 * finished temporary file, and unpacks entries of zip archives from disk or memory. Lookups go
 * through findFile, which tries the folders in turn or, while a Glance lives, answers from a table
 * of this thread. The folders are shared by all threads under a reader-writer lock; the table
 * belongs to one thread and needs none.
 */
#include "platform/engine/base/Files.h"

#include "platform/engine/base/Json.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/PropertyList.h"
#include "platform/engine/base/Zip.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <mutex>
#include <shared_mutex>
#include <unordered_map>

namespace engine {
namespace {

// The mutex guards the three members below it: shared for reading, unique for changing. The
// writable folder isn't searched unless it is also in `search`.
struct Folders {
    std::shared_mutex mutex;
    std::string writable;
    std::string assets;
    std::vector<std::string> search;  // the assets included
};

Folders& folders() {
    // Never deleted, so threads that still run while the program ends can go on using it.
    static Folders* instance = new Folders;
    return *instance;
}

// Absolute, with its "/" at the end: callers tell found files by their absolute path.
std::string asFolder(std::string path) {
    // An unset path stays empty instead of turning into some real folder, and back() below needs
    // at least one character.
    if (path.empty()) return path;
    if (!Files::isAbsolute(path)) path = std::filesystem::absolute(path).string();
    // Roots and names are joined by plain appending: "/data/game" has to become "/data/game/"
    // first.
    if (path.back() != '/') path += '/';
    return path;
}

bool isRegularFile(const char* path) {
    struct stat status;
    // stat follows symbolic links, so a link to a regular file counts, while a folder doesn't.
    return stat(path, &status) == 0 && S_ISREG(status.st_mode);
}

// What this thread's glances have found, missing files as "".
struct Seen {
    // How many Glance objects live on this thread. The table is consulted only while this is above
    // 0.
    int glances = 0;
    std::unordered_map<std::string, std::string> paths;
};
thread_local Seen seen;

std::string lookForFile(const std::string& name) {
    if (Files::isAbsolute(name)) return isRegularFile(name.c_str()) ? name : "";
    Folders& known = folders();
    std::shared_lock<std::shared_mutex> lock(known.mutex);
    std::string path;
    // The order decides: when two folders hold the name, the earlier one wins. The shared lock
    // stays held during the disk checks, so a change of the folders waits for them.
    for (const std::string& root : known.search) {
        path.assign(root).append(name);
        if (isRegularFile(path.c_str())) return path;
    }
    return "";
}

// The first search root's file of that name, or "".
std::string findFile(const std::string& name) {
    if (name.empty()) return "";
    if (seen.glances == 0) return lookForFile(name);
    auto known = seen.paths.find(name);
    // Misses are stored as well. A file that another thread creates meanwhile stays unseen here
    // until the outermost Glance ends.
    if (known == seen.paths.end()) known = seen.paths.emplace(name, lookForFile(name)).first;
    return known->second;
}

// Owns an open file number and closes it at the end of its scope. It can't be copied, since two
// owners would close the same number twice.
class Descriptor {
public:
    explicit Descriptor(int number) : number(number) {}
    ~Descriptor() { close(); }
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;
    explicit operator bool() const { return number >= 0; }
    // Deleted so that the number can't slip out by conversion; get() hands it over openly.
    operator int() const = delete;
    int get() const { return number; }
    bool close() {
        int open = number;
        // Cleared before closing, so that a second call, such as the destructor's after an
        // explicit close, does nothing.
        number = -1;
        return open < 0 || ::close(open) == 0;
    }

private:
    int number;
};

bool writeAll(int descriptor, const std::string& bytes) {
    const char* next = bytes.data();
    std::size_t left = bytes.size();
    while (left > 0) {
        // write may take only a part: if it takes 4 of 10 bytes, the next round offers the other
        // 6. An interruption by a signal is no failure and is tried again.
        ssize_t written = ::write(descriptor, next, left);
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        next += written;
        left -= static_cast<std::size_t>(written);
    }
    return true;
}

// An archive in memory, as the library's file.
struct BytesFile {
    // Only a reference: the archive's string must outlive this object.
    const std::string& bytes;
    ZPOS64_T position = 0;

    static BytesFile& of(voidpf stream) { return *static_cast<BytesFile*>(stream); }
    static zlib_filefunc64_def functions(BytesFile& file) {
        zlib_filefunc64_def functions{};
        functions.opaque = &file;
        // "Opening" returns the BytesFile itself as the stream, which is how the callbacks below
        // get it back through of().
        functions.zopen64_file = [](voidpf opaque, const void*, int) { return opaque; };
        functions.zread_file = [](voidpf, voidpf stream, void* target, uLong size) -> uLong {
            BytesFile& file = of(stream);
            // copy stops at the end of the archive and returns the shorter count. It would throw
            // for a position beyond the end, which the check in the seek callback prevents.
            std::size_t count = file.bytes.copy(static_cast<char*>(target), size, file.position);
            file.position += count;
            return count;
        };
        functions.ztell64_file = [](voidpf, voidpf stream) { return of(stream).position; };
        functions.zseek64_file = [](voidpf, voidpf stream, ZPOS64_T offset, int origin) -> long {
            BytesFile& file = of(stream);
            ZPOS64_T start = origin == ZLIB_FILEFUNC_SEEK_SET   ? 0
                             : origin == ZLIB_FILEFUNC_SEEK_CUR ? file.position
                                                                : file.bytes.size();
            if (start + offset > file.bytes.size()) return -1;
            file.position = start + offset;
            return 0;
        };
        functions.zclose_file = [](voidpf, voidpf) { return 0; };
        functions.zerror_file = [](voidpf, voidpf) { return 0; };
        return functions;
    }
};

// Few bytes can unpack to more than there is memory.
constexpr std::size_t kMegabyte = 1 << 20, kLargestFile = 64 * kMegabyte, kLargestText = 512 * kMegabyte;

// Takes over the archive and closes it on every path. An empty entry gives an empty string, a
// failure gives nullopt.
std::optional<std::string> readAndClose(unzFile zip, const std::string& entry, std::size_t limit) {
    if (!zip) return std::nullopt;
    std::string bytes;
    bool isRead = false;
    constexpr int caseSensitive = 1;
    if (unzLocateFile(zip, entry.c_str(), caseSensitive) == UNZ_OK && unzOpenCurrentFile(zip) == UNZ_OK) {
        char buffer[65536];
        int count;
        // The size is checked between reads, so the result can exceed the limit by up to one
        // buffer. If there is still more, the loop ends with a count above 0, which counts as a
        // failure below, as does a negative count for a read error.
        while ((count = unzReadCurrentFile(zip, buffer, sizeof buffer)) > 0 && bytes.size() <= limit) {
            bytes.append(buffer, static_cast<std::size_t>(count));
        }
        isRead = unzCloseCurrentFile(zip) == UNZ_OK && count == 0;  // closing compares the checksum
    }
    unzClose(zip);
    if (!isRead) return std::nullopt;
    return bytes;
}

}  // namespace

std::string Files::writablePath() {
    std::shared_lock<std::shared_mutex> lock(folders().mutex);
    return folders().writable;
}

void Files::setWritablePath(const std::string& path) {
    std::unique_lock<std::shared_mutex> lock(folders().mutex);
    folders().writable = asFolder(path);
}

std::string Files::assetsPath() {
    std::shared_lock<std::shared_mutex> lock(folders().mutex);
    return folders().assets;
}

void Files::setAssetsPath(const std::string& path) {
    Folders& known = folders();
    std::unique_lock<std::shared_mutex> lock(known.mutex);
    std::string folder = asFolder(path);
    // The new folder takes the old one's place in the list, so the search order stays as it was
    // set.
    auto old = std::find(known.search.begin(), known.search.end(), known.assets);
    if (old != known.search.end()) {
        *old = folder;
    } else {
        known.search.push_back(folder);
    }
    known.assets = std::move(folder);
}

Files::Glance::Glance() {
    ++seen.glances;
}
Files::Glance::~Glance() {
    // Only the end of the outermost Glance clears the table; inner ones just lower the count.
    if (--seen.glances == 0) seen.paths.clear();
}

std::vector<std::string> Files::getSearchPaths() {
    std::shared_lock<std::shared_mutex> lock(folders().mutex);
    return folders().search;
}

void Files::setSearchPaths(std::vector<std::string> paths) {
    Folders& known = folders();
    std::unique_lock<std::shared_mutex> lock(known.mutex);
    // Must come before the comparison: without its final "/" the assets folder would not be
    // recognised and would be listed twice.
    for (std::string& path : paths) path = asFolder(std::move(path));
    bool hasAssets = std::find(paths.begin(), paths.end(), known.assets) != paths.end();
    if (!hasAssets) paths.push_back(known.assets);
    known.search = std::move(paths);
}

std::string Files::fullPath(const std::string& name) {
    // Returned without a look at the disk, so a result is no proof that the file exists.
    if (isAbsolute(name)) return name;
    std::string path = findFile(name);
    return path.empty() ? name : path;
}

bool Files::exists(const std::string& name) {
    return !findFile(name).empty();
}

std::string Files::readBytes(const std::string& name) {
    std::string path = findFile(name);
    if (path.empty()) return "";
    Descriptor file(open(path.c_str(), O_RDONLY | O_CLOEXEC));
    struct stat status;
    if (!file || fstat(file.get(), &status) != 0) return "";
    // One byte more than the size: the read that fills less than it was offered is the last one.
    std::string bytes(static_cast<std::size_t>(status.st_size) + 1, '\0');
    std::size_t length = 0;
    for (;;) {
        ssize_t count = read(file.get(), &bytes[length], bytes.size() - length);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) return "";
        if (count == 0) break;
        length += static_cast<std::size_t>(count);
        // A full buffer means the file has grown since fstat. It has to get larger, because a read
        // with no room left would return 0 and pass for the end of the file.
        if (length == bytes.size()) bytes.resize(bytes.size() * 2);
    }
    bytes.resize(length);
    return bytes;
}

bool Files::writeBytes(const std::string& path, const std::string& bytes, bool toDisk) {
    // This thread may have noted the file as missing, so its table is dropped even inside a
    // Glance. Other threads keep theirs.
    seen.paths.clear();
    // Threads that write the same file take turns, so that one name for the unfinished file is enough.
    static std::mutex turns[16];
    // The same path always meets the same mutex, while different paths may share one and then wait
    // for each other. The path counts as spelled: two spellings of one file can get different
    // mutexes.
    std::lock_guard<std::mutex> lock(turns[std::hash<std::string>()(path) % 16]);
    // In the target's own folder, since rename works only within one file system.
    std::string unfinished = path + ".unfinished";
    Descriptor file(open(unfinished.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644));
    // Each step runs only if the one before succeeded. The rename comes last, so until all bytes
    // are written and the file is closed, the target keeps its former content.
    bool written = file && writeAll(file.get(), bytes) && (!toDisk || fdatasync(file.get()) == 0) &&
                   file.close() && std::rename(unfinished.c_str(), path.c_str()) == 0;
    if (written) return true;
    log(LogPriority::error, "files", "%s: not written: %s", path.c_str(), std::strerror(errno));
    std::remove(unfinished.c_str());
    return false;
}

ValueMap Files::readValueMap(const std::string& name) {
    std::string path = findFile(name);
    if (path.empty()) {
        log(LogPriority::warning, "files", "%s: there is no such file", name.c_str());
        return {};
    }
    std::string text = readBytes(path);
    // Skips white space and the three bytes of a UTF-8 byte order mark, only to tell JSON from
    // XML; the parser gets the whole text.
    std::size_t start = text.find_first_not_of(" \t\r\n\xEF\xBB\xBF");
    bool isJson = start != std::string::npos && (text[start] == '{' || text[start] == '[');
    Value value;
    std::string error;
    bool isRead = isJson ? parseJson(text, value, JsonNumbers::wholeAsInteger, &error)
                         : parsePropertyList(text, value, &error);
    // A JSON array at the top parses well and still ends here, because only a dictionary is
    // accepted.
    if (isRead && value.getType() != Value::Type::map) error = "no dictionary at the top";
    if (!error.empty()) log(LogPriority::error, "files", "%s: %s", path.c_str(), error.c_str());
    return std::move(value.asMap());
}

std::string Files::readZipEntry(const std::string& archive, const std::string& entry) {
    if (auto bytes = readAndClose(unzOpen64(fullPath(archive).c_str()), entry, kLargestFile)) return *bytes;
    log(LogPriority::error, "files", "%s: no readable archive, or no entry \"%s\"", archive.c_str(),
        entry.c_str());
    return "";
}

std::optional<std::string> Files::unzipEntry(const std::string& archive, const std::string& entry) {
    // Lives on this stack until readAndClose has closed the archive, as the callbacks point into
    // it.
    BytesFile file{archive};
    zlib_filefunc64_def functions = BytesFile::functions(file);
    return readAndClose(unzOpen2_64("", &functions), entry, kLargestText);
}

}  // namespace engine
