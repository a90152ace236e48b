#pragma once

#include "Classes/Keeper/Profile/ProfileDisplaySettingKeeper.h"
#include "Classes/View/Setting/SettingDialogLayer.h"

#include <vector>

// Which records a shared profile shows. The server has to agree.
class ProfileDisplaySettingDialogLayer : public SettingDialogLayer,
                                         public ProfileDisplaySettingKeeper::Delegate {
public:
    static ProfileDisplaySettingDialogLayer* showDialog(const engine::Color4B& background) {
        return show<ProfileDisplaySettingDialogLayer>(background);
    }
    std::string getViewId() const override { return "ProfileDisplaySettingDialogLayer"; }

private:
    friend class SettingDialogLayer;
    bool build(const engine::Color4B& background) override;
    bool allows(ButtonID button) override;
    void successProfileDisplay() override;
    void failProfileDisplay(int code) override;

    RefPtr<ProfileDisplaySettingKeeper> keeper;
    std::vector<ToggleButton*> switches;  // as the records
};
