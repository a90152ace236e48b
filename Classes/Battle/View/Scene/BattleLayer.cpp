#include "Classes/Battle/View/Scene/BattleLayer.h"

#include "Classes/Battle/Common/Damage/DamageCalculator.h"
#include "Classes/Battle/Common/Damage/FeverMessage.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"
#include "Classes/Battle/View/Enemy/AreaLayer.h"
#include "Classes/Battle/View/Enemy/BackgroundEffectLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Enemy/GroundLayer.h"
#include "Classes/Battle/View/Message/ChainBonusLayer.h"
#include "Classes/Battle/View/Message/SystemMessageLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Status/HiddenObjectController.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>

using Drelm::Framework::UI::UILayer;

namespace Battle {
namespace {

constexpr const char* kTapCountTimeline = "last 1 turn";
constexpr float kFeverSkillPanel = 2;

// The party's display grows with the screen, within limits.
constexpr float kLowLayer = 407, kHighLayer = 543, kLowParty = 141, kHighParty = 161;

}  // namespace

BattleLayer* BattleLayer::create(BattleManager* manager, BattleNode* battle) {
    auto layer = RefPtr<BattleLayer>::adopt(new BattleLayer);
    if (!layer->init(manager, battle)) return nullptr;
    return engine::pooled(layer);
}

bool BattleLayer::init() {
    std::abort();
}

bool BattleLayer::init(BattleManager* manager, BattleNode* battle) {
    if (!Layer::init()) return false;
    battleManager = manager;
    battleNode = battle;
    groundLayer = engine::make<GroundLayer>();
    addChild(groundLayer, 0);
    areaLayer = AreaLayer::create(battle->getAreaNode());
    addChild(areaLayer, 1);
    backgroundEffectLayer = BackgroundEffectLayer::create();
    backgroundEffectLayer->setAnchorPoint({0, 1});
    addChild(backgroundEffectLayer, 2);
    partyLayer = PartyLayer::create(battle->getPartyNode());
    partyLayer->setPosition(0, 14);
    addChild(partyLayer, 3);
    chainBonusLayer = engine::make<ChainBonusLayer>();
    addChild(chainBonusLayer, 4);
    systemMessageLayer = engine::make<SystemMessageLayer>();
    addChild(systemMessageLayer, 5);
    tapCountLayer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/battle/CCBELM_0101_TapCount.ccbi");
    if (tapCountLayer) {
        tapCountLayer->setVisible(false);
        addChild(tapCountLayer, 6);
    }
    registerBattleState();
    return true;
}

void BattleLayer::registerBattleState() {
    auto onMessage = [this](int state, void (BattleLayer::*handler)(Message*)) {
        battleManager->GetState(state)->SetDelegatorM(State::PhaseMessage, this, handler);
    };
    auto onEnd = [this](int state, void (BattleLayer::*handler)()) {
        battleManager->GetState(state)->SetDelegator(State::PhaseEnd, this, handler);
    };
    onMessage(StateId::Puzzle, &BattleLayer::showChainBonusLayer);
    for (int state :
         {StateId::PlayerInput, StateId::Puzzle, StateId::Fever, StateId::FeverEnd, StateId::Skill}) {
        onMessage(state, &BattleLayer::showBombBonusLayer);
    }
    onEnd(StateId::Puzzle, &BattleLayer::closeBonusLayer);
    onEnd(StateId::PartyRotate, &BattleLayer::onEndPartyRotate);
}

std::vector<EnemyLayer*> BattleLayer::getEnemyLayers() const {
    FloorLayer* floor = areaLayer->getFloorLayer();
    return floor ? floor->getEnemyLayers() : std::vector<EnemyLayer*>();
}

// ---- Layout ----

float BattleLayer::getPartyLayerHeight() const {
    float share = (getContentSize().height - kLowLayer) / (kHighLayer - kLowLayer);
    return kLowParty + std::clamp(share, 0.0f, 1.0f) * (kHighParty - kLowParty);
}

void BattleLayer::adjustChildrenLayout() {
    Size size = getContentSize();
    float partyHeight = getPartyLayerHeight(), areaHeight = areaLayer->getContentSize().height;
    if (tapCountLayer) tapCountLayer->setPosition(size.width / 2, size.height / 2);
    chainBonusLayer->setPosition(size.width, 10);
    partyLayer->setContentSize(Size(640, partyHeight));
    partyLayer->adjustChildrenLayout();
    systemMessageLayer->setPosition(0, partyLayer->getPositionY() + partyHeight - 35);
    float left = (size.width - engine::Director::getInstance()->getWinSize().width) / 2;
    groundLayer->setPositionX(left);
    backgroundEffectLayer->setPositionX(left);

    float room = size.height - partyHeight - areaHeight;
    if (room > 0) {
        areaLayer->setPositionY(partyHeight + room / 2);
        groundLayer->setBattleFieldDiskPos({0, areaLayer->getPositionY() + 45});
    } else {
        areaLayer->setPositionY(size.height - areaHeight);
        groundLayer->setBattleFieldDiskPos({0, partyHeight - 20});
        partyLayer->setHpBarMargin(25);
    }
    groundLayer->setTelopPos({0, size.height / 2});
    groundLayer->setParticlesPos({0, size.height / 2});
}

// ---- Bonuses ----

void BattleLayer::showBombBonusLayer(Message* message) {
    if (message->GetType() == MessageType::FeverBurst) previewFeverPanels(message);
    // An enemy's new look is told with the same number.
    if (message->GetType() != MessageType::BombCracked || !message->GetParamaer("unit_index")) return;
    PartyNode* party = battleNode->getPartyNode();
    UnitNode* unit = party ? party->getUnitAtIndex(message->GetValue<int>("unit_index")) : nullptr;
    if (unit) partyLayer->showPreviewCrashPanelCountDuringCrash(unit, message->GetValue<float>("value"));
}

void BattleLayer::previewFeverPanels(Message* message) {
    PartyNode* party = battleNode->getPartyNode();
    auto mine = party ? party->getMineUnitList() : std::vector<UnitNode*>();
    for (const BurstBlockInfo& record : message->GetValue<std::vector<BurstBlockInfo>>("burst_infos")) {
        auto unit = std::find_if(mine.begin(), mine.end(),
                                 [&](UnitNode* one) { return one->getIndex() == record.unitIndex; });
        if (record.value != kFeverSkillPanel || unit == mine.end()) continue;
        const auto& row = DamageCalculator::blockBreakRow(static_cast<int>(record.value));
        partyLayer->showPreviewCrashPanelCountDuringCrash(*unit, row[DamageCalculator::kCrashRate]);
    }
    stopAllActions();
    runAction(engine::Sequence::create(engine::DelayTime::create(0.5f), engine::CallFunc::create([this] {
                                           chainBonusLayer->reservationExitBonus(0);
                                       })));
}

void BattleLayer::showChainBonusLayer(Message* message) {
    if (message->GetType() != MessageType::ChainColor) return;
    UnitNode* unit = PartyNode::currentUnit();
    auto color = static_cast<BlockAttribute>(message->GetValue<int>("attribute"));
    if (unit && unit->getAttribute() == color) chainBonusLayer->showColorBonus(color);
}

void BattleLayer::closeBonusLayer() {
    chainBonusLayer->reservationExitBonus(1);
    partyLayer->hidePreviewCrashPanelCount();
}

// ---- Taps left ----

void BattleLayer::onEndPartyRotate() {
    partyLayer->resetAttackTotalCount();
    if (UnitNode* unit = PartyNode::currentUnit()) showTapCountAnimation(unit->getCurrentTapCount());
}

void BattleLayer::showTapCountAnimation(int taps) {
    if (!tapCountLayer || taps == 0 || HiddenObjectController::isHidden("tap_count") ||
        battleManager->getCurrentState().isState(StateId::Laser)) {
        return;
    }
    if (auto* label = tapCountLayer->GetUIComponentAtAll<engine::Label>("m_pCurrentNum002")) {
        label->setString(std::to_string(taps));
    }
    tapCountLayer->setVisible(true);
    tapCountLayer->stopAllActions();
    tapCountLayer->setTimelineEndCallback(
        [this](const std::string& timeline) { endTapCountAnimation(timeline.c_str()); });
    tapCountLayer->playTimeline(kTapCountTimeline);
}

void BattleLayer::endTapCountAnimation(const char* timeline) {
    if (std::strcmp(timeline, kTapCountTimeline) == 0) tapCountLayer->setVisible(false);
}

// ---- Passed on ----

void BattleLayer::addSystemMessage(int unitId, const std::string& text) {
    systemMessageLayer->entryMessage(unitId, text);
}

void BattleLayer::balloonSetup(unsigned char count, unsigned char warnFrom) {
    partyLayer->balloonSetup(count, warnFrom);
}

void BattleLayer::updateBalloonCount(unsigned char count) {
    partyLayer->updateBalloonCount(count);
}

void BattleLayer::displayBalloon() {
    partyLayer->displayBalloon();
}

void BattleLayer::hiddenBalloon() {
    partyLayer->hiddenBalloon();
}

}  // namespace Battle
