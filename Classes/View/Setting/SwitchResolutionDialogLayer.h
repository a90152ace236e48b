#pragma once

#include "Classes/View/Setting/SettingDialogLayer.h"

// Whether pictures that come in two resolutions are fetched in the high one. All of them are then fetched
// anew.
class SwitchResolutionDialogLayer : public SettingDialogLayer {
public:
    static SwitchResolutionDialogLayer* showDialog(const engine::Color4B& background) {
        return show<SwitchResolutionDialogLayer>(background);
    }
    std::string getViewId() const override { return "SwitchResolutionDialogLayer"; }

private:
    friend class SettingDialogLayer;
    bool build(const engine::Color4B& background) override;
    void closed(ButtonID button) override;
    static void apply(bool high);

    ToggleButton* resolution = nullptr;
};
