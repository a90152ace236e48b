// In a raid many players fight one boss, each in a battle of their own. The server tells what the others do.
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Record/StatisticModel.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/View/Enemy/EnemyHpGauge.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Party/BattleHeaderLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/TextRules.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <limits>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UISpriteButton;
using Quorvane::DateTime;
using Quorvane::Localized;

namespace Battle {
namespace {

constexpr float kPollSeconds = 5, kCountdownSeconds = 0.1f;
constexpr int kRaidQuest = 8, kNoticeZ = 1198;
constexpr int kAlreadyOver = 3806;  // the boss has gone meanwhile: the damage no longer matters
constexpr int kSilentCodes[] = {-4000, -4, -3, -1};
enum RaidEventType { Attack, Joined };  // any other: the boss has left

std::string raidText(const char* key) {
    return Localized::textOf("BattleScene", key);
}

}  // namespace

bool BattleSceneBase::isRaidQuest() const {
    AreaNode* area = BattleNode::getInstance()->getAreaNode();
    return area && area->getQuestType() == kRaidQuest;
}

bool BattleSceneBase::isRaidHost() const {
    return isRaidQuest() && BattleNode::getInstance()->getRaidHostId() == My::player()->getId();
}

// ---- News of the others ----

void BattleSceneBase::updateRaidPolling(float seconds) {
    static constexpr int kEndStates[] = {StateId::BattleEnd, StateId::TryAgain, StateId::EnemyEscaped,
                                         StateId::Gameover, StateId::Exit};
    if (!raidKeeper || battleManager->getCurrentState().isAnyState(kEndStates, std::size(kEndStates))) return;
    raidPollSeconds = std::min(raidPollSeconds + seconds, kPollSeconds);
    if (raidPollSeconds < kPollSeconds || isRaidAnswerDue) return;
    raidPollSeconds = 0;
    isRaidAnswerDue = true;
    const BattleNode* battle = BattleNode::getInstance();
    raidKeeper->sendRaidEvents(battle->getRaidDiscoveryId(), battle->getRaidHostId(), lastFetchTime);
}

void BattleSceneBase::successRaidEvents(const DateTime& fetched,
                                        const std::vector<BattleKeeper::RaidEvent>& events) {
    isRaidAnswerDue = false;
    if (areRaidDamagesShown) raidDamages.clear();
    areRaidDamagesShown = false;
    lastFetchTime = fetched;
    BattleNode::getInstance()->setLastFetchTime(fetched.toString());
    for (const BattleKeeper::RaidEvent& event : events) {
        if (event.type == Attack) {
            raidDamages.push_back(event);
            raidDefeated = raidDefeated || event.remainingHp < 1;
        } else if (event.type != Joined) {
            std::string text = Quorvane::text::fill(raidText("RAID_SYSTEM_MESSAGE_TIMEUP"), {raidName});
            battleLayer->addSystemMessage(event.helperCharacterId, text);
            raidTimeOver = true;
        } else if (event.playerId != My::player()->getId()) {
            std::string text = Quorvane::text::fill(raidText("RAID_SYSTEM_MESSAGE_JOIN"),
                                                    {event.playerName, event.participants, raidName});
            battleLayer->addSystemMessage(event.helperCharacterId, text);
        }
    }
    if (battleManager->getCurrentState().isState(StateId::PlayerInput)) updateRaidEnemyHp();
}

void BattleSceneBase::failRaidEvents(int code) {
    isRaidAnswerDue = false;
    bool isSilent =
        std::find(std::begin(kSilentCodes), std::end(kSilentCodes), code) != std::end(kSilentCodes);
    if (!isSilent) tell(Localized::textOf(code), nullptr);
}

// The server's figures don't hold yet what this battle dealt in the current turn.
void BattleSceneBase::updateRaidEnemyHp() {
    std::vector<EnemyLayer*> enemies = battleLayer->getEnemyLayers();
    if (!isRaidQuest() || enemies.empty()) return;
    long long dealt = 0;
    for (const Model* child : battleManager->getRootModel()->children()) {
        if (dynamic_cast<const StatisticModel*>(child)) dealt = child->GetValue<long long>("attack_in_turn");
    }
    EnemyLayer* view = enemies.front();
    EnemyNode* boss = view->getEnemyNode();
    for (const BattleKeeper::RaidEvent& event : raidDamages) {
        if (event.playerId != My::player()->getId() && event.damage >= 1) {
            std::string text = Quorvane::text::fill(raidText("RAID_SYSTEM_MESSAGE_BATTLE"),
                                                    {event.playerName, event.damage});
            battleLayer->addSystemMessage(event.helperCharacterId, text);
        }
        long long left = std::max(0LL, event.remainingHp - dealt), damage = boss->getHp() - left;
        if (damage <= 0) continue;  // old news
        boss->damaged(damage, true);
        view->addDamageHpGauge(damage);
    }
    EnemyHpGauge* gauge = view->getEnemyHpGauge();
    gauge->startDecreaseDamageAnimation(0.5f);
    gauge->runAction(engine::Sequence::create(
        engine::DelayTime::create(0.505f),
        engine::CallFunc::create([gauge] { gauge->startDecreaseDamageAnimation(0); })));
    raidDefeated = raidDefeated || boss->getHp() < 1;
    areRaidDamagesShown = true;
}

// ---- The end of the raid ----

void BattleSceneBase::checkRaidTime() {
    if (isRaidOver || !battleManager->getCurrentState().isRunning(StateId::PlayerInput)) return;
    if (battleManager->isNextStateRequested()) return;
    std::string end = BattleNode::getInstance()->getOpenUntilTime();
    bool isLate = !end.empty() && DateTime::fromString(end) < DateTime::now(true);
    if (!isLate && !raidDefeated) return;
    isRaidOver = true;
    if (raidDefeated) showRaidDefeated();
    battleManager->PostMessage(
        new Message(raidDefeated ? MessageType::ToEnemyDeadJudge : MessageType::ToPartyDead));
    battleManager->goToNextState();
}

void BattleSceneBase::showRaidDefeated() {
    PartyNode* party = PartyNode::ofBattle();
    auto units = party ? party->getUnitList() : std::vector<UnitNode*>();
    int character = !raidDamages.empty() ? raidDamages.front().helperCharacterId
                    : !units.empty()     ? units.front()->getUnitId()
                                         : 0;
    battleLayer->addSystemMessage(character,
                                  Quorvane::text::fill(raidText("RAID_SYSTEM_MESSAGE_DESTROY"), {raidName}));
    for (EnemyLayer* enemy : battleLayer->getEnemyLayers()) {
        enemy->suddenDeath();
        enemy->getEnemyHpGauge()->startDecreaseDamageAnimation(0);
    }
}

// ---- This battle's damage ----

void BattleSceneBase::successSendRaidDamage(const DateTime&, const std::vector<BattleKeeper::RaidEvent>&) {
    isRaidDamageDue = false;
    StateSnapshot state = battleManager->getCurrentState();
    if (state.isState(StateId::BattleEnd)) {
        battleManager->UnlockStateTransition();
        BattleMediator::beginSendResult(battleManager->getRootModel());
    } else if (state.isState(StateId::Exit) || getResult() == GivenUp) {
        moveToMain();
    } else {
        battleManager->goToNextState();
    }
}

void BattleSceneBase::failSendRaidDamage(int code) {
    if (code == kAlreadyOver) return successSendRaidDamage(lastFetchTime, {});
    isRaidDamageDue = false;
    bool wasLoading = LoadingLayer::isShowing();
    if (wasLoading) LoadingLayer::hideLoading();
    tell(Localized::textOf(code), [this, wasLoading] {
        if (wasLoading) LoadingLayer::showLoading();
        beginSendRaidDamageState();
    });
}

// ---- Asking for help ----

// It works from the player's first turn on.
void BattleSceneBase::initCooperationButton() {
    constexpr float kButtonHeight = 70;
    auto* button =
        settingsLayer ? settingsLayer->GetUIComponent<UISpriteButton>("CooperationButton") : nullptr;
    if (!button) return;
    button->SetEnabled(false);
    button->setTouchEnabled(false);
    button->setVisible(isRaidHost());
    if (isRaidQuest() && speedLayer) moveCooperationButton(-kButtonHeight);
}

void BattleSceneBase::moveCooperationButton(float up) {
    for (const char* name : {"Cooperation_ON", "Cooperation_OFF", "Time_Remain"}) {
        Node* node = settingsLayer ? settingsLayer->GetUIComponent(name) : nullptr;
        if (node) node->setPositionY(node->getPositionY() + up);
    }
}

void BattleSceneBase::updateCooperationCountdown(float seconds) {
    if (!settingsLayer || !isRaidHost()) return;
    if (cooperationSeconds == 0 || cooperationSeconds >= kCountdownSeconds) {
        cooperationSeconds = 0;
        const BattleNode* battle = BattleNode::getInstance();
        DateTime next = std::min(battle->getNextHelpAll(), battle->getNextHelpFriend()),
                 now = DateTime::now(true);
        auto* label = settingsLayer->GetUIComponentAtAll<engine::Label>("tit_Counttime");
        if (now < next) {
            long long left = next.toStandardTime() - now.toStandardTime();
            settingsLayer->playTimeline("cooperation_off");
            if (label) label->setString(Quorvane::text::fill("%02d:%02d", {left / 60 % 60, left % 60}));
        } else if (label && label->getParent()->isVisible()) {
            settingsLayer->playTimeline("cooperation_active");
        }
    }
    cooperationSeconds += seconds;
}

void BattleSceneBase::requestCooperationOnce() {
    if (wasHelpOffered || AutoPlayModel::getAutomaticallyLoop()) return;
    wasHelpOffered = true;
    if (!isRaidHost()) return;
    auto* button =
        settingsLayer ? settingsLayer->GetUIComponent<UISpriteButton>("CooperationButton") : nullptr;
    if (button) {
        button->SetEnabled(true);
        button->setTouchEnabled(true);
    }
    if (engine::SettingsStore::getBool("RAID_COOPERATION_REQUEST_IN_BATTLE_START", true)) askForHelp();
}

// ---- Turns left ----

void BattleSceneBase::showTurnLimitNotice() {
    AreaNode* area = BattleNode::getInstance()->getAreaNode();
    if (!area || area->getTurnLimit() <= 0) return;
    headerLayer->updateRaidTurnLabel();
    int left = area->getTurnLimit() - BattleNode::getInstance()->getTotalTurn() + 1;
    if (left <= 0 || TotalWarBattleLogic::isTotalWarBattle()) return;
    auto* notice = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/ui/duv_Raid_TurnNotice.ccbi");
    if (!notice) return;
    notice->setPosition(Vec2(getContentSize()) * 0.5f);
    notice->setRemoveByComplete(true);
    if (auto* label = notice->GetUIComponentAtAll<engine::Label>("m_pYoureLabel")) {
        label->setString(Quorvane::text::fill(raidText("RAID_LIMIT_TURN"), {left}));
    }
    addChild(notice, kNoticeZ);
    notice->playTimeline("Notice_Youre");
}

}  // namespace Battle
