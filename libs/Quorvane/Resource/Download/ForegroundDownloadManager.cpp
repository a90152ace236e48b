/*
 * Runs one foreground list by polling: `start` hands the model to the parallel downloader and
 * schedules `update`, which turns the downloader's status into events. A final status leads
 * through `finish` to `destroy`, which clears the state for the next run before it sends `End`.
 */
#include "libs/Quorvane/Resource/Download/ForegroundDownloadManager.h"

#include "libs/Quorvane/Resource/Download/ParallelDownloader.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

using engine::Director;

namespace Quorvane::Download {

ForegroundDownloadManager* ForegroundDownloadManager::getInstance() {
    static auto* instance = new ForegroundDownloadManager;
    return instance;
}

bool ForegroundDownloadManager::init() {
    if (downloadModel) return false;
    downloadModel = engine::RefPtr<DownloadModel>::adopt(new DownloadModel);
    return true;
}

void ForegroundDownloadManager::addDownloadRequest(DownloadFileModel* file) {
    downloadModel->addDownloadFileList(file);
}

void ForegroundDownloadManager::start() {
    // If the downloader is still busy, nothing is scheduled and no event will come.
    if (!ParallelDownloader::getInstance()->init(downloadModel)) return;
    Director::getInstance()->getScheduler()->scheduleUpdate(this, 0, false);
    ParallelDownloader::getInstance()->start();
}

void ForegroundDownloadManager::update(float seconds) {
    // Read once, because the worker may change it meanwhile; the choice below and the remembered
    // status must agree.
    DownloadStatus status = ParallelDownloader::getInstance()->getDownloadStatus();
    switch (status) {
        case DownloadStatus::Downloading:
            downloadModel->addElapsedTime(seconds);
            notify(Progress);
            break;
        case DownloadStatus::DownloadDone:
            // This status can last for many frames, but is told once. If it comes and goes between
            // two frames, it isn't told at all.
            if (lastNotifiedStatus != status) notify(DownloadDone);
            break;
        case DownloadStatus::FileCheckDone:
            // Returning skips the assignment at the end, which would undo the reset made by
            // `destroy`.
            return finish(FileCheckDone);
        case DownloadStatus::Failed:
            return finish(Failed);
        default:
            break;
    }
    lastNotifiedStatus = status;
}

void ForegroundDownloadManager::finish(const char* event) {
    // Stops the polling first, so that the same final status can't be told again before the run is
    // released.
    Director::getInstance()->getScheduler()->unscheduleAll(this);
    notify(event);
    destroy();
}

void ForegroundDownloadManager::destroy() {
    ThreadHelper::getInstance()->runInMainThread([this] {
        ParallelDownloader::getInstance()->destroy();
        downloadModel = nullptr;
        lastNotifiedStatus = DownloadStatus::Idle;
        // Comes last: with the model gone, a listener's `init` succeeds, and nothing here clears
        // the new run afterwards.
        Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(End);
    });
}

void ForegroundDownloadManager::notify(const char* event) {
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(event, downloadModel.get());
}

}  // namespace Quorvane::Download
