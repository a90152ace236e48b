#pragma once

#include "libs/Quorvane/Resource/Download/IDownloader.h"

#include <chrono>
#include <deque>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace Quorvane::Download {

// Downloads a foreground list: many files at once, as many as the speed is good for, each tried three times
// with a rest between; the others go on meanwhile.
// A file that the server doesn't have is left out; any other failure ends the run.
//
// It tells how it went in the list's status and error, and with the last word is done with the list.
class ParallelDownloader : public IDownloader {
public:
    static constexpr int kMaxtimout = 100;             // milliseconds of one wait
    static constexpr int kMaxCurlTimeoutCount = 1200;  // waits in vain before all connections are made anew
    static constexpr int kMaxConnections = 64;

    static ParallelDownloader* getInstance();

    bool init(DownloadModel* model) override;
    void run() override;

protected:
    void attachFailed() override;

private:
    struct ActiveDownload;

    ParallelDownloader();
    ~ParallelDownloader() override;

    void prepareDownload();
    bool isFinished() const;
    void updateTargetConnectionCount();
    void maybeStartPendingDownloads();
    bool startDownload(DownloadFileModel* file);
    void waitForActiveDownloads();
    void processActiveDownloads();
    void processMessage(ActiveDownload& download, int result);
    void processCompletedDownloads();
    void processCompleted(const ActiveDownload& download);
    bool checkForErrorConditions();
    void resetCurlMultiHandle();
    void setDownloadError(DownloadError error);
    void maybeSendFailedUrlInformation();
    void finalizeDownload();

    void createMultiHandle();
    // Frees the transfer, and what has arrived of a file that isn't whole.
    void release(ActiveDownload& download);
    static void removeLocalFile(DownloadFileModel* file);

    void* multiHandle = nullptr;
    struct Pending {
        DownloadFileModel* file;
        std::chrono::steady_clock::time_point start;  // not before
    };
    std::deque<Pending> pendingDownloads;
    std::vector<std::unique_ptr<ActiveDownload>> activeDownloads;  // in the order of their start
    std::map<std::string, std::string> failedUrls;                 // with their status
    float maxAverageBytes = 0;                                     // a second, the best of this run
    int targetConnectionCount = 1;
    int idleWaitCount = 0;
    int playerId = 0;
    // Kept aside: the main thread frees the list as soon as it reads the end there.
    DownloadError error = DownloadError::None;
};

}  // namespace Quorvane::Download
