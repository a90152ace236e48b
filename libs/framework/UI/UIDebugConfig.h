#pragma once

#include "platform/engine/base/Ref.h"

#include <string>

namespace Drelm::Framework::UI {

// Lets a developer try layouts and pictures from a folder of the device, before the installed ones.
class UIDebugConfig : public engine::Ref {
public:
    static UIDebugConfig* GetInstance();

    bool GetExternalResourcesEnabled() const { return enabled; }
    void SetEnabledExternalResources(bool on);
    void ToggleEnabledExternalResources() { SetEnabledExternalResources(!enabled); }
    void EnableExternalResources();
    void DisableExternalResources();

    // Under the writable folder.
    std::string GetExternalResourcesPath() const { return path; }
    void SetExternalResourcesPath(const std::string& folder);  // nobody calls it yet
    std::string GetExternalResourcesAbsolutePath() const;
    void LogWritablePath() {}

private:
    std::string path = "asset";
    bool enabled = false;
};

}  // namespace Drelm::Framework::UI
