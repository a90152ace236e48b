#include "platform/engine/runtime/Application.h"

#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/runtime/Director.h"

#include <filesystem>

namespace engine {

namespace {

RunOptions& currentOptions() {
    static auto* options = new RunOptions;
    return *options;
}

Application* currentApplication = nullptr;

}  // namespace

Application* Application::current() { return currentApplication; }

const RunOptions& runOptions() { return currentOptions(); }

bool prepare(const RunOptions& options) {
    setMainThread();
    currentOptions() = options;
    if (!options.dataDirectory.empty()) {
        std::error_code error;
        std::filesystem::create_directories(options.dataDirectory, error);
        if (error) {
            log(LogPriority::error, "Application", "%s: %s", options.dataDirectory.c_str(), error.message().c_str());
            return false;
        }
        Files::setWritablePath(options.dataDirectory);
    }
    if (!options.assetsDirectory.empty()) Files::setAssetsPath(options.assetsDirectory);
    Director::getInstance();
    return true;
}

}  // namespace engine
