#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/base/Console.h"

namespace engine {
class Sprite;
class Texture;
}  // namespace engine

// The remote console for artists: "reload hero.png" shows a changed picture while the game runs.
class DrelmConsole : public engine::Console {
public:
    void addReloadSpriteCommand();
    void remove(const Command& command) { remove(command.name); }
    void remove(const std::string& name) { commands.erase(name); }

    // The folder that the pictures come from, with its closing "/". Pictures outside it are refused.
    void changeWritablePath(const std::string& path);
    void resetWritablePath();  // the game's own

    // The first sprite with this texture, the node itself included; null without one.
    static engine::Sprite* searchSpriteHasTexture(engine::Texture* texture, Node* node);

private:
    void reload(const std::string& name);
    static void showAnew(const std::string& path);
};
