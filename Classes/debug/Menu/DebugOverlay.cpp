/*
 * Adds debug displays and buttons to a battle scene and keeps them in step with the saved flags.
 * The constructor puts all of them into the scene and keeps plain pointers, so the scene must
 * outlive this object. `update` reads the flags again on each call, which is how a switch in the
 * menu takes effect without telling the overlay. Logs take another path: the overlay is registered
 * with battle states and prints when their phases end.
 */
#include "Classes/debug/Menu/DebugOverlay.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/debug/DebugSetting.h"
#include "Classes/debug/Log/DebugAttackLogLayer.h"
#include "Classes/debug/Log/DebugLogger.h"
#include "Classes/debug/Menu/DebugGameInfoLayer.h"
#include "Classes/debug/Menu/IDebugBattleSceneBase.h"
#include "Classes/debug/Menu/MainDebugLayer.h"
#include "Classes/debug/Panel/DebugPanelMarks.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/Menu.h"

#include <cstdlib>
#include <string>

namespace Battle {
namespace {

using engine::Label;

constexpr int kMarksZOrder = 99990;  // below the pages

bool flag(const char* key) {
    return DebugSetting::getInstance()->loadFlagData(key);
}

// Gives the lower left corner for a node to sit in the middle: 640 wide in a parent of 768 starts
// at 64.
Vec2 centred(const Node& node, const Node& parent) {
    const Size room = parent.getContentSize(), size = node.getContentSize();
    return {(room.width - size.width) * 0.5f, (room.height - size.height) * 0.5f};
}

}  // namespace

// The battle manager and the states named at the end must already exist, because callbacks are
// registered here.
DebugOverlay::DebugOverlay(BattleSceneBase& scene, IDebugBattleSceneBase& tools)
    : scene(scene), tools(tools) {
    using Quorvane::Internal::DeviceWrapper;
    const Size size = scene.getContentSize();
    debugButton = engine::MenuItem::create([this](Ref*) { showMainDebugLayer(); });
    // The item has no picture, so this size alone gives it an area to touch.
    debugButton->setContentSize({64, 64});
    // Sideways it follows a centred column 640 wide: x is 52 in a scene of 640 and 116 in one of
    // 768.
    debugButton->setPosition(
        (size.width - 640) * 0.5f + 52,
        size.height - (DeviceWrapper::getMarginTop() + 77 + DeviceWrapper::getMarginBottom()));

    auto* caption = Label::createWithSystemFont("ポーズボタン", "arial", 30);
    caption->setColor(engine::Color3B::black);
    pauseButton = engine::MenuItemLabel::create(caption, [this](Ref*) { togglePause(); });
    pauseButton->setPosition(size.width * 0.5f, size.height - 60);
    // Stays off until `showPause` finds that the mode is chosen.
    pauseButton->setEnabled(false);
    pauseButton->setVisible(false);

    auto* menu = engine::Menu::create();
    menu->addChild(debugButton);
    menu->addChild(pauseButton);
    menu->setPosition(Vec2());
    // Above the pages, which are added at 100000 or below. The debug button is therefore disabled
    // while the menu is open.
    scene.addChild(menu, 999999);

    stateLabel = addLabel();
    feverBreakLabel = addLabel();
    statsBackdrop = engine::ColorLayer::create({0, 0, 0, 200}, 190, 80);
    statsBackdrop->setVisible(engine::Director::getInstance()->isDisplayStats());
    scene.addChild(statsBackdrop, 99999999);
    gameInfo = engine::make<DebugGameInfoLayer>();
    gameInfo->setPosition(size.width - 300, 0);
    gameInfo->setVisible(flag("ShowGameInfo"));
    scene.addChild(gameInfo, 99999999);
    attackLog = engine::make<DebugAttackLogLayer>();
    attackLog->setPosition(centred(*attackLog, scene));
    attackLog->setVisible(false);
    scene.addChild(attackLog, 99999);

    panelMarks = engine::make<DebugPanelMarks>();
    scene.addChild(panelMarks, kMarksZOrder);

    // Registers a method for the end of a state's phase, with `this` as the receiver that the
    // destructor later removes.
    auto atEndOf = [&](int id, void (DebugOverlay::*flush)()) {
        scene.getBattleManager()->GetState(id)->SetDelegator(State::PhaseEnd, this, flush);
    };
    atEndOf(StateId::Skill, &DebugOverlay::flushSkillLog);
    atEndOf(StateId::PartyAttack, &DebugOverlay::flushSkillLog);
    atEndOf(StateId::FeverAttack, &DebugOverlay::flushSkillLog);
    atEndOf(StateId::FeverAttack, &DebugOverlay::flushFeverLog);
    atEndOf(StateId::PartyRotate, &DebugOverlay::flushTurnLog);
    atEndOf(StateId::PartyRotate, &DebugOverlay::flushTotalLog);
}

DebugOverlay::~DebugOverlay() {
    // The states hold this object as a receiver; left registered, they would call it after its
    // end. The manager must still exist here.
    scene.getBattleManager()->removeDelegateFromAllStates(this);
}

Label* DebugOverlay::addLabel() {
    const Size window = engine::Director::getInstance()->getWinSize();
    auto* label = Label::createWithSystemFont("", "arial", 35);
    label->setColor(engine::Color3B::black);
    // Placed by the window's size, where the buttons go by the scene's. The text stays empty until
    // an update fills it.
    label->setPosition(window.width * 0.5f, window.height - 80);
    scene.addChild(label, 1111111);
    return label;
}

void DebugOverlay::update() {
    updateStateLabel();
    updateFeverLabel();
    gameInfo->setVisible(flag("ShowGameInfo"));
    // The figures are gathered only while they are seen.
    if (gameInfo->isVisible()) gameInfo->updateLabel();
    showPause();
    attackLog->setVisible(flag("ShowDamageCaluculation"));
    statsBackdrop->setVisible(engine::Director::getInstance()->isDisplayStats());
    panelMarks->refresh();
    updateRaidMessages();
}

void DebugOverlay::updateStateLabel() {
    const bool isShown = flag("ShowStateLabel");
    stateLabel->setVisible(isShown);
    if (!isShown) return;
    stateLabel->setString(scene.getBattleManager()->getCurrentStateName());
    stateLabel->setColor(engine::Color3B::white);
    stateLabel->enableOutline(engine::Color4B::black, 3);
}

void DebugOverlay::updateFeverLabel() {
    if (!flag("ShowFeverBreakCount")) return feverBreakLabel->setVisible(false);
    const int count = scene.getPuzzleLayer() ? scene.getPuzzleLayer()->getFeverBreakCount() : -1;
    // -1 is also what a scene without a puzzle gives. The label is then left alone, with its last
    // text and visibility.
    if (count == -1) return;
    feverBreakLabel->setString("フィーバー " + std::to_string(count) + "個破壊");
    feverBreakLabel->setVisible(true);
}

// Samples of what a raid's battle tells, at chance moments.
void DebugOverlay::updateRaidMessages() {
    static constexpr struct {
        const char* text;
        int number;
    } kSamples[] = {{"(ユーザー名)さんがバトルに参加！\n〇〇人が(ボス名)に挑戦中！", 10},
                    {"(ユーザー名)さんが(ボス名)を撃破！", 15},
                    {"(ユーザー名)さんが9999999999ダメージ！", 20},
                    {"(ボス名)がバトルを離脱！", 25}};
    if (!flag("RaidMessage")) return;
    // Counts updates down to the next message. It starts at 0, so the first one comes at once when
    // the flag is set; with the flag off the count stands still.
    if (raidMessageFrames > 0 && --raidMessageFrames > 0) return;
    // Gives 30, 50, 70, 90 or 110 updates.
    raidMessageFrames = std::rand() % 5 * 20 + 30;
    // The 4 must match the number of samples.
    const auto& sample = kSamples[std::rand() % 4];
    scene.getBattleLayer()->addSystemMessage(sample.number, sample.text);
}

void DebugOverlay::togglePause() {
    DebugSetting::getInstance()->saveDebugData("PauseUpdateState", !flag("PauseUpdateState"));
    // Applies the new flag at once instead of waiting for the next update.
    showPause();
}

// The battle ends its present state and stands still there.
void DebugOverlay::showPause() {
    const bool isOffered = flag("PauseUpdateStateMode");
    const bool isPaused = flag("PauseUpdateState");
    pauseButton->setEnabled(isOffered);
    pauseButton->setVisible(isOffered);
    pauseButton->setString(isPaused ? "ポーズ中" : "ポーズボタン");
    // Runs in each update, so a hold is taken only if there is none yet. Dropping the pointer
    // gives it up, also when the mode is switched off while the pause flag stays saved; choosing
    // the mode again then pauses again.
    if (!isOffered || !isPaused) {
        pause.reset();
    } else if (!pause) {
        pause = BattleManager::holdState();
    }
}

void DebugOverlay::showMainDebugLayer() {
    // The menu's tools change the battle, so outside the player's input the tap does nothing.
    if (!scene.getBattleManager()->getCurrentState().isRunning(StateId::PlayerInput)) return;
    auto* menu = MainDebugLayer::create(&tools);
    if (!menu) return;
    menu->setPosition(centred(*menu, scene));
    scene.addChild(menu, 100000);
    // Prevents a second menu over the first. Only after the menu is known to exist, or the button
    // would stay dead with nothing to close.
    debugButton->setEnabled(false);
}

void DebugOverlay::enableDebugButton() {
    debugButton->setEnabled(true);
}

void DebugOverlay::flushSkillLog() {
    // Each flush asks for a logger by its own number, so this must be the number under which the
    // lines were written.
    DebugLogger::getInstance<10>()->printAll(nullptr);
}
void DebugOverlay::flushFeverLog() {
    DebugLogger::getInstance<1000>()->printAll(nullptr);
}
void DebugOverlay::flushTurnLog() {
    DebugLogger::getInstance<1111111>()->printAll(nullptr);
}
void DebugOverlay::flushTotalLog() {
    DebugLogger::getInstance<9999>()->printAll(nullptr);
}

}  // namespace Battle
