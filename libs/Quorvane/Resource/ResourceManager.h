#pragma once

#include "libs/Quorvane/Resource/DownloadFileModel.h"
#include "libs/Quorvane/Resource/ResourceManagerStateChangedListener.h"
#include "platform/engine/base/Ref.h"
#include "platform/engine/base/RefPtr.h"

#include <atomic>
#include <string>
#include <vector>

namespace Quorvane {

class DownloadModel;

// Drives all downloads: whole lists, either while the player waits for them (foreground, many files at once)
// or while the game goes on (background, one by one), and single files on demand. One list runs at a time;
// others wait, a foreground list first.
//
// Lists and listeners belong to the main thread, single files to any.
class ResourceManager : public engine::Ref {
public:
    using Listener = ResourceManagerStateChangedListener;

    static ResourceManager* getInstance();
    // Null: the next call of `getInstance` makes a new one.
    static void setInstance(ResourceManager* manager);

    ResourceManager() = default;
    ~ResourceManager() override;

    // Once, at launch.
    virtual void run();

    virtual ResourceManagerState getStates() { return state; }  // any thread
    // An empty list runs through both of its states inside the call: add listeners first.
    virtual void startForeground(DownloadFileList list);
    virtual void startBackground(DownloadFileList list);
    // After the file under way. Any thread.
    virtual void stopBackground();
    // Null when no such list runs. Whoever takes it to another thread holds a reference.
    virtual DownloadModel* getForegroundDownloadModel();
    virtual DownloadModel* getBackgroundDownloadModel();
    // Bytes of the list that was started last.
    virtual double getDownloadingSize() { return downloadingSize; }

    // Whether the picture can be shown now. It stays in the texture cache. Off the main thread they wait for
    // it.
    virtual bool isValidImage(const std::string& path);
    virtual bool isValidLwf(const std::string& path);
    // These block. Up to four transfers, until the file is valid.
    virtual bool downloadImage(const std::string& url, const std::string& path);
    virtual bool downloadLwf(const std::string& url, const std::string& path);
    virtual bool downloadFile(const std::string& url, const std::string& path);

    // A listener that is added twice hears everything twice, and is removed once at a time.
    virtual void addListener(Listener* listener);
    virtual void removeListener(Listener* listener);

    // Whether the server has the files; the second one returns those that it has. These block.
    virtual bool isExist(const std::string& url);
    virtual std::vector<std::string> checkExists(std::vector<std::string> urls);

private:
    bool download(const std::string& path, bool (ResourceManager::*isValid)(const std::string&),
                  const std::function<void()>& transfer);

    std::atomic<ResourceManagerState> state{ResourceManagerState::Idle};
    double downloadingSize = 0;
    std::vector<Listener*> listeners;
};

}  // namespace Quorvane
