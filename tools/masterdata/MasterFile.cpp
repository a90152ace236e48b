/*
 * Writes the master data as an encrypted SQLite file for one language, and packs SQL text into an
 * encrypted zip. writeMasterFile creates the tables of `schema`, puts in the English rows under
 * the wanted language, and then lays the translations over them; that order matters, since a
 * translation only updates a row already there. Database wraps the connection and turns SQLite's
 * error codes into exceptions that name the place. writeDiffArchive stands apart and shares just
 * the key.
 */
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

namespace fs = std::filesystem;
using Quorvane::BuildSettings::databaseKey;

namespace masterdata {
namespace {

// Both lists are included with NEW_TABLE meaning the same as TABLE, so they make one array; the
// creator is dropped.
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

// Owns the connection and closes it in the destructor, which is why it can't be copied.
class Database {
public:
    explicit Database(const std::string& path) {
        check(sqlite3_open(path.c_str(), &connection), path);
        // The key must come straight after opening, before a statement touches the file.
        check(sqlite3_key(connection, databaseKey, static_cast<int>(std::strlen(databaseKey))), path);
    }
    ~Database() { sqlite3_close(connection); }
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    // Runs one statement that gives back no rows: SQLITE_ROW counts as an error in check. `place`
    // begins the message if it fails.
    void run(const std::string& sql, const std::string& place, const Row* values = nullptr) {
        sqlite3_stmt* prepared = nullptr;
        check(sqlite3_prepare_v2(connection, sql.c_str(), -1, &prepared, nullptr), place);
        // Finalizes the statement also when the step below throws.
        std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement(prepared, sqlite3_finalize);
        for (std::size_t i = 0; values && i < values->cells.size(); ++i) {
            const auto& cell = values->cells[i];
            // Parameters count from 1. An empty cell stays unbound, which SQLite takes as NULL.
            // SQLITE_STATIC makes no copy, so the row must live until the statement is finalized.
            if (cell) sqlite3_bind_text(prepared, static_cast<int>(i) + 1, cell->c_str(), -1, SQLITE_STATIC);
        }
        check(sqlite3_step(prepared), place);
    }

    // Counts the rows of the last statement, so ask before the next run.
    int changes() const { return sqlite3_changes(connection); }

private:
    void check(int code, const std::string& place) {
        if (code != SQLITE_OK && code != SQLITE_DONE) {
            throw std::runtime_error(place + ": " + sqlite3_errmsg(connection));
        }
    }

    sqlite3* connection = nullptr;
};

// Gives columns.size() for a table without a language; both callers test for that.
std::size_t languageColumn(const Table& table) {
    const auto& columns = table.columns;
    return static_cast<std::size_t>(std::find(columns.begin(), columns.end(), "language") - columns.begin());
}

// A file speaks one language: in another one the English rows stand for its own.
void writeEnglish(Database& database, const Table& table, const std::string& language) {
    std::string columns, marks;
    for (const std::string& column : table.columns) {
        columns += (columns.empty() ? "\"" : ", \"") + column + "\"";
        marks += marks.empty() ? "?" : ", ?";
    }
    const std::string sql = "INSERT INTO " + table.name + " (" + columns + ") VALUES (" + marks + ")";
    const std::size_t spoken = languageColumn(table);
    // A copy, because the language is overwritten below and translate still needs the table as it
    // was.
    for (Row row : table.rows) {
        if (spoken < table.columns.size()) {
            if (row.cells[spoken] != "en") continue;
            row.cells[spoken] = language;
        }
        database.run(sql, row.place, &row);
    }
}

// What stands before the language names the row; the texts behind it take the place of the English ones.
void translate(Database& database, const Table& table, const std::string& language) {
    const std::size_t spoken = languageColumn(table);
    if (spoken == table.columns.size()) return;
    std::string changes, names;
    for (std::size_t i = 0; i < table.columns.size(); ++i) {
        // The numbers match the order in which run binds the cells. Columns id, language, name
        // give SET "name" = coalesce(?3, "name") WHERE "id" = ?1 AND "language" = ?2.
        const std::string column = '"' + table.columns[i] + '"', value = "?" + std::to_string(i + 1);
        if (i <= spoken) {
            names += (names.empty() ? "" : " AND ") + column + " = " + value;
        } else {
            // An empty cell is NULL, so coalesce keeps the English text there.
            changes += (changes.empty() ? "" : ", ") + column + " = coalesce(" + value + ", " + column + ")";
        }
    }
    const std::string sql = "UPDATE " + table.name + " SET " + changes + " WHERE " + names;
    for (const Row& row : table.rows) {
        if (row.cells[spoken] != language) continue;
        database.run(sql, row.place, &row);
        // An UPDATE that finds nothing is no error for SQLite, so a translation without its row
        // would otherwise vanish silently.
        if (database.changes() == 0) throw std::runtime_error(row.place + ": there is no English row for it");
    }
}

}  // namespace

void writeMasterFile(const std::string& path, const std::vector<Table>& tables, const std::string& language) {
    const std::string unfinished = path + ".new";
    // Clears what a broken run left behind; a missing file is no error.
    fs::remove(unfinished);
    {
        // The block closes the connection before the file is renamed.
        Database database(unfinished);
        // One transaction for everything, since SQLite would otherwise commit each row by itself,
        // which is far slower.
        database.run("BEGIN", path);
        for (const auto& table : schema) {
            // Each name in the schema must hold a dot, for strchr gives null without one.
            std::string name = std::strchr(table.name, '.') + 1;  // without "mst."
            std::string key = *table.key ? std::string(", PRIMARY KEY (") + table.key + ")" : "";
            database.run("CREATE TABLE " + name + " (" + table.columns + key + ")", name);
        }
        for (const Table& table : tables) writeEnglish(database, table, language);
        // Afterwards, for a table may stand in several files.
        if (language != "en") {
            for (const Table& table : tables) translate(database, table, language);
        }
        database.run("COMMIT", path);
    }
    // Reached only if nothing threw, so until then the old file stays as it was.
    fs::rename(unfinished, path);
}

void writeDiffArchive(const std::string& path, const std::string& sql) {
    const std::string plain = path + ".new", entry = fs::path(path).stem().string();
    zipFile zip = zipOpen(plain.c_str(), APPEND_STATUS_CREATE);
    // Stops at the first step that fails; the entry is named after the archive, without folder and
    // extension.
    bool isWritten = zip &&
                     zipOpenNewFileInZip(zip, entry.c_str(), nullptr, nullptr, 0, nullptr, 0, nullptr,
                                         Z_DEFLATED, 9) == ZIP_OK &&
                     zipWriteInFileInZip(zip, sql.data(), static_cast<unsigned>(sql.size())) == ZIP_OK &&
                     zipCloseFileInZip(zip) == ZIP_OK;
    // Closing writes the zip's directory, so it must come before the file is read back. It also
    // runs after a failed step, to release the handle.
    if (zip) isWritten &= zipClose(zip, nullptr) == ZIP_OK;
    std::ifstream stream(plain, std::ios::binary);
    const std::string bytes{std::istreambuf_iterator<char>(stream), {}};
    fs::remove(plain);
    std::ofstream archive(path, std::ios::binary);
    archive << engine::aesEncrypt(engine::AesMode::cbc, databaseKey, bytes);
    // The flush brings out write errors that the buffer would still hide.
    if (!isWritten || !archive.flush()) throw std::runtime_error("can't write " + path);
}

}  // namespace masterdata
