/*
 * Shows one enemy in battle: its picture, hit point gauge, damage numbers, attack alert and the
 * balloon with its skill's name. The values come from enemyNode, and this layer passes them on to
 * hpGauge and the other views. init builds the parts and then registerBattleState ties methods to
 * battle phases, so that later work is mostly driven by the turn's states and by update. The gauge
 * and damage numbers hang on the floor layer and the balloon on the scene, so they do not move
 * with this layer and are placed separately.
 */
#include "Classes/Battle/View/Enemy/EnemyLayer.h"

#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Factory/MakeForBattle.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Record/MessageLogManager.h"
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Common/Status/Look/FormChangeStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/View/Enemy/EnemyDamageLabel.h"
#include "Classes/Battle/View/Enemy/EnemyHpGauge.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Enemy/PluralEnemyDamageLabel.h"
#include "Classes/Battle/View/Enemy/TutorialEnemyLayer.h"
#include "Classes/Battle/View/Message/MessageLogLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Battle/View/Status/StatusEffectUpdater.h"
#include "Classes/models/Enemy/EnemyModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cstdlib>

using Drelm::Framework::CCBI::CCBManager;
using engine::CallFunc;
using engine::DelayTime;
using engine::Sequence;

namespace Battle {
namespace {

// Marks the sway among the actions of enemyLayout, so it can be found and stopped without touching
// others.
constexpr int kSwayTag = 1000;
constexpr int kSmallEnemy = 15;
// Scale of the extra node around the picture; fitPicture has to count it in.
constexpr float kInTotalWar = 1.5f;

}  // namespace

// Until the tutorial battle is completed, each enemy is a TutorialEnemyLayer.
EnemyLayer* EnemyLayer::create(EnemyNode* enemy, int index, FloorLayer* floor, bool isRaidBoss) {
    if (!My::player()->isTutorialBattleCompleted())
        return engine::make<TutorialEnemyLayer>(enemy, index, floor, isRaidBoss);
    return makeForBattle<EnemyLayer>(enemy, index, floor, isRaidBoss);
}

EnemyLayer::EnemyLayer() = default;

EnemyLayer::~EnemyLayer() {
    // The balloon is a child of the scene, not of this layer, so it would outlive it there.
    if (skillMessageLayout) skillMessageLayout->removeFromParent();
}

bool EnemyLayer::init(EnemyNode* enemy, int index, FloorLayer* floor, bool isRaidBoss) {
    if (!Layer::init()) return false;
    floorLayer = floor;
    enemyNode = enemy;
    enemyIndex = index;
    raidBoss = isRaidBoss;
    // Comes first, as the picture, the gauge and the labels below are all fitted to this size.
    setContentSize(getEnemySize());
    // Must run before showPicture, which prefers the ids read here to the enemy's own unit.
    readFormStatuses();

    CCBManager* layouts = CCBManager::getInstance();
    enemyLayout = layouts->readFile<UILayer>("asset/interface/battle/CCBELM_0301_Enemy.ccbi");
    if (enemyLayout) {
        changeEnemyViewTotalWar(getPicture());  // first: each picture brings a scale of its own next to it
        showPicture(getPicture(), enemy->getUnitId(), formSkinId);
        // The picture and the gauge both start hidden; resetGaugeState makes them visible
        // together.
        enemyLayout->setVisible(false);
        enemyLayout->setContentSize(getContentSize());
        enemyLayout->setTimelineEndCallback([this](const std::string& name) { onEndCCBIAnimation(name); });
        enemyLayout->setPosition(Vec2(getContentSize()) * 0.5f);
        addChild(enemyLayout);
    }
    SetHpGauge();
    // updateStatusIcon uses this and the gauge without a test, so both are built before it is
    // called.
    statusEffectUpdater = RefPtr<StatusEffectUpdater>::adopt(
        new StatusEffectUpdater(this, Vec2(30, getContentSize().height - 30)));
    statusEffectUpdater->addNode(enemy);
    updateStatusIcon();
    showEnemySkillTriggerIcon();

    pluralDamageLabel = PluralEnemyDamageLabel::create(getContentSize());
    // Order 4 puts the numbers over the gauge, which SetHpGauge adds to the same floor with order
    // 2.
    floor->addChild(pluralDamageLabel, 4);
    damageLabel = EnemyDamageLabel::create();
    if (damageLabel) floor->addChild(damageLabel, 4);
    dropItemLayout = layouts->readFile<UILayer>("asset/interface/battle/CCBELM_0302_DropItem.ccbi");
    if (dropItemLayout) {
        dropItemLayout->setVisible(false);
        dropItemLayout->setPositionX(getContentSize().width / 2);
        dropItemLayout->setTimelineEndCallback([this](const std::string& name) { onEndCCBIAnimation(name); });
        addChild(dropItemLayout);
    }
    skillMessageLayout =
        layouts->readFile<UILayer>("asset/interface/battle/CCBELM_0401_EnemySkillMessage01.ccbi");
    auto* scene = BattleSceneBase::getInstance();
    if (skillMessageLayout && scene) scene->addChild(skillMessageLayout, 1000);

    // Left until the gauge and updaters exist, since the registered methods use them without
    // testing for null.
    registerBattleState();
    TouchEventDispatcher::getInstance()->addDelegate(BattleTouchEventId::Enemy, this,
                                                     &EnemyLayer::onTouchEventReceived);
    scheduleUpdate();
    coordinateImageHeight();
    viewState = Shown;
    return true;
}

void EnemyLayer::registerBattleState() {
    BattleManager* battle = BattleManager::getInstance();
    // Registers each listed method for one phase of one state, so a phase can call several of
    // them.
    auto on = [&](int state, State::PhaseType phase, std::initializer_list<void (EnemyLayer::*)()> handlers) {
        for (auto handler : handlers) battle->GetState(state)->SetDelegator(phase, this, handler);
    };
    constexpr auto Begin = State::PhaseBegin, End = State::PhaseEnd;
    constexpr auto alert = &EnemyLayer::showEnemyAttackAlertAnimation;
    constexpr auto icons = &EnemyLayer::showEnemySkillTriggerIcon;
    // Damage may have lowered the hit points by the end of this state and of Skill, so the heal
    // preview is worked out again.
    on(StateId::AbilitySkillDamage, End, {&EnemyLayer::recalcPanelBreakHpPreview});
    on(StateId::PlayerInput, Begin, {&EnemyLayer::beginPlayerInput, alert, icons});
    on(StateId::Skill, Begin, {&EnemyLayer::hideHPGaugeEffects});
    on(StateId::Skill, End, {&EnemyLayer::recalcPanelBreakHpPreview});
    on(StateId::PuzzleEnd, Begin, {alert});
    on(StateId::PartyAttack, Begin, {&EnemyLayer::hideHPGaugeEffects, alert, icons});
    on(StateId::DecreaseEnemyTurn, End, {&EnemyLayer::updateEnemyTurn});
    on(StateId::EnemyStartAttack, Begin, {&EnemyLayer::hideHPGaugeEffects});
    on(StateId::EnemyAttack, End, {&EnemyLayer::startSwaySlowly});
    on(StateId::EnemySkill, Begin, {alert, icons});
    on(StateId::EnemySkill, End, {&EnemyLayer::startSwaySlowly});
    on(StateId::EnemyCounter, Begin, {&EnemyLayer::hideHPGaugeEffects});
    on(StateId::FeverAttack, Begin, {&EnemyLayer::hideHPGaugeEffects});
    on(StateId::PartyDead, Begin, {&EnemyLayer::checkSwaySlowly});
}

// ---- What it is ----

int EnemyLayer::getEnemyNodeIndex() const {
    return enemyNode->getIndex();
}

int EnemyLayer::getSize() const {
    return enemyNode->getSize();
}

// The code from getSize stands for a size in points, and 20, 30 and 60 differ only in width. An
// unlisted code gives an empty Size, which everything fitted to the content size then inherits.
Size EnemyLayer::getEnemySize() const {
    switch (getSize()) {
        case 15:
            return {150, 250};
        case 20:
            return {200, 360};
        case 30:
            return {300, 360};
        case 60:
            return {600, 360};
        default:
            return {};
    }
}

Vec2 EnemyLayer::getWorldPos() const {
    return convertToWorldSpace(getAnchorPointInPoints());
}

bool EnemyLayer::isAliveEnemy() const {
    return enemyNode->isAlive();
}

bool EnemyLayer::hasChangeFormState() const {
    return enemyNode->getActionState() == EnemyNode::ChangingForm;
}

// ---- Its picture ----

void EnemyLayer::readFormStatuses() {
    // Turns 0 into -1, the mark for "none" that showPicture tests for.
    auto id = [](const FormChangeStatusNode& status, const char* name) {
        int value = status.GetModel()->GetValue<int>(name);
        return value == 0 ? -1 : value;
    };
    // With several such statuses the last one wins. With none, the ids stay as they were.
    for (FormChangeStatusNode* status : activeStatuses<FormChangeStatusNode>(enemyNode)) {
        formUnitId = id(*status, "num");
        formSkinId = id(*status, "num2");
    }
}

engine::Sprite* EnemyLayer::getPicture() const {
    return enemyLayout ? enemyLayout->GetUIComponentAtAll<engine::Sprite>("m_pMuppet_01") : nullptr;
}

// A skin goes before a changed unit, and that before the unit given. The fitting follows at the
// end because it needs the width of the picture just applied.
void EnemyLayer::showPicture(engine::Sprite* sprite, int unitId, int skinId) {
    if (!sprite) return;
    if (skinId != -1) {
        ImageStore::applySkinImage(sprite, skinId);
    } else {
        ImageStore::applyUnitImage(sprite, formUnitId != -1 ? formUnitId : unitId, false);
    }
    fitPicture(*sprite);
}

// Nobody stands off the edge, and a giant's head stays in sight.
void EnemyLayer::fitPicture(engine::Sprite& sprite) const {
    constexpr float kOverlap = 20, kGiant = 600;  // a giant is alone
    const bool isGiant = TotalWarBattleLogic::isTotalWarBattle();
    const float room = isGiant ? kGiant : getContentSize().width + kOverlap;
    const float width = sprite.getContentSize().width * sprite.getScale() * (isGiant ? kInTotalWar : 1);
    // Only shrinks, never enlarges. An enemy 150 wide has room for 170: a picture 400 wide at
    // scale 0.5 takes 200 and gets 0.425. In total war, 500 at scale 1 counts as 750 against 600
    // and gets 0.8.
    if (width > room) sprite.setScale(sprite.getScale() * room / width);
}

// Puts a scaled node between the picture and its parent, so the picture's own scale stays free for
// others to set. A second call on the same picture would nest another node and enlarge it by 2.25.
void EnemyLayer::changeEnemyViewTotalWar(engine::Sprite* sprite) {
    Node* parent = sprite ? sprite->getParent() : nullptr;
    if (!parent || !TotalWarBattleLogic::isTotalWarBattle()) return;
    // Holds the picture while it has no parent; otherwise taking it out could free it. No cleanup
    // is asked for, so its actions survive the move.
    RefPtr<engine::Sprite> keep = sprite;
    sprite->removeFromParentAndCleanup(false);
    Node* frame = Node::create();
    frame->setAnchorPoint({0.5f, 0.5f});
    frame->setScale(kInTotalWar);
    frame->addChild(sprite);
    parent->addChild(frame);
}

void EnemyLayer::play(const char* timeline) {
    if (enemyLayout) enemyLayout->playTimeline(timeline);
}

// ---- Gauge and statuses ----

void EnemyLayer::SetHpGauge() {
    // The old gauge is taken out first, so this can be called whenever the enemy or its bar
    // changes.
    if (hpGauge) hpGauge->removeFromParent();
    bool isTotalWar = TotalWarBattleLogic::isTotalWarBattle();
    auto type =
        raidBoss || isTotalWar ? EnemyHpGauge::Raid : EnemyHpGauge::convertEnemySizeToHpType(getSize());
    // The bars still to come: with 3 in all and index 0, two follow. Total war shows a single bar.
    int further = isTotalWar ? 0 : enemyNode->getGaugeMax() - enemyNode->getCurrentGaugeIndex() - 1;
    hpGauge = makeHpGauge(type, static_cast<int>(enemyNode->getAttribute()), further);
    hpGauge->setVisible(false);
    hpGauge->setPositionX((getContentSize().width - hpGauge->getContentSize().width) / 2);
    // The icon updaters belong to the gauge, so every new one must be told its owners again.
    hpGauge->addSkillIconOwner(enemyNode);
    hpGauge->addEnemySkillTriggerIconOwner(enemyNode);
    floorLayer->addChild(hpGauge, 2);
    showGaugeValues();
}

EnemyHpGauge* EnemyLayer::makeHpGauge(int type, int color, int further) const {
    return EnemyHpGauge::create(static_cast<EnemyHpGauge::EnemyHpType>(type), color, further);
}

// The order counts: numbers first, then the bar, then a decrease of 0 seconds. The last settles
// previousRate, which is 1 in a new gauge; without it, the first hit on an enemy at 300 of 1000
// would show a loss from full.
void EnemyLayer::showGaugeValues() {
    hpGauge->setAttackTurn(enemyNode->getTurn(), false);
    hpGauge->setHpData(enemyNode->getHp(), enemyNode->getMaxHp());
    hpGauge->updateGauge(0);
    hpGauge->startDecreaseDamageAnimation(0);
}

// Starts again from the enemy's present size and values. adjustUiPos needs the new gauge's width
// and so follows SetHpGauge, which leaves the gauge hidden until it is shown here.
void EnemyLayer::resetGaugeState() {
    setContentSize(getEnemySize());
    SetHpGauge();
    updateStatusIcon();
    adjustUiPos();
    if (enemyLayout) enemyLayout->setVisible(true);
    hpGauge->setVisible(true);
    play("ATTACK");
}

void EnemyLayer::adjustUiPos() {
    const bool isSmall = getSize() == kSmallEnemy;
    const Size size = getContentSize();
    // The numbers and the gauge lie on the floor, so this layer's own position is added in.
    // Whoever moves the layer has to call this again.
    const Vec2 foot(getPositionX() + size.width / 2, getPositionY());
    // An enemy 360 high has its numbers 108 above the foot and its gauge at 72; a small one has
    // them at 55 and 32.
    const Vec2 numbers = foot + Vec2(0, isSmall ? 55 : 0.3f * size.height);
    if (damageLabel) damageLabel->setPosition(numbers);
    pluralDamageLabel->setPosition(numbers);
    hpGauge->setPosition(foot +
                         Vec2(-hpGauge->getContentSize().width / 2, isSmall ? 32 : 0.2f * size.height));
    hpGauge->adjustUiPos(size, getSize());
    if (dropItemLayout) dropItemLayout->setPositionX(size.width / 2);
    placeTargetCircle();
}

void EnemyLayer::coordinateImageHeight() {
    const bool isSmall = getSize() == kSmallEnemy;
    // A quarter of the height gives 90 for an enemy 360 high.
    if (dropItemLayout) dropItemLayout->setPositionY(isSmall ? 40 : getContentSize().height / 4);
    if (skillMessageLayout) skillMessageLayout->setScale(isSmall ? 0.8f : 1);
}

// Shows the turn without its animation, unlike updateEnemyTurn, and reads the attribute again for
// the gauge's colour.
void EnemyLayer::updateStatus() {
    hpGauge->setAttackTurn(enemyNode->getTurn(), false);
    updateStatusIcon();
    hpGauge->setBaseGaugeColor(static_cast<int>(enemyNode->getAttribute()));
}

// A dead enemy has its icons and effects hidden, and their content is not refreshed.
void EnemyLayer::updateStatusIcon() {
    hpGauge->setStatusVisible(isAliveEnemy());
    statusEffectUpdater->setEffectVisible(isAliveEnemy());
    if (!isAliveEnemy()) return;
    hpGauge->updateStatus();
    statusEffectUpdater->updateStatus();
}

void EnemyLayer::updateEnemyTurn() {
    if (!enemyNode->isCurrentStateHpEmpty()) hpGauge->setAttackTurn(enemyNode->getTurn(), true);
}

// Reaches whatever gauge SetHpGauge put in last, since hpGauge is read at the time of the call.
void EnemyLayer::hideHPGaugeEffects() {
    hpGauge->hideEffects();
}

void EnemyLayer::recalcPanelBreakHpPreview() {
    hpGauge->recalcPreviewHeal();
}

void EnemyLayer::updatePanelBreakHpPreview(int points) {
    hpGauge->previewHeal(points);
}

// While the enemy is dead, its PartyAttack handlers, target circle and icons are put away in each
// call. The long touch gets its seconds either way.
void EnemyLayer::update(float seconds) {
    if (!isAliveEnemy()) {
        BattleManager::getInstance()->removeDelegate(StateId::PartyAttack, this);
        if (isTargetCircleVisible()) targetCircle->setVisible(false);
        updateStatusIcon();
    }
    updateLongTouched(seconds);
}

// ---- Waiting for its turn ----

void EnemyLayer::startSwaySlowly() {
    if (!isAliveEnemy() || !enemyLayout) return;
    // Ends an earlier sway, or two of them would pull at the same position.
    enemyLayout->stopActionByTag(kSwayTag);
    const Vec2 centre = Vec2(getContentSize()) * 0.5f;
    // Each way takes 1 to 1.4 seconds in steps of 0.1, chosen anew per start, so enemies side by
    // side need not move in step.
    const float seconds = 1 + static_cast<float>(std::rand() % 5) * 0.1f;
    auto move = [seconds](Vec2 place) {
        return engine::EasedAction::create(engine::MoveTo::create(seconds, place),
                                           engine::EaseCurve::sineInOut);
    };
    auto* sway = engine::RepeatForever::create(Sequence::create(move(centre + Vec2(0, 10)), move(centre)));
    sway->setTag(kSwayTag);
    enemyLayout->runAction(sway);
}

// Also returns the picture to the middle, as the sway may be caught up to 10 above it.
void EnemyLayer::stopSwaySlowly() {
    if (!enemyLayout) return;
    enemyLayout->setPosition(Vec2(getContentSize()) * 0.5f);
    enemyLayout->stopActionByTag(kSwayTag);
}

// Leaves a running sway alone, so it does not start over with a jump.
void EnemyLayer::checkSwaySlowly() {
    if (enemyLayout && !enemyLayout->getActionByTag(kSwayTag)) startSwaySlowly();
}

// showEffects is undone by hideHPGaugeEffects, which is registered for the start of the skill,
// attack and counter states.
void EnemyLayer::beginPlayerInput() {
    if (!isVisibleLayer()) return;
    onRefreshTurnInfoView();
    hpGauge->showEffects();
}

void EnemyLayer::onRefreshTurnInfoView() {
    if (!isVisibleLayer()) return;
    // The mode is set only while touch is still off, and before it is switched on.
    if (!isTouchEnabled()) {
        setTouchMode(engine::TouchMode::oneByOne);
        setTouchEnabled(true);
    }
    checkSwaySlowly();
}

// ---- What it is about to do ----

void EnemyLayer::twice(void (EnemyLayer::*action)()) {
    (this->*action)();
    // The second run picks up what has changed in the second between. An action passed here must
    // therefore bear being run twice in a row.
    runAction(
        Sequence::create(DelayTime::create(1), CallFunc::create([this, action] { (this->*action)(); })));
}

void EnemyLayer::showEnemyAttackAlertAnimation() {
    twice(&EnemyLayer::updateAttackAlert);
}

void EnemyLayer::updateAttackAlert() {
    EnemySkillNodeBase* skill = nullptr;
    if (isAliveEnemy()) {
        // A skill bound to the turn count goes before any other it might invoke. A dead enemy has
        // no skill here and so loses its alert.
        skill = enemyNode->selectEveryTurnCountSkill(1, true);
        if (!skill) skill = enemyNode->selectInvokeSkill(true);
    }
    constexpr int kWarning = 2;
    int attention = skill ? skill->getAttentionType() : 0;
    if (attention == 0) return hideEnemyAttackAlertAnimation();
    // The tag holds the type being shown, so the repeat from twice does not restart the same
    // alert.
    if (attackAlertLayout && attackAlertLayout->getTag() == attention) return;
    hideEnemyAttackAlertAnimation();
    // Type 2 is the warning; every other type except 0 gets the caution.
    attackAlertLayout = CCBManager::getInstance()->readFile<UILayer>(
        attention == kWarning ? "asset/interface/ui/duv_EnemyTrigger_Warning.ccbi"
                              : "asset/interface/ui/duv_EnemyTrigger_Caution.ccbi");
    if (!attackAlertLayout) return;
    attackAlertLayout->setPosition(getContentSize().width * 0.5f, getContentSize().height * 0.6f);
    attackAlertLayout->setTag(attention);
    attackAlertLayout->playTimeline("upper");
    addChild(attackAlertLayout, 7);
}

void EnemyLayer::hideEnemyAttackAlertAnimation() {
    if (!attackAlertLayout) return;
    // Set before the closing timeline plays, so that the alert is removed once it has finished.
    // Without such a timeline it is removed at once.
    attackAlertLayout->setRemoveByComplete(true);
    attackAlertLayout->hasTimeline("cleaning") ? attackAlertLayout->playTimeline("cleaning")
                                               : attackAlertLayout->removeFromParent();
    // Let go of straight away, so updateAttackAlert can put up a new alert while the old one is
    // still closing.
    attackAlertLayout = nullptr;
}

void EnemyLayer::showEnemySkillTriggerIcon() {
    if (!isAliveEnemy()) return;
    hpGauge->updateEnemySkillTriggerStatus();
    // Brought up to date again a second later, on whichever gauge is there by then.
    runAction(Sequence::create(DelayTime::create(1),
                               CallFunc::create([this] { hpGauge->updateEnemySkillTriggerStatus(); })));
    // The update below only switches arrows on, so without this they would stay after the last
    // skill is out of reach.
    hpGauge->resetEnemyHpSkillTriggerStatus();
    EnemyNode::SkillList skills = enemyNode->selectNoticeTriggerSkill(false);
    if (!skills.empty()) hpGauge->updateEnemyHpSkillTriggerStatus(skills);
}

// ---- What it calls out ----

void EnemyLayer::showSkillName() {
    if (!skillMessageLayout) return;
    const std::string skill = enemyNode->getSkillName();
    // The smallest balloon. The text is set before its size is read: a name 200 wide and 40 high
    // makes it 230 by 95.
    Size balloonSize(180, 55);
    if (auto* name = skillMessageLayout->GetUIComponentAtAll<engine::Label>("name")) {
        name->setString(skill);
        balloonSize.width = std::max(balloonSize.width, name->getContentSize().width + 30);
        balloonSize.height += name->getContentSize().height;
    }
    Vec2 place = getWorldPos() - Vec2(0, getContentSize().width / 4);
    const float half = balloonSize.width * skillMessageLayout->getScale() / 2,
                screen = engine::Director::getInstance()->getWinSize().width;
    // Keeps the whole balloon on the screen: 230 wide at scale 1 on a screen of 640, its middle
    // stays between 115 and 525. A balloon wider than the screen is left where it is, because
    // std::clamp needs its lower bound not to exceed the upper.
    if (screen > 2 * half) place.x = std::clamp(place.x, half, screen - half);
    Node* parent = skillMessageLayout->getParent();
    // The place is in world coordinates, while the balloon is positioned within its parent.
    skillMessageLayout->setPosition(parent ? parent->convertToNodeSpace(place) : place);
    if (Node* balloon = skillMessageLayout->GetUIComponentAtAll("balloon"))
        balloon->setContentSize(balloonSize);
    if (Node* skip = skillMessageLayout->GetUIComponentAtAll("skip_icon")) {
        const Size size = skillMessageLayout->getContentSize();
        skip->setVisible(!BattleNode::getInstance()->isCooperative());
        // The lower right corner of the balloon, reckoned from the middle of the layout.
        skip->setPosition((size.width + balloonSize.width) / 2, (size.height - balloonSize.height) / 2);
    }
    MessageLogManager::getInstance()->addSerifLog(skill, getSpeakerName());
    auto* scene = BattleSceneBase::getInstance();
    // Refreshed after the entry was added, so that the new line is in it.
    if (MessageLogLayer* log = scene ? scene->getMessageLogLayer() : nullptr) log->updateLogMessages();
    skillMessageLayout->playTimeline("open");
}

// Who has another look speaks as whom it shows.
std::string EnemyLayer::getSpeakerName() const {
    // Without another look the enemy's own name is used. With several, the last one that yields a
    // name decides.
    const auto looks = activeStatuses<FormChangeStatusNode>(enemyNode);
    if (looks.empty()) return enemyNode->getName();
    std::string name;
    for (const FormChangeStatusNode* look : looks) {
        const int id = look->GetModel()->GetValue<int>("num"),
                  skinId = look->GetModel()->GetValue<int>("num2");
        // No unit id means that only the skin has changed, so its name is used.
        if (id <= 0) {
            if (auto* skin = UnitSkinModel::createFromId(skinId, 0)) name = skin->getName();
        } else if (auto* enemy = ::EnemyModel::create(id)) {
            if (!enemy->getSoulList().empty()) name = enemy->getSoulList().back()->getName();
        } else if (auto* unit = ::UnitModel::createFromId(id)) {
            name = unit->getName();
        }
    }
    return name;
}

// Counterpart to the "open" timeline at the end of showSkillName; the layout itself stays in the
// scene for the next skill.
void EnemyLayer::closeSkillName() {
    if (skillMessageLayout) skillMessageLayout->playTimeline("close");
}

}  // namespace Battle
