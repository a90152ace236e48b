/*
 * Shows a placeholder first and leaves fetching the real picture to AsyncSpriteCache, which later
 * sets the texture on this sprite.
 */
#include "libs/Quorvane/View/AsyncSprite.h"

#include "libs/Quorvane/View/AsyncSpriteCache.h"
#include "platform/engine/base/Make.h"

#include <cstdlib>

namespace Quorvane {

AsyncSprite* AsyncSprite::create(const std::string& key, const std::string& url,
                                 const std::string& placeholder) {
    return engine::make<AsyncSprite>(key, url, placeholder);
}

bool AsyncSprite::init() {
    std::abort();
}

bool AsyncSprite::init(const std::string& key, const std::string& url, const std::string& placeholder) {
    // A missing placeholder leaves the sprite empty.
    if ((placeholder.empty() || !initWithFile(placeholder)) && !Sprite::init()) return false;
    // Comes after the placeholder, because a picture that is already on file is shown within this
    // call.
    if (!url.empty()) asyncLoadImage(key, url);
    return true;
}

void AsyncSprite::asyncLoadImage(const std::string& key, const std::string& url) {
    AsyncSpriteCache::getInstance()->addAsyncSprite(key, url, this);
}

void AsyncSprite::reloadImage(const std::string& key, const std::string& url,
                              const std::string& placeholder) {
    // The placeholder goes first here too; set afterwards, it would cover a picture found in the
    // cache.
    setTexture(placeholder);
    asyncLoadImage(key, url);
}

}  // namespace Quorvane
