#pragma once

#include "Classes/Keeper/Coop/CoopConnectionModeKeeper.h"
#include "Classes/View/Router/LockedContents.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/base/Make.h"

namespace Drelm::Framework::UI {
class UILayer;
}

// How partners are found: anybody may come into the room, or those who get an invitation. The player is its
// host, and chooses his team next.
class CoopConnectionModeView : public Quorvane::ViewBase,
                               public LockedContents,
                               public CoopConnectionModeKeeper::Delegate,
                               public Drelm::Framework::UI::IUIInputDelegate,
                               public Quorvane::HierarchicalScene::Delegate {
public:
    static CoopConnectionModeView* create(CoopConnectionModeKeeper* keeper) {
        return engine::make<CoopConnectionModeView>(keeper);
    }
    bool init(CoopConnectionModeKeeper* keeper);

    std::string getViewId() const override { return "CoopConnectionModeView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override;
    void showOnInit() override {}
    void onEnter() override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    RefPtr<CoopConnectionModeKeeper> keeper;
    Drelm::Framework::UI::UILayer* layout = nullptr;
};
