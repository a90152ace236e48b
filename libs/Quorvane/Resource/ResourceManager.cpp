#include "libs/Quorvane/Resource/ResourceManager.h"

namespace Quorvane {

ResourceManager* ResourceManager::getInstance() {
    static auto* instance = new ResourceManager;
    return instance;
}

}  // namespace Quorvane
