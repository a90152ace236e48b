/*
 * Builds a page of buttons and toggles and turns each tap into a change of the running battle.
 * nodeSetting gives every row a tag; buttons come back through didTapButtonCallBack and toggles
 * through didControlCallBack, where the tag picks the work. The toggles of kSwitches are kept as
 * flags in DebugSetting, the tap limit in the battle's model and the speed in the engine's
 * scheduler, so the page holds no state of its own and reads all three again when it is built.
 * BattleNode must exist by then.
 */
#include "Classes/debug/Menu/ModeDebugLayer.h"

#include "Classes/Battle/Common/Damage/DamageCalculator.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Fever/PuzzleParamSetting.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "Classes/debug/DebugSetting.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using namespace Battle;

namespace {

// Buttons and toggles share these numbers, so none may repeat. 7 to 12 are taken too, as plain
// numbers in kSwitches.
enum Tag {
    kBack = 1,
    kDamageFiles = 2,
    kPuzzleFile = 3,
    kFiveSeconds = 4,
    kTenSeconds = 5,
    kNoBackground = 6,
    kPauseMode = 13,
    kRevive = 14,
    kFaster = 15,
    kSlower = 16,
};

struct Switch {
    float y;  // below the upper edge
    const char* text;
    int tag;
    const char* flag;
    const char* message = nullptr;  // tells the battle's displays
};
// A plain flag needs no code beyond its row here: nodeSetting draws it and didControlCallBack
// finds it by tag. Its y must miss the rows placed by hand, such as the button at 570 between 485
// and 620.
constexpr Switch kSwitches[] = {
    {310, "背景透過", kNoBackground, "InvisibleBackgroundMode"},
    {360, "中断セーブデータ書きだし", 7, "ContinueJsonToText"},
    {435, "MultiCountDown無効化", 8, "InvalidationCountDown"},
    {485, "一時停止モード", kPauseMode, "PauseUpdateStateMode"},
    {620, "攻撃短縮モード", 9, "SkipAttackAnimation", "SkipSetting"},
    {670, "号令スキップ(順繰り)", 10, "SkipAllAttackCommandA", "AllAttackCommandA"},
    {720, "カウント書換え5520", 12, "DummyCount"},
    {770, "裏ビーム非表示", 11, "AlwaysBackgroundBeamOff"},
};

constexpr const char* kSpeedName = "TIME_SPEED";

engine::Scheduler& scheduler() {
    return *engine::Director::getInstance()->getScheduler();
}

std::string speedText() {
    return Quorvane::Number::format(scheduler().getTimeScale(), "%.1f") + "倍速";
}

// The Setting lives only for this call, and onLoaded runs only after a successful load.
template <class Setting>
void reload() {
    Setting setting;
    if (setting.canLoad() && setting.load()) setting.onLoaded();
}

// Each missing file adds a line break and its name, so the result can follow a heading directly,
// and an empty result means that all files are there.
std::string missingOf(std::initializer_list<const char*> files) {
    std::string missing;
    for (const char* file : files) {
        if (!Quorvane::File::isExist(engine::Files::writablePath() + file))
            missing += std::string("\n") + file;
    }
    return missing;
}

// Every tag but kFiveSeconds gives 10, so callers must have checked that it is one of the two.
int tapSeconds(int tag) {
    return tag == kFiveSeconds ? 5 : 10;
}

}  // namespace

void ModeDebugLayer::nodeSetting() {
    const float top = getContentSize().height;
    const int limit = BattleNode::getInstance()->getStageTapTimeLimit();
    setLabel("モード設定", 55, {10, top - 60});
    setLabelButton("ダメージ設定ファイルの読込", {40, top - 110}, kDamageFiles);
    setLabelButton("Puzzle調整設定ファイルの読込", {40, top - 160}, kPuzzleFile);
    // A limit other than 5 or 10 leaves both toggles off.
    setToggleButton("時間制限設定(５秒)", {40, top - 210}, limit == 5, kFiveSeconds);
    setToggleButton("時間制限設定(10秒)", {40, top - 260}, limit == 10, kTenSeconds);
    for (const Switch& one : kSwitches) {
        const bool on = DebugSetting::getInstance()->loadFlagData(one.flag);
        Node* row = setToggleButton(one.text, {40, top - one.y}, on, one.tag);
        if (one.tag == 7) row->setScale(0.7f);
    }
    setLabel("書きだし先「/Documents/json.txt」", 20, {40, top - 385});
    setLabel("ポーズボタンを押すとステートの切り替わりが止まります\nステートが表示されるようになります", 20,
             {40, top - 520})
        ->setScale(0.75f);  // between its neighbours
    setLabelButton("敵復活", {40, top - 570}, kRevive);
    setLabelButton("ー", {40, top - 820}, kSlower);
    // changeSpeed finds the label again by this name.
    setLabel(speedText(), 42, {100, top - 820})->setName(kSpeedName);
    setLabelButton("＋", {240, top - 820}, kFaster);
    setLabelButton("もどる", {getContentSize().width * 0.5f - 75, 20}, kBack);
    shrinkToFit();
}

void ModeDebugLayer::didTapButtonCallBack(Ref* sender, int tag) {
    switch (tag) {
        case kBack:
            return returnMainDebugLayer();
        case kDamageFiles: {
            reload<DamageCalculator>();
            // The answer depends on which files are in the writable path, not on what reload did.
            const std::string missing = missingOf({"blockBreakTable.csv", "damageSetting.csv",
                                                   "PlayerRateTable.csv", "ControlUnitRateTable.csv"});
            DialogLayer::showOKDialog(missing.empty() ? "done" : "ファイルがありません" + missing, nullptr);
            return;
        }
        case kPuzzleFile:
            return reload<PuzzleParamSetting>();
        case kRevive:
            return reviveEnemies();
        case kFaster:
            return changeSpeed(0.1f);
        case kSlower:
            return changeSpeed(-0.1f);
        default:
            return;
    }
}

void ModeDebugLayer::didControlCallBack(Ref* sender, ControlEvent event, int tag) {
    // The cast is unchecked: only toggles may report here.
    const bool on = static_cast<ToggleButton*>(sender)->isOn();
    // The two limits have no row in kSwitches, so they must be handled before the search, which
    // would drop them.
    if (tag == kFiveSeconds || tag == kTenSeconds) return limitTaps(on, tag);
    const auto* one =
        std::find_if(std::begin(kSwitches), std::end(kSwitches), [tag](auto& row) { return row.tag == tag; });
    if (one == std::end(kSwitches)) return;
    DebugSetting::getInstance()->saveDebugData(one->flag, on);
    if (tag == kPauseMode) DebugSetting::getInstance()->saveDebugData("ShowStateLabel", on);
    if (tag == kNoBackground) BattleSceneBase::getInstance()->getBattleLayer()->setVisible(!on);
    // The flag is saved by now, so without a BattleManager only the message is left out.
    if (!one->message || !BattleManager::getInstance()) return;
    auto* message = new Message(MessageType::DebugMode);
    message->SetValue("SettingTarget", std::string(one->message));
    message->SetValue("Value", on);
    BattleManager::getInstance()->PostMessage(message);
}

// One of the two, or neither.
void ModeDebugLayer::limitTaps(bool on, int tag) {
    BattleNode* battle = BattleNode::getInstance();
    if (on) {
        const int otherTag = tag == kFiveSeconds ? kTenSeconds : kFiveSeconds;
        // The row and the toggle inside it carry the same tag, hence two lookups with one number.
        if (Node* row = getChildByTag(otherTag)) row->getChildByTag<ToggleButton*>(otherTag)->setOn(false);
        battle->GetModel()->SetValue("tap_time_limit", tapSeconds(tag));
    } else if (battle->getStageTapTimeLimit() == tapSeconds(tag)) {
        battle->GetModel()->SetValue("tap_time_limit", -1);
    }
}

void ModeDebugLayer::reviveEnemies() {
    for (EnemyLayer* enemy : BattleSceneBase::getInstance()->getBattleLayer()->getEnemyLayers()) {
        // The node and its layer each have their own resurrection. Nothing waits for the layer's,
        // so its callback is empty.
        enemy->getEnemyNode()->resurrection();
        enemy->resurrection([](EnemyLayer*) {});
    }
}

void ModeDebugLayer::changeSpeed(float step) {
    // Never slower than normal: at 1.0 a step of -0.1 stays at 1.0, while a step up gives 1.1.
    // There is no upper bound.
    scheduler().setTimeScale(std::max(1.0f, scheduler().getTimeScale() + step));
    getChildByName<engine::Label*>(kSpeedName)->setString(speedText());
}
