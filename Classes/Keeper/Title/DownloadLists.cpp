#include "Classes/Keeper/Title/DownloadLists.h"

#include "Classes/models/Resource/DownloadResourceModel.h"
#include "Classes/models/Storage/Tables.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "libs/Quorvane/Storage/Directory.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/SettingsStore.h"

#include <cstdio>
#include <vector>

using engine::RefPtr;
using Quorvane::ApplicationModel;
using Quorvane::DownloadFileModel;
using Quorvane::Fields;
using Quorvane::File;
using Quorvane::Path;
using Quorvane::SQLiteManager;

namespace {

constexpr char kDiffUnderWay[] = "DIFF_UPDATE_IN_PROGRESS";

bool isWholeMaster(DownloadFileModel* file) {
    return Tables::isWholeMasterFile(file->getPartPath());
}

// The kinds of files beside the master data. A picture of several kinds goes by the last one: before play, if
// any of them asks for that.
struct Kind {
    const char *key, *urlFolder, *localFolder;
    bool isRegistered, isBackground, isPicture;
};
constexpr Kind kKinds[] = {
    {"plist", "plist/", "plists/", true, false, false},
    {"font", "font/", "fonts/", false, false, false},
    {"bg", "images/background/", "images/", true, true, true},
    {"fg", "images/foreground/", "images/", true, false, true},
    {"tl", "images/tutorial/", "images/", true, false, true},
};

class Builder {
public:
    Builder(const Fields& answer, bool bundle) : answer(answer), bundle(bundle) {}

    DownloadLists build() {
        for (const std::string& archive :
             Quorvane::Directory::getFilesIn(SQLiteManager::getMasterDataDirectory(), ".zip")) {
            std::remove(archive.c_str());
        }
        addUnfinished();
        addMasters();
        for (const Kind& kind : kKinds) {
            if (!kind.isPicture || !application->isDownloadLess()) addKind(kind);
        }
        store();
        return std::move(lists);
    }

private:
    // What was listed once and never arrived, or is gone.
    void addUnfinished() {
        const std::string masterFile = SQLiteManager::getMasterDataPath();
        for (const DownloadResourceModel* record : DownloadResourceModel::getResources()) {
            std::string path = record->getPath();
            if (Path::getDirectoryName(path) == "plists") {
                path = engine::Files::cachesPath() + "plists/" + Path::getFilename(path);
            }
            if ((record->isDownloaded() || record->isWithdrawn()) && File::isExist(path)) continue;
            const std::string& url = record->getUrl();
            // What the server didn't have the last time is neither announced nor waited for.
            const double size = record->isWithdrawn() ? 0 : record->getSize();
            if (path == masterFile) {
                // The old data serve until the new ones are there.
                DownloadLists::put(lists.master,
                                   DownloadFileModel::create(url, path, "", size, isWholeMaster));
                continue;
            }
            std::remove(path.c_str());
            auto contains = [&url](const char* part) { return url.find(part) != std::string::npos; };
            DownloadFileModel* file = DownloadFileModel::create(url, path, "", size);
            if (bundle || contains("foreground")) {
                DownloadLists::put(record->isWithdrawn() ? lists.background : lists.foreground, file);
            } else if (contains("background") || contains("images_high_resolution")) {
                DownloadLists::put(lists.background, file);
            }
        }
    }

    void addMasters() {
        const int version = answer.number("master_data_version");
        const std::string path = SQLiteManager::getMasterDataPath();
        const std::vector<Fields> diffs = answer.list("mst_diff");
        const bool isDamaged = Tables::isBroken() || File::sizeOf(path) < 1 ||
                               engine::SettingsStore::getBool(kDiffUnderWay, false);
        // Changes don't fit data that should have been replaced before.
        if (!isDamaged && !diffs.empty() && lists.master.empty()) return addDiff(diffs.front());
        if (!isDamaged && version == application->getMasterDataVersion()) return;

        const std::vector<Fields> whole = answer.list("mst");
        const std::string url = server + "master_data/" + std::to_string(version) + "/talvek_mst_" +
                                Quorvane::Localized::currentLanguage() + ".db";
        const int size = whole.empty() ? 0 : whole.front().number("size_byte");
        DownloadLists::put(lists.master, DownloadFileModel::create(url, path, "", size, isWholeMaster));
        registerFile(path, url, size);
    }

    // Until it has been applied, the next start takes the whole file.
    void addDiff(const Fields& diff) {
        const std::string url = Path::combine(server, diff.text("url"));
        const std::string name = Path::getFilename(url);
        if (!DownloadLists::staysInside(name)) return;
        DownloadLists::put(
            lists.masterDiff,
            DownloadFileModel::create(url, Path::combine(SQLiteManager::getMasterDataDirectory(), name),
                                      diff.text("checksum"), diff.number("size_byte")));
        engine::SettingsStore::setBool(kDiffUnderWay, true);
        engine::SettingsStore::flush();
    }

    void addKind(const Kind& kind) {
        const bool isFlat = std::string(kind.key) == "plist";
        for (const Fields& record : answer.list(kind.key)) {
            const std::string name = record.text("url");
            const std::string shortPath =
                isFlat ? Path::getFilename(name) : Path::getFilenameWithParentDirectory(name, 1);
            if (!DownloadLists::staysInside(shortPath)) continue;
            const std::string url = server + kind.urlFolder + name;
            const std::string path = engine::Files::cachesPath() + kind.localFolder + shortPath;
            const double size = record.raw("size_byte").asDouble();
            const bool isLater = kind.isBackground && !bundle;
            (isLater ? lists.foreground : lists.background).erase(path);  // as an earlier list had it
            DownloadLists::put(isLater ? lists.background : lists.foreground,
                               DownloadFileModel::create(url, path, record.text("hash"), size));
            if (kind.isRegistered) registerFile(path, url, static_cast<int>(size));
        }
    }

    void registerFile(const std::string& path, const std::string& url, int size) {
        DownloadResourceModel* record = DownloadResourceModel::create();
        record->setPath(Path::getFilenameWithParentDirectory(path, 1));
        record->setUrl(url);
        record->setSize(size);
        records.pushBack(record);
    }

    void store() {
        application->setForegroundDLFileVersion(answer.number("foreground_dl_file_version"));
        application->setBackgroundDLFileVersion(answer.number("background_dl_file_version"));
        application->setTutorialDLFileVersion(answer.number("tutorial_dl_file_version"));
        application->setMasterDataVersion(answer.number("master_data_version"));
        application->setLocalizedTextVersion(answer.number("localized_text_version"));
        application->setPlistDLFileVersion(answer.number("plist_dl_file_version"));
        application->setFontDLFileVersion(answer.number("font_dl_file_version"));
        // The others are stored once their files have arrived.
        std::vector<std::string> paths;
        for (const DownloadResourceModel* record : records) paths.push_back(record->getPath());
        Quorvane::Transaction writes;
        application->saveMasterDataVersion();
        application->saveLocalizedTextVersion();
        application->saveForegroundDLFileVersion();
        application->saveBackgroundDLFileVersion();
        if (DownloadResourceModel::insert(records) && DownloadResourceModel::makeUndownloaded(paths))
            writes.commit();
    }

    const Fields& answer;
    const bool bundle;
    ApplicationModel* const application = Quorvane::MyBase::application();
    const std::string server = Quorvane::NetworkManager::contentAddress();
    DownloadLists lists;
    engine::Vector<DownloadResourceModel*> records;
};

}  // namespace

bool DownloadLists::staysInside(const std::string& shortPath) {
    if (shortPath.empty()) return false;
    const std::string bounded = "/" + shortPath + "/";
    return bounded.find("/../") == std::string::npos && bounded.find("/./") == std::string::npos;
}

DownloadLists DownloadLists::build(const Fields& answer, bool bundle) {
    DownloadLists lists = Builder(answer, bundle).build();
    Quorvane::ResourceManager::getInstance()->stopBackground();
    return lists;
}
