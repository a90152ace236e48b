#pragma once

#include "Classes/Keeper/Friend/FriendListKeeper.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

#include <memory>

namespace Drelm::Framework::UI {
class UILayer;
}

// Another player's card, with what he lets others see. A friend can be made a favourite there, or be left: a
// favourite can't.
class FriendDetailView : public Quorvane::ViewBase, public FriendListKeeper::Delegate {
public:
    static FriendDetailView* create(FriendListKeeper* keeper, FriendModel* shown, bool isFriend) {
        return engine::make<FriendDetailView>(keeper, shown, isFriend);
    }
    bool init(FriendListKeeper* keeper, FriendModel* shown, bool isFriend);
    std::string getViewId() const override { return "FriendDetailView"; }
    void onEnter() override;

    void successInquireProfileInfo() override;
    void failInquireProfileInfo(int code) override { fail(code); }
    void successMakeFavorite() override;
    void failMakeFavorite(int code) override { fail(code); }
    void successRemoveFriend() override;
    void failRemoveFriend(int code) override { fail(code); }

private:
    void showHelpers();
    void addButtons();
    void showButtons();
    void askToRemove();
    void popIn();
    void fail(int code);

    RefPtr<FriendListKeeper> keeper;
    RefPtr<FriendModel> friendModel;
    bool isFriend = true;
    Drelm::Framework::UI::UILayer *layout = nullptr, *card = nullptr;  // null until the profile has come
    std::shared_ptr<void> loading;
};
