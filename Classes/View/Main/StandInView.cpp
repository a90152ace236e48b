#include "Classes/View/Main/StandInView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"

#include <map>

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

void StandInView::onEnter() {
    ViewBase::onEnter();
    static const std::map<std::string, Footer::FooterButtons> kTabs{
        {"MyPageView", Footer::Home},     {"QuestView", Footer::Quest},
        {"UnitView", Footer::Unit},       {"ShopView", Footer::Shop},
        {"GachaListView", Footer::Gacha}, {"ItemStoreListView", Footer::ItemStore}};
    const auto tab = kTabs.find(getViewId());
    const bool isHome = getViewId() == "MyPageView";
    Bars{tab == kTabs.end() ? Footer::None : tab->second, "UNITS", isHome ? "" : getViewId(), !isHome}.show();
}

void StandInView::OnTouchEnded(Touch*, Node*) {
    DefaultTransition::goBack();
}
