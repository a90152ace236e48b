#pragma once

#include <list>
#include <string>
#include <string_view>
#include <unordered_map>

struct sqlite3;
struct sqlite3_stmt;

namespace Quorvane {

// Keeps the statements used last prepared, by their text: the models run the same few again and again, and
// preparing a join takes four times as long as running it for one unit. Knows one connection; not locked.
class StatementCache {
public:
    StatementCache() = default;
    ~StatementCache() { clear(); }
    StatementCache(const StatementCache&) = delete;
    StatementCache& operator=(const StatementCache&) = delete;

    // The text's first statement; null when the library refuses it or the text holds none. Reset it and clear
    // its values after use. It stays valid until the next call.
    sqlite3_stmt* prepare(sqlite3* connection, const std::string& sql);
    // Before the connection is closed.
    void clear();

private:
    struct Kept {
        std::string sql;
        sqlite3_stmt* statement;
    };

    std::list<Kept> latestFirst;
    std::unordered_map<std::string_view, std::list<Kept>::iterator> bySql;  // the keys lie in the list
};

}  // namespace Quorvane
