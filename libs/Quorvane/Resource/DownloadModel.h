#pragma once

#include "libs/Quorvane/Resource/DownloadFileModel.h"

#include <atomic>
#include <deque>
#include <map>
#include <string>

namespace Quorvane {

namespace Download {

// How far a list is. A background list stays at Downloading to its end.
enum class DownloadStatus {
    Idle,
    Ready,  // a downloader has it
    Downloading,
    DownloadDone,
    FileCheckDone = 5,  // the end of a foreground list
    Failed,
};

enum class DownloadError {
    None,
    FileError,          // the server's last answer was an error, or the file was broken
    TransferError = 3,  // no transfer is possible
    NetworkError,       // the connection failed or stood still
};

}  // namespace Download

// One run of a download list: its files, and how far they are. A downloader writes while the main thread
// reads; files are added before the run.
class DownloadModel : public ModelBase {
public:
    DownloadModel() = default;
    ~DownloadModel() override;

    // A file with the same path as another one takes its place.
    void addDownloadFileList(DownloadFileModel* file);
    // In the order of their paths, byte by byte. Any thread.
    DownloadFileList getDownloadFileList() const;
    unsigned getDownloadTargetCount() const { return downloadTargetCount; }

    // Sums of the files' sizes in bytes. They are summed anew until a downloader has the list; from then on
    // they follow the files.
    std::uint64_t getAllDownloadSize();
    std::uint64_t getAllCurrentDownloadSize();
    void updateAllDownloadSize();
    void updateAllCurrentDownloadSize();
    void updateDownloadSize(std::int64_t difference) { allDownloadSize += difference; }
    void updateCurrentDownloadSize(std::int64_t difference);

    void addDownloadedFile();
    void subDownloadedFile() { --downloadedCount; }
    int getDownloadedCount() const { return downloadedCount; }
    void updateDownloadErrorCount() { ++downloadErrorCount; }
    std::uint64_t getDownloadErrorCount() const { return downloadErrorCount; }

    // The time of a frame; about every second it takes a sample of the bytes that came. Main thread.
    void addElapsedTime(double seconds);
    // Bytes a second: since the start; and over the last three samples, -1 before the first one.
    double getDownloadSpeedAverage() const;
    float getDownloadAverageBytesFromHistory() const { return averageOfHistory; }
    // "1.54 KB/sec" for 1536 and "/sec"; "" for a speed below 0.
    static std::string getAverageSpeedToString(double speed, const std::string& suffix, bool withUnit);
    // Of the last samples. Main thread.
    std::string getDisplayDownloadAverageBytesFromHistory() const;
    // For a minute no byte came and no file was completed. A new try begins the minute anew.
    bool isZeroDownloadCountDownOver() const { return zeroDownloadCount >= 60; }
    void restartZeroDownloadCountDown() { zeroDownloadCount = 0; }

    std::atomic<Download::DownloadStatus> downloadStatus{Download::DownloadStatus::Idle};
    std::atomic<Download::DownloadError> downloadError{Download::DownloadError::None};

private:
    std::map<std::string, engine::RefPtr<DownloadFileModel>> files;  // guarded by `lock`
    std::atomic<std::uint64_t> allDownloadSize{0}, allCurrentDownloadSize{0};
    std::atomic<unsigned> downloadTargetCount{0};
    std::atomic<int> downloadedCount{0};
    std::atomic<std::uint64_t> downloadErrorCount{0};

    std::atomic<double> elapsedTime{0};
    double timeSinceSample = 0;
    std::atomic<std::int64_t> bytesThisSample{0};
    std::deque<std::int64_t> speedHistory;
    std::atomic<float> averageOfHistory{-1};
    std::atomic<unsigned short> zeroDownloadCount{0};  // samples without a byte, in a row
};

}  // namespace Quorvane
