#include "libs/Quorvane/Resource/ResourceManager.h"

#include "platform/engine/drawing/TextureCache.h"

namespace Quorvane {

ResourceManager* ResourceManager::getInstance() {
    static auto* instance = new ResourceManager;
    return instance;
}

bool ResourceManager::isValidImage(const std::string& path) {
    return engine::TextureCache::getInstance()->addImage(path) != nullptr;
}

}  // namespace Quorvane
