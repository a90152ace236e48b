#pragma once

#include "Classes/Keeper/Coop/CoopRoleSelectionKeeper.h"
#include "Classes/View/Router/LockedContents.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/base/Make.h"

namespace Drelm::Framework::UI {
class UILayer;
}

// Alone or together? The next screen is the helper list or the team picker; with others it is the way to find
// them.
class CoopRoleSelectionView : public Quorvane::ViewBase,
                              public LockedContents,
                              public CoopRoleSelectionKeeper::Delegate,
                              public Drelm::Framework::UI::IUIInputDelegate,
                              public Quorvane::HierarchicalScene::Delegate {
public:
    // While a lesson runs, the form in which one can only go alone.
    static CoopRoleSelectionView* create(CoopRoleSelectionKeeper* keeper);
    bool init(CoopRoleSelectionKeeper* keeper);

    std::string getViewId() const override { return "CoopRoleSelectionView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override;
    void showOnInit() override {}
    void onEnter() override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

protected:
    Drelm::Framework::UI::UILayer* layout = nullptr;

private:
    void playAlone();
    void playTogether();

    RefPtr<CoopRoleSelectionKeeper> keeper;
    bool hasStageHelper = false;
};

// Says so first, then points at the way.
class TutorialCoopRoleSelectionView : public CoopRoleSelectionView {
public:
    static TutorialCoopRoleSelectionView* create(CoopRoleSelectionKeeper* keeper) {
        return engine::make<TutorialCoopRoleSelectionView>(keeper);
    }
    void onEnter() override;

protected:
    void lead();  // once the tiles are there
};

class TutorialLockQuestCoopRoleSelectionView : public TutorialCoopRoleSelectionView {
public:
    static TutorialLockQuestCoopRoleSelectionView* create(CoopRoleSelectionKeeper* keeper) {
        return engine::make<TutorialLockQuestCoopRoleSelectionView>(keeper);
    }
    void onEnter() override;
};
