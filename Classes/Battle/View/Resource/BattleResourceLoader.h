#pragma once

#include "platform/engine/base/RefPtr.h"

#include <map>
#include <string>
#include <vector>

namespace engine {
class Texture;
}

// Keeps the pictures and fonts that every battle needs, as long as the application runs. Once loaded they
// stay the same; a file that can't be had is tried again.
class BattleResourceLoader {
public:
    static BattleResourceLoader& getInstance();

    // At launch.
    void startSyncLoad();
    void startAsyncLoad();
    void forceLoad();  // what isn't there yet, now
    void forget();     // when the language changes

    void loadTexture(const std::string& fileName);
    void asyncLoadTexture(const std::string& fileName);

    // What was asked for; null: not there yet
    const std::map<std::string, engine::RefPtr<engine::Texture>>& getLoadedTextures() const {
        return loadedTextures;
    }
    const std::vector<std::string>& getPendingTextures() const { return pendingTextures; }

private:
    void noLongerPending(const std::string& fileName);

    std::map<std::string, engine::RefPtr<engine::Texture>> loadedTextures;
    std::vector<std::string> pendingTextures;
};
