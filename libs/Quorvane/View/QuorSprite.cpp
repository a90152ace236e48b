/*
 * Shows a picture at once if the resource manager has it, and otherwise listens for the event that
 * reports its download. At most one listener waits at a time, and a new path replaces it. When the
 * event for that path comes, the picture or its fallback is set, shrunk to the largest side, and
 * the callback runs last.
 */
#include "libs/Quorvane/View/QuorSprite.h"

#include "libs/Quorvane/Resource/ResourceDownloadedEvent.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"

#include <algorithm>

namespace Quorvane {

using engine::CustomEventListener;
using engine::RefPtr;

QuorSprite* QuorSprite::create() {
    return engine::make<QuorSprite>();
}

QuorSprite* QuorSprite::create(const std::string& path) {
    QuorSprite* sprite = create();
    if (sprite) sprite->setTexture(path);
    return sprite;
}

QuorSprite::~QuorSprite() {
    // The listener's function holds a bare pointer to the sprite, so it must not outlive it.
    stopWaiting();
}

void QuorSprite::stopWaiting() {
    if (waiting) getEventDispatcher()->removeListener(waiting);
    waiting = nullptr;
}

void QuorSprite::setTexture(const std::string& path, const std::function<void()>& callback, bool keepRect) {
    // Comes first, or a download asked for earlier could later replace this picture.
    stopWaiting();
    if (ResourceManager::getInstance()->isValidImage(path)) {
        Sprite::setTexture(path);
        shrink();
        // Here the callback runs before `setTexture` returns.
        callback();
        return;
    }
    if (!keepRect) setTextureRect({});
    waiting = CustomEventListener::create(
        ResourceDownloadedEvent::name, [this, path, callback](engine::CustomEvent* event) {
            auto downloaded = dynamic_cast<ResourceDownloadedEvent*>(event);
            // The event is shared by all downloads; others are passed over and the wait goes on.
            if (!downloaded || downloaded->path != path) return;
            // The callback may drop the sprite, or ask for another picture that has to be waited for.
            RefPtr<QuorSprite> held = this;
            const bool isUsable = ResourceManager::getInstance()->isValidImage(path);
            held->stopWaiting();
            held->Sprite::setTexture(isUsable ? path : downloaded->fallbackPath);
            held->shrink();
            callback();
        });
    getEventDispatcher()->addListener(waiting, 1);
}

void QuorSprite::setTexture(const std::string& path) {
    setTexture(
        path, [] {}, false);
}

void QuorSprite::setTexture(engine::Texture* texture) {
    Sprite::setTexture(texture);
}

void QuorSprite::showInWidth(const std::string& path, float width) {
    const auto fit = [this, width] {
        // Runs after `shrink`, so the width wins over the largest side. An empty picture keeps its
        // scale, which avoids a division by zero.
        const float own = getContentSize().width;
        if (own > 0) setScale(width / own);
    };
    setTexture(path, fit, false);
}

void QuorSprite::setMostSide(float side) {
    mostSide = side;
    shrink();
}

void QuorSprite::shrink() {
    const float side = std::max(getContentSize().width, getContentSize().height);
    // With a limit of 100, a picture of 400 by 200 gets scale 0.25.
    if (mostSide > 0 && side > mostSide) setScale(mostSide / side);
}

}  // namespace Quorvane
