#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Internal/CryptoWrapper.h"
#include "libs/Quorvane/Storage/Directory.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/Zip.h"

#include <sqlcipher/sqlite3.h>

#include <cstdio>

namespace Quorvane {
namespace {

// -1 when there is no such archive or entry.
long long entrySize(const std::string& archive, const std::string& name) {
    unzFile zip = unzOpen64(archive.c_str());
    if (!zip) return -1;
    constexpr int caseSensitive = 1;
    unz_file_info64 info{};
    bool isFound = unzLocateFile(zip, name.c_str(), caseSensitive) == UNZ_OK &&
                   unzGetCurrentFileInfo64(zip, &info, nullptr, 0, nullptr, 0, nullptr, 0) == UNZ_OK;
    unzClose(zip);
    return isFound ? static_cast<long long>(info.uncompressed_size) : -1;
}

// The statements of an archive: a zip file enciphered whole, with one entry named like the archive.
bool readStatements(const std::string& path, std::string& sql) {
    std::string zip = Internal::CryptoWrapper::decryptAESCBC(BuildSettings::databaseKey, File::read(path));
    if (zip.empty() || !File::write(path, zip)) return false;
    std::string entry = Path::getFilenameWithoutExtension(path);
    long long size = entrySize(path, entry);
    if (size > 0) sql = engine::Files::readZipEntry(path, entry);
    return size == static_cast<long long>(sql.size());
}

// What is downloaded may change tables. It may neither open other files nor end the transaction around it.
int allowDataOnly(void*, int action, const char*, const char*, const char*, const char*) {
    switch (action) {
        case SQLITE_ATTACH:
        case SQLITE_DETACH:
        case SQLITE_PRAGMA:
        case SQLITE_TRANSACTION:
        case SQLITE_SAVEPOINT:
            return SQLITE_DENY;
        default:
            return SQLITE_OK;
    }
}

}  // namespace

bool SQLiteManager::applyDiffs() {
    std::vector<std::string> archives = Directory::getFilesIn(getMasterDataDirectory(), ".zip");
    if (archives.empty()) return true;

    Lock lock = waitToWrite();
    close();
    bool isFine = open(getMasterDataPath()) && authorize() && beginTransaction();
    std::string reason = isFine ? "" : getLastErrMsg();
    for (const std::string& path : archives) {
        if (Path::getFilename(path).compare(0, 4, "diff") != 0) continue;
        if (isFine) {
            std::string sql;
            if (!readStatements(path, sql)) {
                isFine = false;
                reason = Path::getFilename(path) + " is no readable archive";
            } else if (!runWholeText(sql)) {
                isFine = false;
                reason = Path::getFilename(path) + ": " + getLastErrMsg();
            }
        }
        // Also those left after a failure: they don't fit the whole file that is fetched next.
        std::remove(path.c_str());
    }
    if (isFine && !commit()) {
        isFine = false;
        reason = getLastErrMsg();
    }
    if (!isFine) {
        engine::log(engine::LogPriority::error, "storage", "master data not updated: %s", reason.c_str());
        rollback();
    }
    reopen();
    return isFine;
}

// The library itself finds where each statement ends. Blanks and comments between them are nothing.
bool SQLiteManager::runWholeText(const std::string& sql) {
    sqlite3_set_authorizer(connection, allowDataOnly, nullptr);
    const char* next = sql.c_str();
    const char* end = next + sql.size();
    int code = SQLITE_DONE;
    while (code == SQLITE_DONE && next != end) {
        sqlite3_stmt* statement = nullptr;
        const char* start = next;
        code = sqlite3_prepare_v2(connection, start, -1, &statement, &next);
        if (code == SQLITE_OK) code = statement ? sqlite3_step(statement) : SQLITE_DONE;
        if (next == start) code = SQLITE_MISUSE;  // a zero byte inside the text
        if (code == SQLITE_ROW) code = SQLITE_MISUSE;
        remember(code);
        sqlite3_finalize(statement);
    }
    sqlite3_set_authorizer(connection, nullptr, nullptr);
    return code == SQLITE_DONE;
}

}  // namespace Quorvane
