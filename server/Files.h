#pragma once

#include "server/Json.h"
#include "server/StandInServer.h"

#include <string>

namespace world {

// What the content server has: the build's master files and assets.
//
//     master_data/5/talvek_mst_en.db          masterdata/talvek_mst_en.db, whatever the number
//     images/foreground/Units/Unit0001.png    assets/Units/Unit0001.png
//
// With ".md5" behind a name comes the file's digest.
class Files {
public:
    explicit Files(std::string buildFolder);  // ends with "/"

    // Checksums of the files' bytes, so that a new file is a new version; the numbers of "auth/ver".
    int masterVersion(const std::string& language) const;
    std::int64_t masterSize(const std::string& language) const;

    StandInServer::Answer deliver(const std::string& path) const;

private:
    std::string masterFile(const std::string& language) const;
    std::string place(const std::string& path) const;  // "" for what isn't delivered

    const std::string folder;
};

}  // namespace world
