/*
 * Chooses the folder for one run's data and claims it with a lock on a file inside. Both ways of
 * opening go through lock, which also creates the folder, and give nothing back when no folder
 * could be claimed. Only a folder made under /tmp is ever deleted.
 */
#include "host/DataFolder.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

std::string DataFolder::usual() {
    const char* data = std::getenv("XDG_DATA_HOME");
    if (data && *data == '/') return std::string(data) + "/tessarune";
    const char* home = std::getenv("HOME");
    return (home && *home ? std::string(home) : std::string(".")) + "/.local/share/tessarune";
}

// Two programs would spoil each other's databases. The file stays open, and so the lock stays.
bool DataFolder::lock(const std::string& folder) {
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    // O_CLOEXEC keeps programs that this one starts from inheriting the lock and holding it after
    // this run has ended.
    const int file = ::open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    return file < 0 || flock(file, LOCK_EX | LOCK_NB) == 0;  // a folder that can't be written to shows later
}

std::optional<DataFolder> DataFolder::open(const std::string& folder, bool mayBeTemporary) {
    if (lock(folder)) return DataFolder(folder);
    // mkdtemp writes the new name over the six X's, so this has to be a writable array.
    char name[] = "/tmp/tessarune-XXXXXX";
    if (!mayBeTemporary || !mkdtemp(name)) return std::nullopt;
    return DataFolder(name, true);
}

std::optional<DataFolder> DataFolder::openBeside(const std::string& first, int player) {
    constexpr int kMostNewcomers = 9;
    const std::string start = first + "/others/";
    if (player != 0) {
        const std::string folder = start + std::to_string(player);
        return lock(folder) ? std::optional(DataFolder(folder)) : std::nullopt;
    }
    // With new1 taken and new2 free the answer is new2; with all nine taken there is none.
    for (int i = 1; i <= kMostNewcomers; ++i) {
        const std::string folder = start + "new" + std::to_string(i);
        if (lock(folder)) return DataFolder(folder);
    }
    return std::nullopt;
}

void DataFolder::removeIfTemporary() const {
    if (isTemporary) std::filesystem::remove_all(path);
}
