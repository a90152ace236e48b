#include "Classes/View/Main/StandInView.h"

#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

bool StandInView::init() {
    if (!ViewBase::init()) return false;
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/StandIn.ccbi");
    if (!layout) return false;
    if (auto* name = layout->GetUIComponent<engine::Label>("name")) name->setString(getViewId());
    layout->AddInputDelegate("btn_goBack", this);
    addChild(layout);
    return true;
}

void StandInView::OnTouchEnded(Touch*, Node*) {
    if (auto* scene = Quorvane::HierarchicalScene::currentScene()) scene->popLayer(true, nullptr);
}
