#pragma once

#include "Classes/View/Setting/SettingDialogLayer.h"

#include <map>
#include <string>

// How battles look and feel. A battle that runs follows at once.
class ReduceEffectDialogLayer : public SettingDialogLayer {
public:
    static ReduceEffectDialogLayer* showDialog(const engine::Color4B& background) {
        return show<ReduceEffectDialogLayer>(background);
    }
    std::string getViewId() const override { return "ReduceEffectDialogLayer"; }

private:
    friend class SettingDialogLayer;
    bool build(const engine::Color4B& background) override;
    void closed(ButtonID button) override;
    void effectToggleChanged(bool on);
    void skipToggleChanged(bool on);
    void applyToBattle() const;
    bool isOn(const char* key) const;

    std::map<std::string, ToggleButton*> switches;  // by the settings' keys
    engine::Label* autoSkipLabel = nullptr;
};
