#pragma once

#include "libs/Quorvane/Network/Fields.h"
#include "libs/Quorvane/Resource/DownloadFileModel.h"

#include <map>
#include <string>

// What the device has to fetch, by the server's answer to its versions and by what an earlier run has left
// over. Each list goes by the files' paths on the device.
struct DownloadLists {
    using List = std::map<std::string, engine::RefPtr<Quorvane::DownloadFileModel>>;

    // Works on the local data: writes down the server's versions and files, so that the next start knows what
    // is missing. For a worker. `bundle`: nothing is left for later.
    static DownloadLists build(const Quorvane::Fields& answer, bool bundle);

    static void put(List& list, Quorvane::DownloadFileModel* file) { list[file->getPath()] = file; }
    // Where the server says that a file lies, below a folder: "a/b.png" or "b.png", but never outside of it.
    static bool staysInside(const std::string& shortPath);

    List master, masterDiff;  // the whole master data, or what has changed in them
    List foreground;          // before play
    List background;          // meanwhile
};
