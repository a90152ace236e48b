/*
 * Builds the battle log's panel and ties it to the battle. init() puts up the controls and the
 * list, registers the writing methods with the battle's states and records the units' starting
 * values; from then on the states call those methods, whose text ends up in the list. The battle
 * manager and the party must exist before init(). Showing, hiding and the buttons affect only the
 * panel and its list, not what is registered.
 */
#include "Classes/debug/Log/DebugAttackLogLayer.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "Classes/debug/DebugSetting.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"

using namespace Battle;

namespace {

// Given to the controls in init(); the callbacks tell by them which one was used.
enum Tag { kClear, kTransparent };

}  // namespace

// The states hold this object as their delegate and would call it after its end if it didn't
// withdraw. The manager may be gone before the panel, hence the check.
DebugAttackLogLayer::~DebugAttackLogLayer() {
    if (auto* battle = BattleManager::getInstance()) battle->removeDelegateFromAllStates(this);
}

bool DebugAttackLogLayer::init() {
    if (!DebugLayer::init()) return false;
    const float top = getContentSize().height - 50;
    setLabel("《ログ》", 35, {40, top});
    setLabelButton("ログクリア", {200, top}, kClear)->setScale(0.7f);
    setToggleButton("タップ透過", {370, top}, false, kTransparent)->setScale(0.7f);
    // The panel starts out hidden, so it must not take touches until setVisible(true).
    setTouchEnabled(false);
    logLayer = engine::make<LogLayer>();
    if (!logLayer) return false;
    addChild(logLayer);

    // In one state and phase the first row comes first.
    using Log = DebugAttackLogLayer;
    // Skill's exit is listed twice, so the order of the rows matters there: endPartyAttack runs
    // before endEnemyAttack.
    const struct {
        int state;
        State::PhaseType phase;
        void (Log::*write)();
    } phases[] = {
        {StateId::AppearEnemy, State::PhaseBegin, &Log::beginAppearEnemy},
        {StateId::AbilitySkill, State::PhaseBegin, &Log::beginPartyTurn},
        {StateId::PartyRotate, State::PhaseBegin, &Log::beginPartyTurn},
        {StateId::PartyAttack, State::PhaseExit, &Log::endPartyAttack},
        {StateId::FeverAttack, State::PhaseExit, &Log::endPartyAttack},
        {StateId::Skill, State::PhaseExit, &Log::endPartyAttack},
        {StateId::EnemyBadStatusDamage, State::PhaseExit, &Log::endPartyAttack},
        {StateId::EnemyAttack, State::PhaseExit, &Log::endEnemyAttack},
        {StateId::EnemySkill, State::PhaseExit, &Log::endEnemyAttack},
        {StateId::PuzzleEnd, State::PhaseExit, &Log::endEnemyAttack},
        {StateId::BadStatusDamage, State::PhaseExit, &Log::endEnemyAttack},
        {StateId::Skill, State::PhaseExit, &Log::endEnemyAttack},
        {StateId::DecreaseStatusTurn, State::PhaseBegin, &Log::onDecreaseUnitStatusTurn},
        {StateId::DecreaseEnemyStatusTurn, State::PhaseBegin, &Log::onDecreaseEnemyStatusTurn},
        {StateId::DecreaseFieldStatusTurn, State::PhaseBegin, &Log::onDecreaseFieldStatusTurn},
        {StateId::TotalWarDecreaseFieldStatusTurn, State::PhaseBegin, &Log::onDecreaseFieldStatusTurn},
        {StateId::FeverStart, State::PhaseBegin, &Log::beginFeverStart}};
    BattleManager* battle = BattleManager::getInstance();
    for (const auto& row : phases) battle->GetState(row.state)->SetDelegator(row.phase, this, row.write);
    // These listen to messages whatever state the battle is in, unlike the rows above, which
    // belong to one state each.
    for (const auto write : {&Log::onEnemyDamaged, &Log::onPartyDamaged, &Log::onHeal, &Log::onInvokeSkill,
                             &Log::onInvokeCrashSkill, &Log::onInvokeUnitBuff, &Log::onInvokeEnemyBuff,
                             &Log::onInvokeRemoveEnhance, &Log::onChangeFormEnemy,
                             &Log::onInvokeBlockBreakSkill, &Log::onDebugLog}) {
        battle->GetState(StateId::Any)->SetDelegatorM(State::PhaseMessage, this, write);
    }
    // Without these records the first updateStatus() could only store the units and would miss
    // what changed until then.
    for (UnitNode* unit : PartyNode::ofBattle()->getUnitList()) {
        prevUnitStatuses.push_back({unit->getIndex(), unit->peek(&CharacterNode::getAttack),
                                    unit->peek(&UnitNode::getHeal), unit->peek(&CharacterNode::getDefense),
                                    unit->getMaxTapCount()});
    }
    return true;
}

void DebugAttackLogLayer::setVisible(bool visible) {
    // Only a real change builds or drops the list, so asking twice costs nothing more than placing
    // the panel again.
    if (visible != shown) {
        visible ? logLayer->showLogs() : logLayer->hideLogs();
        setTouchEnabled(visible);
        shown = visible;
    }
    const Size window = engine::Director::getInstance()->getWinSize();
    // Shown, the anchor point sits in the middle of the window. Hidden, the lower left corner sits
    // at the window's upper right, which puts the panel outside: for 640 by 960 that is (320, 480)
    // against (640, 960).
    ignoreAnchorPointForPosition(!visible);
    setPosition(Vec2(window) * (visible ? 0.5f : 1));
}

void DebugAttackLogLayer::didTapButtonCallBack(Ref*, int tag) {
    if (tag == kClear) clear();
}

void DebugAttackLogLayer::didControlCallBack(Ref* sender, ControlEvent, int tag) {
    if (tag != kTransparent) return;
    // The cast relies on this tag being given to the toggle button alone.
    const bool on = static_cast<ToggleButton*>(sender)->isOn();
    DebugSetting::getInstance()->saveDebugData("TouchablePuzzle", on);
    // On lets touches through to the puzzle, so the list must stop scrolling at the same time.
    setSwallowsTouches(!on);
    logLayer->setScrollable(!on);
}
