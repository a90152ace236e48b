/*
 * Looks for files in the images folder of the cache before it falls back on packaged ones. `drop`
 * undoes all downloads: it resets the versions, then deletes the folders and empties the texture
 * cache.
 */
#include "libs/Quorvane/Resource/DownloadedFiles.h"

#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/IOWrapper.h"
#include "libs/Quorvane/Storage/Path.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/drawing/TextureCache.h"

using engine::Files;

namespace Quorvane {

std::string DownloadedFiles::pathOf(const std::string& name) {
    return Path::combine(Files::cachesPath(), "images/", name);
}

std::string DownloadedFiles::find(const std::string& name) {
    // "a/b/c.png" is sought as "b/c.png".
    std::string path = pathOf(Path::getFilenameWithParentDirectory(name, 1));
    return Files::exists(path) ? path : "";
}

std::string DownloadedFiles::findOrPackaged(const std::string& name) {
    std::string downloaded = find(name);
    if (!downloaded.empty()) return downloaded;
    return Files::exists(name) ? name : "";
}

void DownloadedFiles::drop() {
    ApplicationModel* application = MyBase::application();
    // Versions are reset and saved before anything is deleted. If the application ends halfway,
    // the files count as outdated, instead of being missing under a version that looks current.
    application->setForegroundDLFileVersion(0);
    application->setBackgroundDLFileVersion(0);
    application->setTutorialDLFileVersion(0);
    application->setFontDLFileVersion(0);
    application->setPlistDLFileVersion(0);
    application->setMasterDataVersion(0);
    application->saveForegroundDLFileVersion();
    application->saveBackgroundDLFileVersion();
    application->saveTutorialDLFileVersion();
    application->saveFontDLFileVersion();
    application->savePlistDLFileVersion();
    application->saveMasterDataVersion();
    for (const char* folder : {"images/", "plists/"})
        Internal::IOWrapper::removeDirectory(Path::combine(Files::cachesPath(), folder));
    // Textures are found by their path, so deleted pictures would otherwise still be shown.
    engine::TextureCache::getInstance()->removeAllTextures();
}

}  // namespace Quorvane
