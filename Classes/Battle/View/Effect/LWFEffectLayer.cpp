/*
 * Wraps a movie node as an effect. Loading by path first makes the node, with `LwfLoadHandler`
 * finding its pictures, and then joins the same `init` that takes a finished node. That one
 * centres the movie, ties its "END" to `timelineEnded` and gives each sound event a player.
 * Further handlers and time queries go straight to the movie, so they need a successful `init`.
 */
#include "Classes/Battle/View/Effect/LWFEffectLayer.h"

#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/layout/LWFNode.h"

using engine::LWFNode;

LWFEffectLayer* LWFEffectLayer::create(const std::string& path) {
    return engine::make<LWFEffectLayer>(path);
}

LWFEffectLayer* LWFEffectLayer::create(LWFNode* movie) {
    return engine::make<LWFEffectLayer>(movie);
}

bool LWFEffectLayer::init(const std::string& path) {
    return init(LWFNode::create(path, &LWFEffectLayer::LwfLoadHandler));
}

bool LWFEffectLayer::init(LWFNode* node) {
    constexpr std::string_view kSound = "sound:";
    if (!node || !Node::init()) return false;
    movie = node;
    setCascadeOpacityEnabled(true);
    // Puts the movie's middle on this node's origin: one of 640 by 360 is placed at (-320, 180).
    movie->setPosition(-0.5f * movie->getMovieWidth(), 0.5f * movie->getMovieHeight());
    movie->addEventHandler("END", [this] {
        movie->stop();
        timelineEnded("END");
    });
    for (const std::string& event : movie->getEventNames()) {
        if (event.compare(0, kSound.size(), kSound) != 0) continue;
        // The lambda owns its copy of the name, "hit" for "sound:hit", because it runs long after
        // this loop.
        movie->addEventHandler(event, [sound = event.substr(kSound.size())] {
            Quorvane::AudioManager::getInstance()->playEffectFrameMax(sound.c_str(), 1);
        });
    }
    addChild(movie);
    return true;
}

// A texture already loaded under this path is used as it is. Otherwise the image folder is cut out
// of the path, since `getLwfImage` is given the name without it.
std::string LWFEffectLayer::LwfLoadHandler(const std::string& path, const std::string&, const std::string&) {
    if (engine::TextureCache::getInstance()->getTextureForKey(path)) return path;
    const std::string folder = ImageStore::getLwfImageFolderPath();
    const std::size_t start = path.find(folder);
    if (start == std::string::npos) return path;  // of a movie that came with the application
    return ImageStore::getLwfImage(std::string(path).erase(start, folder.size()));
}

void LWFEffectLayer::addEventHandler(const std::string& name, EventHandler handler) {
    movie->addEventHandler(name, [this, handler = std::move(handler)] { handler(this); });
}

float LWFEffectLayer::getEventFirstOcurrenceTime(const std::string& name) const {
    return movie->getFirstEventTime(name);
}
