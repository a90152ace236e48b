/*
 * Declares a dialog with a single switch, opened through showDialog and filled in by build.
 */
#pragma once

#include "Classes/View/Setting/SettingDialogLayer.h"

// What concerns battles with others.
class MultiSettingDialogLayer : public SettingDialogLayer {
public:
    static MultiSettingDialogLayer* showDialog(const engine::Color4B& background) {
        return show<MultiSettingDialogLayer>(background);
    }
    std::string getViewId() const override { return "MultiSettingDialogLayer"; }

private:
    friend class SettingDialogLayer;
    bool build(const engine::Color4B& background) override;
    void closed(ButtonID button) override;

    // Null until build has run; closed reads it on OK.
    ToggleButton* vibration = nullptr;
};
