#include "Classes/Battle/View/Dialog/SettingLayer.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/View/Scene/TouchEventDispatcher.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Main/CaptionBar.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UINodeButton;
using Quorvane::Localized;

namespace Battle {
namespace {

constexpr int kRaid = 8, kTotalWar = 15;
constexpr float kBoardHeight = 483, kFooterHeight = 70;

struct Button {
    const char* name;
    BattleTouchEventId event;
    const char *label, *text;
};
constexpr Button kButtons[] = {
    {"soundSettingBtn", BattleTouchEventId::SoundSetting, "lab_Sound", "SETTING_SOUND"},
    {"displaySettingBtn", BattleTouchEventId::DisplaySetting, "lab_Display", "SETTING_DISPLAY"},
    {"multiSettingBtn", BattleTouchEventId::MultiSetting, "lab_Multi", "SETTING_MULTI"},
    {"giveupBtn", BattleTouchEventId::Giveup, "lab_Giveup", "BUTTON_GIVEUP"},
};

AreaNode* area() {
    return BattleNode::getInstance()->getAreaNode();
}

bool isCurrentStateIn(const std::vector<int>& states) {
    int state = BattleManager::getInstance()->getCurrentState().getStateId();
    return std::find(states.begin(), states.end(), state) != states.end();
}

}  // namespace

const std::vector<int>& SettingLayer::getDisableStates() {
    static const std::vector<int> states{StateId::FeverVoting, StateId::FeverSwitching, StateId::FeverStart,
                                         StateId::Fever,       StateId::FeverEnd,       StateId::PartyDead,
                                         StateId::Continue,    StateId::Gameover,       StateId::BattleEnd,
                                         StateId::Exit,        StateId::EnemyEscaped,   StateId::TryAgain};
    return states;
}

const std::vector<int>& SettingLayer::getSuspendingStates() {
    static const std::vector<int> states{
        StateId::Progression, StateId::FloorStart, StateId::BossFloorStart,    StateId::PartyAttack,
        StateId::EnemyAttack, StateId::EnemySkill, StateId::DecreaseEnemyTurn, StateId::EnemyCounter};
    return states;
}

bool SettingLayer::isDisableState(int stateId) {
    const std::vector<int>& states = getDisableStates();
    return std::find(states.begin(), states.end(), stateId) != states.end();
}

bool SettingLayer::canSuspend() {
    return isCurrentStateIn(getSuspendingStates());
}

bool SettingLayer::isAvailable() {
    return available && !isCurrentStateIn(getDisableStates()) && !isBattleEnded();
}

bool SettingLayer::isBattleEnded() {
    return !area()->hasNext() && area()->getCurrentFloor()->isEnemyAllDead();
}

// ---- What it shows ----

SettingLayer* SettingLayer::create() {
    return engine::make<SettingLayer>();
}

bool SettingLayer::init() {
    if (!Layer::init()) return false;
    addChild(engine::ColorLayer::create(engine::Color4B(0, 0, 0, 128)), 0);
    bool isAlone = !BattleNode::getInstance()->isCooperative();
    int quest = area()->getQuestType();
    bool isOrdinary = isAlone && quest != kRaid && quest != kTotalWar;
    if (!addCaption(isOrdinary) || !addMenu(isAlone)) return false;
    if (isOrdinary) scheduleUpdate();
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    for (int state : getDisableStates()) {
        BattleManager::getInstance()->GetState(state)->SetDelegator(State::PhaseBegin, this,
                                                                    &SettingLayer::remove);
    }
    return true;
}

SettingLayer::~SettingLayer() {
    if (BattleManager* battle = BattleManager::getInstance()) {
        if (suspended) battle->UnlockStateTransition();
        battle->removeDelegateFromAllStates(this);
    }
    Node* screen = engine::Director::getInstance()->getRunningScene();
    if (Node* question = screen ? screen->getChildByTag(kResetTag) : nullptr) question->removeFromParent();
}

bool SettingLayer::addCaption(bool withTurnReset) {
    caption = engine::make<CaptionBar>();
    if (!caption) return false;
    caption->setBackButtonVisible(true);
    caption->setBackButtonCallback([this] { onBackButtonClicked(caption); });
    caption->setCaption("Settings", false, 150);
    if (withTurnReset) {
        caption->setMultiButtonText(Localized::textOf("BattleScene", "TURN_RESET_BUTTON"));
        caption->setMultiButtonCallback([this] { askForTurnReset(); });
    }
    caption->setMultiButtonVisible(withTurnReset);
    addChild(caption, 2);
    return true;
}

bool SettingLayer::addMenu(bool isAlone) {
    menu = CCBManager::getInstance()->readFile<UILayer>("asset/interface/ui/duv_GameSetting.ccbi");
    if (!menu) return false;
    Size window = getContentSize(), size = menu->getContentSize();
    menu->setPosition((window.width - size.width) / 2, (window.height - size.height) / 2);
    addChild(menu, 1);
    auto say = [this](const char* name, const std::string& text) {
        if (auto* label = menu->GetUIComponent<engine::Label>(name)) label->setString(text);
    };
    say("lab_Quest", area()->getAreaName());
    say("lab_Area", area()->getStageName());
    say("lab_Difficulty", area()->getDifficultyName());
    say("lab_NowStage", std::to_string(area()->getCurrentFloor()->getIndex()));
    say("lab_MaxStage", std::to_string(area()->getFloors().size()));
    for (const Button& button : kButtons) {
        say(button.label, Localized::textOf("BattleScene", button.text));
        menu->AddInputDelegate(button.name, this);
    }
    if (!isAlone) menu->playTimeline("Multiplayer");
    // The two lie in one place.
    auto* unused = menu->GetUIComponent<UINodeButton>(isAlone ? "multiSettingBtn" : "displaySettingBtn");
    if (unused) {
        unused->setTouchEnabled(false);
        unused->SetEnabled(false);
    }
    return true;
}

void SettingLayer::showMenu(bool on) {
    menu->setVisible(on);
    caption->setVisible(on, false, false);
}

// ---- What the player does ----

void SettingLayer::update(float) {
    if (!canSuspend()) return;
    BattleManager::getInstance()->LockStateTransition();
    suspended = true;
    unscheduleUpdate();
}

void SettingLayer::remove() {
    runAction(engine::RemoveSelf::create());
}

void SettingLayer::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    for (const Button& button : kButtons) {
        if (name != button.name) continue;
        remove();
        return TouchEventDispatcher::getInstance()->triggerTouch(button.event, this);
    }
}

void SettingLayer::onKeyReleased(engine::KeyCode code, Event* event) {
    Node* screen = engine::Director::getInstance()->getRunningScene();
    auto* question = dynamic_cast<DialogLayer*>(screen ? screen->getChildByTag(kResetTag) : nullptr);
    question ? question->onKeyReleased(code, event) : remove();
}

void SettingLayer::askForTurnReset() {
    showMenu(false);
    auto goBack = [self = engine::WeakPtr<SettingLayer>(this)] {
        if (self.get()) self->showMenu(true);
    };
    auto answered = [goBack](auto*, DialogLayer::ButtonID button) {
        button == DialogLayer::Yes ? BattleMediator::resetTurn(goBack) : goBack();
    };
    auto* question =
        DialogLayer::showYesNoDialog(Localized::textOf("BattleScene", "TURN_RESET_DESCRIPTION"), answered);
    if (!question) return showMenu(true);
    question->setBackgroundColor({0, 0, 0, 0});
    float bottom = kBoardHeight / 2 + kFooterHeight + Quorvane::Internal::DeviceWrapper::getMarginBottom();
    question->setPositionY(bottom - getContentSize().height / 2);
    question->setTag(kResetTag);
}

}  // namespace Battle
