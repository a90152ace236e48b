#pragma once

#include "Classes/Keeper/Setting/TakeoverKeeper.h"
#include "Classes/View/Menu/MenuListView.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WeakPtr.h"

class DialogLayer;

// What the player can do with the account: take it to another device, by the platform's sign-in or a
// passcode, or end it on this one.
class TakeoverView : public MenuListView, public TakeoverKeeper::Delegate {
public:
    static TakeoverView* create() { return engine::make<TakeoverView>(); }
    TakeoverView() : MenuListView("TakeoverView", "TAKEOVER") {}
    std::string getViewId() const override { return "TakeoverView"; }
    bool init() override;

private:
    void addRows() override;

    // ---- The passcode ----
    void successGenerate() override;
    void failGenerate(int code) override;

    // ---- The sign-in ----
    void askToSignIn();
    void showSigningIn();
    void endSigningIn();
    void askToOverwrite();
    void old_successTakeover() override;
    void old_failTakeover(int code) override;

    // ---- The reset: two questions, then no way back ----
    void askToReset(const char* question, std::function<void()> agreed);
    void successResetAccount() override;
    void failResetAccount(int code) override;

    RefPtr<TakeoverKeeper> keeper;
    engine::WeakPtr<DialogLayer> signingIn;  // while the platform asks the player
};
