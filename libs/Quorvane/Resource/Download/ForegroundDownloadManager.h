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
    // The user data is the model, valid during the dispatch. `End` has none: the run was released before.
    static constexpr char Progress[] = "Quorvane::Download::Notifications::Foreground::Progress";
    static constexpr char DownloadDone[] = "Quorvane::Download::Notifications::Foreground::DownloadDone";
    static constexpr char FileCheckDone[] = "Quorvane::Download::Notifications::Foreground::FileCheckDone";
    static constexpr char Failed[] = "Quorvane::Download::Notifications::Foreground::Failed";
    static constexpr char End[] = "Quorvane::Download::Notifications::Foreground::End";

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
