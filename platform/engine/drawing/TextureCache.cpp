/*
 * Maps full paths to shared textures and loads missing ones, at once or through a single
 * background thread. An asynchronous request joins the queue with a `Decoding` that the thread
 * fills; `deliver`, run by the scheduler, takes finished requests from the front, makes the
 * texture and calls `done`. The map and the request queue are touched without a lock and belong to
 * the main thread, while the loader's mutex guards its own queue and the results. Callbacks may
 * call back into the cache, so a request leaves the queue before its callback runs.
 */
#include "platform/engine/drawing/TextureCache.h"

#include "platform/engine/base/Files.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/drawing/Image.h"
#include "platform/engine/drawing/Surface.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/runtime/Application.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <array>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <unordered_map>

namespace engine {

namespace {

// Copied into each request when it is made, so a change leaves waiting requests as they were.
PixelFormat defaultFormat = PixelFormat::RGBA8888;
std::array<std::atomic<std::uint32_t>, 4> keyParts{};

// Without a surface only its size: who reads pixels all the same gets them from the file.
RefPtr<Image> readImage(const std::string& path) {
    RefPtr<Image> image = RefPtr<Image>::adopt(new Image);
    if (!(runSurface() ? image->initWithImageFile(path) : image->measureImageFile(path))) image.reset();
    return image;
}

// One picture on its way through the loader thread. Requests for the same picture share it.
struct Decoding {
    std::string path;
    // Null after `finished` when the file could not be read or nobody wanted it any more.
    RefPtr<Image> image;
    bool finished = false;
};

// One thread serves all requests in order. It starts with the first one, is detached and never
// ends, so the loader must live as long as the program; `getInstance` never deletes the cache that
// owns it.
class Loader {
public:
    // Called on the loader thread after each picture.
    std::function<void()> onDecoded;

    std::shared_ptr<Decoding> start(const std::string& path) {
        auto decoding = std::make_shared<Decoding>();
        decoding->path = path;
        {
            std::lock_guard<std::mutex> lock(mutex);
            queue.push_back(decoding);
            if (!running) std::thread([this] { run(); }).detach();
            running = true;
        }
        wake.notify_one();
        return decoding;
    }
    bool isFinished(const Decoding& decoding) {
        // The lock does more than guard the flag: once this has returned true, the image written
        // before it can be read without the mutex.
        std::lock_guard<std::mutex> lock(mutex);
        return decoding.finished;
    }
    void waitFor(const Decoding& decoding) {
        std::unique_lock<std::mutex> lock(mutex);
        decoded.wait(lock, [&] { return decoding.finished; });
    }

private:
    [[noreturn]] void run() {
        for (;;) {
            std::shared_ptr<Decoding> next;
            {
                std::unique_lock<std::mutex> lock(mutex);
                wake.wait(lock, [this] { return !queue.empty(); });
                // Moved, not copied: the count below reads 1 only if the queue's own share is
                // gone.
                next = std::move(queue.front());
                queue.pop_front();
            }
            RefPtr<Image> image;
            // Nobody else holds it when its requests were taken back.
            if (next.use_count() > 1) image = readImage(next->path);
            {
                std::lock_guard<std::mutex> lock(mutex);
                next->image = std::move(image);
                next->finished = true;
            }
            next.reset();
            decoded.notify_all();
            onDecoded();
        }
    }

    std::mutex mutex;
    std::condition_variable wake, decoded;
    std::deque<std::shared_ptr<Decoding>> queue;
    bool running = false;
};

// Without a window, frames run faster than files load.
bool isWatched() {
    return runSurface() && runSurface()->getWindow();
}

struct Request {
    std::string path;
    std::function<void(Texture*)> done;
    PixelFormat format;
    std::shared_ptr<Decoding> decoding;
};

}  // namespace

struct TextureCache::State {
    std::unordered_map<std::string, RefPtr<Texture>> textures;
    std::deque<Request> requests;  // oldest first
    Loader loader;

    Texture* insert(const std::string& path, Image* image, PixelFormat format) {
        // An image with a size but no pixels was only measured. The texture then gets its path,
        // from which `getImage` can decode when somebody asks.
        Texture* texture = image->getData().empty() ? Texture::create(image->getWidth(), image->getHeight())
                                                    : Texture::create(image);
        if (!texture) return nullptr;
        texture->setPath(path);
        texture->setPixelFormat(format);
        textures[path] = texture;
        return texture;
    }
    // What is being decoded may be the content before a download replaced the file.
    void decodeAgain(const std::string& path) {
        std::shared_ptr<Decoding> fresh;
        for (Request& request : requests) {
            if (request.path != path) continue;
            // All requests for the path share one new decoding. The old one loses its holders, so
            // if it is still queued the thread skips the file.
            if (!fresh) fresh = loader.start(path);
            request.decoding = fresh;
        }
    }
};

TextureCache::TextureCache() : state(new State) {
    state->loader.onDecoded = [this] {
        // Runs on the loader thread, so delivery is only posted to the main thread.
        if (isWatched()) Director::getInstance()->getScheduler()->post([this] { deliver(); });
    };
}

TextureCache* TextureCache::getInstance() {
    static TextureCache* instance = new TextureCache;
    return instance;
}

Texture* TextureCache::addImage(const std::string& path) {
    if (path.empty()) return nullptr;
    std::string key = Files::fullPath(path);
    auto found = state->textures.find(key);
    if (found != state->textures.end()) return found->second;
    RefPtr<Image> image = readImage(key);
    return image ? state->insert(key, image, defaultFormat) : nullptr;
}

void TextureCache::addImageAsync(const std::string& path, std::function<void(Texture*)> done) {
    std::string key = Files::fullPath(path);
    auto found = state->textures.find(key);
    if (found != state->textures.end()) {
        // Held here because `done` may remove the texture from the cache.
        RefPtr<Texture> texture = found->second;
        if (done) done(texture);
        return;
    }
    std::shared_ptr<Decoding> decoding;
    for (const Request& request : state->requests) {
        if (request.path == key) decoding = request.decoding;
    }
    if (!decoding) decoding = state->loader.start(key);
    state->requests.push_back({key, std::move(done), defaultFormat, decoding});
    // Without a window, frames run faster than files load. There every picture comes in the next frame, so
    // that the same run gives the same frames.
    if (runOptions().headless) {
        Director::getInstance()->getScheduler()->post([this] {
            // Waits only for the oldest request. Each request posts such a call, so with two
            // waiting the second call waits for the second one if the first didn't deliver it
            // already.
            if (!state->requests.empty()) state->loader.waitFor(*state->requests.front().decoding);
            deliver();
        });
    }
}

void TextureCache::deliver() {
    // What `done` asks for comes in a later frame.
    for (std::size_t count = state->requests.size(); count > 0 && !state->requests.empty(); --count) {
        // An unfinished front request holds back those behind it, even finished ones, which keeps
        // the request order. After `decodeAgain` that can happen, as the new decoding joins the
        // end of the loader's queue.
        if (!state->loader.isFinished(*state->requests.front().decoding)) return;
        Request request = std::move(state->requests.front());
        state->requests.pop_front();
        // Looked up again since the picture may have arrived in the meantime, through `addImage`
        // or an earlier request for the same path. All of them then get one texture.
        auto found = state->textures.find(request.path);
        RefPtr<Texture> texture;
        if (found != state->textures.end()) {
            texture = found->second;
        } else if (request.decoding->image) {
            texture = state->insert(request.path, request.decoding->image, request.format);
        }
        if (request.done) request.done(texture);
    }
}

void TextureCache::unbindImageAsync(const std::string& path) {
    std::string key = Files::fullPath(path);
    auto& requests = state->requests;
    std::deque<Request> kept, dropped;
    for (Request& request : requests) (request.path == key ? dropped : kept).push_back(std::move(request));
    // The queue is whole again before the dropped requests and their callbacks are destroyed at
    // the end of the function.
    requests.swap(kept);
}

void TextureCache::unbindAllImageAsync() {
    std::deque<Request> dropped;
    dropped.swap(state->requests);
}

Texture* TextureCache::getTextureForKey(const std::string& path) const {
    auto found = state->textures.find(Files::fullPath(path));
    return found == state->textures.end() ? nullptr : found->second.get();
}

void TextureCache::removeTextureForKey(const std::string& path) {
    std::string key = Files::fullPath(path);
    state->textures.erase(key);
    state->decodeAgain(key);
}

void TextureCache::removeTexture(Texture* texture) {
    for (auto entry = state->textures.begin(); entry != state->textures.end(); ++entry) {
        if (entry->second != texture) continue;
        state->textures.erase(entry);
        return;
    }
}

void TextureCache::uploadAll() {
    for (const auto& entry : state->textures) entry.second->getGLName();
}

void TextureCache::removeUnusedTextures() {
    for (auto entry = state->textures.begin(); entry != state->textures.end();) {
        // A count of 1 is the map's own reference: nobody else holds the texture.
        entry = entry->second->getReferenceCount() == 1 ? state->textures.erase(entry) : std::next(entry);
    }
}

void TextureCache::removeAllTextures() {
    // Waiting requests stay, and put their textures back into the map when they are delivered.
    state->textures.clear();
}

void TextureCache::setDefaultPixelFormat(PixelFormat format) {
    defaultFormat = format;
}
void TextureCache::setTextureKeyPart(int index, std::uint32_t value) {
    if (index >= 0 && index < 4) keyParts[static_cast<std::size_t>(index)] = value;
}

}  // namespace engine
