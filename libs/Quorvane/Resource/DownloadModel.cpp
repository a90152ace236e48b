/*
 * Keeps the totals of one download list and turns them into a speed. Size differences go into
 * atomic counters; `addElapsedTime` empties the byte counter of the current sample about once a
 * second, and the average of the last samples becomes the display text. The map of files is
 * guarded by `lock`, so the summing methods walk a copy of it. Only in Idle do the getters sum the
 * files anew; later the totals rest on the differences passed in.
 */
#include "libs/Quorvane/Resource/DownloadModel.h"

#include <cstdio>
#include <numeric>

namespace Quorvane {
namespace {

constexpr double kSampleSeconds = 1;
constexpr std::size_t kHistoryLength = 3;

}  // namespace

DownloadModel::~DownloadModel() {
    for (auto& [path, file] : files) {
        // A failed exchange overwrites `self` with the owner it found, so it's set anew for each
        // file.
        DownloadModel* self = this;
        file->owner.compare_exchange_strong(self, nullptr);  // a later list may have it
    }
}

void DownloadModel::addDownloadFileList(DownloadFileModel* file) {
    std::lock_guard guard(lock);
    engine::RefPtr<DownloadFileModel>& entry = files[file->getPath()];
    // Adding the same file again clears its owner here, which is why the owner is set last.
    if (entry) entry->owner = nullptr;
    entry = file;
    downloadTargetCount = static_cast<unsigned>(files.size());
    file->owner = this;
}

DownloadFileList DownloadModel::getDownloadFileList() const {
    std::lock_guard guard(lock);
    DownloadFileList list;
    list.reserve(files.size());
    for (const auto& [path, file] : files) list.push_back(file);
    return list;
}

std::uint64_t DownloadModel::getAllDownloadSize() {
    if (downloadStatus == Download::DownloadStatus::Idle) updateAllDownloadSize();
    return allDownloadSize;
}

std::uint64_t DownloadModel::getAllCurrentDownloadSize() {
    if (downloadStatus == Download::DownloadStatus::Idle) updateAllCurrentDownloadSize();
    return allCurrentDownloadSize;
}

void DownloadModel::updateAllDownloadSize() {
    std::uint64_t sum = 0;
    for (const auto& file : getDownloadFileList()) sum += static_cast<std::uint64_t>(file->getFileSize());
    allDownloadSize = sum;
}

void DownloadModel::updateAllCurrentDownloadSize() {
    std::uint64_t sum = 0;
    for (const auto& file : getDownloadFileList()) {
        sum += static_cast<std::uint64_t>(file->getCurrentDownloadSize());
    }
    allCurrentDownloadSize = sum;
}

void DownloadModel::updateCurrentDownloadSize(std::int64_t difference) {
    // A negative difference wraps around in the unsigned total and so subtracts: 1000 and -200
    // give 800.
    allCurrentDownloadSize += difference;
    bytesThisSample += difference;
}

void DownloadModel::addDownloadedFile() {
    ++downloadedCount;
    zeroDownloadCount = 0;
}

void DownloadModel::addElapsedTime(double seconds) {
    timeSinceSample += seconds;
    elapsedTime = elapsedTime + seconds;
    if (!(timeSinceSample > kSampleSeconds)) return;
    timeSinceSample = 0;

    // Read and reset are one step, so bytes that a downloader adds meanwhile count for the next
    // sample.
    std::int64_t bytes = bytesThisSample.exchange(0);
    speedHistory.push_back(bytes);
    if (speedHistory.size() > kHistoryLength) speedHistory.pop_front();
    float sum = std::accumulate(speedHistory.begin(), speedHistory.end(), 0.0f);
    // Samples of 300, 0 and 600 average 300; a fourth of 900 pushes out the first and gives 500.
    averageOfHistory = sum > 0 ? sum / static_cast<float>(speedHistory.size()) : 0;
    if (bytes > 0) {
        zeroDownloadCount = 0;
    } else {
        ++zeroDownloadCount;
    }
}

double DownloadModel::getDownloadSpeedAverage() const {
    return elapsedTime > 0 ? static_cast<double>(allCurrentDownloadSize) / elapsedTime : 0;
}

std::string DownloadModel::getAverageSpeedToString(double speed, const std::string& suffix, bool withUnit) {
    if (speed < 0) return "";
    static const char* const units[] = {" B", " KB", " MB", " GB", " TB"};
    int unit = 0;
    // 2500000 is divided twice and gives "2.50 MB". The limit of 4 keeps the index inside `units`,
    // so larger speeds stay in TB.
    for (; unit < 4 && speed / 1000 >= 1; ++unit) speed /= 1000;
    char number[512];
    std::snprintf(number, sizeof number, "%.2f", speed);
    return number + std::string(withUnit ? units[unit] : "") + suffix;
}

std::string DownloadModel::getDisplayDownloadAverageBytesFromHistory() const {
    // One screen asks every frame; until the average changes the text stays.
    static float shownAverage = 0;
    static std::string text;
    if (averageOfHistory == shownAverage) return text;
    shownAverage = averageOfHistory;
    // Before the first sample the average is -1, which gives an empty text.
    text = getAverageSpeedToString(shownAverage, "/sec", true);
    return text;
}

}  // namespace Quorvane
