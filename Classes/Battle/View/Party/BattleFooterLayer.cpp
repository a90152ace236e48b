#include "Classes/Battle/View/Party/BattleFooterLayer.h"

#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Board/CrashConditionStatusNode.h"
#include "Classes/Battle/Common/Status/Board/CrashPanelCountStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"
#include "Classes/Battle/View/Dialog/SettingLayer.h"
#include "Classes/Battle/View/Party/TutorialBattleFooterLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Battle/View/Scene/TouchEventDispatcher.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <utility>

using engine::Label;
using Quorvane::Number;

namespace Battle {
namespace {

constexpr int kMostTaps = 5;
const engine::Color3B kHarder(255, 74, 74), kEasier(25, 231, 255);

}  // namespace

BattleFooterLayer* BattleFooterLayer::create() {
    if (!My::player()->isTutorialBattleCompleted()) return engine::make<TutorialBattleFooterLayer>();
    return engine::make<BattleFooterLayer>();
}

bool BattleFooterLayer::init() {
    if (!Layer::init()) return false;
    setContentSize(Size(640, 70));
    setupFeverGauge();
    if (layout) {
        for (const char* name : {"ChatButton", "AutoGrindButton"}) layout->AddInputDelegate(name, this);
        showLoop(AutoPlayModel::getAutomaticallyLoop());
    }
    updateTapIcon();
    updateCpScpChainCount();
    BattleManager* battle = BattleManager::getInstance();
    State* any = battle->GetState(StateId::Any);
    any->SetDelegatorM(State::PhaseMessage, this, &BattleFooterLayer::onUpdateTurn);
    any->SetDelegatorM(State::PhaseMessage, this, &BattleFooterLayer::onUpdateFeverGaugeMessage);
    battle->GetState(StateId::Fever)
        ->SetDelegator(State::PhaseBegin, this, &BattleFooterLayer::onFeverModeEnd);
    State* input = battle->GetState(StateId::PlayerInput);
    input->SetDelegator(State::PhaseBegin, this, &BattleFooterLayer::onPlayerInput);
    input->SetDelegator(State::PhaseBegin, this, &BattleFooterLayer::updateCpScpChainCount);
    scheduleUpdate();
    return true;
}

// ---- Taps ----

void BattleFooterLayer::onUpdateTurn(Message* message) {
    if (message->GetType() == MessageType::TapCountChanged) updateTapIcon();
    if (message->GetType() == MessageType::Tap) onTurnLockFever();
}

void BattleFooterLayer::updateTapIcon() {
    UnitNode* unit = PartyNode::currentUnit();
    if (!unit || !layout) return;
    const int left = unit->getCurrentTapCount(), most = unit->getMaxTapCount();
    for (int i = 1; i <= kMostTaps; ++i) {
        const std::string number = "0" + std::to_string(i);
        if (Node* tap = layout->GetUIComponentAtAll("tap" + number)) tap->setVisible(left >= i);
        if (Node* gray = layout->GetUIComponentAtAll("gray" + number))
            gray->setVisible(left < i && most >= i);
    }
}

// ---- Chains that leave a panel ----

void BattleFooterLayer::updateCpScpChainCount() {
    PuzzleNode* board = PuzzleNode::getInstance();
    UnitNode* unit = PartyNode::currentUnit();
    int bomb = board->getBlockBombCount(), crash = board->getBlockCrashCount();
    auto shifts = activeStatuses<CrashConditionStatusNode>(unit);
    if (!shifts.empty()) {
        for (auto* status : shifts) {
            bomb += status->getChangedValue();
            crash += status->getChangedValue();
        }
    } else {
        const int offset = 12 - bomb;
        for (auto* status : activeStatuses<CrashPanelCountStatusNode>(unit)) {
            bomb += status->getSpecialCount() - 12 - offset;
            crash += status->getCreateCount() - 6 - offset;
        }
    }
    crashChainCount = crash;
    bombChainCount = bomb;
    auto show = [this](const char* name, int count, int usual, const std::string& text) {
        auto* label = layout ? layout->GetUIComponent<Label>(name) : nullptr;
        if (!label) return;
        label->setString(text);
        label->setColor(count == usual ? engine::Color3B::white : count > usual ? kHarder : kEasier);
    };
    crash = std::max(crash, 1);
    bomb = std::max(bomb, 1);
    show("cpChainCountLabel", crash, 6, crash == bomb ? "-" : std::to_string(crash));
    show("scpChainCountLabel", bomb, 12, std::to_string(bomb));
}

void BattleFooterLayer::light(int state) {
    constexpr const char* kBackgrounds[] = {nullptr, "cpBG", "scpBG"};
    auto play = [this, &kBackgrounds](const char* timeline) {
        if (crackPreviewState == 0 || !layout) return;
        if (auto* background = layout->GetChildLayer(kBackgrounds[crackPreviewState])) {
            background->playTimeline(timeline);
        }
    };
    play("inactive");
    crackPreviewState = state;
    play("active");
}

void BattleFooterLayer::onStartCrackPreview(int count) {
    if (count >= bombChainCount && crackPreviewState != 2) {
        light(2);
    } else if (count >= crashChainCount && crackPreviewState != 1) {
        light(1);
    } else if (crackPreviewState != 0) {
        light(0);
    }
}

void BattleFooterLayer::onEndCrackPreview() {
    light(0);
}

// ---- Buttons ----

void BattleFooterLayer::OnTouchEnded(Touch*, Node* node) {
    const std::string name = Drelm::Framework::UI::Component::UIInputComponent::nameOf(node);
    if (name == "ChatButton" && openChat) openChat();
    if (name == "AutoGrindButton" &&
        !SettingLayer::isDisableState(BattleManager::getInstance()->getCurrentState().getStateId()))
        showAutoStopDialog();
    if (name == "feverRequest" && feverReady && !AutoPlayLayer::getInstance()->isAuto()) {
        TouchEventDispatcher::getInstance()->triggerTouch(BattleTouchEventId::Fever, this);
    }
}

void BattleFooterLayer::setChatOpenButtonEnabled(bool on) {
    chatEnabled = on;
    auto* button = layout ? layout->GetUIComponent("ChatButton") : nullptr;
    if (auto* input = dynamic_cast<Drelm::Framework::UI::Component::UIInputComponent*>(button)) {
        input->setTouchEnabled(on);
    }
    auto* image = layout ? layout->GetUIComponentAtAll<engine::Sprite>("ChatButtonImage") : nullptr;
    if (image) image->setSpriteFrame(on ? "btn_Chat.png" : "btn_ChatOff.png");
}

// ---- A battle that repeats itself ----

void BattleFooterLayer::showLoop(bool on) {
    layout->setShown("AutoGrindButton", on);
    layout->setShown("ChatButtonImage", !on);
    layout->setText("allLoopCountLabel", Number::toString(AutoPlayModel::getLoopTotalCount()));
    layout->setText("LoopCountLabel", Number::toString(AutoPlayModel::getLoopCount()));
}

Vec2 BattleFooterLayer::getAutoStopButtonPos() const {
    return layout ? layout->convertToWorldSpace(layout->GetChildLayer("stopLoopButtonLayer")->getPosition())
                  : getPosition();
}

void BattleFooterLayer::showAutoStopDialog() {
    if (std::exchange(isAsking, true)) return;
    AutoPlayLayer::getInstance()->setAuto(false);
    auto* dialog = DialogLayer::showYesNoDialog(
        Quorvane::Localized::textOf("BattleResultSummaryView", "AUTOPLAY_LOOP_STOP"),
        engine::whileAlive(this, [this](auto*, auto button) {
            isAsking = false;
            if (button == DialogLayer::No) return AutoPlayLayer::getInstance()->setAuto(true);
            AutoPlayModel::resetAutomaticallyLoop();
            if (layout) showLoop(false);
        }));
    if (dialog) dialog->setTag(BattleSceneBase::kWindowTag);
}

}  // namespace Battle
