// Makes what the content server delivers of the master data:
//   build_masterdata file talvek_mst_en.db ROWS.txt...     in the language that its name ends with
//   build_masterdata rows TABLES.txt ROWS.txt...     the same rows for programs: written out, in one file
//   build_masterdata diff diff_2.zip CHANGES.sql
#include "tools/masterdata/MasterFile.h"

#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>

namespace {

std::string languageOf(const std::string& path) {
    const std::string name = std::filesystem::path(path).stem().string(), before = "talvek_mst_";
    return name.compare(0, before.size(), before) == 0 ? name.substr(before.size()) : "en";
}

}  // namespace

int main(int argc, char** argv) {
    const std::string kind = argc > 3 ? argv[1] : "";
    try {
        if (kind == "file" || kind == "rows") {
            std::vector<masterdata::Table> tables;
            for (int i = 3; i < argc; ++i) {
                for (masterdata::Table& table : masterdata::readTables(argv[i])) tables.push_back(table);
            }
            if (kind == "file") {
                masterdata::writeMasterFile(argv[2], tables, languageOf(argv[2]));
            } else {
                masterdata::writeTables(argv[2], tables);
            }
            return 0;
        }
        if (kind == "diff" && argc == 4) {
            std::ifstream changes(argv[3], std::ios::binary);
            if (!changes) throw std::runtime_error(std::string("can't read ") + argv[3]);
            masterdata::writeDiffArchive(argv[2], {std::istreambuf_iterator<char>(changes), {}});
            return 0;
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    std::fprintf(stderr,
                 "usage: %s file DATABASE ROWS.txt...\n"
                 "       %s rows TABLES.txt ROWS.txt...\n"
                 "       %s diff ARCHIVE CHANGES.sql\n",
                 argv[0], argv[0], argv[0]);
    return 2;
}
