#pragma once

#include "Classes/Keeper/Friend/FriendInvitationKeeper.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

#include <memory>

namespace Drelm::Framework::UI {
class UILayer;
}
class CodeBox;

// The player's invitation code, ways to pass it on, and room for the code of whoever has invited the player.
class FriendInvitationView : public Quorvane::ViewBase, public FriendInvitationKeeper::Delegate {
public:
    static FriendInvitationView* create(FriendInvitationKeeper* keeper) {
        return engine::make<FriendInvitationView>(keeper);
    }
    bool init(FriendInvitationKeeper* keeper);
    std::string getViewId() const override { return "FriendInvitaionView"; }  // hints are filed under it
    void onEnter() override;

    void showOnInit() override;
    void submitInvitationCodeSucceeded() override;
    void submitInvitationCodeFailed(int code) override;

private:
    class PerkConfirmDialog;

    void addLinks();
    void updateInvited();
    void submit();

    RefPtr<FriendInvitationKeeper> keeper;
    Drelm::Framework::UI::UILayer* layout = nullptr;
    CodeBox* code = nullptr;
    std::shared_ptr<void> loading;
};
