// The fever's part of the footer. The values lie in the battle's root; the gauge moves towards them.
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Status/Hindrance/HungupFeverStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/View/Effect/EffectLayer.h"
#include "Classes/Battle/View/Effect/MessageValues.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cmath>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UINodeButton;

namespace Battle {
namespace {

constexpr int kMostLevels = 100;
constexpr float kFillPerSecond = 5;

// Empty at the last level: no points count then.
float ratioOf(const BattleNode& battle) {
    if (battle.getFeverLevel() >= kMostLevels) return 0;
    const int capacity = BattleNode::getMaxFeverPoint(battle.getFeverGaugeLevel());
    return std::min(1.0f, static_cast<float>(battle.getFeverPoint()) / static_cast<float>(capacity));
}

}  // namespace

void BattleFooterLayer::setupFeverGauge() {
    BattleNode* battle = BattleNode::getInstance();
    displayFeverLevel = battle->getFeverLevel();
    displayGaugeLevel = battle->getFeverGaugeLevel();
    feverReady = displayFeverLevel > 0;
    gaugeRatio = ratioOf(*battle);
    layout = CCBManager::getInstance()->readFile<UILayer>("asset/interface/ui/duv_BattleFooter_new.ccbi");
    if (!layout) return;
    addChild(layout);
    UILayer* fever = layout->GetChildLayer("feverLayer");
    gaugeItem = fever ? fever->GetChildLayer("gaugeItem") : nullptr;
    if (!gaugeItem) return;
    gaugeItem->playTimeline("fever off");
    gaugeItem->AddInputDelegate("feverRequest", this);
    if (UILayer* levelUp = gaugeItem->GetChildLayer("level_up")) levelUp->setVisible(false);
    if (Node* lock = gaugeItem->GetUIComponent("feverLock")) lock->setVisible(false);
    showFeverGauge();
    onPlayerInput();
}

void BattleFooterLayer::showFeverGauge() {
    if (!gaugeItem) return;
    const bool hasLevel = displayFeverLevel > 0;
    for (const char* bar : {"feverGauge", "feverGaugeOrange"}) {
        Node* node = gaugeItem->GetUIComponentAtAll(bar);
        const bool isShown = hasLevel == (std::string(bar) == "feverGaugeOrange");
        if (node) node->setVisible(isShown);
        if (node && isShown) node->setScaleX(gaugeRatio);
    }
    const int capacity = BattleNode::getMaxFeverPoint(displayGaugeLevel);
    const int points = static_cast<int>(std::ceil(static_cast<float>(capacity) * gaugeRatio - 0.001f));
    auto setText = [this](const char* name, const std::string& text) {
        if (auto* label = gaugeItem->GetUIComponent<engine::Label>(name)) label->setString(text);
    };
    setText("LevelLabel", std::to_string(displayFeverLevel));
    setText("gage_point", std::to_string(points) + "/" + std::to_string(capacity));
}

void BattleFooterLayer::onUpdateFeverGaugeMessage(Message* message) {
    if (message->GetType() != MessageType::FeverPointChanged) return;
    updateFeverGauge(true, 0);
    // The parts before the last are for the one who uses a skill.
    showFeverEnhanceAnimation(EffectResourceManager::getInstance()->getLastAnimationId(
        valueOr(*message, MessageParameter::Animation, std::string())));
}

void BattleFooterLayer::showFeverEnhanceAnimation(const std::string& effectId) {
    Node* stage = gaugeItem ? gaugeItem->GetChildLayer("gaugeStage") : nullptr;
    if (!stage || stage->getChildrenCount() > 0) return;
    EffectLayer* effect = EffectResourceManager::getInstance()->createEffectLayer(effectId);
    if (!effect) return;
    effect->setRemoveByComplete(true);
    effect->addTimelineEndHandler([held = BattleManager::holdState()](auto*, auto) {});  // goes with it
    stage->addChild(effect);
}

void BattleFooterLayer::updateFeverGauge(bool withEffect, int levelsGained) {
    BattleNode* battle = BattleNode::getInstance();
    if (!feverReady && battle->getFeverLevel() > 0) {
        feverReady = true;
        auto* scene = BattleSceneBase::getInstance();
        if (withEffect && scene) scene->showFeverActiveLayer();
        auto* effect = CCBManager::getInstance()->readFile<UILayer>(
            "asset/interface/battle/CCBELM_0111_FeverFXGauge.ccbi");
        if (effect) {
            effect->setPosition(Vec2(getContentSize()) * 0.5f);
            effect->setRemoveByComplete(true);
            addChild(effect, 99999);
        }
    } else if (feverReady && battle->getFeverLevel() == 0) {
        feverReady = false;
    }
    if (levelsGained > 0) {  // a skill's: no need to fill each
        gainFeverLevel(levelsGained);
        displayFeverLevel = battle->getFeverLevel();
        displayGaugeLevel = battle->getFeverGaugeLevel();
        gaugeRatio = ratioOf(*battle);
    }
    feverAnimating = true;
}

void BattleFooterLayer::gainFeverLevel(int levelsBySkill) {
    displayFeverLevel = std::min(displayFeverLevel + 1, kMostLevels);
    displayGaugeLevel = std::min(displayGaugeLevel + 1, kMostLevels - 1);
    gaugeRatio = 0;
    Quorvane::AudioManager::getInstance()->playEffect("se_fever_levelup_n");
    UILayer* levelUp = gaugeItem ? gaugeItem->GetChildLayer("level_up") : nullptr;
    if (!levelUp) return;
    levelUp->setVisible(true);
    levelUp->setTimelineEndCallback([levelUp](const std::string&) { levelUp->setVisible(false); });
    levelUp->setShown("level_up", levelsBySkill == 0);
    levelUp->setShown("level_up_skill", levelsBySkill > 0);
    levelUp->setText("level_up_skill", "L" + std::to_string(levelsBySkill) + "U");
    levelUp->playTimeline("up");
}

void BattleFooterLayer::update(float seconds) {
    if (!feverAnimating) return;
    BattleNode* battle = BattleNode::getInstance();
    const bool isRising = battle->getFeverLevel() > displayFeverLevel;
    if (battle->getFeverLevel() < displayFeverLevel) {
        displayFeverLevel = battle->getFeverLevel();
        displayGaugeLevel = battle->getFeverGaugeLevel();
    }
    const float target = isRising ? 1 : ratioOf(*battle);
    const float step = kFillPerSecond * seconds;
    gaugeRatio =
        gaugeRatio < target ? std::min(gaugeRatio + step, target) : std::max(gaugeRatio - step, target);
    if (gaugeRatio == target) {
        if (isRising) {
            gainFeverLevel();
        } else {
            feverAnimating = false;
            onPlayerInput();
        }
    }
    showFeverGauge();
}

Vec2 BattleFooterLayer::getFeverGaugeWorldPos() const {
    const Node* gauge = gaugeItem ? gaugeItem->getOptionalComponent("feverRequest") : nullptr;
    if (!gauge) return convertToWorldSpace(Vec2(getContentSize()) * 0.5f);
    return gauge->convertToWorldSpace(Vec2(gauge->getContentSize()) * 0.5f);
}

void BattleFooterLayer::debugLevelUpFeverGauge(int levels) {
    UILayer* fever = layout ? layout->GetChildLayer("feverLayer") : nullptr;
    if (!fever || !fever->isVisible()) return;
    BattleNode* battle = BattleNode::getInstance();
    battle->setFeverLevel(battle->getFeverLevel() + levels - 1);
    battle->setFeverGaugeLevel(battle->getFeverGaugeLevel() + levels - 1);
    battle->setFeverPoint(BattleNode::getMaxFeverPoint(battle->getFeverGaugeLevel()), true);
    updateFeverGauge(true, 0);
    onPlayerInput();
}

void BattleFooterLayer::onFeverModeEnd() {
    feverReady = feverAnimating = false;
    gaugeRatio = 0;
    displayFeverLevel = 0;
    displayGaugeLevel = BattleNode::getInstance()->getFeverGaugeLevel();
    if (gaugeItem) gaugeItem->playTimeline("fever off");
    showFeverGauge();
}

void BattleFooterLayer::onPlayerInput() {
    if (feverAnimating || !gaugeItem || onHungupFever()) return;
    auto* scene = BattleSceneBase::getInstance();
    if (feverReady && (turnLockFever || (scene && !scene->isCurrentUnitMine()))) return onTurnLockFever();
    gaugeItem->playTimeline(feverReady ? "fever" : "fever off");
    if (auto* button = gaugeItem->GetUIComponentAtAll<UINodeButton>("feverRequest")) {
        button->setTouchEnabled(feverReady);
    }
}

bool BattleFooterLayer::onHungupFever() {
    const PartyNode* party = PartyNode::ofBattle();
    const auto statuses =
        party ? party->GetChildren<HungupFeverStatusNode>() : std::vector<HungupFeverStatusNode*>();
    if (Node* lock = gaugeItem ? gaugeItem->GetUIComponent("feverLock") : nullptr) {
        lock->setVisible(!statuses.empty());
    }
    if (statuses.empty()) return false;
    onTurnLockFever();
    if (auto* label = gaugeItem ? gaugeItem->GetUIComponentAtAll<engine::Label>("turn") : nullptr) {
        label->setString(Quorvane::Number::format(statuses.front()->getTurn(), "%02d"));
    }
    return true;
}

void BattleFooterLayer::onTurnLockFever() {
    turnLockFever = true;
    if (!gaugeItem) return;
    if (auto* button = gaugeItem->GetUIComponentAtAll<UINodeButton>("feverRequest"))
        button->setTouchEnabled(false);
    if (feverReady) gaugeItem->playTimeline("lock");
}

}  // namespace Battle
