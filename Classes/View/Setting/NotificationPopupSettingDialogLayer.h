#pragma once

#include "Classes/View/Setting/SettingDialogLayer.h"

#include <vector>

// Which news pop up during play, and one switch for all of them.
class NotificationPopupSettingDialogLayer : public SettingDialogLayer {
public:
    static NotificationPopupSettingDialogLayer* showDialog(const engine::Color4B& background) {
        return show<NotificationPopupSettingDialogLayer>(background);
    }

private:
    friend class SettingDialogLayer;
    bool build(const engine::Color4B& background) override;
    void closed(ButtonID button) override;
    void toggleAllChanged(bool on);

    ToggleButton* all = nullptr;
    std::vector<ToggleButton*> kinds;
};
