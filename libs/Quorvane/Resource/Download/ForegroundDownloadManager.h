#pragma once

#include "libs/Quorvane/Resource/DownloadModel.h"
#include "platform/engine/base/Ref.h"
#include "platform/engine/base/RefPtr.h"

#include <string>

namespace Quorvane::Download {

// Runs one foreground list at a time on the parallel downloader, looks at it every frame, and tells in custom
// events how it goes on. The resource manager alone uses it. Main thread.
//
// A run: `init`, `addDownloadRequest` for each file, `start`. It is released after its end, and a new one can
// begin in the listeners of `End`.
class ForegroundDownloadManager : public engine::Ref {
public:
    // The events and their user data, valid during the dispatch.
    static constexpr const char *Progress = "Quorvane::Download::Notifications::Foreground::Progress",
                                *DownloadDone = "Quorvane::Download::Notifications::Foreground::DownloadDone",
                                *FileCheckDone =
                                    "Quorvane::Download::Notifications::Foreground::FileCheckDone",
                                *Failed =
                                    "Quorvane::Download::Notifications::Foreground::Failed";  // the model
    static constexpr const char* End = "Quorvane::Download::Notifications::Foreground::End";  // none

    static ForegroundDownloadManager* getInstance();

    // False while it holds a run.
    bool init();
    void addDownloadRequest(DownloadFileModel* file);
    void start();
    void update(float seconds);

    // Null without a run.
    DownloadModel* getDownloadModel() const { return downloadModel; }

private:
    void destroy();
    void finish(const char* event);
    void notify(const char* event);

    engine::RefPtr<DownloadModel> downloadModel;
    DownloadStatus lastNotifiedStatus = DownloadStatus::Idle;
};

}  // namespace Quorvane::Download
