/*
 * Declares a dialog that acts as the delegate of its own keeper: OK starts a request, and the
 * answer arrives in one of two callbacks.
 */
#pragma once

#include "Classes/Keeper/Setting/AutoFavoriteSettingKeeper.h"
#include "Classes/View/Setting/SettingDialogLayer.h"

// Which new units become favourites by themselves. The server has to agree.
class AutoFavoriteSettingDialogLayer : public SettingDialogLayer, public AutoFavoriteSettingKeeper::Delegate {
public:
    static AutoFavoriteSettingDialogLayer* showDialog(const engine::Color4B& background) {
        return show<AutoFavoriteSettingDialogLayer>(background);
    }
    std::string getViewId() const override { return "AutoFavoriteSettingDialogLayer"; }

private:
    friend class SettingDialogLayer;
    bool build(const engine::Color4B& background) override;
    bool allows(ButtonID button) override;
    void successSetAutoFavorite() override;
    void failSetAutoFavorite(int code) override;

    // Held by the dialog because the answer comes after allows has returned.
    RefPtr<AutoFavoriteSettingKeeper> keeper;
    // Null until build, which fails if either is missing.
    ToggleButton *cost60 = nullptr, *cost65 = nullptr;
};
