#include "Classes/Battle/View/Fever/NirraFeverFXLayer.h"

#include "Classes/Battle/Common/Damage/FeverMessage.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/ProgressTimer.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

namespace Battle {
namespace {

constexpr int kTimerZ = 2, kForegroundZ = 10, kRushZ = 11;
constexpr float kFirstFlash = 300, kSecondFlash = 600;

bool isAlone() {
    const BattleNode* battle = BattleNode::getInstance();
    const BattleSceneBase* scene = BattleSceneBase::getInstance();
    return !battle || !battle->isCooperative() || (scene && scene->isSinglePlayStyle());
}

}  // namespace

void NirraFeverFXLayer::initComponents() {
    if (BattleManager* battle = BattleManager::getInstance()) {
        battle->GetState(StateId::FeverStart)
            ->SetDelegatorM(State::PhaseMessage, this, &NirraFeverFXLayer::onFeverStartMessage);
    }
    measureTime();
    readStartTelop("0113_FeverFXStartTelop_vx18");
    isTitleOver = !startTelop;
}

void NirraFeverFXLayer::onEndCCBIAnimation(const char* name) {
    const std::string timeline = name;
    if (timeline == "START" || timeline == "START time non") {
        isTitleOver = true;
    } else {
        FeverFXLayer::onEndCCBIAnimation(name);
    }
}

// The boards change while the title is shown: only now is the stage there to be opened.
void NirraFeverFXLayer::beginFever(float seconds) {
    if (isTitleOver && !isStageOpen) openStage();
    if (isStageOpen) FeverFXLayer::beginFever(seconds);
}

void NirraFeverFXLayer::openStage() {
    isStageOpen = true;
    BattleManager::getInstance()->PostMessage(new Message(MessageType::CollaborationFeverEffect));
    foreground = readLayout("0117_FeverFXFeverFG_vx22");
    if (!foreground) return;
    foreground->setTimelineEndCallback([layer = foreground](const std::string& name) {
        if (name == "2_loop") layer->playTimeline(isAlone() ? "2_loop_solo" : "2_loop_multi");
    });
    foreground->AddDelegate(this);
    addChild(foreground, kForegroundZ);
    countLayer = foreground->GetChildLayer("count");
    if (!countLayer) return;
    for (const char* name : {"count1", "count2"}) {
        write(countLayer->GetUIComponentAtAll<engine::Label>(name), "0");
    }
    heartCountLabel = countLayer->GetUIComponentAtAll<engine::Label>("heart_count");
    heartCountNode = countLayer->GetUIComponentAtAll("heart_count_node");
    write(heartCountLabel, "0.0");
}

void NirraFeverFXLayer::onFeverStartMessage(Message* message) {
    if (message->GetType() != MessageType::CollaborationFeverBoard || timer) return;
    Node* place = foreground ? foreground->GetUIComponentAtAll("timer_anchor") : nullptr;
    timer = place ? readLayout("Nirra0115_FeverFXFeverTimer_new22") : nullptr;
    if (!timer) return;
    place->addChild(timer, kTimerZ);
    timer->AddDelegate(this);
    timer->playTimeline("APPEAR");
    timeBar = timer->GetUIComponentAtAll("timeGauge");
    counterLabel = timer->GetUIComponentAtAll<engine::Label>("m_pCounter");
    countLabel = timer->GetUIComponentAtAll<engine::Label>("count");
    countNode = timer->GetUIComponentAtAll("count_node");
    write(countLabel, "0.0");
    write(counterLabel, clockText("%02d %02d", feverTime));
    write(timer->GetUIComponentAtAll<engine::Label>("level_val"), levelText());
    if (Node* gauges = timer->GetUIComponentAtAll("panel_gauge_anchor")) {
        colorGauge = addGauge(gauges, "bgi_color_gauge_nirra.png", 10);
        secondGauge = addGauge(gauges, "bgi_color_gauge_nirra02.png", 0);
    }
}

engine::ProgressTimer* NirraFeverFXLayer::addGauge(Node* place, const char* picture, int z) {
    auto* gauge = engine::ProgressTimer::create(
        engine::Sprite::create(std::string("asset/images/battle/vx18_fever/") + picture));
    gauge->setType(engine::ProgressTimer::Type::bar);
    gauge->setBarChangeRate({1, 0});
    gauge->setMidpoint({0, 0});
    gauge->setPercentage(0);
    place->addChild(gauge, z);
    return gauge;
}

void NirraFeverFXLayer::setBlockBreackCount(float attack, float heal) {
    const int added = static_cast<int>(attack + heal);
    panelTotal += added;
    if (countLayer) {
        for (const char* name : {"count1", "count2"}) {
            write(countLayer->GetUIComponentAtAll<engine::Label>(name), std::to_string(panelTotal));
        }
        countLayer->playTimeline(added == panelTotal ? "START" : "TAP");
    }
    countBroken(attack, heal);
    for (engine::ProgressTimer* gauge : {colorGauge, secondGauge}) {
        if (gauge) gauge->setPercentage(std::min(count * 100 / kFirstFlash, 100.0f));
    }
    if (count >= kSecondFlash && flashLevel < 3) {
        flashLevel = 3;
        play(timer, "gauge_Flash_Lv2");
    } else if (count >= kFirstFlash && flashLevel < 2) {
        flashLevel = 2;
        play(timer, "gauge_Flash");
    }
}

void NirraFeverFXLayer::onFeverMessage(Message* message) {
    if (message->GetType() != MessageType::FeverEffectTick) return;
    rushForeground = readLayout("0117_FeverFXFeverFG2_vx18");
    if (rushForeground) addChild(rushForeground, kRushZ);
}

void NirraFeverFXLayer::OnEventCallback(Node* layer, const std::string& name) {
    if (name == "show_count") {
        play(countLayer, "END");
    } else if (name != "CHANGE_COLOR") {
        FeverFXLayer::OnEventCallback(layer, name);
    }
}

void NirraFeverFXLayer::closeCountDown() {
    if (rushForeground) std::exchange(rushForeground, nullptr)->removeFromParent();
    static constexpr const char* kEnds[] = {"END", "gauge_Flash_END", "gauge_Flash_Lv2_END"};
    play(timer, kEnds[flashLevel - 1]);
}

void NirraFeverFXLayer::showFeverEnd() {
    Node* place = foreground ? foreground->GetUIComponentAtAll("EndTelopAnchor") : nullptr;
    UILayer* telop = place ? readLayout("0118_FeverFXEndTelop_vx18") : nullptr;
    play(foreground, "2_end");
    if (!telop || !telop->hasTimeline("END")) return onEndCCBIAnimation("END");
    telop->setRemoveByComplete(true);
    telop->setTimelineEndCallback(static_cast<FeverFXLayer*>(this), &NirraFeverFXLayer::onTimelineEnd);
    telop->AddDelegate(this);
    telop->setPosition(Vec2(telop->getContentSize()) * -0.5f);
    place->addChild(telop);
}

}  // namespace Battle
