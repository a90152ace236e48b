#pragma once

#include "libs/Quorvane/Resource/DownloadFileModel.h"
#include "libs/Quorvane/Resource/ResourceManagerStateChangedListener.h"
#include "platform/engine/base/Ref.h"
#include "platform/engine/base/RefPtr.h"

#include <atomic>
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class CustomEventListener;
}  // namespace engine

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

    ResourceManager();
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
    // One transfer. A sound that can't be played isn't kept: networks answer with pages of their own.
    virtual bool downloadFile(const std::string& url, const std::string& path);
    // The first of the four, if the picture isn't valid yet.
    virtual bool tryImage(const std::string& url, const std::string& path);
    // Whether a file is on the device; a stream or bank must also be whole.
    static bool isValidSound(const std::string& path);

    // A listener that is added twice hears everything twice, and is removed once at a time.
    virtual void addListener(Listener* listener);
    virtual void removeListener(Listener* listener);

    // Whether the server has the files; the second one returns those that it has. These block.
    virtual bool isExist(const std::string& url);
    virtual std::vector<std::string> checkExists(std::vector<std::string> urls);

private:
    // A list that waits for another one's end. An empty one counts too.
    struct Pending {
        DownloadFileList list;
        bool isSet = false;

        void add(const DownloadFileList& more);
        DownloadFileList take();
    };
    // The versions of the property lists and fonts that a run brings; none without such files.
    struct Brought {
        std::optional<int> plists, fonts;
    };

    void beginForeground(const DownloadFileList& list);
    template <class Manager>
    void begin(Manager* manager, ResourceManagerState newState, const DownloadFileList& list,
               Brought& brought);
    bool isForegroundTaken();
    bool isBackgroundTaken();
    void startPendingRequests();
    void startPendingRequestsLater();

    void setState(ResourceManagerState newState);
    void downloadProgressed(DownloadModel* model);
    void downloadCompleted();
    void downloadFailed(DownloadModel* model);
    template <class Model>
    void tellListeners(void (Listener::*event)(Model), Model model);
    void subscribe(const char* event, const std::function<void(void* userData)>& handler);
    void unsubscribe();

    bool download(const std::string& path, bool (ResourceManager::*isValid)(const std::string&),
                  const std::function<void()>& transfer, int mostTransfers = 4);

    std::atomic<ResourceManagerState> state{ResourceManagerState::Idle};
    Pending pendingForeground, pendingBackground;
    Brought foregroundBrings, backgroundBrings;
    int openWarnings = 0;  // foreground lists that wait for the player's OK
    double downloadingSize = 0;
    std::vector<Listener*> listeners;
    std::vector<engine::RefPtr<engine::CustomEventListener>> subscriptions;
};

}  // namespace Quorvane
