/*
 * Puts a folder of the writable area first in the platform's search paths, or takes it out. Each
 * change copies the list, edits it and hands it back; `enabled` remembers the last one.
 */
#include "libs/framework/UI/UIDebugConfig.h"

#include "platform/engine/base/Files.h"

#include <algorithm>

using engine::Files;

namespace Drelm::Framework::UI {

UIDebugConfig* UIDebugConfig::GetInstance() {
    static auto* instance = new UIDebugConfig;
    return instance;
}

std::string UIDebugConfig::GetExternalResourcesAbsolutePath() const {
    return Files::writablePath() + path + "/";
}

void UIDebugConfig::SetEnabledExternalResources(bool on) {
    if (on) {
        EnableExternalResources();
    } else {
        DisableExternalResources();
    }
}

void UIDebugConfig::EnableExternalResources() {
    std::vector<std::string> paths = Files::getSearchPaths();
    paths.insert(paths.begin(), GetExternalResourcesAbsolutePath());
    Files::setSearchPaths(paths);
    enabled = true;
}

void UIDebugConfig::DisableExternalResources() {
    std::vector<std::string> paths = Files::getSearchPaths();
    // Found by its text; copies from repeated enabling all go.
    paths.erase(std::remove(paths.begin(), paths.end(), GetExternalResourcesAbsolutePath()), paths.end());
    Files::setSearchPaths(paths);
    enabled = false;
}

void UIDebugConfig::SetExternalResourcesPath(const std::string& folder) {
    // The old entry goes while `path` still spells it, as removal compares text.
    const bool wasEnabled = enabled;
    if (wasEnabled) DisableExternalResources();
    path = folder;
    // One slash is added later: "mods/" is kept as "mods".
    if (!path.empty() && path.back() == '/') path.pop_back();
    if (wasEnabled) EnableExternalResources();
}

}  // namespace Drelm::Framework::UI
