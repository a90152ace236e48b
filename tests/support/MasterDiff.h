#pragma once

#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Storage/File.h"
#include "platform/android/Crypto.h"
#include "tests/support/ZipFile.h"

#include <sqlcipher/sqlite3.h>

#include <cerrno>
#include <string>

// An archive of changes to the master data, as the content server makes them. `entry` is named like the file.
inline void writeMasterDiff(const std::string& path, const std::string& entry, const std::string& sql) {
    using Quorvane::File;
    writeZip(path, {{entry, sql}});
    File::write(path, engine::aesEncrypt(engine::AesMode::cbc, Quorvane::BuildSettings::databaseKey,
                                         File::read(path)));
}

// While it lives, databases find no room for a write.
class FullDisk {
public:
    FullDisk() {
        ssize_t (*refuse)(int, const void*, size_t, off_t) = [](int, const void*, size_t, off_t) -> ssize_t {
            errno = ENOSPC;
            return -1;
        };
        for (const char* call : {"pwrite", "pwrite64"})
            disk->xSetSystemCall(disk, call, reinterpret_cast<sqlite3_syscall_ptr>(refuse));
    }
    ~FullDisk() { disk->xSetSystemCall(disk, nullptr, nullptr); }
    FullDisk(const FullDisk&) = delete;
    FullDisk& operator=(const FullDisk&) = delete;

private:
    sqlite3_vfs* const disk = sqlite3_vfs_find(nullptr);
};
