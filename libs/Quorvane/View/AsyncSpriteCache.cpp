/*
 * Keeps a queue of picture requests and works on the front one until finishRequest takes it off. A
 * request passes from addAsyncSprite to loadImage, then through downloadResult to
 * addImageAsyncCallBack, with steps posted to the scheduler in between. A picture whose file and
 * noted address both match skips the queue.
 */
#include "libs/Quorvane/View/AsyncSpriteCache.h"

#include "libs/Quorvane/Internal/JavaCall.h"
#include "libs/Quorvane/Storage/KeyValueText.h"
#include "libs/Quorvane/View/AsyncSprite.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

using engine::Files;
using engine::Texture;
using engine::TextureCache;

namespace Quorvane {

namespace Internal {

class AsyncSpriteWrapper {
public:
    // False: the host can't, and no answer will come.
    static bool downloadImage(const std::string& url, const std::string& path) {
        return askJava<void>("NetworkHelper", "downloadImage", "downloadImageJni", url, path);
    }
};

}  // namespace Internal

namespace {

KeyValueText* addresses() {
    return KeyValueText::create("urls.txt");
}

// Both become parts of a text file, and the key a file name.
bool isUsable(const std::string& key, const std::string& url) {
    // A slash would lead into another folder, and "." and ".." name folders themselves. An empty
    // key passes.
    return key.find_first_of("/\t\r\n") == std::string::npos && key != "." && key != ".." &&
           url.find_first_of("\t\r\n") == std::string::npos;
}

void show(Texture* texture, AsyncSprite* sprite) {
    if (!texture || !sprite) return;
    sprite->setTexture(texture);
    // The new texture may differ in size from the placeholder, so the rectangle is set to the
    // whole of it.
    sprite->setTextureRect(Rect({}, texture->getContentSize()));
}

void inNextFrame(std::function<void()> step) {
    engine::Director::getInstance()->getScheduler()->post(std::move(step));
}

}  // namespace

AsyncSpriteCache* AsyncSpriteCache::getInstance() {
    // Never deleted, so the posted steps can hold a plain pointer to it.
    static auto* instance = new AsyncSpriteCache;
    return instance;
}

std::string AsyncSpriteCache::getPhotoThumbPath(const std::string& key) {
    static int temporaryNames = 0;
    // Each call without a key gives another name, "temp0", then "temp1".
    const std::string name = key.empty() ? "temp" + std::to_string(temporaryNames++) : key;
    return Files::cachesPath() + "PhotoThumb/" + name;
}

bool AsyncSpriteCache::loadLocalCache(const std::string& key, const std::string& url, AsyncSprite* sprite) {
    if (key.empty() || url.empty() || addresses()->getValue(key.c_str()) != url) return false;
    const std::string path = getPhotoThumbPath(key);
    Texture* texture = Files::exists(path) ? TextureCache::getInstance()->addImage(path) : nullptr;
    show(texture, sprite);
    // A null sprite counts as a miss even if the file is there. addAsyncSprite then queues the
    // request, and loadImage finds the file without a download.
    return texture && sprite;
}

void AsyncSpriteCache::addAsyncSprite(const std::string& key, const std::string& url, AsyncSprite* sprite) {
    if (!isUsable(key, url)) {
        engine::log(engine::LogPriority::warning, "AsyncSprite", "unusable key or address: %s", key.c_str());
        return;
    }
    if (loadLocalCache(key, url, sprite)) return;
    requests.push_back({url, key, "", sprite});
    // The request being worked on stays in the queue, so a size of 1 means that nothing was
    // running. Later requests are started by finishRequest.
    if (requests.size() == 1) inNextFrame([this] { loadImage(); });
}

void AsyncSpriteCache::loadImage() {
    if (requests.empty()) return;
    Request& request = requests.front();
    // Stored once, since asking again without a key would give a different name than the one
    // downloaded to.
    request.path = getPhotoThumbPath(request.key);
    // Another request for the same picture may have fetched it.
    const bool isThere = !request.key.empty() && addresses()->getValue(request.key.c_str()) == request.url &&
                         Files::exists(request.path);
    if (isThere) {
        downloadResult(true);
    } else if (!Internal::AsyncSpriteWrapper::downloadImage(request.url, request.path)) {
        // No answer will come from the host, so the failure is reported from here; otherwise this
        // request would stay at the front and block those behind it.
        inNextFrame([this] { downloadResult(false); });
    }
}

void AsyncSpriteCache::downloadResult(bool success) {
    if (requests.empty()) return;
    if (success) {
        inNextFrame([this] { addImageAsyncCallBack(); });
    } else {
        finishRequest();
    }
}

void AsyncSpriteCache::addImageAsyncCallBack() {
    if (requests.empty()) return;
    const Request request = requests.front();
    // The file is a new one under an old name.
    TextureCache::getInstance()->removeTextureForKey(request.path);
    Texture* texture = TextureCache::getInstance()->addImage(request.path);
    show(texture, request.sprite);
    // Noted only once the file has loaded as a texture; a download that can't be read leaves the
    // list as it was.
    if (texture && !request.key.empty()) addresses()->setValue(request.key.c_str(), request.url.c_str());
    finishRequest();
}

void AsyncSpriteCache::finishRequest() {
    requests.pop_front();
    if (!requests.empty()) inNextFrame([this] { loadImage(); });
}

}  // namespace Quorvane

JAVA_ENTRY(void, NetworkHelper_callbackDownloadImage)(JNIEnv*, jclass, jboolean success) {
    Quorvane::AsyncSpriteCache::getInstance()->downloadResult(success);
}
