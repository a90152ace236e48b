#pragma once

#include "platform/engine/base/Ref.h"

#include <string>

namespace Quorvane {

// Drives all downloads.
class ResourceManager : public engine::Ref {
public:
    static ResourceManager* getInstance();

    // Once, at launch.
    virtual void run() {}

    // Whether the picture can be shown now. It stays in the texture cache.
    virtual bool isValidImage(const std::string& path);
};

}  // namespace Quorvane
