#include "Classes/View/Coop/CoopRoleSelectionView.h"

#include "Classes/Keeper/Coop/CoopConnectionModeKeeper.h"
#include "Classes/Keeper/Team/TeamPickerKeeper.h"
#include "Classes/View/Coop/CoopBonus.h"
#include "Classes/View/Coop/CoopConnectionModeView.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Quest/Helper/SoloScreen.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Router/StageCriteria.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/View/Widget/PopInTiles.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;

namespace {

void openPicker(BattleInformationModel* battle) {
    DefaultTransition::pushTo(TeamPickerView::create(TeamPickerKeeper::create(battle)), true);
}

}  // namespace

CoopRoleSelectionView* CoopRoleSelectionView::create(CoopRoleSelectionKeeper* keeper) {
    if (AreaModel::getTutorialVersion(true) > 3 && !My::player()->isTutorialCompleted())
        return TutorialCoopRoleSelectionView::create(keeper);
    if (TutorialModel::getRunningFunction() == TutorialModel::Function::LockQuest)
        return TutorialLockQuestCoopRoleSelectionView::create(keeper);
    return engine::make<CoopRoleSelectionView>(keeper);
}

bool CoopRoleSelectionView::init(CoopRoleSelectionKeeper* given) {
    if (!Layer::init() || !given) return false;
    keeper = given;
    keeper->setDelegate(this);
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Quest_SoloMulti.ccbi");
    if (!layout) return false;
    addChild(layout);
    for (const char* name : {"btn_solo", "btn_multi"}) {
        if (auto* button = layout->GetUIComponent<ResponsiveUINodeButton>(name)) {
            button->setAlwaysUpdateHighlight(true);
        }
    }
    layout->AddInputDelegate("btn_solo", this);
    // Whom the stage itself brings along can't come into a room.
    hasStageHelper = keeper->isHelperUnit();
    if (hasStageHelper) {
        layout->GetUIComponent<ResponsiveUINodeButton>("btn_multi")->SetEnabled(false);
    } else {
        layout->AddInputDelegate("btn_multi", this);
    }
    showBonusBalloon(layout);
    keeper->init();
    return true;
}

UnlockContentsModel::Function CoopRoleSelectionView::getUnlockCriteria() const {
    return criteriaOf(keeper->getBattleInformationModel());
}

void CoopRoleSelectionView::onEnter() {
    ViewBase::onEnter();
    // Back from the list of helpers the player chooses anew.
    if (!hasStageHelper) keeper->getBattleInformationModel()->setHelper(nullptr);
    Bars{Footer::Quest, "SELECT_SOLO_MULTI", Quorvane::Localized::textOf("CoopRoleSelectionView", "CAPTION")}
        .show();
    layout->playTimeline("Loop");
    layout->GetChildLayer("solo")->playTimeline("Default Timeline");
    layout->GetChildLayer("multi")->playTimeline(hasStageHelper ? "GrayOut" : "Default Timeline");
}

void CoopRoleSelectionView::transitEnter(Node*, Node*, engine::Action* done) {
    constexpr float kDelay = 0.04f;
    popInTiles(this, layout, {"btn_solo", "btn_multi", "balloon"}, kDelay, done);
}

void CoopRoleSelectionView::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name != "btn_solo" && name != "btn_multi") return;
    AutoPlayModel::resetAutomaticallyLoop();
    name == "btn_solo" ? playAlone() : playTogether();
}

void CoopRoleSelectionView::playAlone() {
    keeper->select(BattleInformationModel::PlayMode::Solo);
    BattleInformationModel* battle = keeper->getBattleInformationModel();
    const bool isOwn = battle->getArea()->getHelperType() == AreaModel::HelperType::Own;
    if (battle->getHelper() && !isOwn) return openPicker(battle);  // the stage's own
    DefaultTransition::pushTo(makeSoloScreen(battle), true);
}

void CoopRoleSelectionView::playTogether() {
    using Mode = BattleInformationModel::InvitationMode;
    keeper->select(BattleInformationModel::PlayMode::Host);
    BattleInformationModel* battle = keeper->getBattleInformationModel();
    const QuestTarget target = battle->getStage()->getTarget();
    if (target == QuestTarget::LineOnly || target == QuestTarget::PublicOnly) {
        battle->setInvitationMode(target == QuestTarget::LineOnly ? Mode::Line : Mode::Public);
        return openPicker(battle);
    }
    auto* mode =
        engine::pooled(RefPtr<CoopConnectionModeKeeper>::adopt(new CoopConnectionModeKeeper(battle)));
    DefaultTransition::pushOverlay(CoopConnectionModeView::create(mode), true);
}

// ---- Lessons ----

void TutorialCoopRoleSelectionView::onEnter() {
    CoopRoleSelectionView::onEnter();
    TutorialDialogLayer::showDialog(
        Quorvane::Localized::textOf("CoopRoleSelectionView", "TUTORIAL_LETS_SOLO"),
        engine::whileAlive(this, [this] { lead(); }), {255, 255, 255, 204});
}

void TutorialCoopRoleSelectionView::lead() {
    Quorvane::HierarchicalScene::whenStill(this, [this] { GuidedTap::button(this, layout, "btn_solo"); });
}

void TutorialLockQuestCoopRoleSelectionView::onEnter() {
    CoopRoleSelectionView::onEnter();
    lead();
}
