/*
 * Turns the name of a picture into a path: the downloaded copy, else the packaged file, else the
 * placeholder.
 */
#include "libs/Quorvane/Resource/ImageStore.h"

#include "libs/Quorvane/Storage/Path.h"
#include "platform/engine/base/Files.h"

using engine::Files;
using Quorvane::Path;

std::string ImageStore::getDownloadedPath(const std::string& name) {
    std::string path =
        Path::combine(Files::cachesPath(), "images/", Path::getFilenameWithParentDirectory(name, 1));
    return Files::exists(path) ? path : "";
}

std::string ImageStore::getFilePathWithCheckDownloaded(const std::string& name) {
    // An empty name skips the lookup and gets the placeholder straight away.
    std::string path = name.empty() ? "" : getParticularFilePathWithCheckDownloaded(name);
    return path.empty() ? noImage : path;
}

std::string ImageStore::getParticularFilePathWithCheckDownloaded(const std::string& name) {
    std::string downloaded = getDownloadedPath(name);
    // The downloaded copy goes first, so a download can replace a packaged picture.
    if (!downloaded.empty()) return downloaded;
    return Files::exists(name) ? name : "";
}
