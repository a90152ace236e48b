#include "tools/masterdata/MasterFile.h"

#include "libs/Quorvane/Application/BuildSettings.h"
#include "platform/android/Crypto.h"

#include <sqlcipher/sqlite3.h>
#include <zip.h>

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <memory>
#include <stdexcept>
#include <utility>

namespace fs = std::filesystem;
using Quorvane::BuildSettings::databaseKey;

namespace masterdata {
namespace {

const struct {
    const char *name, *columns, *key;
} schema[] = {
#define TABLE(creator, name, columns, key) {name, columns, key},
#define NEW_TABLE TABLE
#include "Classes/models/Storage/Schema/DownloadedTables.inl"
#include "Classes/models/Storage/Schema/MasterTables.inl"
#undef NEW_TABLE
#undef TABLE
};

class Database {
public:
    explicit Database(const std::string& path) {
        check(sqlite3_open(path.c_str(), &connection), path);
        check(sqlite3_key(connection, databaseKey, static_cast<int>(std::strlen(databaseKey))), path);
    }
    ~Database() { sqlite3_close(connection); }
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    void run(const std::string& sql, const std::string& place, const Row* values = nullptr) {
        sqlite3_stmt* prepared = nullptr;
        check(sqlite3_prepare_v2(connection, sql.c_str(), -1, &prepared, nullptr), place);
        std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement(prepared, sqlite3_finalize);
        for (std::size_t i = 0; values && i < values->cells.size(); ++i) {
            const auto& cell = values->cells[i];
            if (cell) sqlite3_bind_text(prepared, static_cast<int>(i) + 1, cell->c_str(), -1, SQLITE_STATIC);
        }
        check(sqlite3_step(prepared), place);
    }

private:
    void check(int code, const std::string& place) {
        if (code != SQLITE_OK && code != SQLITE_DONE) {
            throw std::runtime_error(place + ": " + sqlite3_errmsg(connection));
        }
    }

    sqlite3* connection = nullptr;
};

}  // namespace

void writeMasterFile(const std::string& path, const std::vector<Table>& tables, const std::string& language) {
    const std::string unfinished = path + ".new";
    fs::remove(unfinished);
    {
        Database database(unfinished);
        database.run("BEGIN", path);
        for (const auto& table : schema) {
            std::string name = std::strchr(table.name, '.') + 1;  // without "mst."
            std::string key = *table.key ? std::string(", PRIMARY KEY (") + table.key + ")" : "";
            database.run("CREATE TABLE " + name + " (" + table.columns + key + ")", name);
        }
        std::vector<std::pair<std::string, Row>> borrowed;
        for (const Table& table : tables) {
            std::string columns, marks;
            for (const std::string& column : table.columns) {
                columns += (columns.empty() ? "\"" : ", \"") + column + "\"";
                marks += marks.empty() ? "?" : ", ?";
            }
            std::string target = " INTO " + table.name + " (" + columns + ") VALUES (" + marks + ")";
            for (const Row& row : table.rows) database.run("INSERT" + target, row.place, &row);
            const auto column = std::find(table.columns.begin(), table.columns.end(), "language");
            if (column == table.columns.end() || language == "en") continue;
            for (Row row : table.rows) {
                auto& cell = row.cells[static_cast<std::size_t>(column - table.columns.begin())];
                if (cell != "en") continue;
                cell = language;
                borrowed.emplace_back("INSERT OR IGNORE" + target, std::move(row));
            }
        }
        // Last, for a table may stand in several files.
        for (const auto& [sql, row] : borrowed) database.run(sql, row.place, &row);
        database.run("COMMIT", path);
    }
    fs::rename(unfinished, path);
}

void writeDiffArchive(const std::string& path, const std::string& sql) {
    const std::string plain = path + ".new", entry = fs::path(path).stem().string();
    zipFile zip = zipOpen(plain.c_str(), APPEND_STATUS_CREATE);
    bool isWritten = zip &&
                     zipOpenNewFileInZip(zip, entry.c_str(), nullptr, nullptr, 0, nullptr, 0, nullptr,
                                         Z_DEFLATED, 9) == ZIP_OK &&
                     zipWriteInFileInZip(zip, sql.data(), static_cast<unsigned>(sql.size())) == ZIP_OK &&
                     zipCloseFileInZip(zip) == ZIP_OK;
    if (zip) isWritten &= zipClose(zip, nullptr) == ZIP_OK;
    std::ifstream stream(plain, std::ios::binary);
    const std::string bytes{std::istreambuf_iterator<char>(stream), {}};
    fs::remove(plain);
    std::ofstream archive(path, std::ios::binary);
    archive << engine::aesEncrypt(engine::AesMode::cbc, databaseKey, bytes);
    if (!isWritten || !archive.flush()) throw std::runtime_error("can't write " + path);
}

}  // namespace masterdata
