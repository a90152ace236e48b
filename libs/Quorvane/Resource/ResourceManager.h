#pragma once

#include "platform/engine/base/Ref.h"

namespace Quorvane {

// Drives all downloads.
class ResourceManager : public engine::Ref {
public:
    static ResourceManager* getInstance();

    // Once, at launch.
    virtual void run() {}
};

}  // namespace Quorvane
