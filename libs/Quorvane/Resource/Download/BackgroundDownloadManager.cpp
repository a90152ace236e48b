/*
 * Carries one background list from `init` to its release and passes the sequential downloader's
 * reports on as custom events. Files are added between `init` and `start`, since the model exists
 * only during a run. Both final reports send their event first and then release the run, after
 * which `init` succeeds again.
 */
#include "libs/Quorvane/Resource/Download/BackgroundDownloadManager.h"

#include "libs/Quorvane/Resource/Download/SequentialDownloader.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"

namespace Quorvane::Download {
namespace {

void notify(const char* event, void* userData) {
    engine::Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(event, userData);
}

}  // namespace

BackgroundDownloadManager* BackgroundDownloadManager::getInstance() {
    static auto* instance = new BackgroundDownloadManager;
    return instance;
}

bool BackgroundDownloadManager::init() {
    // The held model marks a run, so a second call neither replaces it nor adds the listener
    // twice.
    if (downloadModel) return false;
    SequentialDownloader::getInstance()->addListener(this);
    downloadModel = engine::RefPtr<DownloadModel>::adopt(new DownloadModel);
    return true;
}

void BackgroundDownloadManager::addDownloadRequest(DownloadFileModel* file) {
    downloadModel->addDownloadFileList(file);
}

void BackgroundDownloadManager::start() {
    SequentialDownloader* downloader = SequentialDownloader::getInstance();
    // The downloader refuses a list while a run is going on; then this call means going on after a
    // pause.
    if (downloader->init(downloadModel)) {
        downloader->start();
    } else {
        downloader->resume();
    }
}

void BackgroundDownloadManager::pause() {
    // The names are shifted: a pause here is the downloader's `stop`, and `stop` here is its
    // `cancel`.
    SequentialDownloader::getInstance()->stop();
}

void BackgroundDownloadManager::resume() {
    SequentialDownloader::getInstance()->resume();
}

void BackgroundDownloadManager::stop() {
    SequentialDownloader::getInstance()->cancel();
}

// Only after the run has told its end: this waits for the thread, and the thread's last checks wait for us.
void BackgroundDownloadManager::destroy() {
    SequentialDownloader* downloader = SequentialDownloader::getInstance();
    downloader->removeListener(this);
    downloader->destroy();
    downloadModel = nullptr;
}

void BackgroundDownloadManager::onDownloadDoneAll(DownloadModel* model) {
    // The event carries the bare pointer, so it has to go out before `destroy` drops our
    // reference.
    notify(DownloadDoneAll, model);
    destroy();
}

void BackgroundDownloadManager::onDownloadDoneFailed(DownloadModel* model) {
    notify(DownloadDoneFailed, model);
    destroy();
}

void BackgroundDownloadManager::onDownloadDoneFile(DownloadFileModel* file) {
    notify(DownloadDoneFile, file);
}

void BackgroundDownloadManager::onDownloadFailed(DownloadFileModel* file) {
    notify(Failed, file);
}

}  // namespace Quorvane::Download
