#include "libs/Quorvane/Resource/DownloadedFiles.h"

#include "libs/Quorvane/Storage/Path.h"
#include "platform/engine/base/Files.h"

using engine::Files;

namespace Quorvane {

std::string DownloadedFiles::find(const std::string& name) {
    std::string path =
        Path::combine(Files::cachesPath(), "images/", Path::getFilenameWithParentDirectory(name, 1));
    return Files::exists(path) ? path : "";
}

std::string DownloadedFiles::findOrPackaged(const std::string& name) {
    std::string downloaded = find(name);
    if (!downloaded.empty()) return downloaded;
    return Files::exists(name) ? name : "";
}

}  // namespace Quorvane
