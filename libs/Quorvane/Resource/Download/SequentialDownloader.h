#pragma once

#include "libs/Quorvane/Resource/Download/IDownloader.h"

#include <condition_variable>
#include <mutex>
#include <vector>

namespace Quorvane::Download {

class ISequentialDownloaderEventListener;

// Downloads a background list, one file at a time. What fails is tried again after the others: three times
// when it came broken or couldn't be stored, and until it is there when only the connection failed. What the
// server refuses is given up at once. It may pause and end between two files.
class SequentialDownloader : public IDownloader {
public:
    using Listener = ISequentialDownloaderEventListener;

    static SequentialDownloader* getInstance();

    bool init(DownloadModel* model) override;
    void run() override;
    // Any thread.
    void stop() override;
    void resume() override;
    void cancel();  // also wakes a paused run, to end it

    // Main thread.
    void addListener(Listener* listener);
    void removeListener(Listener* listener);

protected:
    void attachFailed() override;

private:
    enum class Outcome { done, refused, broken, again };

    SequentialDownloader() = default;

    Outcome fetch(void* handle, DownloadFileModel* file);
    // Waits while paused. False when the run is to end.
    bool mayGoOn();
    void rest(double seconds);

    void notifyDownloadDoneAll(DownloadModel* model);
    void notifyDownloadDoneFailed(DownloadModel* model);
    void notifyDownloadDoneFile(DownloadFileModel* file);
    void notifyDownloadFailed(DownloadFileModel* file);
    template <class Model>
    void notify(void (Listener::*event)(Model*), Model* model);

    std::vector<Listener*> listeners;
    std::atomic<bool> cancelRequested{false};
    std::mutex requests;  // held while `paused` or `cancelRequested` change
    std::condition_variable requested;
};

}  // namespace Quorvane::Download
