#include "libs/Quorvane/Resource/Download/ParallelDownloader.h"

#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/Application/GameHooks.h"

#include <curl/curl.h>

#include <algorithm>
#include <chrono>
#include <cmath>

namespace Quorvane::Download {
namespace {

constexpr float kBytesPerConnection = 80000;  // a second

// What another try can't mend. All else may be the connection's fault, odd answers included.
bool isFatal(int result) {
    switch (result) {
        case CURLE_UNSUPPORTED_PROTOCOL:
        case CURLE_FAILED_INIT:
        case CURLE_URL_MALFORMAT:
        case CURLE_NOT_BUILT_IN:
        case CURLE_OUT_OF_MEMORY:
        case CURLE_BAD_FUNCTION_ARGUMENT:
        case CURLE_UNKNOWN_OPTION:
        case CURLE_WRITE_ERROR:  // a full disk
            return true;
        default:
            return false;
    }
}

}  // namespace

struct ParallelDownloader::ActiveDownload {
    enum State {
        Created,
        Running,
        NetworkFailed,
        NotFound,
        BadResponse,
        Fatal,
        Done,
    };

    explicit ActiveDownload(DownloadFileModel* file) : file(file) {}

    DownloadFileModel* const file;
    CURL* handle = nullptr;
    long responseCode = 0;
    State state = Created;
};

ParallelDownloader* ParallelDownloader::getInstance() {
    static auto* instance = new ParallelDownloader;
    return instance;
}

ParallelDownloader::ParallelDownloader() = default;
ParallelDownloader::~ParallelDownloader() = default;

bool ParallelDownloader::init(DownloadModel* model) {
    if (!take(model, ".part")) return false;
    model->downloadError = DownloadError::None;
    error = DownloadError::None;
    idleWaitCount = 0;
    playerId = GameHooks::shared().playerId();
    return true;
}

void ParallelDownloader::run() {
    prepareDownload();
    while (!isFinished()) {
        updateTargetConnectionCount();
        maybeStartPendingDownloads();
        waitForActiveDownloads();
        processActiveDownloads();
        processCompletedDownloads();
        if (idleWaitCount == kMaxCurlTimeoutCount) {
            idleWaitCount = 0;
            resetCurlMultiHandle();
        }
    }
    maybeSendFailedUrlInformation();
    finalizeDownload();
}

void ParallelDownloader::attachFailed() {
    downloadModel->downloadError = DownloadError::TransferError;
    downloadModel->downloadStatus = DownloadStatus::Failed;
}

void ParallelDownloader::prepareDownload() {
    downloadModel->downloadStatus = DownloadStatus::Downloading;
    pendingDownloads.clear();
    for (const auto& file : files) pendingDownloads.push_back({file, {}});
    failedUrls.clear();
    maxAverageBytes = 0;
    targetConnectionCount = 1;
    createMultiHandle();
}

void ParallelDownloader::createMultiHandle() {
    multiHandle = curl_multi_init();
    curl_multi_setopt(multiHandle, CURLMOPT_PIPELINING, 1L);
}

bool ParallelDownloader::isFinished() const {
    return error != DownloadError::None || (pendingDownloads.empty() && activeDownloads.empty());
}

void ParallelDownloader::updateTargetConnectionCount() {
    float average = downloadModel->getDownloadAverageBytesFromHistory();
    if (!(average > maxAverageBytes)) return;
    maxAverageBytes = average;
    float wanted = std::ceil(average / kBytesPerConnection) + 1;
    targetConnectionCount = static_cast<int>(std::min(wanted, static_cast<float>(kMaxConnections)));
}

void ParallelDownloader::maybeStartPendingDownloads() {
    const auto now = std::chrono::steady_clock::now();
    for (auto next = pendingDownloads.begin();
         next != pendingDownloads.end() &&
         activeDownloads.size() < static_cast<std::size_t>(targetConnectionCount);) {
        if (next->start > now) {
            ++next;
            continue;
        }
        if (!startDownload(next->file)) return setDownloadError(DownloadError::TransferError);
        next = pendingDownloads.erase(next);
    }
}

bool ParallelDownloader::startDownload(DownloadFileModel* file) {
    removeLocalFile(file);
    auto download = std::make_unique<ActiveDownload>(file);
    download->handle = curl_easy_init();
    if (!download->handle) {
        ErrorReport::sendError("curl easy interface initilize failed");
        return false;
    }
    setOpts(download->handle, file);
    curl_easy_setopt(download->handle, CURLOPT_PRIVATE, download.get());
    CURLMcode result = curl_multi_add_handle(multiHandle, download->handle);
    if (result != CURLM_OK) {
        ErrorReport::sendError("parallel error [%s]", curl_multi_strerror(result));
        release(*download);
        return false;
    }
    download->state = ActiveDownload::Running;
    activeDownloads.push_back(std::move(download));
    return true;
}

void ParallelDownloader::waitForActiveDownloads() {
    int ready = 0;
    auto start = std::chrono::steady_clock::now();
    if (curl_multi_poll(multiHandle, nullptr, 0, kMaxtimout, &ready) != CURLM_OK) {
        setDownloadError(DownloadError::TransferError);
    } else if (ready > 0) {
        idleWaitCount = 0;
    } else if (std::chrono::steady_clock::now() - start >= std::chrono::milliseconds(kMaxtimout)) {
        // The library's own timers end a wait early. Counted, they would renew silent connections again and
        // again before these can time out.
        ++idleWaitCount;
    }
}

void ParallelDownloader::processActiveDownloads() {
    int running = 0, left = 0;
    CURLMcode result = curl_multi_perform(multiHandle, &running);
    if (result != CURLM_OK) {
        ErrorReport::sendError("curl_multi_perform error [%s]", curl_multi_strerror(result));
        return setDownloadError(DownloadError::TransferError);
    }
    while (CURLMsg* message = curl_multi_info_read(multiHandle, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        ActiveDownload* download = nullptr;
        if (curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &download) != CURLE_OK || !download) {
            ErrorReport::sendError("ダウンロード情報取得不可");
            return setDownloadError(DownloadError::TransferError);
        }
        processMessage(*download, message->data.result);
        if (download->state == ActiveDownload::Fatal) return setDownloadError(DownloadError::TransferError);
    }
}

void ParallelDownloader::processMessage(ActiveDownload& download, int result) {
    double size = 0, speed = 0;
    if (isFatal(result) && !isTooLong(download.file)) {
        ErrorReport::sendError("修復不能エラー");
        download.state = ActiveDownload::Fatal;
    } else if (result != CURLE_OK) {
        download.state = ActiveDownload::NetworkFailed;
    } else if (!getDownloadInfo(download.handle, &download.responseCode, &size, &speed)) {
        ErrorReport::sendError("エラー情報取得不可");
        download.state = ActiveDownload::Fatal;
    } else if (download.responseCode != 200) {
        int code = static_cast<int>(download.responseCode);
        ErrorReport::sendError("HTTPエラー [%d] [%s]", code, download.file->getUrl().c_str());
        // Files that the server no longer has are no failure, unless the game can't do without.
        bool isDispensable = (code == 403 || code == 404) && isAccepted(download.file);
        download.state = isDispensable ? ActiveDownload::NotFound : ActiveDownload::BadResponse;
    } else if (accept(download.file)) {
        download.file->setDownloadSpeedAverage(speed);
        download.state = ActiveDownload::Done;
    } else {
        download.state = ActiveDownload::BadResponse;
    }
}

void ParallelDownloader::processCompletedDownloads() {
    auto isOver = [this](const std::unique_ptr<ActiveDownload>& download) {
        if (download->state == ActiveDownload::Running) return false;
        processCompleted(*download);
        release(*download);
        return true;
    };
    // Front to back, each once.
    activeDownloads.erase(std::remove_if(activeDownloads.begin(), activeDownloads.end(), isOver),
                          activeDownloads.end());
}

void ParallelDownloader::processCompleted(const ActiveDownload& download) {
    DownloadFileModel* file = download.file;
    ActiveDownload::State state = download.state;
    switch (state) {
        case ActiveDownload::NotFound:
        case ActiveDownload::Done:
            downloadModel->addDownloadedFile();
            file->setCompleted(true);
            return;
        case ActiveDownload::NetworkFailed:
        case ActiveDownload::BadResponse:
            break;
        default:
            return;
    }
    if (!checkForErrorConditions()) state = ActiveDownload::NetworkFailed;
    file->preparedRetry();
    if (file->isRetryable()) {
        file->reset();
        downloadModel->restartZeroDownloadCountDown();
        // First a second, then three: a server that hiccups is given time.
        const double rest = restSeconds * (2 * file->getRetryCount() - 1);
        pendingDownloads.push_back({file, std::chrono::steady_clock::now() +
                                              std::chrono::microseconds(static_cast<long>(rest * 1e6))});
        return;
    }
    failedUrls["HTTP Error :" + file->getUrl()] = std::to_string(download.responseCode);
    setDownloadError(state == ActiveDownload::BadResponse ? DownloadError::FileError
                                                          : DownloadError::NetworkError);
}

bool ParallelDownloader::checkForErrorConditions() {
    if (!downloadModel->isZeroDownloadCountDownOver()) return true;
    ErrorReport::sendError("0Byteダウンロードが一定時間以上続いたエラー");
    return false;
}

void ParallelDownloader::resetCurlMultiHandle() {
    for (auto download = activeDownloads.rbegin(); download != activeDownloads.rend(); ++download) {
        release(**download);
        (*download)->file->reset();
        pendingDownloads.push_front({(*download)->file, {}});
    }
    activeDownloads.clear();
    curl_multi_cleanup(multiHandle);
    createMultiHandle();
}

void ParallelDownloader::release(ActiveDownload& download) {
    if (download.handle) {
        curl_multi_remove_handle(multiHandle, download.handle);
        curl_easy_cleanup(download.handle);
        download.handle = nullptr;
    }
    if (download.state != ActiveDownload::Done) removeLocalFile(download.file);
}

void ParallelDownloader::removeLocalFile(DownloadFileModel* file) {
    std::string reason = removeFiles(file);
    if (!reason.empty()) {
        ErrorReport::sendError("remove error! [%s] [%s]", file->getPath().c_str(), reason.c_str());
    }
}

void ParallelDownloader::setDownloadError(DownloadError newError) {
    error = newError;
    downloadModel->updateDownloadErrorCount();
}

void ParallelDownloader::maybeSendFailedUrlInformation() {
    if (failedUrls.empty()) return;
    std::map<std::string, std::string> context = failedUrls;
    context["user_id"] = std::to_string(playerId);
    ErrorReport::sendError(std::string("Parallel Download Error!"), context);
}

void ParallelDownloader::finalizeDownload() {
    for (auto& download : activeDownloads) release(*download);
    activeDownloads.clear();
    pendingDownloads.clear();
    curl_multi_cleanup(multiHandle);
    multiHandle = nullptr;
    downloadModel->downloadError = error;
    downloadModel->downloadStatus =
        error == DownloadError::None ? DownloadStatus::FileCheckDone : DownloadStatus::Failed;
}

}  // namespace Quorvane::Download
