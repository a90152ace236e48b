#pragma once

namespace Quorvane {

class DownloadFileModel;
class DownloadModel;

namespace Download {

// Hears how a background list goes on, on the main thread.
class ISequentialDownloaderEventListener {
public:
    virtual ~ISequentialDownloaderEventListener() = default;

    virtual void onDownloadDoneAll(DownloadModel* model) = 0;     // the end of the list
    virtual void onDownloadDoneFailed(DownloadModel* model) = 0;  // stopped before it
    virtual void onDownloadDoneFile(DownloadFileModel* file) = 0;
    virtual void onDownloadFailed(DownloadFileModel* file) = 0;  // refused by the server, not tried again
};

}  // namespace Download
}  // namespace Quorvane
