/*
 * Holds what the download workers share: the transfer options, the callbacks that write and count
 * bytes, and the steps from a part file to the final one. `take` binds a model and prepares its
 * files, the transfers append to the part files through `write`, and `accept` checks a part and
 * moves it into place or removes it. `destroy` waits for the thread before it lets go of the list.
 */
#include "libs/Quorvane/Resource/Download/IDownloader.h"

#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/Internal/IOWrapper.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"

#include <curl/curl.h>
#include <sys/stat.h>

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>

namespace Quorvane::Download {
namespace {

constexpr long kConnectSeconds = 30;
constexpr long kBlockBytes = 128 * 1024;  // the file is opened for each block

int onProgress(void* file, curl_off_t downloadTotal, curl_off_t downloadNow, curl_off_t uploadTotal,
               curl_off_t uploadNow) {
    return IDownloader::progress(static_cast<DownloadFileModel*>(file), static_cast<double>(downloadTotal),
                                 static_cast<double>(downloadNow), static_cast<double>(uploadTotal),
                                 static_cast<double>(uploadNow));
}

void reportFile(const char* message, const std::string& path) {
    ErrorReport::sendError({{"path", path}, {"cause", std::strerror(errno)}}, "%s", message);
}

// With its folders. Without a buffer, so that every failure shows in the write itself.
FILE* openForAppending(const std::string& path) {
    FILE* file = std::fopen(path.c_str(), "a+b");
    // Only a missing folder is worth a second try; other causes would be the same again.
    if (!file && errno == ENOENT) {
        Internal::IOWrapper::createDirectory(Internal::IOWrapper::getDirectory(path));
        file = std::fopen(path.c_str(), "a+b");
        if (!file) reportFile("retry file write error.", path);
    } else if (!file) {
        reportFile("file write error.", path);
    }
    if (file) std::setvbuf(file, nullptr, _IONBF, 0);
    return file;
}

bool rename(const std::string& from, const std::string& to) {
    if (std::rename(from.c_str(), to.c_str()) == 0) return true;
    reportFile("file write error.", to);
    return false;
}

}  // namespace

int IDownloader::start() {
    int error = Thread::start();
    // A thread that couldn't be created can't report its own end, so it is done here.
    if (error != 0) attachFailed();
    return error;
}

void IDownloader::setCommonOpts(void* handle, const std::string& url) {
    curl_easy_setopt(handle, CURLOPT_URL, url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    // Keeps the library from using signals for its timeouts, which doesn't go well with several
    // threads.
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    // Together these end a transfer that stays below one byte a second for `stallSeconds`.
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, stallSeconds);
    // An empty proxy also overrides one set in the environment; a server on the device itself must
    // be reached directly.
    if (url.rfind("http://127.0.0.1", 0) == 0) curl_easy_setopt(handle, CURLOPT_PROXY, "");
}

void IDownloader::setOpts(void* handle, DownloadFileModel* file) {
    setCommonOpts(handle, file->getSanitizedUrl());
    // The library copies the URL but not this buffer, so the file has to outlive the transfer. The
    // same holds for the two data pointers below.
    curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, file->getErrorBuffer());
    curl_easy_setopt(handle, CURLOPT_HEADER, 0L);
    curl_easy_setopt(handle, CURLOPT_BUFFERSIZE, kBlockBytes);
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, file);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, write);
    curl_easy_setopt(handle, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(handle, CURLOPT_XFERINFOFUNCTION, onProgress);
    curl_easy_setopt(handle, CURLOPT_XFERINFODATA, file);
    // No limit for the whole transfer, as a big file may take long; the stall limit catches a dead
    // one.
    curl_easy_setopt(handle, CURLOPT_TIMEOUT, 0L);
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, kConnectSeconds);
    curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "gzip");
}

bool IDownloader::getDownloadInfo(void* handle, long* responseCode, double* sizeDownloaded,
                                  double* speedDownloaded) {
    curl_off_t size = 0, speed = 0;
    // Combined with &= rather than &&, so that the later values are still fetched when an earlier
    // one is missing. What can't be told stays 0.
    bool isKnown = getDownloadErrorInfo(handle, responseCode);
    isKnown &= curl_easy_getinfo(handle, CURLINFO_SIZE_DOWNLOAD_T, &size) == CURLE_OK;
    isKnown &= curl_easy_getinfo(handle, CURLINFO_SPEED_DOWNLOAD_T, &speed) == CURLE_OK;
    *sizeDownloaded = static_cast<double>(size);
    *speedDownloaded = static_cast<double>(speed);
    return isKnown;
}

bool IDownloader::getDownloadErrorInfo(void* handle, long* responseCode) {
    return curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, responseCode) == CURLE_OK;
}

void IDownloader::destroy() {
    // The thread works on the list, so it must have ended before the list is cleared.
    join();
    files.clear();
    downloadModel = nullptr;
}

DownloadStatus IDownloader::getDownloadStatus() const {
    return downloadModel ? downloadModel->downloadStatus.load() : DownloadStatus::Idle;
}

// Returning less than it was given makes the library end the transfer with a write error. For an
// empty block 0 is the full count, so that is no failure.
std::size_t IDownloader::write(char* data, std::size_t size, std::size_t count, DownloadFileModel* file) {
    std::size_t length = size * count;
    if (length == 0 || isTooLong(file)) return 0;
    FILE* part = openForAppending(file->getPartPath());
    if (!part) return 0;

    std::size_t written = std::fwrite(data, 1, length, part);
    if (written < length) ErrorReport::sendError("fwrite [%s]", std::strerror(errno));
    struct stat status;
    // The stream has no buffer, so the size already includes this block. A part that outgrows the
    // expected size raises it.
    if (fstat(fileno(part), &status) != 0) {
        ErrorReport::sendError("fstat [%s]", std::strerror(errno));
    } else if (static_cast<double>(status.st_size) > file->getFileSize()) {
        file->setFileSize(static_cast<double>(status.st_size));
    }
    // Closing can fail as well; then the block doesn't count as written.
    if (std::fclose(part) != 0) {
        ErrorReport::sendError("fwrite [%s]", std::strerror(errno));
        return 0;
    }
    return written;
}

// The comparison needs the size of the previous call, so it comes before the new one is stored.
// Going from 5000 back to 0 removes the part. The result 0 lets the transfer go on.
int IDownloader::progress(DownloadFileModel* file, double downloadTotal, double downloadNow, double, double) {
    // It has started over: the new bytes must not land behind the old ones.
    if (downloadNow < 1 && file->getCurrentDownloadSize() > 0) std::remove(file->getPartPath().c_str());
    file->setCurrentDownloadSize(downloadNow);
    file->setFileSize(downloadTotal);  // without a length the expected size stays
    return 0;
}

bool IDownloader::isTooLong(DownloadFileModel* file) {
    constexpr double kMore = 1e6;
    struct stat status;
    // A file listed with 1,000,000 bytes may grow to 3,000,000 before the next block is refused.
    // Without a listed size there is no limit.
    return file->getListedSize() >= 1 && stat(file->getPartPath().c_str(), &status) == 0 &&
           static_cast<double>(status.st_size) > 2 * file->getListedSize() + kMore;
}

bool IDownloader::isCutOff(DownloadFileModel* file) {
    constexpr int kLastTry = 2;
    std::error_code error;
    const auto size = std::filesystem::file_size(file->getPartPath(), error);
    // With 100 bytes listed and 90 there, retry counts 0 and 1 reject the file and 2 lets it pass.
    // A digest makes this needless, as the hash check finds a short file.
    return !file->hasDigest() && file->getRetryCount() < kLastTry && !error &&
           static_cast<double>(size) < file->getListedSize();
}

bool IDownloader::take(DownloadModel* model, const std::string& partExtension) {
    // The list of a started thread must not be exchanged under it.
    if (isStarted()) return false;
    files = model->getDownloadFileList();
    for (const auto& file : files) file->prepare(partExtension);
    model->updateAllDownloadSize();
    model->updateAllCurrentDownloadSize();
    model->downloadStatus = DownloadStatus::Ready;
    // Bound last: until then getDownloadStatus says Idle, afterwards Ready.
    downloadModel = model;
    return true;
}

bool IDownloader::accept(DownloadFileModel* file) {
    std::string part = file->getPartPath();
    // `write` opens the part only for a block with bytes, so an empty file would leave nothing to
    // check or move.
    if (file->getFileSize() < 1) {  // no byte came that would have made the file
        if (FILE* empty = openForAppending(part)) std::fclose(empty);
    }
    if (isCutOff(file)) {
        ErrorReport::sendError("file is shorter than listed [%s]", file->getUrl().c_str());
    } else if (!file->hashCheck(part)) {
        ErrorReport::sendError("ハッシュチェックエラー [%s]", file->getUrl().c_str());
    } else if (isAccepted(file) && rename(part, file->getPath())) {
        return true;
    }
    removeFiles(file);
    return false;
}

bool IDownloader::isAccepted(DownloadFileModel* file) {
    // A file without such a check passes at once. Otherwise the main thread has to be free to
    // answer, so it must not be waiting in `destroy`.
    return !file->hasCompleteCheck() || askMainThread([file] { return file->completeAfterCheck(); });
}

std::string IDownloader::removeFiles(DownloadFileModel* file) {
    std::error_code ignored, error;
    std::filesystem::remove(file->getPartPath(), ignored);
    // Only this removal can give a reason; trouble with the part is ignored. A file with a last
    // check keeps its final version.
    if (!file->hasCompleteCheck()) std::filesystem::remove(file->getPath(), error);
    return error ? error.message() : "";
}

}  // namespace Quorvane::Download
