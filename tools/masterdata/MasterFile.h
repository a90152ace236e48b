#pragma once

#include "server/TextTables.h"

#include <string>
#include <vector>

// What the content server delivers. All throw std::runtime_error.
namespace masterdata {

// An enciphered database with every master table, filled with these rows, in one language. Texts that it
// lacks are there in English.
void writeMasterFile(const std::string& path, const std::vector<Table>& tables, const std::string& language);

// An archive that changes the master data of devices: "diff_2.zip" holds the statements as its entry
// "diff_2".
void writeDiffArchive(const std::string& path, const std::string& sql);

}  // namespace masterdata
