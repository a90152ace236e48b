#pragma once

#include "platform/engine/event/Event.h"

#include <string>

namespace Quorvane {

// A download has ended, well or not. Whoever waits for `path` shows it, or the fallback when it is no use.
class ResourceDownloadedEvent : public engine::CustomEvent {
public:
    static constexpr const char* name = "NOTICE_RESOURCE_DOWNLOADED";

    ResourceDownloadedEvent(std::string path, std::string fallbackPath)
        : CustomEvent(name), path(std::move(path)), fallbackPath(std::move(fallbackPath)) {}

    const std::string path, fallbackPath;
};

}  // namespace Quorvane
