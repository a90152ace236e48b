// The title controller's downloads: what comes when, and what has arrived.
#include "Classes/Keeper/Title/TitleKeeper.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/DownloadResourceModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Resource/DownloadModel.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "libs/Quorvane/Resource/ResourceManagerStateChangedListener.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Thread/Compute.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>
#include <cstdio>
#include <set>

using Quorvane::DownloadFileList;
using Quorvane::DownloadFileModel;
using Quorvane::Path;
using Quorvane::ResourceManager;
using State = Quorvane::ResourceManagerState;

class TitleKeeper::ResourceManagerStateChangedDelegate
    : public Quorvane::ResourceManagerStateChangedListener {
public:
    std::function<void(State)> stateChangedCallback;

    void onStateChanged(State state) override { stateChangedCallback(state); }
};

namespace {

// One started list until it is over. It belongs to itself: the controller and the screen may go meanwhile.
// What has arrived is written down from time to time, so that a killed game fetches only the rest.
struct Run {
    DownloadFileList files;
    State running, completed;
    const char* key;  // of the timer; null without one
    bool savesVersions = false;
    bool hasBegun = false;
    std::set<std::string> recorded{};
    TitleKeeper::ResourceManagerStateChangedDelegate listener{};

    void start() {
        listener.stateChangedCallback = [this](State state) { stateChanged(state); };
        auto* downloads = ResourceManager::getInstance();
        downloads->addListener(&listener);
        if (key) {
            constexpr float kFirst = 10, kInterval = 30;  // seconds
            scheduler()->schedule(
                this, key, [this](float) { recordMeanwhile(); }, kInterval, engine::Scheduler::forever,
                kFirst);
        }
        running == State::ForegroundDownloading ? downloads->startForeground(files)
                                                : downloads->startBackground(files);
    }

private:
    static engine::Scheduler* scheduler() { return engine::Director::getInstance()->getScheduler(); }

    void stateChanged(State state) {
        if (state == running) hasBegun = true;
        if (!hasBegun || state == running) return;
        auto* inBackground = ResourceManager::getInstance()->getBackgroundDownloadModel();
        if (running == State::BackgroundDownloading && state != completed && inBackground) {
            finishAfter(inBackground);
        } else if (state == completed || state == State::Failed) {
            finish(state);
        }
    }

    // One refused file is a failure, too, but the transfer goes on with the others; so it does beside a list
    // that the player waits for. Its end is no new state then.
    void finishAfter(Quorvane::DownloadModel* transfer) {
        auto look = [this, kept = engine::RefPtr<Quorvane::DownloadModel>(transfer)](float) {
            if (ResourceManager::getInstance()->getBackgroundDownloadModel() != kept) finish(State::Failed);
        };
        scheduler()->schedule(this, "end of the transfer", look, 0, engine::Scheduler::forever, 0);
    }

    void finish(State state) {
        if (savesVersions && state == completed) {
            auto* application = Quorvane::MyBase::application();
            application->saveForegroundDLFileVersion();
            application->saveTutorialDLFileVersion();
        }
        scheduler()->unscheduleAll(this);
        record(takeCompleted());
        ResourceManager::getInstance()->removeListener(&listener);
        scheduler()->post([this] { delete this; });
    }

    std::vector<std::string> takeCompleted() {
        std::vector<std::string> paths;
        for (const auto& file : files) {
            if (file->isCompleted() && recorded.insert(file->getPath()).second)
                paths.push_back(file->getPath());
        }
        return paths;
    }

    void recordMeanwhile() {
        Quorvane::computeThen(
            "TitleKeeper::completeDownload", [paths = takeCompleted()] { record(paths); }, [] {});
    }

    // A file that the server no longer has is complete, too, and yet not there.
    static void record(std::vector<std::string> paths) {
        const auto firstMissing = std::stable_partition(paths.begin(), paths.end(), Quorvane::File::isExist);
        DownloadResourceModel::makeWithdrawn({firstMissing, paths.end()});
        paths.erase(firstMissing, paths.end());
        DownloadResourceModel::completeDownload(paths);
    }
};

void append(DownloadFileList& files, const DownloadLists::List& list) {
    for (const auto& entry : list) files.push_back(entry.second);
}

// The player may have chosen another resolution since. Size and digest of an update are the small picture's.
void takeChosenResolution(DownloadFileList& files) {
    for (auto& file : files) {
        const auto* record =
            DownloadResourceModel::create(Path::getFilenameWithParentDirectory(file->getPath(), 1));
        if (!record) continue;
        if (record->shouldUseHighResolution())
            file = DownloadFileModel::create(record->getUrl(), file->getPath(), "", record->getSize());
        else
            file->setUrl(record->getUrl());
    }
}

void begin(DownloadFileList files, State running, const char* key, bool savesVersions) {
    const State completed =
        running == State::ForegroundDownloading ? State::ForegroundCompleted : State::BackgroundCompleted;
    if (key) takeChosenResolution(files);
    auto* run = new Run{std::move(files), running, completed, key, savesVersions};
    run->start();
}

template <class Condition>
void move(DownloadLists::List& from, DownloadLists::List& to, Condition isMeant) {
    for (auto next = from.begin(); next != from.end();) {
        auto entry = next++;
        if (!isMeant(entry->first)) continue;
        to[entry->first] = entry->second;
        from.erase(entry);
    }
}

bool always(const std::string&) {
    return true;
}

}  // namespace

double TitleKeeper::sizeOf(const List& list) {
    double size = 0;
    for (const auto& entry : list) size += entry.second->getFileSize();
    return size;
}

double TitleKeeper::getMasterDownloadSize() const {
    return sizeOf(masterDownloadList) + sizeOf(masterDiffDownloadList);
}

void TitleKeeper::beginMasterDownload() {
    DownloadFileList files;
    append(files, masterDownloadList);
    append(files, masterDiffDownloadList);
    begin(files, State::ForegroundDownloading, nullptr, false);
}

void TitleKeeper::beginForegroundDownload() {
    DownloadFileList files;
    append(files, foregroundDownloadList);
    if (files.empty()) return ResourceManager::getInstance()->startForeground(files);
    begin(files, State::ForegroundDownloading, "TitleKeeper::beginForegroundDownload", true);
}

void TitleKeeper::beginBackgroundDownload() {
    DownloadFileList files;
    append(files, backgroundDownloadList);
    if (files.empty()) return ResourceManager::getInstance()->startBackground(files);
    begin(files, State::BackgroundDownloading, "TitleKeeper::beginBackgroundDownload", false);
}

void TitleKeeper::beginForegroundDownloadWithMaster() {
    DownloadFileList files;
    append(files, masterDownloadList);
    append(files, masterDiffDownloadList);
    append(files, foregroundDownloadList);
    begin(files, State::ForegroundDownloading, "TitleKeeper::beginForegroundDownloadWithMaster", false);
}

void TitleKeeper::switchToBundleDownloadList() {
    move(backgroundDownloadList, foregroundDownloadList, always);
}

void TitleKeeper::switchToAllBackgroundDownload() {
    move(foregroundDownloadList, backgroundDownloadList, always);
}

void TitleKeeper::exchangeDownloadListInPriority() {
    const std::set<std::string> wanted = ImageStore::getPriorResources();
    move(backgroundDownloadList, foregroundDownloadList,
         [&wanted](const std::string& path) { return wanted.count(path) != 0; });
}

void TitleKeeper::shrinkDownloadListInTutorial() {
    const std::set<std::string> shown = ImageStore::getTutorialResources();
    auto isShown = [&shown](const std::string& path) {
        return shown.count(path) != 0 || shown.count(Path::getDirectoryPath(path)) != 0;
    };
    List later;
    move(foregroundDownloadList, later, [&isShown](const std::string& path) { return !isShown(path); });
    move(backgroundDownloadList, foregroundDownloadList, isShown);
    move(later, backgroundDownloadList, always);
}

void TitleKeeper::includeHighResolutionFiles() {
    DownloadResourceModel::setUseHighResolutionByDefault(true);
    for (const DownloadResourceModel* record : DownloadResourceModel::getHighResolutionAvailables()) {
        const std::string& path = record->getPath();
        DownloadLists::put(listForHighResolution(),
                           DownloadFileModel::create(record->getUrl(), path, "", record->getSize()));
        std::remove(path.c_str());
        engine::TextureCache::getInstance()->removeTextureForKey(path);
    }
}
