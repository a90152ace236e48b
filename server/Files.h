#pragma once

#include "server/Json.h"
#include "server/Pages.h"
#include "server/Rows.h"
#include "server/StandInServer.h"

#include <atomic>
#include <map>
#include <mutex>
#include <string>

namespace world {

// What the content server has: the build's master files and assets, and the pages of "Pages.h".
//
//     master_data/5/talvek_mst_en.db          masterdata/talvek_mst_en.db, whatever the number
//     images/foreground/Units/Unit0001.png    assets/Units/Unit0001.png
//     images_high_resolution/Units/Unit0001.png    assets/HighResolution/Units/Unit0001.png
//
// Who speaks Korean gets the Korean twin, "calendar_ko.png", where there is one.
// With ".md5" behind a name comes the file's digest.
class Files {
public:
    Files(std::string buildFolder, const Rows& rows);  // ends with "/"

    // Checksums of the files' bytes, so that a new file is a new version; the numbers of "auth/ver".
    int masterVersion(const std::string& language) const;
    std::int64_t masterSize(const std::string& language) const;

    // What devices are told to fetch, by the table "downloads": "fg" before play, "bg" meanwhile. Nothing
    // until somebody wants that, for the packaged files do as well.
    void setListed(bool value) { isListed = value; }
    int listVersion(const std::string& list) const;
    Json list(const std::string& list) const;  // url, hash and size_byte of each
    Json highResolutionList() const;

    // Requests for files don't say what language the player speaks; the others do.
    void setKorean(bool value) { isKorean = value; }
    StandInServer::Answer deliver(const std::string& path) const;

private:
    std::string masterFile(const std::string& language) const;
    std::string place(const std::string& path) const;  // "" for what isn't delivered
    // Of a picture with words; else the file itself.
    static std::string twin(const std::string& file, bool korean);
    const Json& known(const std::string& list) const;

    const std::string folder;
    const Rows& rows;
    const Pages pages;
    std::atomic<bool> isListed{false}, isKorean{false};
    mutable std::mutex mutex;
    mutable std::map<std::string, Json> lists;  // made when first asked for
};

}  // namespace world
