#include "Classes/View/Coop/CoopConnectionModeView.h"

#include "Classes/Keeper/Team/TeamPickerKeeper.h"
#include "Classes/View/Coop/CoopBonus.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Router/StageCriteria.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/View/Widget/PopInTiles.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;

bool CoopConnectionModeView::init(CoopConnectionModeKeeper* given) {
    if (!Layer::init() || !given) return false;
    keeper = given;
    keeper->setDelegate(this);
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Quest_MultiTypeSelect.ccbi");
    if (!layout) return false;
    addChild(layout);
    for (const char* name : {"btn_multi_public", "btn_multi_line"}) {
        layout->AddInputDelegate(name, this);
        if (auto* button = layout->GetUIComponent<ResponsiveUINodeButton>(name))
            button->setAlwaysUpdateHighlight(true);
    }
    showBonusBalloon(layout);
    keeper->init();
    return true;
}

UnlockContentsModel::Function CoopConnectionModeView::getUnlockCriteria() const {
    return criteriaOf(keeper->getBattleInformationModel());
}

void CoopConnectionModeView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Quest, "SELECT_CONNECTION_MODE",
         Quorvane::Localized::textOf("CoopConnectionModeView", "CAPTION")}
        .show();
    layout->playTimeline("Loop");
    for (const char* tile : {"public", "line"}) layout->GetChildLayer(tile)->playTimeline("Default Timeline");
}

void CoopConnectionModeView::transitEnter(Node*, Node*, engine::Action* done) {
    popInTiles(this, layout, {"btn_multi_public", "btn_multi_line", "balloon"}, 0, done);
}

void CoopConnectionModeView::OnTouchEnded(Touch*, Node* node) {
    using Mode = BattleInformationModel::InvitationMode;
    const std::string name = UIInputComponent::nameOf(node);
    if (name != "btn_multi_public" && name != "btn_multi_line") return;
    if (BattleInformationModel::m_bMultiDisabled) {
        DialogLayer::showOKDialog(BattleInformationModel::m_strMultiDisabledMessage, nullptr);
        return;
    }
    keeper->select(name == "btn_multi_line" ? Mode::Line : Mode::Public);
    keeper->select(BattleInformationModel::PlayMode::Host);
    DefaultTransition::pushTo(
        TeamPickerView::create(TeamPickerKeeper::create(keeper->getBattleInformationModel())), true);
}
