#pragma once

#include "platform/engine/Names.h"

#include <deque>
#include <string>

namespace Quorvane {

class AsyncSprite;

// Pictures from web servers, kept as files by key. A list beside them remembers from which address each came,
// so that another address loads anew. One download at a time, in the order asked. Main thread.
class AsyncSpriteCache : public Ref {
public:
    static AsyncSpriteCache* getInstance();

    // Shows the picture at once when it is there, else as soon as it has come. The sprite may be null: then
    // the picture is only fetched. Without a key it is shown but not remembered.
    void addAsyncSprite(const std::string& key, const std::string& url, AsyncSprite* sprite);
    bool loadLocalCache(const std::string& key, const std::string& url, AsyncSprite* sprite);
    // The host's answer to the present download.
    void downloadResult(bool success);

private:
    struct Request {
        std::string url, key, path;
        RefPtr<AsyncSprite> sprite;
    };

    static std::string getPhotoThumbPath(const std::string& key);
    void loadImage();
    void addImageAsyncCallBack();
    void finishRequest();

    std::deque<Request> requests;  // the first is being worked on
};

}  // namespace Quorvane
