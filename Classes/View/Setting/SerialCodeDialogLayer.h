/*
 * Declares the dialog that passes a typed code to its keeper and hears the result through the
 * keeper's delegate methods.
 */
#pragma once

#include "Classes/Keeper/Setting/SerialCodeKeeper.h"
#include "Classes/View/Setting/SettingDialogLayer.h"

namespace engine {
class EditBox;
}

// Takes a promotion code. The server alone knows which are good.
class SerialCodeDialogLayer : public SettingDialogLayer, public SerialCodeKeeper::Delegate {
public:
    static SerialCodeDialogLayer* showDialog(const engine::Color4B& background) {
        return show<SerialCodeDialogLayer>(background);
    }

private:
    // For show, which calls the private build.
    friend class SettingDialogLayer;
    bool build(const engine::Color4B& background) override;
    bool allows(ButtonID button) override;
    void successSendSerialCode() override;
    void failSendSerialCode(int code) override;

    // Made in build, with this dialog as its delegate.
    RefPtr<SerialCodeKeeper> keeper;
    engine::EditBox* code = nullptr;
};
