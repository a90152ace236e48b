/*
 * Adds a "reload" command to the engine's console that swaps a sprite's picture for the changed
 * file. The command checks the name on the console's thread, then posts the rest to the scheduler,
 * since the texture cache and the nodes belong to the game's thread. There the old texture leads
 * to the sprite that shows it. A folder must have been set before, or the command does nothing.
 */
#include "Classes/debug/DrelmConsole.h"

#include "platform/engine/base/Files.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <csignal>

using engine::Director;
using engine::Files;
using engine::Sprite;
using engine::Texture;
using engine::TextureCache;

void DrelmConsole::addReloadSpriteCommand() {
    addCommand({"reload", "reload all sprites. Args: [filename] ",
                [this](int, const std::string& arguments) { reload(arguments); }});
}

// A client that leaves must not end the game.
void DrelmConsole::changeWritablePath(const std::string& path) {
    std::signal(SIGPIPE, SIG_IGN);
    writablePath = path;
}

void DrelmConsole::resetWritablePath() {
    changeWritablePath(Files::writablePath());
}

// On the console's thread.
void DrelmConsole::reload(const std::string& name) {
    // The added slashes let one search find ".." at the start, in the middle or at the end: ".."
    // becomes "/../", while "a..b" passes.
    if (writablePath.empty() || ("/" + name + "/").find("/../") != std::string::npos) return;
    std::string path = writablePath + name;
    if (!Files::exists(path)) return;
    Director::getInstance()->getScheduler()->post([path] { showAnew(path); });
}

void DrelmConsole::showAnew(const std::string& path) {
    TextureCache* cache = TextureCache::getInstance();
    // The search compares pointers, so it relies on the cache handing out the very texture that
    // the sprite has.
    Texture* shown = cache->addImage(path);
    Scene* scene = Director::getInstance()->getRunningScene();
    Sprite* sprite = shown && scene ? searchSpriteHasTexture(shown, scene) : nullptr;
    if (!sprite) return;
    // Without this the cache would give back the old picture instead of reading the file again.
    cache->removeTexture(shown);
    Texture* changed = cache->addImage(path);
    if (!changed) return;
    sprite->setTexture(changed);
    // The new picture may have another size, so the sprite shows the whole of it.
    sprite->setTextureRect(Rect(Vec2(), changed->getContentSize()));
}

// Depth first, and a node before its children.
Sprite* DrelmConsole::searchSpriteHasTexture(Texture* texture, Node* node) {
    auto* sprite = dynamic_cast<Sprite*>(node);
    if (sprite && sprite->getTexture() == texture) return sprite;
    for (Node* child : node->getChildren()) {
        if (Sprite* found = searchSpriteHasTexture(texture, child)) return found;
    }
    return nullptr;
}
