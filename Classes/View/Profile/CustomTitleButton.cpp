#include "Classes/View/Profile/CustomTitleButton.h"

#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;

bool SelectCustomTitleView::Button::init(CustomTitleModel* shown) {
    if (!Layer::init()) return false;
    title = shown;
    layout = CCBManager::getInstance()->readFile<UILayer>("View/custumtitle_choices.ccbi");
    if (!layout) return false;
    layout->setText("text", title->isAchieved() ? title->getTitle() : "???");
    layout->AddInputDelegate("button", this);
    // The list scrolls under the finger.
    if (auto* button = layout->GetUIComponent<Drelm::Framework::UI::Component::UINodeButton>("button"))
        button->setSwallowsTouches(false);
    addChild(layout);
    refresh();
    return true;
}

void SelectCustomTitleView::Button::setOn(bool value) {
    on = value;
    refresh();
}

void SelectCustomTitleView::Button::setDisabled(bool value) {
    disabled = value;
    refresh();
}

void SelectCustomTitleView::Button::refresh() {
    layout->GetUIComponent("locked")->setVisible(disabled);
    layout->GetUIComponent("choosing")->setVisible(on && !disabled);
    layout->GetUIComponent("choosable")->setVisible(!on && !disabled);
}

void SelectCustomTitleView::Button::OnTouchEnded(Touch*, Node* node) {
    if (callback && UIInputComponent::nameOf(node) == "button") callback(this);
}
