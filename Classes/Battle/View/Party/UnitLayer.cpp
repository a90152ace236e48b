/*
 * Loads both looks once in init and keeps them as children; takeLook then swaps which one is
 * visible and moves the size, the icon updaters and the gauge to it. Battle states drive the panel
 * through registBattleState: player input turns touches on, while the battle's end, a boss floor
 * or a dead party turns them off. updateStatus carries changes of the unit into icons, effects and
 * value rows. A touch starts a timer, and whether it fires before the finger lifts decides between
 * the status layer and a tap. The looks may change only after init, which makes the updaters.
 */
#include "Classes/Battle/View/Party/UnitLayer.h"

#include "Classes/Battle/Common/Damage/CharacterUtility.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Party/DamagePointList.h"
#include "Classes/Battle/View/Party/TutorialUnitLayer.h"
#include "Classes/Battle/View/Party/UnitThumbnail.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Battle/View/Scene/TouchEventDispatcher.h"
#include "Classes/Battle/View/Status/StatusEffectUpdater.h"
#include "Classes/Battle/View/Status/StatusIconUpdater.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/CCBI/CCParticleSystemQuadForCCB.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::CCBI::CCParticleSystemQuadForCCB;
using engine::Label;
using engine::Sprite;

namespace Battle {
namespace {

// Indexed by the unit's attribute, as is the particle table below, so the order must follow
// BlockAttribute.
constexpr const char* kElements[] = {"None", "Fire", "Wood", "Aqua", "Elec", "Heart"};
// One entry shorter than the elements: index 5 has no particle of its own, and dress falls back to
// entry 0.
constexpr const char* kReadyParticles[] = {
    "", "asset/images/effect/pfx_BombSkill_0104.plist", "asset/images/effect/pfx_BombSkill_0106.plist",
    "asset/images/effect/pfx_BombSkill_0105.plist", "asset/images/effect/pfx_BombSkill_0103.plist"};
constexpr const char* kStatusTimer = "UnitLayer::showUnitStatus";
constexpr float kLongPress = 0.2f;
const Size kAttackerSize(242, 100);

// Looks for a component first, then for a child layer. A name found as neither is ignored, so a
// layout may lack a part.
void show(UnitLayer::UILayer* layout, const char* name, bool on) {
    if (!layout) return;
    Node* node = layout->getOptionalComponent(name);
    if (!node) node = layout->GetChildLayer(name);
    if (node) node->setVisible(on);
}

// The table's last entry serves colours beyond it.
template <std::size_t Count>
const char* ofColor(const char* const (&table)[Count], BlockAttribute color) {
    // With six entries a colour of 7 gives index 5. A negative one turns into a huge unsigned
    // number and ends there too.
    return table[std::min(static_cast<std::size_t>(color), Count - 1)];
}

}  // namespace

// Defined here, where the updaters held by RefPtr are complete types; the header only declares
// them.
UnitLayer::UnitLayer() = default;
UnitLayer::~UnitLayer() = default;

UnitLayer* UnitLayer::create(UnitNode* unit) {
    // Decided when the panel is made: completing the tutorial's battle later doesn't change
    // existing panels.
    if (!My::player()->isTutorialBattleCompleted()) return engine::make<TutorialUnitLayer>(unit);
    return engine::make<UnitLayer>(unit);
}

// Fails only if the base layer does; a missing layout just leaves its pointer null. The looks come
// first because the labels and the owner's name are written into them.
bool UnitLayer::init(UnitNode* unit) {
    if (!Layer::init()) return false;
    unitNode = unit;
    setContentSize(kAttackerSize);
    setUpLook(attacker, "asset/interface/ui/duv_ActiveUnit_MultipleSkill.ccbi", "bgi_SkillGageActive_");
    setUpLook(waiting, "asset/interface/ui/duv_WaitUnit_MultipleSkill.ccbi", "bgi_SkillGageWait_");
    setChargeGauge();
    updateLabels();
    setOwnerName(unit->getOwnerPlayerName());
    thinkingBalloon = addLayout("asset/interface/ui/duv_MultiWaiting.ccbi", {240, 35}, 1);
    if (thinkingBalloon) thinkingBalloon->setVisible(false);
    setAbilityLayer();
    setBarrier();
    skillMaxLayer = addLayout("asset/interface/ui/duv_SkillMax.ccbi", {50, 90}, 3);
    if (skillMaxLayer) skillMaxLayer->setVisible(false);
    resetSkillMaxImage();
    turnIcon = addLayout("asset/interface/ui/duv_TurniconItem.ccbi", {60, 8}, 0);
    if (turnIcon) {
        turnIcon->setScale(0.9f);
        turnIcon->AddDelegate(this);
    }
    resetTurnIcon();
    crashPanelCountLayer = addLayout("asset/interface/ui/duv_TotalCP.ccbi", {0, 0}, 0);
    if (crashPanelCountLayer) crashPanelCountLayer->playTimeline("inactive");
    resetCPCountImage();
    damagePointList = DamagePointList::create();
    addChild(damagePointList, 3);
    BattleNode* battle = BattleNode::getInstance();
    skillIconUpdater = RefPtr<SkillIconUpdater>::adopt(new SkillIconUpdater({unit}));
    // Unlike the skill icons, these are given the party and the puzzle as well as the unit.
    abilityIconUpdater = RefPtr<AbilityIconUpdater>::adopt(
        new AbilityIconUpdater({unit, battle->getPartyNode(), battle->getPuzzleNode()}));
    statusEffectUpdater =
        RefPtr<StatusEffectUpdater>::adopt(new StatusEffectUpdater(this, {20, kAttackerSize.height - 10}));
    statusEffectUpdater->addNode(unit);
    updateSkillGauge();
    registBattleState();
    scheduleUpdate();
    return true;
}

// The states are used unchecked, so the battle manager must already hold them when a panel is
// made. Most handlers hang on a phase's beginning or end; the three at the bottom take messages
// and are tied to StateId::Any.
void UnitLayer::registBattleState() {
    BattleManager* battle = BattleManager::getInstance();
    auto onBegin = [&](int state, void (UnitLayer::*handler)()) {
        battle->GetState(state)->SetDelegator(State::PhaseBegin, this, handler);
    };
    onBegin(StateId::PlayerInput, &UnitLayer::beginPlayerInput);
    onBegin(StateId::BattleStart, &UnitLayer::updateBattleStart);
    battle->GetState(StateId::FloorEnd)->SetDelegator(State::PhaseEnd, this, &UnitLayer::updateAppearEnemy);
    for (int state : {StateId::BattleEnd, StateId::BossFloorStart, StateId::PartyDead}) {
        onBegin(state, &UnitLayer::setTouchDisable);
    }
    battle->GetState(StateId::PlayerInput)->SetDelegator(State::PhaseEnd, this, &UnitLayer::endPlayerInput);
    battle->GetState(StateId::PartyAttack)
        ->SetDelegator(State::PhaseEnd, this, &UnitLayer::stopPuzzleSkillEffect);
    for (auto handler : {&UnitLayer::updateBarrier, &UnitLayer::updateProvocationMarker,
                         &UnitLayer::updateExtraDamageFrame}) {
        battle->GetState(StateId::Any)->SetDelegatorM(State::PhaseMessage, this, handler);
    }
}

int UnitLayer::getIndex() const {
    return unitNode->getIndex();
}

int UnitLayer::getViewIndex() const {
    return unitNode->viewIndex;
}

void UnitLayer::setViewIndex(int index) {
    // Kept in the unit rather than the panel, so whoever reads the unit sees the same place.
    unitNode->viewIndex = index;
}

Vec2 UnitLayer::getWorldPos() const {
    return convertToWorldSpace(getAnchorPointInPoints());
}

std::string UnitLayer::element() const {
    return ofColor(kElements, unitNode->getAttribute());
}

int UnitLayer::number(const char* name) const {
    return unitNode->GetModel()->GetValue<int>(name);
}

// ---- Two looks ----

UnitLayer::UILayer* UnitLayer::addLayout(const char* file, Vec2 place, int z) {
    // The parent keeps the layout alive, and the caller gets a plain pointer that it must check
    // for null.
    auto* layout = CCBManager::getInstance()->readFile<UILayer>(file);
    if (!layout) return nullptr;  // logged
    layout->setPosition(place);
    addChild(layout, z);
    return layout;
}

void UnitLayer::setUpLook(Look& look, const char* file, const char* gaugeFrame) {
    look.node = addLayout(file, {0, 0}, 0);
    if (!look.node) return;
    look.node->playTimeline("Default Timeline");
    // The owner's name is shown in battle modes other than 0.
    show(look.node, "MultiName", BattleNode::getInstance()->getMode() != 0);
    show(look.node, "stamp_balloon", false);
    show(look.node, "message_balloon", false);
    look.gaugeFrame = gaugeFrame;
    look.skillGauge = look.node->GetUIComponentAtAll<Sprite>("skillGauge");
    // Taken once at setup, whereas size and rect are taken again in dress whenever the gauge gets
    // a new frame.
    if (look.skillGauge) look.gaugePosition = look.skillGauge->getPosition();
    dress(look);
}

// Everything in the unit's colours
void UnitLayer::dress(Look& look) {
    // Runs at setup and again when the unit's appearance changes, so it must be repeatable: it
    // restarts the particles hidden and hides the gauge's effect until it is wanted.
    if (!look.node) return;
    if (UILayer* frame = look.node->GetChildLayer("thumnail")) {
        if (auto* fire = frame->GetUIComponentAtAll<CCParticleSystemQuadForCCB>("fire")) {
            const auto color = static_cast<std::size_t>(unitNode->getAttribute());
            fire->restartWithFile(kReadyParticles[color < std::size(kReadyParticles) ? color : 0]);
            fire->setVisible(false);
        }
        if (UILayer* thumbnail = frame->GetChildLayer("thumnail")) setThumbnail(thumbnail);
    }
    for (const char* name : {"skillGauge", "skillGaugeFFX"}) {
        auto* sprite = look.node->GetUIComponentAtAll<Sprite>(name);
        // The waiting look of a fire unit gets "bgi_SkillGageWait_Fire.png".
        if (sprite) sprite->setSpriteFrame(look.gaugeFrame + element() + ".png");
    }
    show(look.node, "skillGaugeFFX", false);
    if (look.skillGauge) {
        // Measured after the frame was set, since another element's frame may have another size
        // and place in its texture.
        look.gaugeSize = look.skillGauge->getContentSize();
        look.gaugeRect = look.skillGauge->getTextureRect();
    }
    // The new frame shows whole, so the next gauge update must not take the charge as already
    // drawn.
    shownSkillCharge.reset();
    setSkillItem(look);
}

void UnitLayer::setThumbnail(UILayer* layout) {
    showUnitThumbnail(layout, unitNode);
}

void UnitLayer::changeAttacker(bool) {
    takeLook(attacker, waiting, kAttackerSize);
    damagePointList->setPosition(120, 70);
}

void UnitLayer::changeWait(bool) {
    // The waiting look brings its own size; 100 by 100 stands in if its layout is missing.
    takeLook(waiting, attacker, waiting.node ? waiting.node->getContentSize() : Size(100, 100));
    damagePointList->setPosition(0, 70);
}

// The size is set before anything can return, because isInside tests touches against the bounding
// box: the touchable area changes with the look, even if a layout is missing.
void UnitLayer::takeLook(Look& shown, Look& hidden, Size size) {
    setContentSize(size);
    for (UILayer* overlay :
         {abilityInvokeOverlay, bugMaxInvokeOverlay, leaderInvokeOverlay, weaponInvokeOverlay}) {
        // Comparing addresses tells which look is coming to the front; the overlays lie over both
        // and only shift sideways.
        if (overlay) overlay->setPositionX(&shown == &attacker ? 90 : -5);
    }
    if (hidden.node) {
        hidden.node->setVisible(false);
        hidden.node->stopAllActions();
    }
    if (!shown.node) return;
    shown.node->setVisible(true);
    // One pair of updaters serves both looks, so they must be pointed at the layers of the visible
    // one.
    skillIconUpdater->setIconUILayer(shown.node->GetChildLayer("status"));
    abilityIconUpdater->setIconUILayer(shown.node->GetChildLayer("ability"));
    updateBarrierSize();
    // The charge may have changed while this look was hidden, so its shine is worked out afresh
    // instead of being carried over.
    skillGaugeMax = getSkillCharge().ready > 0;
    if (skillGaugeMax) {
        shown.node->playTimeline("SkilOK");
    } else {
        shown.node->stopAllActions();
    }
    shownSkillCharge.reset();
    updateSkillGauge();
}

void UnitLayer::setOwnerName(const std::string& name) {
    constexpr int kLongestName = 5;
    auto set = [](const Look& look, const std::string& text) {
        auto* label = look.node ? look.node->GetUIComponentAtAll<Label>("MultiName_text") : nullptr;
        if (label) label->setString(text);
    };
    set(attacker, name);
    // Only the narrow waiting look shortens: a name of length 5 stays whole, one of length 6
    // becomes its first 4 and an ellipsis.
    const bool isLong = Quorvane::StringUtil::length(name.c_str()) > kLongestName;
    set(waiting, isLong ? Quorvane::StringUtil::subString(name, kLongestName - 1) + "…" : name);
}

// ---- Values ----

void UnitLayer::updateStatusIcon() {
    skillIconUpdater->updateStatus();
    abilityIconUpdater->updateStatus();
}

void UnitLayer::updateStatus() {
    updateStatusIcon();
    statusEffectUpdater->updateStatus();
    updateLabels();
}

// Only the look in front has value rows, so without it there is nothing to write.
void UnitLayer::updateLabels() {
    UILayer* rows = attacker.node ? attacker.node->GetChildLayer("statusLabels") : nullptr;
    if (!rows) return;
    setValueRow(rows, "attackLabel", "plusAttackLabel", "attack", unitNode->getAttackPointLimitValue());
    setValueRow(rows, "repareLabel", "plusRepareLabel", "heal", unitNode->getHealPointLimitValue());
    setValueRow(rows, "diffenceLabel", "plusDiffenceLabel", "defense", unitNode->getDefensePointLimitValue());
    rows->playTimeline("Guard");
}

void UnitLayer::setValueRow(UILayer* rows, const char* value, const char* bonus, const std::string& key,
                            int limit) {
    static const engine::Color3B kLimited(255, 150, 0), kRaised(0, 240, 255), kLowered(255, 30, 0);
    auto* valueLabel = rows->GetUIComponentAtAll<Label>(value);
    auto* bonusLabel = rows->GetUIComponentAtAll<Label>(bonus);
    if (!valueLabel || !bonusLabel) return;
    // The base value with its two fixed additions. With 1000 in all, a rate of 0.25 and 50 to add,
    // extra is 300 and the row reads "1000" and "+300".
    const long long total = unitNode->GetModel()->GetValue<long long>(key.c_str()) +
                            number((key + "_buff_by_potential").c_str()) + number((key + "_plus").c_str());
    float rate = 0;
    int add = 0;
    unitNode->getEnhanceValue(key, rate, add);
    // Both products drop their fraction towards zero. Defense is multiplied in double and the
    // others in float, which is exact only up to 24 bits, so large values can differ by some units
    // between the two ways.
    const long long extra =
        add + (key == "defense" ? static_cast<long long>(static_cast<double>(total) * rate)
                                : static_cast<long long>(static_cast<float>(total) * rate));
    // A total below zero is shown, and summed, as 0.
    const long long shown = std::max(total, 0LL), sum = shown + extra;
    engine::Color3B color = total < sum ? kRaised : total > sum ? kLowered : engine::Color3B::white;
    // A limit of 0 or less means none. A sum of 1300 under a limit of 1200 reads "1200" and
    // "limit"; a sum equal to the limit is still written in full.
    if (limit > 0 && sum > limit) {
        valueLabel->setString(std::to_string(limit));
        bonusLabel->setString("limit");
        color = kLimited;
    } else {
        valueLabel->setString(TotalWarBattleLogic::isTotalWarBattle()
                                  ? Quorvane::StringUtil::convertSimpleDislay(shown)
                                  : std::to_string(shown));
        // A negative number brings its own sign, so only the plus is added.
        bonusLabel->setString((extra >= 0 ? "+" : "") + std::to_string(extra));
    }
    valueLabel->setColor(color);
    bonusLabel->setColor(color);
    // Side by side: long ones are smaller.
    constexpr float kRoom = 78, kValueScale = 0.4f, kBonusScale = 0.26f;
    const float whole =
        valueLabel->getContentSize().width * kValueScale + bonusLabel->getContentSize().width * kBonusScale;
    // Widths of 150 and 100 need 60 + 26 = 86 of the 78 there are, so both scales shrink by 0.907,
    // to about 0.363 and 0.236. Short ones keep full scale, and the inner max prevents a division
    // by zero for empty labels.
    const float share = std::min(1.0f, kRoom / std::max(whole, 1.0f));
    valueLabel->setScale(kValueScale * share);
    bonusLabel->setScale(kBonusScale * share);
}

void UnitLayer::showDamageEffect(long long damage, int attribute) {
    damagePointList->addDamageLabel(
        damage, attribute,
        CharacterUtility::getAttributeAffinity(attribute, static_cast<int>(unitNode->getAttribute())));
}

void UnitLayer::clearDamageLabels() {
    damagePointList->clearLabels();
}

// ---- Touches ----

void UnitLayer::beginPlayerInput() {
    // Also called when the turn's view is refreshed, so touches that are already on are left as
    // they are.
    if (isTouchEnabled()) return;
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
}

void UnitLayer::setTouchDisable() {
    setTouchEnabled(false);
    // A press begun just before would otherwise still open the status layer after touches were
    // turned off.
    unschedule(kStatusTimer);
    if (auto* scene = BattleSceneBase::getInstance()) scene->closeUnitStatusLayer();
}

bool UnitLayer::isInside(Touch* touch) const {
    // The bounding box is in the parent's coordinates, so the touch is converted to those; the
    // panel must have a parent.
    return getBoundingBox().containsPoint(getParent()->convertToNodeSpace(touch->getLocation()));
}

bool UnitLayer::onTouchBegan(Touch* touch, Event*) {
    // Cleared before the test, so an earlier long press can't spoil the next tap.
    longPressFired = false;
    if (!isInside(touch)) return false;
    // The timer fires after this call has returned, so it holds its own reference to the touch.
    // Its key lets the other handlers stop it.
    scheduleOnce(
        [this, held = RefPtr<Touch>(touch)](float) {
            longPressFired = true;
            auto* scene = BattleSceneBase::getInstance();
            if (scene) scene->showUnitStatusLayer(unitNode, held->getLocation());
        },
        kLongPress, kStatusTimer);
    return true;
}

void UnitLayer::onTouchMoved(Touch* touch, Event*) {
    // Leaving the panel ends the long press for this touch; coming back doesn't start it again.
    if (!isInside(touch)) unschedule(kStatusTimer);
    if (auto* scene = BattleSceneBase::getInstance()) scene->scrollStatusLayers(touch->getDelta().y);
}

void UnitLayer::onTouchEnded(Touch*, Event*) {
    auto* scene = BattleSceneBase::getInstance();
    BattleFooterLayer* footer = scene ? scene->getFooterLayer() : nullptr;
    unschedule(kStatusTimer);
    // A tap is a touch lifted before the 0.2 seconds are over, during player input, with short
    // touches enabled and neither the board bursting nor the fever animation running. Without a
    // scene or footer, those last two don't hold it back.
    const bool isTap = !longPressFired && shortTouchEnabled &&
                       BattleManager::getInstance()->getCurrentState().isRunning(StateId::PlayerInput) &&
                       !(scene && scene->isBoardBursting()) && !(footer && footer->isfeverAnimeAction());
    if (isTap) TouchEventDispatcher::getInstance()->triggerTouch(BattleTouchEventId::Unit, this);
    // Closed after every touch, tap or not, as the status layer stays only while the finger is
    // down.
    if (scene) scene->closeUnitStatusLayer();
}

void UnitLayer::onTouchCancelled(Touch*, Event*) {
    // Stopped first, or a cancelled touch could still open the status layer later.
    unschedule(kStatusTimer);
    if (auto* scene = BattleSceneBase::getInstance()) scene->closeUnitStatusLayer();
}

}  // namespace Battle
