#pragma once

#include "libs/Quorvane/Resource/DownloadFileBaseModel.h"
#include "platform/engine/base/RefPtr.h"

#include <atomic>
#include <functional>
#include <string>
#include <vector>

namespace Quorvane {

class DownloadModel;

// One file of a download list. Whoever keeps one holds a reference, so that a run may end at any time:
//
//     auto* file = DownloadFileModel::create(url, path, md5, sizeInBytes);
//     ResourceManager::getInstance()->startForeground({file});
//
// The downloader's thread writes sizes and completion while others read them.
class DownloadFileModel : public DownloadFileBaseModel {
public:
    // The last word on a file that has arrived and has the right digest, and on one that the server doesn't
    // have: what has come lies at `getPartPath`. Until it is accepted, the file before it stays. Runs on the
    // main thread while the downloader waits.
    using CompleteCheck = std::function<bool(DownloadFileModel* file)>;
    static constexpr int errorBufferSize = 256;

    static DownloadFileModel* create(const std::string& url, const std::string& path, const std::string& md5,
                                     double fileSize, const CompleteCheck& completeCheck = nullptr);
    // An empty `md5` fits every file.
    DownloadFileModel(const std::string& url, const std::string& path, const std::string& md5,
                      double fileSize, CompleteCheck completeCheck = nullptr);

    // Bytes. The transfer replaces the expected size with the one that the server tells. Both report their
    // changes to the list.
    double getFileSize() const { return fileSize; }
    void setFileSize(double size);
    double getListedSize() const { return listedSize; }  // as expected; 0 when nobody knew
    double getCurrentDownloadSize() const { return currentDownloadSize; }
    void setCurrentDownloadSize(double size);

    double getDownloadSpeedAverage() const { return downloadSpeedAverage; }  // bytes a second
    void setDownloadSpeedAverage(double speed) { downloadSpeedAverage = speed; }
    char* getErrorBuffer() { return errorBuffer; }

    // For a new run. What arrives lies in a file of its own, beside the final one and named after it, until
    // it is whole.
    void prepare(const std::string& partExtension);
    std::string getPartPath() const { return getPath() + partExtension; }
    // Before the file is fetched again.
    void reset();
    // Whether the file on the device has the expected digest.
    bool hashCheck() const { return hashCheck(getPath()); }
    // The same for a copy elsewhere.
    bool hashCheck(const std::string& copy) const;
    bool hasDigest() const { return !md5.empty(); }
    bool completeAfterCheck();
    void setCompleteCheck(CompleteCheck check) { completeCheck = std::move(check); }
    bool hasCompleteCheck() const { return completeCheck != nullptr; }

    // A file is tried three times.
    void preparedRetry() { ++retryCount; }
    bool isRetryable() const { return retryCount < 3; }
    int getRetryCount() const { return retryCount; }

    // It passed its checks and lies on the device whole.
    bool isCompleted() const { return completed; }
    void setCompleted(bool value) { completed = value; }

private:
    friend class DownloadModel;

    CompleteCheck completeCheck;
    const double listedSize;
    std::atomic<double> fileSize, currentDownloadSize{0};
    char errorBuffer[errorBufferSize] = {};
    std::atomic<double> downloadSpeedAverage{0};
    const std::string md5;
    std::string partExtension = ".part";
    std::atomic<unsigned short> retryCount{0};
    std::atomic<bool> completed{false};
    std::atomic<DownloadModel*> owner{nullptr};  // the list it is in
};

using DownloadFileList = std::vector<engine::RefPtr<DownloadFileModel>>;

}  // namespace Quorvane
