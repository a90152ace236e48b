/*
 * Offers the battle options as switches built from one table, stores them on OK and carries some
 * of them into a battle that is running. The map from setting key to button links the steps: build
 * fills it, closed writes what it holds, and applyToBattle reads it through isOn. Skipping and
 * automatic skipping are tied together, so the second can't be changed while the first is off.
 * Cooperative battles and fast ones override some choices without changing what is stored.
 */
#include "Classes/View/Setting/ReduceEffectDialogLayer.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Message/AnimationLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/framework/CCBI/CCParticleSystemQuadForCCB.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/text/Label.h"

using engine::SettingsStore;

namespace {

constexpr const char *kReduce = "REDUCE_EFFECT", *kSkip = "SKIP_ATTACK_ANIMATION",
                     *kAutoSkip = "AUTO_SKIP_ATTACK_ANIMATION", *kSkipMessage = "AUTO_SKIP_MESSAGE",
                     *kValue = "CP_VALUE";
constexpr engine::Color3B kInk{65, 66, 88}, kUnusable{153, 153, 153};

struct Option {
    const char* key;
    // Shown when nothing is stored under the key yet.
    bool usual;
    const char *anchor, *label, *text;
    bool isOptional = false;  // not every layout has it
};
constexpr Option kOptions[] = {
    {kValue, true, "CPValueSwitch", "CPValueLabel", "CP_VALUE_LABEL", true},
    {"CHAIN", false, "ChainSwitch", "ChainLabel", "CHAIN_LABEL", true},
    {kReduce, false, "EffectSwitch", "EffectLabel", "EFFECT_LABEL"},
    {kSkip, true, "SkipSwitch", "skipLabel", "SKIP_LABEL"},
    {kAutoSkip, true, "AutoSkipSwitch", "AutoSkipLabel", "AUTO_SKIP_LABEL"},
    {kSkipMessage, false, "MessageSkipSwitch", "MessageSkipLabel", "MESSAGE_SKIP_LABEL"},
    {"SHOW_BOMB_RANGE", true, "BombRangeSwitch", "BombRangeLabel", "BOMB_RANGE_LABEL"},
    {"AUTO_VIBRATION", false, "AutoVibrationSwitch", "AutoVibrationLabel", "AUTO_VIBRATION_LABEL"},
};

bool isLowSpec() {
    return Quorvane::MyBase::application()->getIsLowSpec();
}

}  // namespace

bool ReduceEffectDialogLayer::build(const engine::Color4B& background) {
    const Frame frame{"ReduceEffectDialogLayer", "View/Menu_ReduceEffectDialog_New.ccbi", Size(528, 720),
                      Vec2(0, 100)};
    if (!buildFrame(frame, background)) return false;
    options->playTimeline("new_attack_animation");
    for (const Option& option : kOptions) {
        ToggleButton* button =
            addSwitch(option.anchor, SettingsStore::getBool(option.key, option.usual), [=](bool on) {
                // Compares pointers, not characters. That works as the table's rows hold these
                // very constants; a row with the text typed out again might not match.
                if (option.key == kReduce) effectToggleChanged(on);
                if (option.key == kSkip) skipToggleChanged(on);
            });
        // An optional switch that is missing stays out of the map, so closed leaves its stored
        // value alone.
        if (button) {
            switches[option.key] = button;
        } else if (!option.isOptional) {
            return false;
        }
        engine::Label* label = say(option.label, option.text);
        if (option.key == kAutoSkip) autoSkipLabel = label;
    }
    say("EffectInfoLabel", "EFFECT_INFO_LABEL");
    // Only now are the automatic switch and its label known, which the call needs.
    if (!isOn(kSkip)) skipToggleChanged(false);
    return true;
}

bool ReduceEffectDialogLayer::isOn(const char* key) const {
    auto found = switches.find(key);
    return found != switches.end() && found->second->isOn();
}

// The device can't do without; it isn't forced.
void ReduceEffectDialogLayer::effectToggleChanged(bool on) {
    if (!on && isLowSpec()) showOKDialog(text("WARNING_FORCE_REDUCE_EFFECT"), nullptr);
}

// What isn't shown can't be skipped by itself.
void ReduceEffectDialogLayer::skipToggleChanged(bool on) {
    // The button is there by now: its row isn't optional, so build fails without it before the
    // first call.
    ToggleButton* button = switches[kAutoSkip];
    // Takes the stored value, not the last one shown. With true stored, switching off shows off
    // and switching on again shows on; after an OK while off, false is stored and it stays off.
    button->setOn(on && SettingsStore::getBool(kAutoSkip, true));
    button->setEnabled(on);
    if (autoSkipLabel) autoSkipLabel->setColor(on ? kInk : kUnusable);
}

void ReduceEffectDialogLayer::closed(ButtonID button) {
    if (button != OK) return;
    for (const auto& [key, option] : switches) SettingsStore::setBool(key, option->isOn());
    SettingsStore::setBool("REDUCE_EFFECT_NOTICED", false);
    SettingsStore::flush();
    BackgroundCommunicator::getInstance()->completeClientEvent("change_battle_effect", nullptr,
                                                               [](int code) { showFailure(code); });
    applyToBattle();
}

void ReduceEffectDialogLayer::applyToBattle() const {
    auto* scene = Battle::BattleSceneBase::getInstance();
    auto* battle = Battle::BattleNode::getInstance();
    // Without a running battle the choices are just stored.
    if (!scene || !battle) return;
    const bool isCooperative = battle->isCooperative();
    // Alone, a speed above 1 cuts effects even with the switch off: at 2, false || true gives
    // true. With others the speed doesn't count, just a low-spec device does.
    const bool isForced = isCooperative ? isLowSpec() : SettingsStore::getFloat("BATTLE_SPEED", 1) > 1;
    Drelm::Framework::CCBI::CCParticleSystemQuadForCCB::setCutEffectEnabled(isOn(kReduce) || isForced);
    scene->setCrashReportKeys();
    // The others wait for nobody's menus.
    scene->getEffectLayer()->setIsEnabledAutoSkip(isOn(kSkip) || isCooperative);
    scene->getPartyLayer()->autoSkipAttackAnimation = isOn(kAutoSkip) || isCooperative;
    scene->getAnimationLayer()->setAutoSkipMessage(isOn(kSkipMessage) || isCooperative);
    scene->getPartyLayer()->setShowTotalPower(isOn(kValue));
}
