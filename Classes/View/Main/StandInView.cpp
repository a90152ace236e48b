#include "Classes/View/Main/StandInView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

#include <map>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::Localized;

bool StandInView::init() {
    if (!ViewBase::init()) return false;
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/StandIn.ccbi");
    if (!layout) return false;
    layout->setText("name", Localized::textOf("StandInView", getViewId()));
    layout->setText("message", Localized::textOf("StandInView", "MESSAGE"));
    layout->AddInputDelegate("btn_goBack", this);
    addChild(layout);
    return true;
}

void StandInView::onEnter() {
    ViewBase::onEnter();
    static const std::map<std::string, Footer::FooterButtons> kTabs{{"UnitView", Footer::Unit},
                                                                    {"ShopView", Footer::Shop},
                                                                    {"ItemStoreListView", Footer::ItemStore}};
    const auto tab = kTabs.find(getViewId());
    Bars{tab == kTabs.end() ? Footer::None : tab->second, "UNITS",
         Localized::textOf("StandInView", getViewId()), true}
        .show();
}

void StandInView::OnTouchEnded(Touch*, Node*) {
    DefaultTransition::goBack();
}
