#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Internal/CryptoWrapper.h"
#include "libs/Quorvane/Storage/Directory.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"

#include <sqlcipher/sqlite3.h>

#include <algorithm>
#include <cstdio>
#include <optional>

namespace Quorvane {
namespace {

// The statements of an archive: a zip file enciphered whole, with one entry named like the archive. They
// never lie on the disk in clear text.
std::optional<std::string> readStatements(const std::string& path) {
    std::string zip = Internal::CryptoWrapper::decryptAESCBC(BuildSettings::databaseKey, File::read(path));
    return engine::Files::unzipEntry(zip, Path::getFilenameWithoutExtension(path));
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
    auto isOther = [](const std::string& path) { return Path::getFilename(path).compare(0, 4, "diff") != 0; };
    archives.erase(std::remove_if(archives.begin(), archives.end(), isOther), archives.end());

    Lock lock = waitToWrite();
    close();
    bool isFine = open(getMasterDataPath()) && authorize() && beginTransaction();
    for (auto path = archives.begin(); isFine && path != archives.end(); ++path) {
        std::optional<std::string> sql = readStatements(*path);
        if (!sql) lastError = {SQLITE_CORRUPT, "no readable archive"};
        isFine = sql && runWholeText(*sql);
        if (!isFine) lastError.text = Path::getFilename(*path) + ": " + lastError.text;
    }
    isFine = isFine && commit();
    LastError error = isFine ? LastError() : lastError;
    if (!isFine) {
        engine::log(engine::LogPriority::error, "storage", "master data not updated: %s", error.text.c_str());
        rollback();
    }
    // Not before the commit: a process that is killed until then finds them all at its next start. After a
    // failure they don't fit the whole file that is fetched next, but a full disk only puts them off.
    if (error.code != SQLITE_FULL) {
        for (const std::string& path : archives) std::remove(path.c_str());
    }
    reopen();
    if (!isFine) lastError = error;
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
