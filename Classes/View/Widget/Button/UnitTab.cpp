/*
 * Shows a pair of tabs from a layout and keeps the chosen side for each type. setType picks the
 * captions and setIndex writes the choice into the static indexes; both end in showChosen, which
 * draws what is stored there. As that store is shared, another tab of the same type has the new
 * choice at once but shows it only when its own showChosen runs.
 */
#include "Classes/View/Widget/Button/UnitTab.h"

#include "Classes/View/Guide/GuidedTap.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <utility>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;

namespace {

// By type: the nodes of the captions, which are also the texts' keys.
constexpr const char* kCaptions[][2] = {{"unit_left", "unit_right"},
                                        {"unit_left", "skin_right"},
                                        {"material_left", "material_right"},
                                        {"unit_left", "unit_right"},
                                        {"sort_left", "sort_right"}};
constexpr engine::Color3B kInk(65, 66, 88);

}  // namespace

// Materials are what enhancing asks for.
int UnitTab::indexes[5] = {0, 0, 0, 1, 0};

UnitTab* UnitTab::create() {
    return engine::make<UnitTab>();
}

bool UnitTab::init() {
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Unit_TabItem.ccbi");
    if (!layout || !Node::init()) return false;
    addChild(layout);
    layout->AddInputDelegate("button_left", this);
    layout->AddInputDelegate("button_right", this);
    setType(type);
    return true;
}

void UnitTab::setType(Type value) {
    type = value;
    // Types share caption nodes, unit_left for instance belongs to three pairs, so all are hidden
    // before the two of this type are shown.
    for (const auto& pair : kCaptions) {
        for (const char* caption : pair) layout->setShown(caption, false);
    }
    for (const char* caption : kCaptions[static_cast<int>(type)]) {
        layout->setText(caption, Quorvane::Localized::textOf("UnitTab", caption));
        layout->setShown(caption, true);
    }
    showChosen();
}

void UnitTab::setIndex(int index) {
    // The index has to be 0 or 1: for another value showChosen would mark neither side, and the
    // value would stay for later tabs of this type.
    indexes[static_cast<int>(type)] = index;
    showChosen();
}

void UnitTab::showChosen() {
    const auto& captions = kCaptions[static_cast<int>(type)];
    for (int side : {0, 1}) {
        const bool isChosen = getIndex() == side;
        layout->setShown(side == 0 ? "base_left" : "base_right", isChosen);
        if (Node* caption = layout->GetUIComponent(captions[side]))
            caption->setColor(isChosen ? engine::Color3B::white : kInk);
    }
}

void UnitTab::guideTo(const char* button, std::function<void()> tapped) {
    // Once the guide is set, the step waits in guided for OnTouchEnded.
    if (GuidedTap::button(this, layout, button)) {
        guided = std::move(tapped);
    } else if (tapped) {
        tapped();
    }
}

void UnitTab::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name != "button_left" && name != "button_right") return;
    // A handler may take the tab off the stage; this reference keeps its members alive until the
    // function returns.
    RefPtr<UnitTab> kept = this;
    // guided is emptied before the call, so the step runs once and may itself set up the next one.
    if (auto tapped = std::exchange(guided, nullptr)) tapped();
    const int index = name == "button_right";
    setIndex(index);
    // Called through a copy, so the handler may replace indexChanged while it runs.
    if (const auto callback = indexChanged) callback(index);
}
