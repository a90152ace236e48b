#include "libs/Quorvane/Resource/ImageStore.h"

#include "libs/Quorvane/Storage/Path.h"
#include "platform/engine/base/Files.h"

using engine::Files;
using Quorvane::Path;

std::string ImageStore::getFilePathWithCheckDownloaded(const std::string& name) {
    std::string path = name.empty() ? "" : getParticularFilePathWithCheckDownloaded(name);
    return path.empty() ? "00_common/noimage.png" : path;
}

std::string ImageStore::getParticularFilePathWithCheckDownloaded(const std::string& name) {
    std::string downloaded =
        Path::combine(Files::cachesPath(), "images/", Path::getFilenameWithParentDirectory(name, 1));
    if (Files::exists(downloaded)) return downloaded;
    return Files::exists(name) ? name : "";
}
