#pragma once

#include "Classes/Keeper/Profile/RenameKeeper.h"
#include "Classes/View/Setting/SettingDialogLayer.h"
#include "platform/engine/widget/EditBox.h"

#include <string>

// Gives the player another name. Whoever shows the name hears of it from the player's record.
class RenameDialogLayer : public SettingDialogLayer,
                          public RenameKeeper::Delegate,
                          public engine::EditBoxDelegate {
public:
    static RenameDialogLayer* showDialog(const engine::Color4B& background) {
        return show<RenameDialogLayer>(background);
    }
    std::string getViewId() const override { return "RenameDialogLayer"; }
    void editBoxEditingDidEnd(engine::EditBox* box) override;

protected:
    friend class SettingDialogLayer;
    bool build(const engine::Color4B& background) override;
    bool build(const engine::Color4B& background, const char* layoutFile);
    bool allows(ButtonID button) override;
    // The name is fit to be sent.
    virtual void submit(const std::string& text) { keeper->apiNameCheck(text); }

    void successRename() override;
    void failRename(int code) override;
    void successApiNameCheck(bool isAllowed, const std::string& text) override;
    void failApiNameCheck(int code) override { failRename(code); }

    RefPtr<RenameKeeper> keeper;
    engine::EditBox* name = nullptr;
};

// The first name, in the tutorial: there is a proposal, and no way around it.
class TutorialRenameDialogLayer : public RenameDialogLayer {
public:
    static TutorialRenameDialogLayer* showDialog(Callback named);
    std::string getViewId() const override { return "TutorialRenameDialogLayer"; }
    void editBoxEditingDidBegin(engine::EditBox* box) override;

private:
    friend class SettingDialogLayer;
    bool build(const engine::Color4B& background) override;
    void closed(ButtonID button) override;
    void showButtons() override;

    Callback named;
};

// For a name that isn't allowed any more: the player can't leave before there is another one.
class ForcedRenameDialogLayer : public RenameDialogLayer {
public:
    static ForcedRenameDialogLayer* showDialog(const engine::Color4B& background) {
        return show<ForcedRenameDialogLayer>(background);
    }
    std::string getViewId() const override { return "ForcedRenameDialogLayer"; }

private:
    friend class SettingDialogLayer;
    bool build(const engine::Color4B& background) override;
    bool allows(ButtonID button) override;
    void submit(const std::string& text) override { keeper->rename(text); }
};
