#pragma once

#include "libs/Quorvane/Resource/Download/ISequentialDownloaderEventListener.h"
#include "libs/Quorvane/Resource/DownloadModel.h"
#include "platform/engine/base/Ref.h"
#include "platform/engine/base/RefPtr.h"

#include <string>

namespace Quorvane::Download {

// Runs one background list at a time on the sequential downloader and tells in custom events how it goes on.
// A battle pauses it. The rest is the resource manager's, and works as in the ForegroundDownloadManager.
class BackgroundDownloadManager : public engine::Ref, public ISequentialDownloaderEventListener {
public:
    // The user data is the file in the first two and the model in the others, valid during the dispatch. The
    // run is released right after those.
    static constexpr char DownloadDoneFile[] =
        "Quorvane::Download::Notifications::Background::DownloadDoneFile";
    static constexpr char Failed[] = "Quorvane::Download::Notifications::Background::Failed";
    static constexpr char DownloadDoneAll[] =
        "Quorvane::Download::Notifications::Background::DownloadDoneAll";
    static constexpr char DownloadDoneFailed[] =
        "Quorvane::Download::Notifications::Background::DownloadDoneFailed";

    static BackgroundDownloadManager* getInstance();

    // False while it holds a run.
    bool init();
    void addDownloadRequest(DownloadFileModel* file);
    // Or goes on with a paused run.
    void start();
    // These only ask, from any thread: the file under way is finished first.
    void pause();
    void resume();
    void stop();  // for good, also when it is paused

    // Null without a run.
    DownloadModel* getDownloadModel() const { return downloadModel; }

    void onDownloadDoneAll(DownloadModel* model) override;
    void onDownloadDoneFailed(DownloadModel* model) override;
    void onDownloadDoneFile(DownloadFileModel* file) override;
    void onDownloadFailed(DownloadFileModel* file) override;

private:
    void destroy();

    engine::RefPtr<DownloadModel> downloadModel;
};

}  // namespace Quorvane::Download
