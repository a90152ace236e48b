#include "libs/Quorvane/Resource/Download/SequentialDownloader.h"

#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/Resource/Download/ISequentialDownloaderEventListener.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "platform/engine/base/Thread.h"

#include <curl/curl.h>

#include <algorithm>
#include <chrono>
#include <deque>

namespace Quorvane::Download {
namespace {

constexpr double kLongestRest = 60;  // the rest after a pass in vain doubles up to it

}  // namespace

SequentialDownloader* SequentialDownloader::getInstance() {
    static auto* instance = new SequentialDownloader;
    return instance;
}

bool SequentialDownloader::init(DownloadModel* model) {
    if (!take(model, ".background.part")) return false;
    paused = false;
    cancelRequested = false;
    return true;
}

void SequentialDownloader::run() {
    DownloadModel* model = downloadModel;
    model->downloadStatus = DownloadStatus::Downloading;
    for (const auto& file : files) {
        std::string reason = removeFiles(file);
        if (!reason.empty()) {
            ErrorReport::sendError("file remove failed in background download. [%s]", reason.c_str());
        }
    }

    std::unique_ptr<CURL, void (*)(CURL*)> handle(nullptr, curl_easy_cleanup);
    std::deque<DownloadFileModel*> waiting(files.begin(), files.end());
    std::size_t leftInPass = waiting.size();
    bool anyDone = false;
    double nextRest = restSeconds;
    while (!waiting.empty()) {
        if (leftInPass == 0) {
            if (anyDone) {
                nextRest = restSeconds;
            } else {
                rest(nextRest);
                nextRest = std::min(nextRest * 2, kLongestRest);
            }
            leftInPass = waiting.size();
            anyDone = false;
        }
        if (!mayGoOn()) return notifyDownloadDoneFailed(model);

        DownloadFileModel* file = waiting.front();
        waiting.pop_front();
        --leftInPass;
        if (!handle) handle.reset(curl_easy_init());
        switch (handle ? fetch(handle.get(), file) : Outcome::again) {
            case Outcome::done:
                model->addDownloadedFile();
                file->setCompleted(true);
                notifyDownloadDoneFile(file);
                anyDone = true;
                break;
            case Outcome::refused:
                notifyDownloadFailed(file);
                break;
            case Outcome::broken:
                file->preparedRetry();
                if (!file->isRetryable()) {
                    notifyDownloadFailed(file);
                    break;
                }
                [[fallthrough]];
            case Outcome::again:
                file->reset();
                waiting.push_back(file);
                break;
        }
    }
    notifyDownloadDoneAll(model);
}

// The connection stays open for the next file.
SequentialDownloader::Outcome SequentialDownloader::fetch(void* handle, DownloadFileModel* file) {
    curl_easy_reset(handle);
    setOpts(handle, file);
    removeFiles(file);
    CURLcode result = curl_easy_perform(handle);
    long code = 0;
    double size = 0, speed = 0;
    bool isKnown = getDownloadInfo(handle, &code, &size, &speed);
    if (isKnown && result == CURLE_OK && code == 200) return accept(file) ? Outcome::done : Outcome::broken;
    removeFiles(file);
    if (result == CURLE_WRITE_ERROR) return Outcome::broken;  // too long, or a full disk
    constexpr long kTooManyRequests = 429;
    if (code == kTooManyRequests) return Outcome::broken;
    return isKnown && isClientError(code) ? Outcome::refused : Outcome::again;
}

void SequentialDownloader::attachFailed() {
    notifyDownloadDoneFailed(downloadModel);
}

void SequentialDownloader::stop() {
    std::lock_guard lock(requests);
    paused = true;
}

void SequentialDownloader::resume() {
    std::lock_guard lock(requests);
    paused = false;
    requested.notify_all();
}

void SequentialDownloader::cancel() {
    std::lock_guard lock(requests);
    cancelRequested = true;
    requested.notify_all();
}

bool SequentialDownloader::mayGoOn() {
    std::unique_lock lock(requests);
    if (paused && !cancelRequested) {
        const engine::WorkUnderWay::Break untilResumed;
        requested.wait(lock, [this] { return !paused || cancelRequested; });
    }
    return !cancelRequested;
}

void SequentialDownloader::rest(double seconds) {
    std::unique_lock lock(requests);
    requested.wait_for(lock, std::chrono::duration<double>(seconds),
                       [this] { return cancelRequested.load(); });
}

void SequentialDownloader::addListener(Listener* listener) {
    listeners.push_back(listener);
}

void SequentialDownloader::removeListener(Listener* listener) {
    listeners.erase(std::remove(listeners.begin(), listeners.end(), listener), listeners.end());
}

void SequentialDownloader::notifyDownloadDoneAll(DownloadModel* model) {
    notify(&Listener::onDownloadDoneAll, model);
}

void SequentialDownloader::notifyDownloadDoneFailed(DownloadModel* model) {
    notify(&Listener::onDownloadDoneFailed, model);
}

void SequentialDownloader::notifyDownloadDoneFile(DownloadFileModel* file) {
    notify(&Listener::onDownloadDoneFile, file);
}

void SequentialDownloader::notifyDownloadFailed(DownloadFileModel* file) {
    notify(&Listener::onDownloadFailed, file);
}

template <class Model>
void SequentialDownloader::notify(void (Listener::*event)(Model*), Model* model) {
    ThreadHelper::getInstance()->runInMainThread([this, event, kept = engine::RefPtr<Model>(model)] {
        for (Listener* listener : std::vector<Listener*>(listeners)) (listener->*event)(kept);
    });
}

}  // namespace Quorvane::Download
