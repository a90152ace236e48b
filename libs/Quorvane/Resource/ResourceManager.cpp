/*
 * Starts download lists, queues those that can't begin yet and tells listeners how they go.
 * `begin` notes the versions a list brings, sets the state and hands the files to the foreground
 * or background downloader. The downloaders answer with engine events; the handlers from `run`
 * save or reset versions, move the state and start waiting lists. So `run` must come before the
 * first list, or the end of its transfers goes unheard. Single files take another way: `download`
 * checks, transfers and checks again while the caller waits.
 */
#include "libs/Quorvane/Resource/ResourceManager.h"

#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Resource/Download/BackgroundDownloadManager.h"
#include "libs/Quorvane/Resource/Download/ForegroundDownloadManager.h"
#include "libs/Quorvane/Resource/Download/RemoteFileChecker.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/TextRules.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/event/Event.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/layout/LWFNode.h"
#include "platform/engine/runtime/Director.h"
#include "platform/kits/audio/AudioKit.h"

#include <algorithm>
#include <filesystem>

using engine::RefPtr;
using engine::TextureCache;

namespace Quorvane {

using Download::BackgroundDownloadManager;
using Download::ForegroundDownloadManager;
using State = ResourceManagerState;

namespace {

constexpr int kWantedMegabytes = 200;

// The holder is never deleted, so it doesn't destroy the manager at exit, when the engine that
// `unsubscribe` needs may be gone.
RefPtr<ResourceManager>& instance() {
    static auto* manager = new RefPtr<ResourceManager>;
    return *manager;
}

bool hasFileIn(const DownloadFileList& list, const char* folder) {
    std::string start = engine::Files::cachesPath() + folder;
    // A path shorter than `start` compares as different, so it needs no test of its own.
    return std::any_of(list.begin(), list.end(), [&](const auto& file) {
        return file->getPath().compare(0, start.size(), start) == 0;
    });
}

}  // namespace

ResourceManager* ResourceManager::getInstance() {
    if (!instance()) instance() = RefPtr<ResourceManager>::adopt(new ResourceManager);
    return instance();
}

void ResourceManager::setInstance(ResourceManager* manager) {
    instance() = manager;
}

ResourceManager::ResourceManager() = default;

ResourceManager::~ResourceManager() {
    // The handlers hold a bare `this` and mustn't outlive the manager.
    unsubscribe();
}

void ResourceManager::run() {
    setState(State::Idle);
    pendingForeground = {};
    pendingBackground = {};

    // Without this a second run would leave two sets of handlers, and each event would be handled
    // twice.
    unsubscribe();
    subscribe(ForegroundDownloadManager::Progress,
              [this](void* model) { downloadProgressed(static_cast<DownloadModel*>(model)); });
    subscribe(ForegroundDownloadManager::End, [this](void*) {
        // Completion goes first: as long as the state is ForegroundDownloading,
        // `startPendingRequests` finds the foreground taken.
        downloadCompleted();
        startPendingRequests();
    });
    subscribe(ForegroundDownloadManager::Failed,
              [this](void* model) { downloadFailed(static_cast<DownloadModel*>(model)); });
    // A background list that ends while the player waits for a foreground list is nobody's concern any more.
    subscribe(BackgroundDownloadManager::DownloadDoneAll, [this](void*) {
        if (state != State::ForegroundDownloading) downloadCompleted();
        startPendingRequestsLater();
    });
    subscribe(BackgroundDownloadManager::DownloadDoneFailed, [this](void*) {
        if (state != State::ForegroundDownloading) setState(State::Failed);
        startPendingRequestsLater();
    });
    subscribe(BackgroundDownloadManager::Failed, [this](void*) {
        // With null, listeners hear of the new state but get no `onDownloadFailed`, which is for
        // foreground lists.
        if (state != State::ForegroundDownloading) downloadFailed(nullptr);
    });
}

void ResourceManager::subscribe(const char* event, const std::function<void(void*)>& handler) {
    auto* listener = engine::CustomEventListener::create(
        event, [handler](engine::CustomEvent* event) { handler(event->getUserData()); });
    engine::Director::getInstance()->getEventDispatcher()->addListener(listener, -1);
    subscriptions.push_back(listener);
}

void ResourceManager::unsubscribe() {
    for (const auto& listener : subscriptions) {
        engine::Director::getInstance()->getEventDispatcher()->removeListener(listener);
    }
    subscriptions.clear();
}

void ResourceManager::startForeground(DownloadFileList list) {
    // 200 becomes 200,000,000 bytes; exactly that much free space still brings the notice.
    long long wanted = kWantedMegabytes * 1000000LL;
    if (Internal::DeviceWrapper::getDeviceAvailableStoregeSize() > wanted) return beginForeground(list);

    // Open until the player has answered, or the notice went away with its screen.
    ++openWarnings;
    // The deleter runs even for a null pointer, once the last copy is gone, and the notice's
    // callback holds one. Counting down in the callback itself would miss a notice that closes
    // without an answer, and background lists would then wait for good. The deleter also holds the
    // manager, which keeps `this` in the callback valid.
    std::shared_ptr<void> warning(nullptr, [self = RefPtr<ResourceManager>(this)](void*) {
        --self->openWarnings;
        self->startPendingRequestsLater();
    });
    std::string text =
        text::fill(Localized::textOf("TitleView", "DOWNLOAD_FREE_SPACE_SHORTAGE"), {kWantedMegabytes});
    GameHooks::shared().showNotice(text, [this, warning, list] { beginForeground(list); });
}

void ResourceManager::beginForeground(const DownloadFileList& list) {
    // Only another foreground list makes this one wait. A background run doesn't, and when it ends
    // the handlers leave the state alone.
    if (isForegroundTaken()) return pendingForeground.add(list);
    begin(ForegroundDownloadManager::getInstance(), State::ForegroundDownloading, list, foregroundBrings);
}

void ResourceManager::startBackground(DownloadFileList list) {
    if (isBackgroundTaken()) return pendingBackground.add(list);
    begin(BackgroundDownloadManager::getInstance(), State::BackgroundDownloading, list, backgroundBrings);
}

template <class Manager>
void ResourceManager::begin(Manager* manager, State newState, const DownloadFileList& list,
                            Brought& brought) {
    ApplicationModel* application = MyBase::application();
    // Noted at the start, because a newer version may be set while the list runs. With 7 here and
    // 8 at the end, `downloadCompleted` doesn't save.
    brought = {};
    if (hasFileIn(list, "plists/")) brought.plists = application->getPlistDLFileVersion();
    if (hasFileIn(list, "fonts/")) brought.fonts = application->getFontDLFileVersion();
    // Set before the files are looked at: `downloadCompleted` ignores calls outside a downloading
    // state, and a listener that starts another list of the same kind from here finds the place
    // taken and has to wait.
    setState(newState);
    if (list.empty()) {
        downloadCompleted();
        // No downloader was started, so no event will come to do this.
        return startPendingRequests();
    }
    downloadingSize = 0;
    manager->init();
    for (const auto& file : list) {
        manager->addDownloadRequest(file);
        downloadingSize += file->getFileSize();
    }
    manager->start();
}

// A run may outlast its state: after the first failure it still goes on.
bool ResourceManager::isForegroundTaken() {
    return getStates() == State::ForegroundDownloading || getForegroundDownloadModel();
}

bool ResourceManager::isBackgroundTaken() {
    // An open notice counts too: the player may be about to accept a foreground list.
    return isForegroundTaken() || openWarnings > 0 || getStates() == State::BackgroundDownloading ||
           getBackgroundDownloadModel();
}

void ResourceManager::stopBackground() {
    BackgroundDownloadManager::getInstance()->pause();
    BackgroundDownloadManager::getInstance()->stop();
}

DownloadModel* ResourceManager::getForegroundDownloadModel() {
    return ForegroundDownloadManager::getInstance()->getDownloadModel();
}

DownloadModel* ResourceManager::getBackgroundDownloadModel() {
    return BackgroundDownloadManager::getInstance()->getDownloadModel();
}

void ResourceManager::Pending::add(const DownloadFileList& more) {
    // Waiting lists of one kind are joined and run as one: 3 files and 5 more become a list of 8
    // with a single completion.
    list.insert(list.end(), more.begin(), more.end());
    isSet = true;
}

DownloadFileList ResourceManager::Pending::take() {
    // Emptied before the list begins, so requests that listeners make meanwhile are kept for the
    // next round.
    isSet = false;
    return std::exchange(list, {});
}

void ResourceManager::startPendingRequests() {
    // As long as a foreground list waits, a background list isn't considered, even if the
    // foreground is still taken. At most one is begun here; its end brings the next call. An empty
    // foreground list ends at once and calls this again from `begin`, which then reaches the
    // background list.
    if (pendingForeground.isSet) {
        if (!isForegroundTaken()) beginForeground(pendingForeground.take());
    } else if (pendingBackground.isSet) {
        if (!isBackgroundTaken()) startBackground(pendingBackground.take());
    }
}

// When what is ending now has been released.
void ResourceManager::startPendingRequestsLater() {
    // Asked right away, `isBackgroundTaken` could still see the model of the ending run, and the
    // waiting list would stay where it is. The reference keeps the manager alive until the call.
    ThreadHelper::getInstance()->runInMainThread(
        [self = RefPtr<ResourceManager>(this)] { self->startPendingRequests(); });
}

void ResourceManager::setState(State newState) {
    // Setting the same state again is silent: a second failure in a row changes nothing for
    // `onStateChanged`, though `onDownloadFailed` may still be called.
    if (state.exchange(newState) != newState) tellListeners(&Listener::onStateChanged, newState);
}

void ResourceManager::downloadProgressed(DownloadModel* model) {
    if (model) tellListeners(&Listener::onDownloadProgressed, model);
}

// The state at entry decides: a listener may start the next list.
void ResourceManager::downloadCompleted() {
    bool isForeground = state == State::ForegroundDownloading;
    // An end that follows a failure finds Failed and stops here, so the versions of a broken run
    // aren't saved.
    if (!isForeground && state != State::BackgroundDownloading) return;
    // Versions that were heard of since belong to another list.
    ApplicationModel* application = MyBase::application();
    const Brought& brought = isForeground ? foregroundBrings : backgroundBrings;
    // An empty optional equals no number, so a list without such files saves nothing. This must
    // precede `setState`, because a listener may start a list there that overwrites `brought`.
    if (brought.plists == application->getPlistDLFileVersion()) application->savePlistDLFileVersion();
    if (brought.fonts == application->getFontDLFileVersion()) application->saveFontDLFileVersion();
    setState(isForeground ? State::ForegroundCompleted : State::BackgroundCompleted);
    // The cache finds pictures by path and would go on showing the old one after its file was
    // replaced.
    TextureCache::getInstance()->removeAllTextures();
}

void ResourceManager::downloadFailed(DownloadModel* model) {
    // The versions that this download was to bring are forgotten, so that it is offered again.
    ApplicationModel* application = MyBase::application();
    // Loading returns to the saved versions and so drops those only set in memory. If nothing can
    // be loaded, 0 makes them outdated.
    if (!application->load()) {
        application->setForegroundDLFileVersion(0);
        application->setBackgroundDLFileVersion(0);
        application->setTutorialDLFileVersion(0);
        application->setMasterDataVersion(0);
        application->setLocalizedTextVersion(0);
        application->setPlistDLFileVersion(0);
    }
    setState(State::Failed);
    if (model) tellListeners(&Listener::onDownloadFailed, model);
}

template <class Model>
void ResourceManager::tellListeners(void (Listener::*event)(Model), Model model) {
    // The copy lets listeners add and remove during the call. If the first removes the second, the
    // second is still in the copy but no longer in `listeners`, so it's skipped, as it may already
    // be deleted. One that is added hears from the next event on.
    for (Listener* listener : std::vector<Listener*>(listeners)) {
        bool isListening = std::find(listeners.begin(), listeners.end(), listener) != listeners.end();
        if (isListening) (listener->*event)(model);
    }
}

void ResourceManager::addListener(Listener* listener) {
    listeners.push_back(listener);
}

void ResourceManager::removeListener(Listener* listener) {
    auto found = std::find(listeners.begin(), listeners.end(), listener);
    if (found != listeners.end()) listeners.erase(found);
}

bool ResourceManager::isValidImage(const std::string& path) {
    return askMainThread([&] {
        TextureCache* cache = TextureCache::getInstance();
        // A picture in the cache counts without a look at the disk; otherwise it has to load,
        // which also puts it into the cache.
        return cache->getTextureForKey(path) || (engine::Files::exists(path) && cache->addImage(path));
    });
}

bool ResourceManager::isValidLwf(const std::string& path) {
    // The node is made only to see whether the file loads, and isn't kept.
    return askMainThread([&] { return engine::LWFNode::create(path) != nullptr; });
}

bool ResourceManager::downloadImage(const std::string& url, const std::string& path) {
    // The result of the transfer is ignored; only the check of the file decides.
    return download(path, &ResourceManager::isValidImage, [&] { NetworkManager::downloadImage(url, path); });
}

bool ResourceManager::tryImage(const std::string& url, const std::string& path) {
    return download(
        path, &ResourceManager::isValidImage, [&] { NetworkManager::downloadImage(url, path); }, 1);
}

bool ResourceManager::downloadLwf(const std::string& url, const std::string& path) {
    return download(path, &ResourceManager::isValidLwf,
                    [&] { NetworkManager::downloadFile(url, path, false); });
}

bool ResourceManager::download(const std::string& path, bool (ResourceManager::*isValid)(const std::string&),
                               const std::function<void()>& transfer, int mostTransfers) {
    // The check precedes each transfer: a valid file costs none, one that turns valid on the
    // second try costs two, and one that stays broken costs all four.
    for (int budget = mostTransfers; budget > 0 && !(this->*isValid)(path); --budget) {
        std::error_code ignored;
        // The broken file goes first, so a failed transfer can't leave it in place. With an error
        // code, a failed removal doesn't throw.
        std::filesystem::remove(path, ignored);
        transfer();
    }
    // When the budget runs out, the last transfer hasn't been checked yet.
    return (this->*isValid)(path);
}

bool ResourceManager::downloadFile(const std::string& url, const std::string& path) {
    // Unlike `download`, this fetches the file even when a valid one is there.
    if (!NetworkManager::downloadFile(url, path, false)) return false;
    if (isValidSound(path)) return true;
    std::error_code ignored;
    std::filesystem::remove(path, ignored);
    return false;
}

bool ResourceManager::isValidSound(const std::string& path) {
    const std::string kind = Path::getExtension(path);
    const bool isSound = kind == ".cks" || kind == ".ckb";
    // Only the two sound kinds are tested for being whole; for other files it's enough to exist,
    // so `downloadFile` keeps them as they came.
    return engine::Files::exists(path) && (!isSound || engine::isWholeSound(path));
}

bool ResourceManager::isExist(const std::string& url) {
    return Download::RemoteFileChecker::isExist(url);
}

std::vector<std::string> ResourceManager::checkExists(std::vector<std::string> urls) {
    return Download::RemoteFileChecker::checkExists(urls);
}

}  // namespace Quorvane
