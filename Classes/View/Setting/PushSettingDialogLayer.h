#pragma once

#include "Classes/View/Setting/SettingDialogLayer.h"

#include <vector>

// What the device tells the player while the game is closed.
class PushSettingDialogLayer : public SettingDialogLayer {
public:
    static PushSettingDialogLayer* showDialog(const engine::Color4B& background) {
        return show<PushSettingDialogLayer>(background);
    }

private:
    friend class SettingDialogLayer;
    bool build(const engine::Color4B& background) override;
    void closed(ButtonID button) override;

    std::vector<ToggleButton*> kinds;
};
