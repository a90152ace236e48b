#pragma once

#include "platform/engine/Names.h"

#include <string>

namespace Quorvane {

class DownloadedDataModel;

namespace Internal {

// One POST of a JSON text to the game server, and the plain transfers of downloads. One POST is under way at
// a time: the request queue sees to that.
class NWWrapper : public Ref {
public:
    using Handler = void (Ref::*)(const std::string& text);

    static NWWrapper* create();

    // The target lives until it has been answered.
    template <class Target>
    void setTarget(Target* newTarget, void (Target::*onSuccess)(const std::string& answer),
                   void (Target::*onFailure)(const std::string& reason)) {
        target = newTarget;
        successHandler = static_cast<Handler>(onSuccess);
        failureHandler = static_cast<Handler>(onFailure);
    }
    // One handler runs, in a later frame.
    void asyncConnection(const std::string& url, const std::string& body);

    // The host's answer. What comes without a POST under way is ignored.
    static void success(const std::string& answer);
    static void fail(const std::string& reason);
    static void resetForTest();

    // These block, from any thread.
    static void downloadImage(const std::string& url, const std::string& path);
    // Null when there is nothing to be had; the caller releases the bytes.
    static DownloadedDataModel* getContentsFromURL(const std::string& url);
    static void saveContentsAs(const unsigned char* data, unsigned int size, const std::string& path);
    static std::string md5hash(const unsigned char* data, unsigned int size);

    // 2: a local network; 3: unknown.
    static int getNetworkStatus();

private:
    static void answerInMainThread(Handler NWWrapper::*handler, const std::string& text);

    RefPtr<Ref> target;
    Handler successHandler = nullptr, failureHandler = nullptr;
};

}  // namespace Internal
}  // namespace Quorvane
