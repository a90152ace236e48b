/*
 * Declares a dialog with one switch, built by show in the base and read again when it closes.
 */
#pragma once

#include "Classes/View/Setting/SettingDialogLayer.h"

// Whether home proposes a quest that begins with one tap.
class RecommendQuestSettingDialogLayer : public SettingDialogLayer {
public:
    static RecommendQuestSettingDialogLayer* showDialog(const engine::Color4B& background) {
        return show<RecommendQuestSettingDialogLayer>(background);
    }
    std::string getViewId() const override { return "RecommendQuestSettingDialogLayer"; }

private:
    // The base's show calls build, which is private here.
    friend class SettingDialogLayer;
    bool build(const engine::Color4B& background) override;
    void closed(ButtonID button) override;

    ToggleButton* display = nullptr;
};
