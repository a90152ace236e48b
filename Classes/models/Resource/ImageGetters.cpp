// The image store's getters: they hand out paths, and fetch what is missing.
#include "Classes/models/Resource/AssetTransfers.h"
#include "Classes/models/Resource/DownloadResourceModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "libs/Quorvane/Resource/ResourceDownloadedEvent.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Text/Number.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>

using engine::Director;
using Quorvane::DownloadedFiles;
using Quorvane::File;
using Quorvane::MyBase;
using Quorvane::Number;
using Quorvane::Path;
using Quorvane::ResourceDownloadedEvent;
using Quorvane::ResourceManager;

namespace {

// A path handed out by these getters is either under the download folder or a packaged name such
// as the three here. Callers can't tell which from the call alone.
constexpr const char* kNoImage = DownloadedFiles::noImage;
// Both names begin with "00_common/", so they can be shown at once without a fetch.
constexpr const char* kNoCutin = "00_common/noimage_cutin.png";
constexpr const char* kNoBackground = "00_common/noimage_bg.png";

// Adds the extension, given with its dot, only when it isn't there yet. With ".cks", "a" becomes
// "a.cks" and "a.cks" stays, but "a.ogg" becomes "a.ogg.cks".
std::string withExtension(const std::string& name, const std::string& extension) {
    return Path::getExtension(name) == extension ? name : name + extension;
}

// Where a getter asks this, it asks before it looks at the disk or the records, and a true answer
// leads straight to the fallback.
bool isDownloadLess() {
    return MyBase::application()->isDownloadLess();
}

// A free function, so that fetchFor can take it as a plain function pointer for its `isThere`; a
// member that needs the instance wouldn't fit there.
bool isValidImage(const std::string& path) {
    return ResourceManager::getInstance()->isValidImage(path);
}

// A free function for the same reason, here for the `isThere` of file().
bool isValidLwf(const std::string& path) {
    return ResourceManager::getInstance()->isValidLwf(path);
}

// What AssetTransfers runs: false asks for another try.
bool downloadImage(const std::string& url, const std::string& path) {
    // The answer of tryImage is passed on, so a picture that fails can be asked for again.
    return ResourceManager::getInstance()->tryImage(url, path);
}

// The answer is true whatever became of the download, so a file is not asked for a second time,
// unlike a picture.
bool downloadFile(const std::string& url, const std::string& path) {
    ResourceManager::getInstance()->downloadFile(url, path);
    return true;
}

// Names come from the master data. One that leads out of the images' folder is never fetched.
bool leavesFolder(const std::string& name) {
    // The added slashes let one search find ".." as a whole part at the start, middle or end: ".."
    // becomes "/../" and "a/.." becomes "/a/../", both caught, while "a..b" becomes "/a..b/" and
    // passes. An empty name counts as leaving too.
    return name.empty() || name[0] == '/' || ("/" + name + "/").find("/../") != std::string::npos;
}

// Null stands both for a name that leads out of the folder and for one without a record, so
// callers need a single test before they turn to packagedOr.
DownloadResourceModel* findRecord(const std::string& shortPath) {
    return leavesFolder(shortPath) ? nullptr : DownloadResourceModel::create(shortPath);
}

// Builds for development bring some files along that a content server has else.
std::string packagedOr(const std::string& fallback, const std::string& shortPath) {
    // The folder test comes first, so the disk isn't asked about a name that leads elsewhere. The
    // short path itself is returned, not a path in the download folder.
    return !leavesFolder(shortPath) && File::isExist(shortPath) ? shortPath : fallback;
}

// Whoever waits hears of it as soon as events are delivered again.
void announce(const std::string& key, const std::string& path, const std::string& fallbackPath) {
    Director* director = Director::getInstance();
    // The key tells the waiting calls apart. It joins the kind of download with the path, so an
    // image and a file with the same path each keep their own wait.
    director->getScheduler()->schedule(
        director, key,
        [=](float) {
            // Returning here leaves the schedule running, so the next tick looks again; an event
            // sent while the dispatcher is off would be lost to those who wait.
            if (!director->getEventDispatcher()->isEnabled()) return;
            director->getScheduler()->unschedule(director, key);
            ResourceDownloadedEvent event(path, fallbackPath);
            director->getEventDispatcher()->dispatch(event);
        },
        0.01f, engine::Scheduler::forever, 0);
}

// Fetches with the overlay on the screen.
void fetch(const std::string& path, int size, const std::function<bool()>& transfer,
           const std::function<void()>& done) {
    // The sign goes up before the transfer starts and comes down after `done`, so it covers the
    // whole wait. Both calls must use the same path, as the path is what names the sign.
    AssetTransfers::showSign(path, size);
    AssetTransfers::start(path, transfer, [path, done] {
        done();
        AssetTransfers::hideSign(path);
    });
}

// Tries the cheapest answer first: the fallback, a valid downloaded copy, a packaged file, and
// only then a fetch. In the last case the path is returned before the file is there, and the
// caller has to wait for the event.
std::string picture(const std::string& shortPath, const char* fallback) {
    if (isDownloadLess()) return fallback;
    std::string path = DownloadedFiles::pathOf(shortPath);
    if (isValidImage(path)) return path;
    DownloadResourceModel* record = findRecord(shortPath);
    if (!record) return packagedOr(fallback, shortPath);
    // `fallback` travels along to the event, so whoever waits knows what to show if the picture
    // still isn't usable.
    ImageStore::asyncDownloadImage(path, record->getUrl(), record->getSize(), fallback);
    return path;
}

// Turns the number into a short path, so 7 with "Units/Unit%04d.png" asks for
// "Units/Unit0007.png". The zeros are part of the stored name and must match the record.
std::string picture(int number, const char* pattern, const char* fallback = kNoImage) {
    return picture(Number::format(number, pattern), fallback);
}

// The counterpart of picture() for sounds and movies. It doesn't ask isDownloadLess, gives ""
// instead of a picture when there is no record, and names the path itself as the fallback in the
// event.
std::string file(const std::string& shortPath, bool (*isThere)(const std::string&)) {
    std::string path = DownloadedFiles::pathOf(shortPath);
    if (isThere(path)) return path;
    DownloadResourceModel* record = findRecord(shortPath);
    if (!record) return packagedOr("", shortPath);
    ImageStore::asyncDownloadFile(path, record->getUrl(), record->getSize(), path);
    return path;
}

// Names that were built from a pattern already end in ".cks" and pass unchanged; only names from
// outside may gain it.
std::string music(const std::string& name) {
    return file(withExtension(name, ".cks"), ResourceManager::isValidSound);
}

using Transfer = bool (*)(const std::string& url, const std::string& path);

// Calls back with the path when the file is there, or with `otherwise` when it can't be had.
std::string fetchFor(const ImageStore::PathCallback& callback, const std::string& shortPath,
                     bool (*isThere)(const std::string&), Transfer transfer, const std::string& otherwise) {
    // Captures by reference, which holds only because it is called before this function returns.
    // The transfer below outlives the call and therefore captures copies.
    auto answer = [&](const std::string& path) {
        if (callback) callback(path);
        return path;
    };
    const std::string path = DownloadedFiles::pathOf(shortPath);
    // With the file there, the callback runs inside this call, before the caller has the returned
    // path. Callers must be ready for that.
    if (isThere(path)) return answer(path);
    DownloadResourceModel* record = findRecord(shortPath);
    if (!record) return answer(packagedOr(otherwise, shortPath));
    // The URL is copied out of the record, so the transfer doesn't need the record later.
    // Afterwards the callback gets the same path that was returned here; `otherwise` plays a part
    // only when there is no record.
    fetch(
        path, record->getSize(), [transfer, url = record->getUrl(), path] { return transfer(url, path); },
        [callback, path] {
            if (callback) callback(path);
        });
    return path;
}

// The empty name is sorted out here because combining it with the folder would ask for the folder
// itself.
std::string gachaPicture(const char* folder, const std::string& name,
                         const ImageStore::PathCallback& callback) {
    if (!isDownloadLess() && !name.empty()) {
        return fetchFor(callback, Path::combine(folder, name), isValidImage, downloadImage, kNoImage);
    }
    if (callback) callback(kNoImage);
    return kNoImage;
}

// Follows the order of picture(), but downloads within the call and sends no event. The result is
// therefore final: the path after a successful download, or the "no image" picture.
std::string pictureNow(int unitId, const char* pattern) {
    if (isDownloadLess()) return kNoImage;
    std::string shortPath = Number::format(unitId, pattern), path = DownloadedFiles::pathOf(shortPath);
    if (isValidImage(path)) return path;
    DownloadResourceModel* record = findRecord(shortPath);
    if (!record) return packagedOr(kNoImage, shortPath);
    return ResourceManager::getInstance()->downloadImage(record->getUrl(), path) ? path : kNoImage;
}

}  // namespace

void ImageStore::asyncDownloadImage(const std::string& path, const std::string& url, int size,
                                    const std::string& fallbackPath) {
    // The lambdas copy their strings, since the arguments may be gone by the time the transfer
    // runs. Nothing here checks for an existing file; the getters do that before they call.
    fetch(
        path, size, [=] { return downloadImage(url, path); },
        [=] { announce("ImageStore::asyncDownloadImage" + path, path, fallbackPath); });
}

void ImageStore::asyncDownloadFile(const std::string& path, const std::string& url, int size,
                                   const std::string& fallbackPath) {
    fetch(
        path, size, [=] { return downloadFile(url, path); },
        [=] { announce("ImageStore::asyncDownloadFile" + path, path, fallbackPath); });
}

std::string ImageStore::getImage(const std::string& name) {
    // These icons are returned by their packaged name, with no look at the downloads or records.
    // Every other name is taken as lying in "Others", so "a.png" becomes "Others/a.png".
    for (const char* icon : {"ico_link", "ico_bit", "ico_Ghost", "ico_poly", "ico_title"}) {
        if (name == "00_common/" + std::string(icon) + ".png") return name;
    }
    return name.empty() ? kNoImage : picture(Path::combine("Others", name), kNoImage);
}

std::string ImageStore::getUnitImage(int unitId) {
    return picture(unitId, "Units/Unit%04d.png");
}

std::string ImageStore::getSkinImage(int skinId) {
    return picture(skinId, "Units/UnitSkin%d.png");
}

std::string ImageStore::getUnitThumbImage(int unitId) {
    return picture(unitId, "Units/UnitThumb%04d.png");
}

std::string ImageStore::getSkinThumbImage(int skinId) {
    return picture(skinId, "Units/UnitSkinThumb%d.png");
}

// Units and skins fall back to a picture made for cutins; the enemies' getter below keeps the
// general one.
std::string ImageStore::getUnitCutinImage(int unitId) {
    return picture(unitId, "Units/UnitCutin%04d.png", kNoCutin);
}

std::string ImageStore::getSkinCutinImage(int skinId) {
    return picture(skinId, "Units/UnitSkinCutin%d.png", kNoCutin);
}

std::string ImageStore::getUnitFeverImage(int unitId) {
    return picture(unitId, "Units/UnitFever%04d.png");
}

std::string ImageStore::getEnemyCutinImage(int enemyId) {
    return picture(enemyId, "Units/EnemyUnitCutin%04d.png");
}

// The empty fallback lets a caller tell "no picture" from a picture, which the other picture
// getters don't allow.
std::string ImageStore::getUnitLargeImage(const std::string& name) {
    return name.empty() ? "" : picture(Path::combine("Units", name), "");
}

std::string ImageStore::getBackgroundImage(int number) {
    return picture(number, "Background/Background%04d.png", kNoBackground);
}

std::string ImageStore::getBackgroundImage(const std::string& name) {
    return picture(Path::combine("Background/", withExtension(name, ".png")), kNoBackground);
}

std::string ImageStore::getDialogImage(const std::string& name) {
    if (isDownloadLess() || name.empty()) return kNoImage;
    // Only the last part of the name is used for this lookup, so "news/a.png" is sought as
    // "Others/a.png".
    std::string stored = DownloadedFiles::pathOf(Path::combine("Others", Path::getFilename(name)));
    if (isValidImage(stored)) return stored;
    // Needed before the name is joined to the caches folder below, as there it is used whole, with
    // its folders.
    if (leavesFolder(name)) return kNoImage;
    const std::string& server = Quorvane::NetworkManager::contentAddress();
    std::string path = Path::combine(engine::Files::cachesPath(), name);
    // There is no record for such a picture: the URL is the server's address joined with the name,
    // and the size is given as 0. The file goes to the caches folder under its own name, not to
    // the place looked at above.
    asyncDownloadImage(path, Path::combine(server, name), 0, kNoImage);
    return path;
}

// Takes the name as a short path as it stands, with no folder put before it, and doesn't ask
// isDownloadLess.
std::string ImageStore::getLwfImage(const std::string& name) {
    if (name.empty()) return kNoImage;
    std::string path = DownloadedFiles::pathOf(name);
    if (isValidImage(path)) return path;
    DownloadResourceModel* record = findRecord(name);
    if (!record) return packagedOr(kNoImage, name);
    asyncDownloadImage(path, record->getUrl(), record->getSize(), kNoImage);
    return path;
}

std::string ImageStore::getLwf(const std::string& name) {
    return name.empty() ? "" : file(name, isValidLwf);
}

std::string ImageStore::getLwfWithImage(const std::string& name) {
    if (name.empty()) return "";
    const std::string path = DownloadedFiles::pathOf(name);
    if (isValidLwf(path)) return path;
    DownloadResourceModel* record = findRecord(name);
    if (!record) return packagedOr("", name);
    // Copies the path and URL, as this runs after the getter has returned.
    auto transfer = [path, url = record->getUrl()] {
        const std::string folder = Path::getDirectoryPath(path);
        std::vector<std::pair<std::string, std::string>> pictures;
        // Autorelease is paused only while the models are walked. What the downloads need is
        // copied into `pictures` as strings, so no model is used after it resumes.
        Quorvane::ModelBase::pauseAutoRelease();
        for (const DownloadResourceModel* each : DownloadResourceModel::getResources()) {
            // This path is compared with a folder taken from pathOf, so both have to be full paths
            // of the same form. Pictures in subfolders don't match.
            const std::string& beside = each->getPath();
            if (Path::getExtension(beside) == ".png" && Path::getDirectoryPath(beside) == folder)
                pictures.emplace_back(each->getUrl(), beside);
        }
        Quorvane::ModelBase::resumeAutorelease();
        ResourceManager* resources = ResourceManager::getInstance();
        // The pictures come before the movie. The getter returns early once the movie is valid, so
        // with the movie first, a break in between would leave pictures that no later call
        // fetches.
        for (const auto& [pictureUrl, picturePath] : pictures)
            resources->downloadImage(pictureUrl, picturePath);
        resources->downloadLwf(url, path);
        return true;
    };
    fetch(path, record->getSize(), transfer, [path] {
        // One event is sent, for the movie; the pictures that came along get none of their own.
        ResourceDownloadedEvent event(path, kNoImage);
        Director::getInstance()->getEventDispatcher()->dispatch(event);
    });
    return path;
}

std::string ImageStore::getNormalBattleBgm(int number) {
    return music(Number::format(number, "BGM/BattleNormal%04d.cks"));
}

std::string ImageStore::getBossBattleBgm(int number) {
    return music(Number::format(number, "BGM/BattleBoss%04d.cks"));
}

std::string ImageStore::getBossLastBattleBgm(int number) {
    return music(Number::format(number, "BGM/BattleBossLast%04d.cks"));
}

// The name must bring its folder, such as "BGM/", since music() adds nothing but the extension.
std::string ImageStore::getBattleBgm(const std::string& name) {
    return music(name);
}

std::string ImageStore::getUnitImage(int unitId, int frame, const Callback& callback) {
    // Adapts a callback without arguments to fetchFor by dropping the path. It is called without a
    // test, so `callback` must hold a function; an empty one would throw.
    auto answer = [callback](const std::string&) { callback(); };
    if (!isDownloadLess()) {
        return fetchFor(answer, Number::format(unitId, frame, "Units/Unit%04d_%02d.png"), isValidImage,
                        downloadImage, kNoImage);
    }
    callback();
    return kNoImage;
}

std::string ImageStore::getHumptyImageWithCallback(const std::string& name, const PathCallback& callback) {
    return gachaPicture("humpty_gacha", name, callback);
}

std::string ImageStore::getGachaImageWithCallback(const std::string& name, const PathCallback& callback) {
    return gachaPicture("gacha", name, callback);
}

std::string ImageStore::getSoundEffect(const std::string& name, const PathCallback& callback) {
    // Serves as `otherwise`: a sound with neither a record nor a packaged copy still yields its
    // usual path, not "". The name must have its extension, as none is added here.
    std::string path = getSoundEffectPath(name);
    if (!name.empty())
        return fetchFor(callback, "BGM/" + name, ResourceManager::isValidSound, downloadFile, path);
    if (callback) callback("");
    return "";
}

std::string ImageStore::getBackgroundParticle(int questId, const PathCallback& callback) {
    if (!isDownloadLess()) {
        // The check is only whether the file exists; its content isn't looked at. Quest 12 asks
        // for "Others/pfx_quest_12.plist".
        return fetchFor(callback, Number::format(questId, "Others/pfx_quest_%d.plist"), File::isExist,
                        downloadFile, "");
    }
    if (callback) callback("");
    return "";
}

// Some tunes came with the application.
std::string ImageStore::getTunePath(const std::string& name, const PathCallback& callback) {
    std::string shortPath = Path::combine("BGM", withExtension(name, ".cks")),
                path = DownloadedFiles::pathOf(shortPath);
    // A valid download wins over the packaged tune, and the packaged tune wins over a fetch. The
    // other getters look for a record before a packaged file, so without this step a packaged tune
    // with a record would be downloaded.
    if (!ResourceManager::isValidSound(path) && File::isExist(shortPath)) {
        if (callback) callback(shortPath);
        return shortPath;
    }
    return fetchFor(callback, shortPath, ResourceManager::isValidSound, downloadFile, path);
}

// Ends up in pictureNow, so the calling thread stands still for as long as the download takes.
std::string ImageStore::getUnitImageSync(int unitId) {
    return pictureNow(unitId, "Units/Unit%04d.png");
}

std::string ImageStore::getUnitThumbImageSync(int unitId) {
    return pictureNow(unitId, "Units/UnitThumb%04d.png");
}
