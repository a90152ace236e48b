#include "Classes/Battle/View/Dialog/SettingLayer.h"

#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Battle/View/Scene/TouchEventDispatcher.h"
#include "libs/Quorvane/Text/Localized.h"

#include <algorithm>

namespace Battle {
namespace {

bool available = true;

std::string text(const char* key) {
    return Quorvane::Localized::textOf("BattleScene", key);
}

void endSuspension() {
    if (BattleSceneBase* scene = BattleSceneBase::getInstance()) scene->endSuspension();
}

}  // namespace

SettingLayer* SettingLayer::create() {
    auto dialog = RefPtr<SettingLayer>::adopt(new SettingLayer);
    auto answered = [](auto*, ButtonID button) {
        endSuspension();
        if (button != Button1) return;
        TouchEventDispatcher::getInstance()->triggerTouch(BattleTouchEventId::Giveup, nullptr);
    };
    if (!dialog->init(text("SETTING_TITLE"), nullptr, nullptr, answered)) return nullptr;
    dialog->setDialogType(DialogType::TwoButton, text("BUTTON_GIVEUP"), text("BUTTON_CONTINUE"), "");
    dialog->setBackgroundColor(engine::Color4B(0, 0, 0, 150));
    if (BattleSceneBase* scene = BattleSceneBase::getInstance()) scene->requestSuspension();
    dialog->retain();
    dialog->autorelease();
    return dialog;
}

void SettingLayer::remove() {
    endSuspension();
    removeFromParent();
}

void SettingLayer::setAvailable(bool on) {
    available = on;
}

bool SettingLayer::isAvailable() {
    return available;
}

bool SettingLayer::isDisableState(int stateId) {
    static constexpr int kStates[] = {StateId::FeverVoting, StateId::FeverSwitching, StateId::FeverStart,
                                      StateId::Fever,       StateId::FeverEnd,       StateId::PartyDead,
                                      StateId::Continue,    StateId::Gameover,       StateId::BattleEnd,
                                      StateId::Exit,        StateId::EnemyEscaped,   StateId::TryAgain};
    return std::find(std::begin(kStates), std::end(kStates), stateId) != std::end(kStates);
}

}  // namespace Battle
