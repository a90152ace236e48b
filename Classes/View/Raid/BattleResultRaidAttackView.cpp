#include "Classes/View/Raid/BattleResultRaidAttackView.h"

#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Raid/RaidBossListView.h"
#include "Classes/View/Raid/RaidCollecting.h"
#include "Classes/View/Raid/RaidWays.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Enemy/EnemyStateModel.h"
#include "Classes/models/Enemy/RaidEnemyModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/TextRules.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/text/Label.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using engine::whileAlive;
using Quorvane::Number;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("BattleResultRaidView", key);
}

}  // namespace

bool BattleResultRaidAttackView::init(BattleResultKeeper* keeper) {
    if (!keeper->getRaidModel() || !ViewBase::init()) return false;
    result = keeper;
    boss = keeper->getRaidModel();
    const bool hasEscaped = result->isRaidEscape();
    isOver = hasEscaped || result->isRaidKill();
    auto* file = CCBManager::getInstance()->readFile<UILayer>(
        isOver ? "View/Battle_RaidQuest_Result_win.ccbi" : "View/Battle_RaidQuest_Result_Retry.ccbi");
    layout = file ? file->GetChildLayer(isOver ? "raid_result_win" : "raid_result_retry") : nullptr;
    if (!layout) return false;
    addChild(file);
    coverWindow(file->GetUIComponent("background"));
    if (isOver) {
        layout->setShown("lose_node", hasEscaped);
        layout->setShown("victory_node", !hasEscaped);
    }
    showFigures();
    showBoss();
    addButtons();
    getEventDispatcher()->addListener(
        engine::CustomEventListener::create("NOTIFY_RAID_ATTACK_BOOSTER_UPDATED",
                                            [this](auto*) { updateAttackBooster(); }),
        this);
    return true;
}

void BattleResultRaidAttackView::showFigures() {
    for (const auto& [label, key] : {std::pair("damage_str_label", "LABEL_DAMAGE_STR"),
                                     {"challenge_str_label", "LABEL_CHALLENGE_STR"},
                                     {"challenge_symbol_label", "LABEL_CHALLENGE_SYMBOL"},
                                     {"total_damage_str_label", "LABEL_TOTAL_DAMAGE_STR"}}) {
        layout->setText(label, text(key));
    }
    layout->setText("damage_num_label",
                    Number::separate(result->getBattleInformationModel()->getRaidEnemyDamage()));
    layout->setText("challenge_num_label", Number::format(boss->getChallenge(), "%2d"));
    layout->setText("total_damage_num_label", Number::separate(result->getRaidTotalDamage()));
}

void BattleResultRaidAttackView::showBoss() {
    constexpr float kNameWidth = 500, kPictureWidth = 768;
    auto* health = layout->getOptionalComponent<engine::Label>("enemy_hp_num_label");
    if (health) health->setString(text("LABEL_CURRENT_HP"));
    RaidEnemyModel* enemy = RaidEnemyModel::create(boss->getUnitId(), boss->getLevel());
    EnemyStateModel* form = enemy ? enemy->getRaidStateModel() : nullptr;
    if (!form) return;
    if (auto* name = layout->getOptionalComponent<engine::Label>("raid_stage_name_label")) {
        name->setString(
            Quorvane::text::fill(text("LABEL_RAID_UNIT_TITLE"), {boss->getLevel(), form->getName()}));
        ViewHelper::unitLabelShorten(name, kNameWidth);
    }
    if (auto* picture = layout->getOptionalComponent<Quorvane::QuorSprite>("cutin_unit"))
        picture->showInWidth(ImageStore::getUnitCutinImage(form->getId()), kPictureWidth);
    const long long now = boss->getCurrentHp(), most = boss->getMaxHp();
    if (health) health->setString(std::to_string(now) + "/" + std::to_string(most));
    if (isOver) return;
    const UnitColor color = form->getColor();
    layout->setPicture("attrebute_icon", std::string("00_common/ico_quest_round_") +
                                             (color == UnitColor::Green    ? "green"
                                              : color == UnitColor::Blue   ? "blue"
                                              : color == UnitColor::Yellow ? "yellow"
                                                                           : "red") +
                                             ".png");
    if (Node* gauge = layout->GetUIComponent("hp_gauge"))
        gauge->setScaleX(most > 0 ? static_cast<float>(now) / static_cast<float>(most) : 0);
}

// ---- On the stage ----

void BattleResultRaidAttackView::onEnter() {
    ViewBase::onEnter();
    Bars::hide();
    if (isComplete || blocked) return;
    blocked = TouchInterceptor::hold(this);
    // Whoever has followed a link comes back first.
    playTimelineThen(layout, "Default Timeline", whileAlive(this, [this] {
                         Quorvane::HierarchicalScene::whenStill(this, [this] { showComplete(); });
                     }));
}

void BattleResultRaidAttackView::showComplete() {
    isComplete = true;
    blocked = nullptr;
    updateAttackBooster();
    BattleInformationModel* battle = result->getBattleInformationModel();
    if (autoPlay) return Battle::AutoPlayLayer::getInstance()->gotoBattleFrom(this, battle);
    if (!isOver) return;
    loading = LoadingLayer::hold(this);
    rewards = RefPtr<RaidBossListKeeper>::adopt(new RaidBossListKeeper(battle));
    rewards->setDelegate(this);
    rewards->collect(boss);
}

void BattleResultRaidAttackView::successCollect() {
    loading = nullptr;
    showRaidRewards(rewards->getCollectModel());
}

void BattleResultRaidAttackView::failCollect(int code) {
    giveUp(loading, code);
}

// ---- The ways on ----

void BattleResultRaidAttackView::addButtons() {
    BattleInformationModel* battle = result->getBattleInformationModel();
    layout->whenTapped("button_raid_top", [] { DefaultTransition::popToPrevious(true); });
    layout->whenTapped("button_bossList", [battle] {
        auto* bosses = engine::pooled(RefPtr<RaidBossListKeeper>::adopt(new RaidBossListKeeper(battle)));
        DefaultTransition::replaceTo(RaidBossListView::create(bosses, RaidBossListView::TAB_ACTIVE), true,
                                     false, false);
    });
    if (isOver) {
        layout->whenTapped("button_encounter_area", [battle] { openRaidEncounters(battle, true); });
        return;
    }
    supplies.ticketIndicator.setUILayer(layout->GetChildLayer("raid_ticket_ccb"));
    supplies.boosterIndicator.setUILayer(layout->GetChildLayer("raid_booster_ccb"));
    layout->whenTapped("button_battle", [this, battle] {
        supplies.payAttack(boss, battle->getStage(), [this] { nextSceneToBattle(); });
    });
    layout->whenTapped("button_booster",
                       [this] { supplies.useBooster(boss, [this] { updateAttackBooster(); }); });
    layout->setShown("button_booster", !boss->isBooster());
    layout->setShown("use_booster_ccb", false);
}

void BattleResultRaidAttackView::nextSceneToBattle() {
    returnToRaidBoss(result, true, false);
}

void BattleResultRaidAttackView::updateAttackBooster() {
    constexpr float kScale = 0.9f;
    Node* place = isComplete && !isOver ? layout->GetUIComponent("use_booster_ccb") : nullptr;
    if (!place) return;
    layout->setShown("button_booster", !boss->isBooster());
    layout->setShown("use_booster_ccb", boss->isBooster());
    place->removeAllChildren();
    if (!boss->isBooster()) return;
    auto* inUse =
        CCBManager::getInstance()->readFile<UILayer>("View/RaidQuest_Preparation_use_booster_1.ccbi");
    if (!inUse) return;
    inUse->setScale(kScale);
    place->addChild(inUse);
    inUse->playTimeline("start");
}
