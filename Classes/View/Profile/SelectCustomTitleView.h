#pragma once

#include "Classes/Keeper/Profile/SelectCustomTitleKeeper.h"
#include "Classes/View/Profile/SavingExit.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/action/Action.h"
#include "platform/engine/base/Make.h"

#include <map>
#include <memory>

namespace Drelm::Framework::UI {
class UILayer;
}

// The title under the player's name is made of two parts, each chosen from those that the player has earned.
// It is saved when the screen is left.
class SelectCustomTitleView : public Quorvane::ViewBase,
                              public SelectCustomTitleKeeper::Delegate,
                              public Drelm::Framework::UI::IUIInputDelegate,
                              public Quorvane::HierarchicalScene::Delegate {
public:
    class Button;  // one title in the list

    static SelectCustomTitleView* create() { return engine::make<SelectCustomTitleView>(); }
    bool init() override;
    std::string getViewId() const override { return "SelectCustomTitleView"; }
    void onEnter() override;

    void OnTouchEnded(Touch* touch, Node* node) override;
    void removeFromStack(Node* removed, Node* next, engine::Action* proceed, engine::Action* cancel) override;

private:
    using Type = CustomTitleModel::Type;

    void updateView();
    Node* createPanel(const Size& size);
    void select(CustomTitleModel* title);
    void showPart(int slot);
    void successInquireTitles() override;
    void failInquireTitles(int code) override;
    void successUpdateTitle() override;
    void failUpdateTitle(int code) override;

    RefPtr<SelectCustomTitleKeeper> keeper;
    Drelm::Framework::UI::UILayer* layout = nullptr;
    engine::Vector<CustomTitleModel*> titles;  // those on show
    RefPtr<CustomTitleModel> parts[2];         // chosen; null for none
    std::map<int, Button*> buttons;            // by the title's id
    Type category = Type::Normal;
    int slot = 0;  // the part that a tap sets
    SavingExit saving;
    std::shared_ptr<void> loading;
};
