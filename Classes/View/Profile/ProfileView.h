#pragma once

#include "Classes/Keeper/Profile/ProfileKeeper.h"
#include "Classes/View/Profile/SavingExit.h"
#include "Classes/models/Unit/UnitColor.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/action/Action.h"
#include "platform/engine/base/Make.h"

#include <memory>

namespace Drelm::Framework::UI {
class UILayer;
}

// The player's card: what others see of him, and some figures. What is changed here is saved when the screen
// is left. ProfileShare.cpp shows the card to others.
class ProfileView : public Quorvane::ViewBase,
                    public Quorvane::HierarchicalScene::Delegate,
                    public ProfileKeeper::Delegate,
                    public Drelm::Framework::UI::IUIInputDelegate {
public:
    class FavoriteUnitSelectView;  // FavoriteUnitSelectView.h

    static ProfileView* create() { return engine::make<ProfileView>(); }
    bool init() override;
    std::string getViewId() const override { return "ProfileView"; }
    void onEnter() override;
    void onExit() override;
    void nodeActivated(bool returned) override;
    void removeFromStack(Node* removed, Node* next, engine::Action* go, engine::Action* stay) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

    void updateName();
    void updateFavoriteUnit();
    void updateHelperThumbnails();
    // As the player wants others to see it.
    void updateProfilePreview(Drelm::Framework::UI::UILayer* preview);
    void showProfileShareDialog();

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    void successInquireProfileInfo() override;
    void failInquireProfileInfo(int code) override;
    void successSaveProfileInfo() override;
    void failSaveProfileInfo(int code) override;

    void popIn();
    void changeComment();
    void openHelpers(UnitColor color);
    UnitModel* shownUnit() const;  // null when there is nobody
    static void sharePicture(UILayer* picture);

    UILayer* layout = nullptr;  // null until the profile has come
    UILayer* card = nullptr;
    RefPtr<ProfileKeeper> keeper;
    SavingExit saving;
    std::shared_ptr<void> loading;
};
