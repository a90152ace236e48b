#pragma once

#include <string>
#include <vector>

namespace Quorvane {

// What opens a database as its passphrase does, only quicker: the key that the cipher would derive from the
// passphrase and the file's salt, with that salt. Deriving takes as long as thousands of reads, and every
// connection would do it again for each of its files; so each salt's key is derived once, and the files that
// this program makes share one.
//
// Only for files of the current cipher: older ones derive other keys.
std::string databaseKeyFor(const std::string& path, const std::string& passphrase);

// Begins to derive the keys of these files, all at once. Who opens several asks for them first.
void prepareDatabaseKeys(const std::vector<std::string>& paths, const std::string& passphrase);

}  // namespace Quorvane
