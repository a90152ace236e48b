/*
 * Draws an enemy's hit points as a bar that scales between 0 and 1, with overlays for the part
 * just lost and the part a heal would bring. setHpData or addDamage changes the numbers,
 * updateGauge turns them into currentRate and scales the front bar, and
 * startDecreaseDamageAnimation then lets the lost part shrink and the percentage count down.
 * previousRate keeps the share before the last settled loss, so several hits add up in one
 * overlay. The parts come from one layout read in init; without it they stay null, so the methods
 * test them before use.
 */
#include "Classes/Battle/View/Enemy/EnemyHpGauge.h"

#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/View/Enemy/EnemySkillTriggerIconUpdater.h"
#include "Classes/Battle/View/Enemy/MultiSkillIconUpdater.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cmath>

using Drelm::Framework::UI::UILayer;
using engine::CallFunc;
using engine::Color3B;
using engine::DelayTime;
using engine::Hide;
using engine::Label;
using engine::NineSlice;
using engine::ScaleTo;
using engine::Sequence;
using engine::SpriteFrameCache;

namespace Battle {
namespace {

// Indexed by EnemyHpType, so the order must follow that enum. Each frame is 75 wider than its bar,
// as with 205 and 280 for Boss.
constexpr struct { float bar, frame; } kWidths[] = {{75, 150}, {95, 170}, {135, 210}, {205, 280}, {425, 500}};

// By the number of bars behind it
constexpr const char* kFrontBars[] = {"bgi_EnemyHpGage_slim.png", "bgi_EnemyHpGage_Green_slim.png",
                                      "bgi_EnemyHpGage_Blue_slim.png", "bgi_EnemyHpGage_orange_slim.png"};
// Used for the front bar once four or more bars are behind it, past the end of kFrontBars.
constexpr const char* kMoreBars = "bgi_EnemyHpGage_lightblue_slim.png";
// With five bars behind the front one, both it and the next lie past the list; the gray picture
// keeps the two apart.
constexpr const char* kMoreBarsBehind = "bgi_EnemyHpGage_lightblue_gray_slim.png";

// The attribute number picks the word that completes the picture's name: 1 gives
// bgi_EnemyHpGaugeStage_Fire_slim.png. Reordering would swap the colours.
constexpr const char* kElements[] = {"None", "Fire", "Wood", "Aqua", "Elec", "Heart"};
constexpr int kPercentSteps = 20;

Label* labelIn(UILayer* layer, const char* name) {
    return layer ? layer->GetUIComponentAtAll<Label>(name) : nullptr;
}

// Sets the width and leaves the height as it is. A null node is passed over, so optional parts
// need no test at the call.
void setHeightOnly(Node* node, float width) {
    if (node) node->setContentSize(Size(width, node->getContentSize().height));
}

// Adds to the present z-order, so calls pile up; heal takes its own moves back in its callback.
void raise(Node* node, int by) {
    if (node) node->setLocalZOrder(node->getLocalZOrder() + by);
}

}  // namespace

// Defined here and not in the header, where the updaters held by the RefPtr members are only
// forward declared.
EnemyHpGauge::EnemyHpGauge() = default;
EnemyHpGauge::~EnemyHpGauge() = default;

EnemyHpGauge* EnemyHpGauge::create(EnemyHpType type, int color, int further) {
    return engine::make<EnemyHpGauge>(type, color, further);
}

// Small takes 15 and every unlisted size. Raid never comes from here; the caller has to choose it.
EnemyHpGauge::EnemyHpType EnemyHpGauge::convertEnemySizeToHpType(int size) {
    return size == 20 ? Usual : size == 30 ? Large : size == 60 ? Boss : Small;
}

// The type indexes kWidths unchecked, so it must be one of the five enum values. A missing layout
// still counts as success and leaves a gauge that keeps its numbers but draws nothing.
bool EnemyHpGauge::init(EnemyHpType type, int color, int further) {
    if (!Layer::init()) return false;
    gaugeWidth = kWidths[type].bar;
    frameWidth = kWidths[type].frame;
    setContentSize(Size(frameWidth, 0));
    hpLayer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/ui/duv_EnemyInfo.ccbi");
    if (!hpLayer) return true;  // the enemy fights without it
    setHeightOnly(hpLayer, frameWidth);
    // Only the end of "turnchange" matters: the animation for the turn number then starts from
    // attackTurn, which setAttackTurn stored before it began playing.
    hpLayer->setTimelineEndCallback([this](const std::string& name) {
        if (name == "turnchange") startLabelAnimation(attackTurn);
    });
    virusLayer = hpLayer->GetChildLayer("virus");
    if (virusLayer) {
        virusLayer->playTimeline("inactive");
        setHeightOnly(virusLayer->GetUIComponent("virusGauge"), gaugeWidth + 28);
    }
    counterLayer = hpLayer->GetChildLayer("counterAngry");
    if (counterLayer) counterLayer->setVisible(false);

    Node* stage = hpLayer->GetUIComponent("infoStage");
    setHeightOnly(stage, frameWidth);
    // Read after the stage got its new width, because the labels and icons are placed from its
    // edges. In a Small gauge, whose stage is 150 wide, the turn count lands at 150 - 22.1 =
    // 127.9.
    const Size stageSize = stage ? stage->getContentSize() : Size();
    skillIconAnchor = hpLayer->GetUIComponent("skillIconsScrollAnchor");
    setHeightOnly(skillIconAnchor, stageSize.width - 10);
    skillIconUpdater = RefPtr<MultiSkillIconUpdater>::adopt(new MultiSkillIconUpdater(skillIconAnchor));
    Node* triggerIconAnchor = hpLayer->GetUIComponent("enemySkillTriggerIconsScrollAnchor");
    setHeightOnly(triggerIconAnchor, stageSize.width - 10);
    triggerIconUpdater =
        RefPtr<EnemySkillTriggerIconUpdater>::adopt(new EnemySkillTriggerIconUpdater(triggerIconAnchor));
    upperTriggerArrow = hpLayer->GetUIComponent("hpTriggerArrow_upper");
    lowerTriggerArrow = hpLayer->GetUIComponent("hpTriggerArrow_lower");
    gaugeBase = hpLayer->GetUIComponent<NineSlice>("enemyHpGaugeBase");
    setBaseGaugeColor(color);
    setHeightOnly(hpLayer->GetUIComponent("trough"), gaugeWidth + 4);

    // The front bar has to be raised and sized before setupBackGauge copies its size and position.
    frontGauge = hpLayer->GetUIComponent<NineSlice>("enemyHpGauge");
    raise(frontGauge, 1);
    setHeightOnly(frontGauge, gaugeWidth);
    // Both overlays get the full bar width, so a scale of 0.3 covers 30 percent of the maximum,
    // the same measure the front bar uses.
    auto overlay = [this](const char* component, const char* frame) {
        auto* bar = hpLayer->GetUIComponent<NineSlice>(component);
        if (!bar) return bar;
        setBarFrame(bar, frame);
        setHeightOnly(bar, gaugeWidth);
        raise(bar, 1);
        bar->setVisible(false);
        return bar;
    };
    damageOverlay = overlay("enemyHpAnime", "bgi_EnemyHpGage_Damage_slim.png");
    healOverlay = overlay("enemyHpHealAnime", "bgi_enemyhpgage_repare_slim.png");
    // Taken before any hit moves the overlay, since barX and heal measure from this point from
    // then on.
    gaugeLeftX = damageOverlay ? damageOverlay->getPositionX() : 0;

    turnLabel = labelIn(hpLayer, "turnCount");
    turnAnimationLabel = labelIn(hpLayer, "turnCountAnimation");
    for (Label* label : {turnLabel, turnAnimationLabel}) {
        if (label) label->setPosition(stageSize.width - 22.1f, stageSize.height - 25.7f);
    }
    if (turnAnimationLabel) turnAnimationLabel->setVisible(false);
    if (UILayer* percent = hpLayer->GetChildLayer("hp_percent")) {
        percent->setPosition(stageSize.width - 47, stageSize.height - 17);
        restHpLabel = labelIn(percent, "rest_hp");
        if (restHpLabel) restHpLabel->setString("100");
    }
    // The back bar must exist before it gets its picture, because setBarFrame passes over a null
    // bar.
    setupBackGauge();
    // With 2 further bars the front is blue, entry 2, and the one behind it green, entry 1. With 0
    // nothing lies behind and the back bar is hidden.
    setFrontGaugeType(further);
    further > 0 ? setBackGaugeType(further - 1) : setBackGaugeVisible(false);
    setContentSize(hpLayer->getContentSize());
    addChild(hpLayer);
    setGaugeStack(type, further, Vec2((stage ? stage->getPositionX() : 0) + 45, stageSize.height - 17));
    // Needs the front bar's final z-order, so it comes after the raise above. Both arrows end over
    // the bar, the upper one over the lower.
    if (frontGauge && upperTriggerArrow) upperTriggerArrow->setLocalZOrder(frontGauge->getLocalZOrder() + 11);
    if (frontGauge && lowerTriggerArrow) lowerTriggerArrow->setLocalZOrder(frontGauge->getLocalZOrder() + 10);
    return true;
}

// ---- Bars ----

void EnemyHpGauge::setBarFrame(NineSlice* bar, const char* frame) {
    // An unknown picture name leaves the bar as it was.
    engine::SpriteFrame* picture = SpriteFrameCache::getInstance()->getSpriteFrameByName(frame);
    if (!bar || !picture) return;
    // Put back below, because a new picture can bring a size of its own, and all scales are
    // measured against the bar's width.
    const Size size = bar->getContentSize();
    bar->setSpriteFrame(picture);
    bar->setContentSize(size);
}

void EnemyHpGauge::setFrontGaugeType(int further) {
    bool isListed = further >= 0 && further < static_cast<int>(std::size(kFrontBars));
    setBarFrame(frontGauge, isListed ? kFrontBars[further] : kMoreBars);
}

void EnemyHpGauge::setBackGaugeType(int further) {
    bool isListed = further >= 0 && further < static_cast<int>(std::size(kFrontBars));
    setBarFrame(backGauge, isListed ? kFrontBars[further] : kMoreBarsBehind);
}

// Copies the front bar's size, anchor and position and goes one step under the damage overlay. It
// may be called again, as the old bar is taken out first; the new one shows the first picture
// until setBackGaugeType is called.
void EnemyHpGauge::setupBackGauge() {
    if (backGauge) backGauge->removeFromParent();
    backGauge = nullptr;
    if (!frontGauge) return;
    backGauge = NineSlice::createWithSpriteFrameName(kFrontBars[0]);
    backGauge->setContentSize(frontGauge->getContentSize());
    backGauge->setAnchorPoint(frontGauge->getAnchorPoint());
    backGauge->setPosition(frontGauge->getPosition());
    frontGauge->getParent()->addChild(backGauge, damageOverlay ? damageOverlay->getLocalZOrder() - 1 : 0);
}

void EnemyHpGauge::setBackGaugeVisible(bool on) {
    if (backGauge) backGauge->setVisible(on);
}

void EnemyHpGauge::setGaugeStack(EnemyHpType, int count, Vec2 origin) {
    static const Color3B kColors[] = {
        {255, 242, 53}, {63, 252, 138}, {8, 163, 239}, {255, 168, 80}, {46, 239, 255}};
    // The icons share the bar's width less 70, which leaves 135 on a Boss gauge.
    const float room = gaugeWidth - 70;
    for (int i = 0; i < count; ++i) {
        auto* fill = engine::Sprite::createWithSpriteFrameName("bgi_enemyhp_stack_base.png");
        auto* outline = engine::Sprite::createWithSpriteFrameName("bgi_enemyhp_stack_outline.png");
        const float width = outline->getContentSize().width, number = static_cast<float>(count);
        // The icons normally overlap, each 0.7 of its width from the last; only when they would
        // not fit side by side is the room divided among them. With 135 of room and icons 30 wide,
        // four stand 21 apart, while five would need 150 and stand 27 apart.
        const float step = number * width > room ? room / number : width * 0.7f;
        for (engine::Sprite* part : {fill, outline}) {
            part->setPosition(origin.x + step * static_cast<float>(i), origin.y);
            hpLayer->addChild(part);
        }
        // From the fifth icon on, the last colour repeats.
        fill->setColor(kColors[std::min<std::size_t>(static_cast<std::size_t>(i), std::size(kColors) - 1)]);
    }
}

// A number outside the list is shown as "None". frameWidth must be set before, as it decides the
// width of the stage.
void EnemyHpGauge::setBaseGaugeColor(int color) {
    const bool isListed = color >= 0 && color < static_cast<int>(std::size(kElements));
    std::string name = std::string("bgi_EnemyHpGaugeStage_") + kElements[isListed ? color : 0] + "_slim.png";
    engine::SpriteFrame* frame = SpriteFrameCache::getInstance()->getSpriteFrameByName(name);
    if (!gaugeBase || !frame) return;
    const float height = gaugeBase->getContentSize().height;
    gaugeBase->setSpriteFrame(frame);
    // The insets keep 50 at either end from being stretched, so only the middle grows. They and
    // the size follow the picture, which could otherwise bring its own.
    gaugeBase->setInsetTop(0);
    gaugeBase->setInsetBottom(0);
    gaugeBase->setInsetLeft(50);
    gaugeBase->setInsetRight(50);
    gaugeBase->setContentSize(Size(frameWidth, height));
}

// ---- Hit points ----

float EnemyHpGauge::rateOf(long long hp) const {
    // Divided as double, since a large long long loses digits in a float. A maximum of 0 gives 0
    // and avoids the division.
    return maxHp > 0 ? static_cast<float>(static_cast<double>(hp) / static_cast<double>(maxHp)) : 0;
}

// The content width does not change with the scale, so a shortened front bar gives the same
// places. With the left end at 40 and a width of 200, a rate of 0.25 gives 90.
float EnemyHpGauge::barX(float rate) const {
    return gaugeLeftX + (frontGauge ? frontGauge->getContentSize().width : 0) * rate;
}

// Both rates stay untouched: the old bar is seen until updateGauge runs, and previousRate still
// holds the share the next loss is measured from. Less than 0 is stored as 0.
void EnemyHpGauge::setHpData(long long hp, long long newMax) {
    maxHp = newMax;
    currentHp = std::max(hp, 0LL);
}

void EnemyHpGauge::updateGauge(float) {
    currentRate = rateOf(currentHp);
    setHpGaugeRate(currentRate);
}

void EnemyHpGauge::setHpGaugeRate(float rate) {
    if (frontGauge) frontGauge->setScaleX(std::max(rate, 0.0f));
    // After a hit the preview still starts at the old end of the bar, so it is hidden here until
    // recalcPreviewHeal places it anew.
    if (previewHp > 0 && currentHp < previewBaseHp && healOverlay) healOverlay->setVisible(false);
}

void EnemyHpGauge::addDamage(long long damage) {
    currentHp = std::max(currentHp - damage, 0LL);
    updateGauge(0);
    if (!damageOverlay) return;
    damageOverlay->setVisible(true);
    // The overlay starts where the bar now ends and reaches back to previousRate, which hits leave
    // alone. From 800 of 1000, hits of 100 and 200 leave the bar at 0.5 and the overlay 0.3 long.
    damageOverlay->setPositionX(barX(currentRate));
    damageOverlay->setScaleX(previousRate - currentRate);
}

void EnemyHpGauge::startDecreaseDamageAnimation(float seconds) {
    updateGauge(0);
    if (damageOverlay) {
        // Without this an earlier shrinking would go on and hide the new loss too soon.
        damageOverlay->stopAllActions();
        damageOverlay->setPositionX(barX(currentRate));
        damageOverlay->setScaleX(previousRate - currentRate);
        damageOverlay->runAction(Sequence::create(ScaleTo::create(seconds, 0, 1), Hide::create()));
    }
    // The loss is settled only after the overlay took its length from the old value; the other way
    // round the length would be 0.
    previousRate = currentRate;
    if (!restHpLabel) return;
    restHpLabel->stopAllActions();
    if (seconds <= 0) return updateHpPercent();
    // Starts from the text on the label, so a count that was cut short goes on from what is seen:
    // "78" gives 0.78.
    shownRate = static_cast<float>(std::atoi(restHpLabel->getString().c_str())) / 100;
    percentSteps = 0;
    // One second makes twenty steps of 0.05 seconds.
    auto* count = Sequence::create(DelayTime::create(seconds / kPercentSteps),
                                   CallFunc::create([this] { countPercent(); }));
    // The count rests within a point of its aim.
    restHpLabel->runAction(Sequence::create(engine::Repeat::create(count, kPercentSteps),
                                            CallFunc::create([this] { updateHpPercent(); })));
}

// Spreads what is left of the way over the steps that are left, so a hit in the middle of the
// count bends it towards the new aim. From 1 to 0.6 each step takes 0.4 / 20 = 0.02. The divisor
// stays at 1 or more, because percentSteps restarts at 0 with each run of twenty steps.
void EnemyHpGauge::countPercent() {
    if (static_cast<int>(shownRate * 100) == static_cast<int>(currentRate * 100)) return;
    shownRate += (currentRate - shownRate) / static_cast<float>(kPercentSteps - percentSteps);
    if (currentRate <= 0) {
        // An enemy without hit points shows 0 at the first step and does not wait for the count.
        restHpLabel->setString("0");
    } else if (percentSteps == kPercentSteps - 1) {
        updateHpPercent();
    } else {
        setHpPercent(shownRate * 100);
    }
    ++percentSteps;
}

// Computed from the hit points and not from currentRate, which has the rounding of a float.
void EnemyHpGauge::updateHpPercent() {
    setHpPercent(maxHp > 0 ? static_cast<double>(currentHp) * 100 / static_cast<double>(maxHp) : 0);
}

// 100 only at full, 0 only at no hit points.
void EnemyHpGauge::setHpPercent(double percent) {
    if (!restHpLabel) return;
    percent = std::clamp(percent, 0.0, 100.0);
    // Rounded up, so 1 of 1000 reads 1 and not 0. 995 of 1000 would round up to 100 and is held at
    // 99 below.
    int shown = static_cast<int>(std::ceil(percent));
    if (currentHp == maxHp) {
        shown = 100;
    } else if (shown == 0 && currentHp != 0) {
        shown = 1;
    } else if (percent > 99) {
        shown = 99;
    }
    restHpLabel->setString(std::to_string(shown));
}

// ---- Heals ----

void EnemyHpGauge::heal(long long points) {
    currentHp = std::min(currentHp + points, maxHp);
    // Both rates jump to the healed share at once, so a later hit measures its loss from there
    // while the bar is still growing.
    previousRate = currentRate = rateOf(currentHp);
    updateHpPercent();
    if (!frontGauge || !damageOverlay) return;
    raise(damageOverlay, -1);
    damageOverlay->setPositionX(gaugeLeftX);
    damageOverlay->setScaleX(currentRate);
    const bool isPreviewed = previewHp >= 1;
    if (isPreviewed) raise(frontGauge, 1);
    // The z-order moves above are undone only in the callback, so the front bar's actions must not
    // be stopped before it has run. isPreviewed is captured, so that raise and undoing follow the
    // same decision.
    frontGauge->runAction(Sequence::create(ScaleTo::create(0.5f, currentRate, 1),
                                           CallFunc::create([this, isPreviewed, healedRate = currentRate] {
                                               raise(damageOverlay, 1);
                                               // The growth ends at the healed rate whatever
                                               // happened meanwhile. If a heal to 0.7 is followed
                                               // by a hit down to 0.5, the bar would be left at
                                               // 0.7.
                                               if (currentRate < healedRate)
                                                   updateGauge(0);  // hit while it grew
                                               if (!isPreviewed) return;
                                               clearPreview();
                                               raise(frontGauge, -1);
                                           })));
}

void EnemyHpGauge::clearPreview() {
    if (healOverlay) healOverlay->setVisible(false);
    previewHp = previewHealAmount = previewBaseHp = 0;
}

// Grows from nothing, beginning where the bar ends, to the share that the heal would add.
void EnemyHpGauge::showHealOverlay() {
    if (!healOverlay) return;
    healOverlay->stopAllActions();
    healOverlay->setScaleX(0);
    healOverlay->setPositionX(barX(currentRate));
    healOverlay->setVisible(true);
    healOverlay->runAction(ScaleTo::create(0.25f, rateOf(previewHp) - currentRate, 1));
}

void EnemyHpGauge::previewHeal(long long points) {
    const bool isNew = previewHp < 1;
    const long long target = std::min(currentHp + points, maxHp);
    // Renewed even when nothing is redrawn, because setHpGaugeRate and recalcPreviewHeal compare
    // against it to notice damage.
    previewBaseHp = currentHp;
    previewHealAmount = points;
    // The same target needs no second animation. 900 of 1000 with 300 points aims at 1000, and so
    // does any larger heal.
    if (!isNew && target == previewHp) return;
    previewHp = target;
    if (isNew) {
        showHealOverlay();
    } else if (healOverlay) {
        healOverlay->runAction(ScaleTo::create(0.25f, rateOf(target) - currentRate, 1));
    }
}

// Acts only if a preview is on and hit points fell since it was set. The promised amount stays and
// the target moves: with 200 points previewed at 500, a drop to 300 gives a new target of 500.
void EnemyHpGauge::recalcPreviewHeal() {
    if (previewHp < 1 || currentHp >= previewBaseHp) return;
    if (currentHp <= 0) return clearPreview();
    previewBaseHp = currentHp;
    previewHp = std::min(currentHp + previewHealAmount, maxHp);
    showHealOverlay();
}

// ---- Turns, skills and statuses ----

void EnemyHpGauge::setAttackTurn(int turn, bool isAnimated) {
    // Stored first, since the animated way leaves startLabelAnimation to the callback set in init,
    // which reads it when "turnchange" ends.
    attackTurn = turn;
    for (Label* label : {turnLabel, turnAnimationLabel}) {
        if (label) label->setString(std::to_string(turn));
    }
    if (isAnimated && hpLayer && hpLayer->hasTimeline("turnchange")) {
        hpLayer->playTimeline("turnchange");
    } else {
        startLabelAnimation(turn);
    }
}

void EnemyHpGauge::startLabelAnimation(int turn) {
    if (!hpLayer || !turnAnimationLabel) return;
    // The animated number appears only for the last two turns: 2 has its own timeline, and 1 or
    // less shares the other.
    turnAnimationLabel->setVisible(turn <= 2);
    if (turn <= 2) {
        hpLayer->playTimeline(turn == 2 ? "2turn" : "0~1turn");
    } else {
        hpLayer->stopAllActions();
    }
}

// The updaters exist only if the layout was read; otherwise owners and updates are quietly
// dropped.
void EnemyHpGauge::addSkillIconOwner(NodeBase* node) {
    if (skillIconUpdater) skillIconUpdater->addOwner(node);
}

void EnemyHpGauge::addEnemySkillTriggerIconOwner(EnemyNode* enemy) {
    if (triggerIconUpdater) triggerIconUpdater->addOwner(enemy);
}

void EnemyHpGauge::updateStatus() {
    if (skillIconUpdater) skillIconUpdater->updateStatus(true);
}

void EnemyHpGauge::updateEnemySkillTriggerStatus() {
    if (triggerIconUpdater) triggerIconUpdater->updateStatus(true);
}

void EnemyHpGauge::setStatusVisible(bool on) {
    if (skillIconAnchor) skillIconAnchor->setVisible(on);
}

void EnemyHpGauge::updateEnemyHpSkillTriggerStatus(const std::vector<EnemySkillNodeBase*>& skills) {
    EnemySkillNodeBase* next = nullptr;
    // Looks for the closest threshold still below the present hit points. With 600 of 1000 and
    // skills at 70, 50 and 30 percent, the distances are -100, 100 and 300, so 50 is marked. A
    // threshold already reached is left out, and of two equal ones the first wins.
    long long nearest = maxHp;
    for (EnemySkillNodeBase* skill : skills) {
        if (!skill->isInvokeHpLimited() || skill->getInvokeUpperHpRate() < 0) continue;
        const float share = static_cast<float>(skill->getInvokeUpperHpRate()) * 0.01f;
        const long long distance = currentHp - static_cast<long long>(static_cast<float>(maxHp) * share);
        if (distance <= 0 || distance >= nearest) continue;
        nearest = distance;
        next = skill;
    }
    if (!next) return;
    // Arrows are only switched on here, so resetEnemyHpSkillTriggerStatus must come first or an
    // old one stays.
    updateEnemyHpSkillTriggerStatus(next->getInvokeUpperHpRate(), true);
    if (next->getInvokeLowerHpRate() >= 0)
        updateEnemyHpSkillTriggerStatus(next->getInvokeLowerHpRate(), false);
}

void EnemyHpGauge::updateEnemyHpSkillTriggerStatus(int percent, bool isUpper) {
    Node* arrow = isUpper ? upperTriggerArrow : lowerTriggerArrow;
    if (!arrow || !frontGauge) return;
    arrow->setVisible(true);
    // Measured on the full width of the bar, not on its scaled length, so the arrow stays put as
    // hit points fall. On a bar 200 wide, 50 percent lies 100 from its start.
    arrow->setPositionX(frontGauge->getPositionX() +
                        frontGauge->getContentSize().width * static_cast<float>(percent) * 0.01f);
}

void EnemyHpGauge::resetEnemyHpSkillTriggerStatus() {
    for (Node* arrow : {upperTriggerArrow, lowerTriggerArrow}) {
        if (arrow) arrow->setVisible(false);
    }
}

void EnemyHpGauge::showEffects() {
    if (!skillIconUpdater) return;
    if (virusLayer) virusLayer->playTimeline(skillIconUpdater->hasVirus() ? "active" : "inactive");
    if (!counterLayer) return;
    counterLayer->setVisible(skillIconUpdater->hasCounter());
    // The timeline plays only while the layer is seen; otherwise its actions are stopped.
    counterLayer->isVisible() ? counterLayer->playTimeline("counterActive") : counterLayer->stopAllActions();
}

void EnemyHpGauge::hideEffects() {
    if (virusLayer) virusLayer->playTimeline("inactive");
    if (!counterLayer) return;
    counterLayer->stopAllActions();
    counterLayer->setVisible(false);
}

void EnemyHpGauge::adjustUiPos(Size enemy, int size) {
    constexpr int kSmallEnemy = 15;
    if (!counterLayer) return;
    // For a size of 60, 600 by 360, the head is at 540, 288 and the mark goes to 350, 198, held in
    // by the limit. A small enemy of 150 by 250 gets 135, 160.
    const Vec2 head(enemy.width * 0.9f, enemy.height * 0.8f);
    counterLayer->setPosition(size == kSmallEnemy
                                  ? head - Vec2(0, 40)
                                  : Vec2(std::min(head.x, 350.0f), head.y - enemy.height * 0.25f));
}

}  // namespace Battle
