#pragma once

namespace Quorvane {

class DownloadModel;

enum class ResourceManagerState {
    Idle,
    ForegroundDownloading,
    BackgroundDownloading,
    ForegroundCompleted,
    BackgroundCompleted,
    Failed,
};

// Hears of download lists, on the main thread. The models are valid during the call. It may add and remove
// listeners, itself included, and must be removed before it dies.
class ResourceManagerStateChangedListener {
public:
    virtual ~ResourceManagerStateChangedListener() = default;

    virtual void onStateChanged(ResourceManagerState) {}
    virtual void onDownloadProgressed(DownloadModel*) {}  // every frame of a foreground list
    virtual void onDownloadFailed(DownloadModel*) {}      // a foreground list; its error says why
};

}  // namespace Quorvane
