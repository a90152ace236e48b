/*
 * Runs the show around the fever phase and moves the battle on from it. After the start telop's
 * countdown, beginFever leaves FeverStart and schedules tick, which runs down the clock and posts
 * messages near the end; those for the rush come back through onFeverMessage and change the
 * animations. Broken blocks raise the counts, which drive gauge, arrow and flashes. In FeverEnd a
 * closing telop is shown, and the end of its timeline leads to the next state. Layouts and their
 * parts may be missing: play, write and pop accept null, and a missing telop counts as finished.
 */
#include "Classes/Battle/View/Fever/FeverFXLayer.h"

#include "Classes/Battle/Common/Damage/FeverMessage.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Puzzle/Fever/PuzzleParamSetting.h"
#include "Classes/Battle/View/Fever/NirraFeverFXLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/TextRules.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/ProgressTimer.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cmath>

using Drelm::Framework::CCBI::CCBManager;
using engine::ScaleTo;
using engine::Sequence;
using Quorvane::AudioManager;

namespace Battle {
namespace {

constexpr int kTimerZ = 2, kOverTimerZ = 10;
constexpr float kTimerY = 563;              // over the middle of the half in which the party fights
constexpr float kRush = 2, kFinalRush = 1;  // seconds before the end
// On the counter's scale: at 300 the gauge is full, at 600 the arrow has made two turns.
constexpr float kFirstFlash = 300, kSecondFlash = 600;
constexpr float kCountsPerPercent = 3;
constexpr float kUntilAttack = 0.2f;

// Without a battle the level is 0, which means no bonus time and a factor of 0.
int feverLevel() {
    const BattleNode* battle = BattleNode::getInstance();
    return battle ? battle->getFeverLevel() : 0;
}

float plainFeverTime() {
    if (!My::player()->isTutorialCompleted()) return PuzzleParamSetting::TUTORIAL_FEVER_TIME;
    const BattleNode* battle = BattleNode::getInstance();
    const BattleSceneBase* scene = BattleSceneBase::getInstance();
    // A cooperative battle counts as shared unless a scene says it is played in the single style;
    // without a scene it stays shared.
    bool isShared = battle && battle->isCooperative() && !(scene && scene->isSinglePlayStyle());
    return isShared ? PuzzleParamSetting::MULTI_FEVER_TIME : PuzzleParamSetting::SOLO_FEVER_TIME;
}

// Whole seconds for high levels.
float bonusTimeOf(int level) {
    constexpr int kStep = PuzzleParamSetting::FEVER_LEVEL_STEP;
    const int from = kStep * (PuzzleParamSetting::FEVER_NORMAL_GROUP_COUNT + 1);
    if (level <= from) return 0;
    // Integer division: just the full steps past `from` earn time, so two and a half steps bring
    // the bonus of two.
    return static_cast<float>((level - from) / kStep * PuzzleParamSetting::FEVER_TIME_PER_LEVEL_STEP);
}

void post(int message) {
    BattleManager::getInstance()->PostMessage(new Message(message));
}

}  // namespace

FeverFXLayer::UILayer* FeverFXLayer::readLayout(const char* name) {
    return CCBManager::getInstance()->readFile<FeverFXLayer::UILayer>(
        std::string("asset/interface/battle/CCBELM_") + name + ".ccbi");
}

void FeverFXLayer::play(UILayer* layout, const char* timeline) {
    if (layout) layout->playTimeline(timeline);
}

void FeverFXLayer::write(engine::Label* label, const std::string& text) {
    if (label) label->setString(text);
}

void FeverFXLayer::pop(Node* node) {
    if (!node) return;
    constexpr float kStep = 1 / 15.0f;
    node->stopAllActions();
    node->setScale(1);
    node->runAction(Sequence::create(engine::EaseBackInOut::create(ScaleTo::create(kStep, 1.5f)),
                                     engine::EaseBackInOut::create(ScaleTo::create(kStep, 1))));
}

float FeverFXLayer::levelFactor() {
    return static_cast<float>(feverLevel()) * PuzzleParamSetting::FEVER_FX_RATE;
}

std::string FeverFXLayer::levelText() {
    // From level 100 on the text has no decimal; the level decides this, not the size of the
    // factor.
    return Quorvane::text::fill(feverLevel() >= 100 ? "%.0f" : "%.1f", {levelFactor()});
}

std::string FeverFXLayer::clockText(const char* form, float seconds) {
    const int whole = static_cast<int>(seconds);
    // Hundredths are cut off, not rounded: 5.25 gives 5 and 25, 0.999 gives 0 and 99.
    return Quorvane::text::fill(form, {whole, static_cast<int>((seconds - std::floor(seconds)) * 100)});
}

FeverFXLayer* FeverFXLayer::create() {
    PartyNode* party = PartyNode::ofBattle();
    if (party && party->getFeverType() == 1) return engine::make<NirraFeverFXLayer>();
    return engine::make<FeverFXLayer>();
}

bool FeverFXLayer::init() {
    if (!Layer::init()) return false;
    initComponents();
    registerStates();
    return true;
}

// Ties the methods to the states: the check for the countdown runs at updates of FeverStart, the
// rush at messages in Fever, the closing telop at the beginning of FeverEnd.
void FeverFXLayer::registerStates() {
    BattleManager* battle = BattleManager::getInstance();
    if (!battle) return;
    battle->GetState(StateId::FeverStart)->SetDelegatorF(State::PhaseUpdate, this, &FeverFXLayer::beginFever);
    battle->GetState(StateId::Fever)->SetDelegatorM(State::PhaseMessage, this, &FeverFXLayer::onFeverMessage);
    State* end = battle->GetState(StateId::FeverEnd);
    end->SetDelegator(State::PhaseBegin, this, &FeverFXLayer::showFeverEnd);
    end->SetDelegatorM(State::PhaseMessageConsumed, this, &FeverFXLayer::receiveFeverResult);
}

void FeverFXLayer::measureTime() {
    bonusTime = bonusTimeOf(feverLevel());
    feverTime = plainFeverTime() + bonusTime;
}

// The order counts: the telop picks its label and timeline by bonusTime, and readTimer has to find
// counterLabel before it is written.
void FeverFXLayer::initComponents() {
    measureTime();
    readTimer();
    readStartTelop("0113_FeverFXStartTelop_new");
    write(counterLabel, clockText("%02d %02d", feverTime));
}

void FeverFXLayer::readTimer() {
    timer = readLayout("0115_FeverFXFeverTimer_new2");
    if (!timer) return;
    const BattleSceneBase* scene = BattleSceneBase::getInstance();
    const float battleHeight =
        scene && scene->getBattleLayer() ? scene->getBattleLayer()->getContentSize().height : 0;
    timer->setPosition(engine::Director::getInstance()->getWinSize().width / 2, battleHeight / 2 + kTimerY);
    timer->AddDelegate(this);
    addChild(timer, kTimerZ);

    countLabel = timer->GetUIComponentAtAll<engine::Label>("count");
    if (Node* anchor = timer->GetUIComponentAtAll("gauge_anchor")) {
        colorGauge = engine::ProgressTimer::create(
            engine::Sprite::create("asset/images/battle/fever_new/bgi_color_gage.png"));
        colorGauge->setAnchorPoint({0.5f, 0.5f});
        colorGauge->setPercentage(0);
        anchor->addChild(colorGauge);
    }
    arrow = timer->GetUIComponentAtAll("arrow");
    countNode = timer->GetUIComponentAtAll("count_node");
    heartCountLabel = timer->GetUIComponentAtAll<engine::Label>("heart_count");
    heartCountNode = timer->GetUIComponentAtAll("heart_count_node");
    write(countLabel, "0.0");
    write(heartCountLabel, "0.0");

    timeGauge = timer->GetChildLayer("timeGaugeLayer");
    if (timeGauge) {
        timeGauge->AddDelegate(this);
        timeBar = timeGauge->GetUIComponentAtAll("timeGauge");
        counterLabel = timeGauge->GetUIComponentAtAll<engine::Label>("m_pCounter");
        write(timeGauge->GetUIComponentAtAll<engine::Label>("level_val"), levelText());
    }
    play(timer, "APPEAR");
    play(timeGauge, "APPEAR");
}

void FeverFXLayer::readStartTelop(const char* file) {
    startTelop = readLayout(file);
    if (!startTelop) {
        // No telop means no end of COUNTDOWN, and beginFever would wait for good.
        isCountedDown = true;
        return;
    }
    const bool hasBonus = bonusTime > 0;
    const char* name = hasBonus ? "level_bonus_label" : "level_bonus_label_time_non";
    write(startTelop->GetUIComponentAtAll<engine::Label>(name), levelText());
    if (hasBonus) {
        write(startTelop->GetUIComponentAtAll<engine::Label>("bonus_time_label"),
              clockText("%02d:%02d", bonusTime));
    }
    startTelop->setTimelineEndCallback(this, &FeverFXLayer::onTimelineEnd);
    addChild(startTelop, kOverTimerZ);
    play(startTelop, hasBonus ? "START" : "START time non");
}

void FeverFXLayer::onTimelineEnd(const std::string& name) {
    onEndCCBIAnimation(name.c_str());
}

// Gets the ends of timelines from both telops, by name; other names pass without effect. COUNTDOWN
// just sets the flag, as beginFever makes the change of state. The remaining names post
// FeverEffectEnd and go on, END after 0.2 seconds and the other two at once.
void FeverFXLayer::onEndCCBIAnimation(const char* name) {
    const std::string timeline = name;
    if (timeline == "COUNTDOWN") {
        isCountedDown = true;
    } else if (timeline == "END") {
        post(MessageType::FeverEffectEnd);
        runAction(Sequence::create(engine::DelayTime::create(kUntilAttack), engine::CallFunc::create([] {
                                       BattleManager::getInstance()->goToNextState();
                                   })));
    } else if (timeline == "gauge_Flash_END" || timeline == "END_RESULT") {
        post(MessageType::FeverEffectEnd);
        BattleManager::getInstance()->goToNextState();
    }
}

// The panels may fall out of the normal board for longer than the countdown takes.
void FeverFXLayer::beginFever(float) {
    if (!isCountedDown) return;
    // Cleared at once, so that a further update in this state doesn't start the clock again.
    isCountedDown = false;
    play(timer, "START");
    play(timeGauge, bonusTime > 0 ? "START_TIME_BONUS" : "START");
    showForeground();
    BattleManager::getInstance()->goToNextState();
    elapsed = 0;
    schedule([this](float seconds) { tick(seconds); }, "tick");
}

void FeverFXLayer::showForeground() {
    foreground = readLayout("0117_FeverFXFeverFG");
    if (foreground) addChild(foreground, kOverTimerZ);
}

// ---- While it lasts ----

void FeverFXLayer::tick(float seconds) {
    elapsed += seconds;
    const float left = feverTime - elapsed;
    // rushPhase lets each message go out once. These are two separate ifs, so a long frame from
    // 2.1 to 0.9 seconds left still posts both, in order.
    if (left < kRush && rushPhase == 0) {
        post(MessageType::FeverEffectTick);
        rushPhase = 1;
    }
    if (left < kFinalRush && rushPhase == 1) {
        post(MessageType::FeverEffectTickMiddle);
        rushPhase = 2;
    }
    if (left >= 0) return updateFeverTime(left);
    unschedule("tick");
    // left is below 0 here; passing 0 keeps a negative time off the clock.
    updateFeverTime(0);
    post(MessageType::FeverEffectTickLast);
}

void FeverFXLayer::updateFeverTime(float secondsLeft) {
    constexpr float kSliver = 0.01f;
    write(counterLabel, clockText("%02d %02d", secondsLeft));
    // The share comes from elapsed, not from the argument: after the last tick it is negative and
    // the bar goes to 0. So does a share below 1 percent: 0.05 of 10 seconds is 0.005.
    const float share = (feverTime - elapsed) / feverTime;
    if (timeBar) timeBar->setScaleX(share < kSliver ? 0 : share);
}

void FeverFXLayer::onFeverMessage(Message* message) {
    if (message->GetType() == MessageType::FeverEffectTick) {
        play(foreground, "RUSHLOOP");
        play(timeGauge, "RUSHLOOP");
    } else if (message->GetType() == MessageType::FeverEffectTickMiddle) {
        play(foreground, "RUSHLOOP_FINAL");
    }
}

// Adds whole counts without the level's factor and leaves gauge, arrow and flashes as they are
// until the other overload runs.
void FeverFXLayer::setBlockBreackCount(int more) {
    count += static_cast<float>(more);
    write(countLabel, std::to_string(static_cast<int>(count)));
    pop(countNode);
}

void FeverFXLayer::countBroken(float attack, float heal) {
    if (attack > 0) {
        // The factor weights what is broken: with a factor of 1.5, an attack of 4 adds 6. Zero or
        // negative amounts change neither the sum nor its label.
        count += attack * levelFactor();
        write(countLabel, Quorvane::text::fill("%.1f", {count}));
        pop(countNode);
    }
    if (heal > 0) {
        heartCount += heal * levelFactor();
        write(heartCountLabel, Quorvane::text::fill("%.1f", {heartCount}));
        pop(heartCountNode);
    }
}

void FeverFXLayer::setBlockBreackCount(float attack, float heal) {
    countBroken(attack, heal);
    constexpr float kDegreesPerPercent = 3.6f, kArrowStart = 120;
    // A count of 150 is 50 percent: the gauge is half full and the arrow at 180 + 120 = 300
    // degrees. Past 300 the gauge stays full, while the remainder lets the arrow start another
    // turn.
    const float percent = count / kCountsPerPercent;
    if (arrow) {
        arrow->setRotation(static_cast<float>(static_cast<int>(percent * kDegreesPerPercent) % 360) +
                           kArrowStart);
    }
    if (colorGauge) colorGauge->setPercentage(std::min(percent, 100.0f));
    flashGauge();
}

void FeverFXLayer::flashGauge() {
    // The higher mark is asked first: a jump from 250 to 650 goes straight to level 3 and skips
    // the first flash. Raising flashLevel before the layout is read keeps later hits from
    // repeating the flash.
    if (count >= kSecondFlash && flashLevel < 3) {
        flashLevel = 3;
        play(timer, "gauge_Flash_Lv2");
        Node* anchor = timer ? timer->GetUIComponentAtAll("ccb_anchor") : nullptr;
        UILayer* item = anchor ? readLayout("0118_FeverFXEndTelopitem_vx18") : nullptr;
        if (!item) return;
        anchor->addChild(item);
        play(item, "gauge_Flash_Lv2");
    } else if (count >= kFirstFlash && flashLevel < 2) {
        flashLevel = 2;
        play(timer, "gauge_Flash");
    }
}

// ---- The end ----

void FeverFXLayer::showFeverEnd() {
    play(foreground, "END");
    UILayer* telop = readLayout("0118_FeverFXEndTelop_new");
    // The end of this timeline posts FeverEffectEnd and changes the state, so without it the end
    // is reported by hand.
    if (!telop || !telop->hasTimeline("END")) return onEndCCBIAnimation("END");
    telop->setRemoveByComplete(true);
    telop->setTimelineEndCallback(this, &FeverFXLayer::onTimelineEnd);
    telop->AddDelegate(this);
    addChild(telop, kOverTimerZ);
}

void FeverFXLayer::receiveFeverResult(Message* message) {
    if (message->GetType() == MessageType::FeverPuzzleEnd) BattleManager::getInstance()->goToNextState();
}

// The layouts send these events by name, so their animation sets the moments, not a timer in this
// class.
void FeverFXLayer::OnEventCallback(Node*, const std::string& name) {
    if (name == "DELETE_TIMER") {
        closeCountDown();
    } else if (name == "CHANGE_COLOR") {
        colorLevel();
    } else if (name == "UNIT_EFFECT") {
        BattleSceneBase* scene = BattleSceneBase::getInstance();
        if (scene && scene->getPartyLayer()) scene->getPartyLayer()->showFeverEndEffect();
    }
}

void FeverFXLayer::closeCountDown() {
    AudioManager::getInstance()->stopEffect("SE_Fever_ef02");
    AudioManager::getInstance()->stopEffect("SE_Fever_ef03");
    // Both tables are read at flashLevel - 1, so flashLevel has to lie from 1 to 3; flashGauge
    // sets 2 and 3. At 2 the time gauge takes the same ending as at 1.
    constexpr const char* kTimerEnds[] = {"END", "gauge_Flash_END", "gauge_Flash_Lv2_END"};
    constexpr const char* kTimeGaugeEnds[] = {"END", "END", "gauge_Flash_Lv2_END"};
    play(timer, kTimerEnds[flashLevel - 1]);
    play(timeGauge, kTimeGaugeEnds[flashLevel - 1]);
}

void FeverFXLayer::colorLevel() {
    struct Step {
        int fromLevel;
        engine::Color3B color;
    };
    // From the highest level down, as the first match wins: level 75 fails 100 and 90 and takes
    // the colour of 70. In rising order, the step from 0 would catch the high levels too.
    static const Step kSteps[] = {{100, {249, 189, 0}},  {90, {255, 85, 104}}, {70, {244, 118, 230}},
                                  {50, {175, 120, 229}}, {30, {95, 199, 129}}, {0, {0, 166, 255}}};
    auto* label = timeGauge ? timeGauge->GetUIComponentAtAll<engine::Label>("level_val") : nullptr;
    if (!label) return;
    const int level = feverLevel();
    for (const Step& step : kSteps) {
        if (level >= step.fromLevel) return label->setColor(step.color);
    }
}

}  // namespace Battle
