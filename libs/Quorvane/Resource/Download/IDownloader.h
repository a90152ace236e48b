#pragma once

#include "libs/Quorvane/Resource/DownloadModel.h"
#include "libs/Quorvane/Thread/Thread.h"
#include "platform/engine/base/RefPtr.h"

#include <cstddef>

namespace Quorvane::Download {

// A worker that takes over one download list for the length of a run, and what all transfers share. Its
// manager calls `init` and `start`, and `destroy` after the run has told its end, all on the main thread.
class IDownloader : public Thread {
public:
    // A transfer fails after so many seconds without a byte.
    static inline long stallSeconds = 60;
    // What failed rests so long before it is tried again; each time longer.
    static inline double restSeconds = 1;

    int start() override;
    // The options of one transfer, on a fresh handle.
    virtual void setOpts(void* handle, DownloadFileModel* file);
    // Of a finished transfer; the speed in bytes a second. False when something can't be told.
    virtual bool getDownloadInfo(void* handle, long* responseCode, double* sizeDownloaded,
                                 double* speedDownloaded);
    virtual bool getDownloadErrorInfo(void* handle, long* responseCode);

    // False while a run is going on.
    virtual bool init(DownloadModel* model) = 0;
    // Waits for the thread and gives up the list.
    virtual void destroy();
    virtual void stop() { paused = true; }
    virtual void resume() { paused = false; }

    // Idle without a list.
    DownloadStatus getDownloadStatus() const;

    // What every handle gets, whatever it is for.
    static void setCommonOpts(void* handle, const std::string& url);
    static bool isClientError(long code) { return code >= 400 && code < 500; }
    // The transfer library's callbacks. A file may be longer than listed, but not without end.
    static std::size_t write(char* data, std::size_t size, std::size_t count, DownloadFileModel* file);
    static int progress(DownloadFileModel* file, double downloadTotal, double downloadNow, double uploadTotal,
                        double uploadNow);

protected:
    // The extension keeps the downloaders apart: both may be fetching the same file.
    bool take(DownloadModel* model, const std::string& partExtension);

    // Makes what has arrived the final file. False when it is broken, can't be moved, or its last check
    // refuses it; then nothing is left of it.
    static bool accept(DownloadFileModel* file);
    // Asks the file's last check, on the main thread.
    static bool isAccepted(DownloadFileModel* file);
    // A file without a digest that is shorter than listed. The third time the list was wrong.
    static bool isCutOff(DownloadFileModel* file);
    // Whether the transfer was ended because of that, and not by a full disk.
    static bool isTooLong(DownloadFileModel* file);
    // The part and, unless the game can't do without it, the final file. "" or the system's reason why not;
    // what isn't there is no reason.
    static std::string removeFiles(DownloadFileModel* file);

    engine::RefPtr<DownloadModel> downloadModel;
    DownloadFileList files;  // of the model, in order
    std::atomic<bool> paused{false};
};

}  // namespace Quorvane::Download
