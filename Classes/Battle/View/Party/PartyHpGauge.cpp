/*
 * Draws the party's hit points as stacked bars with two numbers, and shows a change first as a
 * preview, then as an animation. previewDamaged and previewHealed store the amount and move the
 * bars; startDamageAnimation and startHealAnimation turn it into animationTargetHp; update counts
 * the number towards that, and stopAnimation takes it over into currentHp and calls the waiting
 * Done. The value -1 stands for no preview or no target. setHPData sets the bars anew and drops
 * both previews, but it doesn't end a running animation, so stopAnimation has to come before it.
 */
#include "Classes/Battle/View/Party/PartyHpGauge.h"

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/View/Status/PuzzleSkillsLayer.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cmath>

using Battle::PartyNode;
using Drelm::Framework::UI::UILayer;
using engine::CallFunc;
using engine::DelayTime;
using engine::Label;
using engine::ScaleTo;
using engine::Sequence;

namespace {

constexpr float kBarSeconds = 7.0f / 30;
constexpr float kRed = 0.2f;  // of the maximum
constexpr float kWidestMaximum = 308, kMaximumScale = 0.42f;
constexpr const char* kElements[] = {"None", "Fire", "Wood", "Aqua", "Elec", "Heart"};
const engine::Color3B kBoosted(0, 240, 255), kOverHealed(255, 214, 44);

constexpr const char *kHp = "hpGauge", *kWhite = "hpGauge_White", *kDamage = "damageGauge",
                     *kRepair = "repairGauge", *kOver = "overHealGauge",
                     *kOverDamage = "overHeal_damageGauge";

// Names of the child nodes that carry the delays started by after. beginPreview removes them by
// name, which calls off what they would have done.
constexpr const char *kDamageTimer = "damageTimer", *kHealTimer = "healTimer";

// Rounds the time of the first of two bar movements to 0.01 seconds. The second movement gets the
// rest of the whole time, so both together still fill it.
float hundredths(float seconds) {
    return std::round(seconds * 100) / 100;
}

// Divides as double, because large values would lose digits as float, and gives 0 for a maximum of
// 0 or less. The result isn't limited: 1200 of 1000 gives 1.2, and scale clamps it later.
float share(long long part, long long whole) {
    return whole > 0 ? static_cast<float>(static_cast<double>(part) / static_cast<double>(whole)) : 0;
}

// The particles stay hidden until showHealEffect needs them. Null when they can't be made, so
// whoever uses the result has to check it.
engine::ParticleSystem* addParticles(Node* parent, const char* file, Vec2 place) {
    auto* particles = engine::ParticleSystem::create(file);
    if (!particles) return nullptr;
    particles->setVisible(false);
    particles->setScale(2);
    particles->setPosition(place);
    parent->addChild(particles);
    return particles;
}

}  // namespace

bool PartyHpGauge::init() {
    if (!Layer::init()) return false;
    setContentSize(Size(640, 30));
    gaugeLayout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/ui/duv_PartyHpGage.ccbi");
    // Without the layout the gauge still counts as made: the label pointers stay null, part finds
    // nothing, and the methods pass over what is absent.
    if (!gaugeLayout) return true;
    addChild(gaugeLayout);
    setContentSize(gaugeLayout->getContentSize());
    maxLabel = gaugeLayout->GetUIComponent<Label>("maxHP");
    nowLabel = gaugeLayout->GetUIComponent<Label>("nowHP");
    labels = gaugeLayout->GetChildLayer("labels");
    repairLabel = gaugeLayout->GetUIComponentAtAll<Label>("repairLabel");
    damageLabel = gaugeLayout->GetUIComponentAtAll<Label>("damageLabel");
    for (const char* bar : {kRepair, kDamage, kOverDamage, kOver}) show(bar, false);
    for (Label* label : {repairLabel, damageLabel}) {
        if (label) label->setVisible(false);
    }
    // This node only marks a spot in the layout. It is hidden, and the skills layer takes over its
    // anchor and position.
    if (Node* place = gaugeLayout->GetUIComponent("puzzleSkillsLayer")) {
        place->setVisible(false);
        auto* skills = Battle::PuzzleSkillsLayer::create();
        skills->ignoreAnchorPointForPosition(false);
        skills->setAnchorPoint(place->getAnchorPoint());
        skills->setPosition(place->getPosition());
        gaugeLayout->addChild(skills);
    }
    const Vec2 middle = Vec2(getContentSize()) * 0.5f;
    recoveryParticle = addParticles(this, "Battle/recovery.plist", middle);
    overHealParticle = addParticles(this, "Battle/overHeal_Recovery.plist", middle);
    return true;
}

// ---- Parts ----

Node* PartyHpGauge::part(const char* name) const {
    return gaugeLayout ? gaugeLayout->GetUIComponent(name) : nullptr;
}

// Stops the bar's running movement first, since that would go on and overwrite the value set here.
// A callback waiting at the end of that movement is dropped with it.
void PartyHpGauge::scale(const char* bar, float rate) const {
    Node* node = part(bar);
    if (!node) return;
    node->stopAllActions();
    node->setScaleX(std::clamp(rate, 0.0f, 1.0f));
}

// If the bar is missing, next isn't called either, so nothing that must happen may depend on it
// alone.
void PartyHpGauge::scale(const char* bar, float rate, float seconds, Done next) const {
    Node* node = part(bar);
    if (!node) return;
    node->stopAllActions();
    auto* scaling = ScaleTo::create(seconds, std::clamp(rate, 0.0f, 1.0f), 1);
    next ? node->runAction(Sequence::create(scaling, CallFunc::create(std::move(next))))
         : node->runAction(scaling);
}

void PartyHpGauge::show(const char* bar, bool on) const {
    if (Node* node = part(bar)) node->setVisible(on);
}

void PartyHpGauge::setText(Label* label, long long value) const {
    if (label) label->setString(std::to_string(value));
}

// A second call with the same name replaces the first, whose action then never runs. The delay
// sits on a node of its own, so stopping the actions of a bar or of the gauge doesn't touch it.
void PartyHpGauge::after(const char* timer, float seconds, Done action) {
    removeChildByName(timer);
    Node* node = Node::create();
    addChild(node, 0, timer);
    node->runAction(Sequence::create(DelayTime::create(seconds), CallFunc::create(std::move(action)),
                                     engine::RemoveSelf::create()));
}

// With 1200 of 1000 this is 0.2, the length of the bar for the excess. Below the maximum it is
// negative, which scale turns into an empty bar.
float PartyHpGauge::overRate(long long hp) const {
    return share(hp - maxHp, maxHp);
}

bool PartyHpGauge::isStayOverHealed() const {
    PartyNode* party = PartyNode::ofBattle();
    return party && party->isStayOverHealed();
}

// ---- What the party has ----

// The party may still have more than a maximum that has fallen.
long long PartyHpGauge::counted(long long hp) const {
    // Reads maxHp, so a new maximum has to be stored before this is asked.
    return isStayOverHealed() ? hp : std::min(hp, maxHp);
}

// While an animation runs, the value it will end on counts, not the one it started from. The
// argument is capped like currentHp in setHPData, or an excess that isn't shown would look like a
// difference.
bool PartyHpGauge::leadsTo(long long hp) const {
    return (animating ? animationTargetHp : currentHp) == counted(hp);
}

void PartyHpGauge::updateHpRatio() {
    hpRatio = isStayOverHealed() && currentHp > maxHp ? 1 : share(currentHp, maxHp);
}

void PartyHpGauge::gaugeAnimation() {
    scale(kHp, hpRatio, kBarSeconds);
    scale(kWhite, hpRatio);
}

// Exactly 200 of 1000 still plays the default timeline; 199 plays the red one.
void PartyHpGauge::startRedAnimation() {
    if (!gaugeLayout) return;
    gaugeLayout->playTimeline(hpRatio < kRed ? "Red" : "Default Timeline");
}

void PartyHpGauge::setHPData(long long current, long long maximum) {
    PartyNode* party = PartyNode::ofBattle();
    const bool isBoosted = party && party->getEnhancedHp() != 0;
    if (maxLabel) maxLabel->setColor(isBoosted ? kBoosted : engine::Color3B::white);
    auto* bar = dynamic_cast<engine::NineSlice*>(part(kHp));
    auto* frame = engine::SpriteFrameCache::getInstance()->getSpriteFrameByName(
        isBoosted ? "bgi_PartyHpGage_blue_slim.png" : "bgi_PartyHpGage_slim.png");
    if (bar && frame) {
        // Insets and size are read before the frame is changed and put back after it, so the bar
        // keeps its stretch and its length with either picture.
        const Rect insets = bar->getCapInsets();
        const Size size = bar->getContentSize();
        bar->setSpriteFrame(frame);
        bar->setCapInsets(insets);
        bar->setContentSize(size);
    }
    // Compared before maxHp is overwritten. counted below needs the new maximum, so the order of
    // these three lines matters.
    const bool isNewMaximum = maximum != maxHp;
    maxHp = maximum;
    currentHp = counted(current);
    isNewMaximum ? setLabelGraceful() : setText(maxLabel, maxHp);
    setText(nowLabel, currentHp);
    setCurrentHPLabel();
    damagePreview = healPreview = -1;
    updateHpRatio();
    gaugeAnimation();
    scale(kDamage, hpRatio);
    scale(kRepair, hpRatio);
    scale(kOver, overRate(currentHp));
    scale(kOverDamage, overRate(currentHp));
    show(kOver, isStayOverHealed());
    if (!isStayOverHealed()) show(kOverDamage, false);
    startRedAnimation();
}

// Does nothing while the maximum is the same, even if current differs. The animation ends first;
// otherwise its old target would later replace the value set here.
void PartyHpGauge::setHPDataWhenMaxHpChanged(long long current, long long maximum) {
    if (maximum == maxHp) return;
    stopAnimation();
    setHPData(current, maximum);
}

void PartyHpGauge::setCurrentHPLabel() {
    if (nowLabel)
        nowLabel->setColor(isStayOverHealed() && maxHp < currentHp ? kOverHealed : engine::Color3B::white);
}

// The maximum counts up from what the party has.
void PartyHpGauge::setLabelGraceful() {
    constexpr const char* kTimer = "setLabelGraceful";
    // A count still running is taken off, so that the new one starts from zero elapsed time.
    unschedule(kTimer);
    maxElapsed = 0;
    schedule(
        [this](float seconds) {
            maxElapsed += seconds;
            const bool isOver = maxElapsed > kBarSeconds;
            const float passed = maxElapsed / kBarSeconds;
            // From 500 to a maximum of 1000, half of the time shows 750. The last step writes
            // maxHp itself, so no rounding stays visible.
            setText(maxLabel, isOver ? maxHp
                                     : currentHp + static_cast<long long>(
                                                       static_cast<float>(maxHp - currentHp) * passed));
            const float width = maxLabel ? maxLabel->getContentSize().width : 0;
            // Shrinks a number that is too wide: at a width of 400 the scale is 0.42 * 308 / 400,
            // about 0.32. Up to 308 it stays 0.42.
            if (width > 0) maxLabel->setScale(kMaximumScale * std::min(kWidestMaximum / width, 1.0f));
            if (isOver) unschedule(kTimer);
        },
        kTimer);
}

// ---- What is about to come ----

void PartyHpGauge::adjustPreviewGauge(long long damage, long long heal) {
    // A negative amount means that this side has no preview; it then counts as a loss of 0 below.
    const long long lost = std::max(damage, 0LL);
    if (damage < 0) {
        show(kDamage, false);
        show(kOverDamage, false);
    } else {
        // The front bars drop to what will be left, while the damage bar behind them stays at the
        // present ratio. The stretch between them is the loss.
        const float rest = share(currentHp - lost, maxHp);
        show(kDamage, true);
        if (isStayOverHealed()) {
            show(kOverDamage, true);
            scale(kOverDamage, overRate(currentHp));
            scale(kOver, overRate(currentHp - lost), kBarSeconds);
            scale(kDamage, hpRatio);
            for (const char* bar : {kHp, kWhite}) scale(bar, rest, kBarSeconds);
        } else if (currentHp > maxHp && lost > currentHp - maxHp) {
            // The excess drains first, then the normal bar. With 1200 of 1000 and a loss of 500
            // the excess is 0.4 of the loss, so it takes 0.09 of the 0.233 seconds, and the bar
            // falls to 0.7 in the rest.
            const float first = hundredths(share(currentHp - maxHp, lost) * kBarSeconds);
            scale(kDamage, 1);
            show(kOverDamage, true);
            scale(kOverDamage, overRate(currentHp));
            scale(kOver, 0, first, [this, rest, first] {
                for (const char* bar : {kHp, kWhite}) scale(bar, rest, kBarSeconds - first);
                show(kOver, false);
            });
        } else {
            scale(kDamage, hpRatio);
            for (const char* bar : {kHp, kWhite}) scale(bar, rest, kBarSeconds);
            show(kOver, false);
        }
    }
    show(kRepair, heal >= 0);
    if (heal < 0) return;
    // Stops the layout's own actions while the repair bar grows. Its end callback then chooses the
    // red or the default timeline again.
    if (gaugeLayout) gaugeLayout->stopAllActions();
    // For a heal the repair bar runs ahead and the front bars stay: with 400 of 1000 and a heal of
    // 300 it grows to 0.7, and they remain at 0.4.
    scale(kRepair, share(std::max(currentHp - lost, 0LL) + heal, maxHp), kBarSeconds,
          [this] { startRedAnimation(); });
    for (const char* bar : {kHp, kWhite}) scale(bar, hpRatio, kBarSeconds);
}

void PartyHpGauge::adjustPreviewLabel(long long damage, long long heal, int color) {
    if (!damageLabel || !repairLabel) return;
    const bool isDamage = heal < damage;
    for (Label* label : {damageLabel, repairLabel}) {
        // stopAnimation leaves a visible label fading out and then hiding. Without stopping that
        // and restoring the opacity, the new number would vanish too.
        label->stopAllActions();
        label->setOpacity(255);
    }
    damageLabel->setVisible(isDamage);
    repairLabel->setVisible(damage < heal);
    if (isDamage) {
        // color is an index into kElements; one outside the table falls back to the first entry.
        // So 1 picks the font ending in DamageFire, and -1 or 6 the one ending in DamageNone.
        const bool isListed = color >= 0 && color < static_cast<int>(std::size(kElements));
        damageLabel->setBMFontFilePath(std::string("asset/images/font/fnt_Damage") +
                                       kElements[isListed ? color : 0] + ".fnt");
        damageLabel->setString(std::to_string(damage));
    } else {
        repairLabel->setString(Quorvane::Number::toStringWithCommas(heal));
    }
}

// A running animation is over at once, and its end doesn't clear the new preview away.
void PartyHpGauge::beginPreview(const char* timeline) {
    if (animating) {
        // Kept aside because stopAnimation sets the target back to -1.
        const long long reckoned = animationTargetHp;
        damagePreview = healPreview = -1;
        stopAnimation();
        // Who has waited for it may have set what the party has, with what comes only now.
        currentHp = reckoned;
        setText(nowLabel, currentHp);
        updateHpRatio();
    }
    removeChildByName(kDamageTimer);
    removeChildByName(kHealTimer);
    if (labels) labels->playTimeline(timeline);
}

// Replaces an earlier preview instead of adding to it, so the caller passes the whole sum.
void PartyHpGauge::previewDamaged(long long damage, int color) {
    beginPreview("Damage");
    damagePreview = damage;
    adjustPreviewGauge(damage, -1);
    adjustPreviewLabel(damage, -1, color);
}

void PartyHpGauge::previewHealed(long long heal, bool flash) {
    // Returns before beginPreview, so a heal of 0 doesn't cut a running animation short.
    if (heal == 0) return hideHealLabel();
    beginPreview("Repare");
    healPreview = heal;
    adjustPreviewGauge(-1, heal);
    adjustPreviewLabel(-1, heal, 0);
    if (flash) {
        sparkle("asset/images/effect/pfx_hpgauge_flash_01.plist");
        sparkle("asset/images/effect/pfx_hpgauge_flash_02.plist");
    } else {
        sparkle("asset/images/effect/pfx_HP_Repare.plist");
    }
}

void PartyHpGauge::sparkle(const char* file) {
    auto* particles = engine::ParticleSystem::create(file);
    if (!particles) return;
    particles->setPosition(Vec2(getContentSize()) * 0.5f);
    addChild(particles);
    particles->runAction(Sequence::create(DelayTime::create(0.5f), engine::RemoveSelf::create()));
}

// Shows only the difference: damage of 300 and a heal of 500 preview a heal of 200. The animation
// timers call it too, so that taps made meanwhile appear once the old preview is gone.
void PartyHpGauge::updatePanelBreakHpPreview() {
    auto* battle = Battle::BattleManager::getInstance();
    Battle::DamageController* taps = battle ? battle->getDamageController() : nullptr;
    if (!taps) return;
    const long long damage = taps->getCurrentDamagePoint(), heal = taps->getCurrentHealPoint();
    if (damage > heal) {
        previewDamaged(damage - heal, 0);
    } else if (heal > damage) {
        previewHealed(heal - damage, false);
    } else {
        if (healPreview >= 0) hideHealLabel();
        if (damagePreview >= 0) hideDamageLabel();
    }
}

void PartyHpGauge::hideHealLabel() {
    healPreview = -1;
    scale(kRepair, hpRatio);
    show(kRepair, false);
    // During an animation the label stays, since stopAnimation fades it out.
    if (repairLabel && !animating) repairLabel->setVisible(false);
}

void PartyHpGauge::hideDamageLabel() {
    if (animating) return;
    damagePreview = -1;
    scale(kDamage, hpRatio);
    show(kDamage, false);
    show(kOverDamage, false);
    updateHpRatio();
    // The preview had shortened the front bars, so they grow back to the value that still holds.
    for (const char* bar : {kHp, kWhite}) scale(bar, hpRatio, kBarSeconds);
    if (damageLabel) damageLabel->setVisible(false);
}

// ---- What happens ----

void PartyHpGauge::startDamageAnimation(Done done, float seconds) {
    if (animating) {
        if (done) done();
        return;
    }
    // From here on stopAnimation calls Done, however the animation ends.
    animationEnded = std::move(done);
    const long long damage = std::max(damagePreview, 0LL);
    // Never below 0: a loss of 500 from 300 ends at 0. Without a preview the loss is 0, and the
    // animation ends where it began.
    animationTargetHp = std::max(currentHp - damage, 0LL);
    const float rest = share(animationTargetHp, maxHp);
    // The preview has already moved the front bars, so only the damage bars follow now, split in
    // the same way as there.
    if (isStayOverHealed()) {
        scale(kOverDamage, overRate(animationTargetHp), seconds);
        scale(kDamage, rest, seconds);
    } else if (currentHp > maxHp && damage > currentHp - maxHp) {
        const float first = hundredths(seconds * share(currentHp - maxHp, damage));
        scale(kOverDamage, 0, first, [this, rest, seconds, first] {
            scale(kDamage, rest, seconds - first);
            show(kOver, false);
        });
    } else {
        scale(kDamage, rest, seconds);
        show(kOver, false);
    }
    after(kDamageTimer, seconds, [this] {
        show(kDamage, false);
        show(kOverDamage, false);
        damagePreview = -1;
        updatePanelBreakHpPreview();
    });
    scheduleUpdate();
    animating = true;
}

void PartyHpGauge::startHealAnimation(Done done, bool overHeal) {
    if (animating) {
        if (done) done();
        return;
    }
    animationEnded = std::move(done);
    const long long heal = std::max(healPreview, 0LL);
    const bool isOver = isStayOverHealed();
    PartyNode* party = PartyNode::ofBattle();
    // The higher limit needs both the party's state and a heal that may exceed the maximum;
    // otherwise maxHp is the limit.
    const long long most = isOver && overHeal && party ? party->getOverHealMaxHp() : maxHp;
    animationTargetHp =
        isOver && !overHeal && currentHp > maxHp ? currentHp : std::min(currentHp + heal, most);
    const long long goal = animationTargetHp;
    if (isOver && goal > maxHp && maxHp > currentHp) {
        // From 800 to 1300 of 1000, 300 of the 500 lie above the maximum, so the upper bar gets
        // 0.4 seconds and the normal one the 0.27 before it. Rounding can make the upper part
        // longer than the whole, as with 999 parts of 1000, so the first time is held at 0.01 or
        // more.
        const float above = hundredths(share(goal - maxHp, heal) * kAnimationSeconds);
        const float first = std::max(kAnimationSeconds - above, 0.01f);
        scale(kWhite, 1, first);
        scale(kHp, 1, first, [this, goal, above] {
            show(kOver, true);
            scale(kOver, overRate(goal), above);
        });
    } else if (isOver && goal > maxHp) {
        show(kOver, true);
        scale(kOver, overRate(goal), kAnimationSeconds);
    } else {
        const float rate = share(goal, maxHp);
        for (const char* bar : {kHp, kWhite}) scale(bar, rate, kAnimationSeconds);
        scale(kRepair, rate);
        show(kOver, false);
    }
    after(kHealTimer, kAnimationSeconds, [this] {
        show(kRepair, false);
        healPreview = -1;
        updatePanelBreakHpPreview();
    });
    scheduleUpdate();
    animating = true;
}

void PartyHpGauge::showHealEffect(bool overHeal) {
    Quorvane::AudioManager::getInstance()->playEffect(overHeal ? "SE_overheel_HP_gauge" : "sse_010");
    engine::ParticleSystem* particles = overHeal ? overHealParticle : recoveryParticle;
    if (!particles) return;
    particles->setVisible(true);
    particles->resetSystem();
    // An earlier Hide may still be waiting and would cut the restarted effect short.
    particles->stopAllActions();
    particles->runAction(Sequence::create(DelayTime::create(0.5f), engine::Hide::create()));
}

// Only the label changes on the way; currentHp stays at the start value until stopAnimation, since
// each step is reckoned from it. From 500 to 800, half of the time shows 650.
void PartyHpGauge::update(float seconds) {
    elapsed += seconds;
    if (elapsed >= kAnimationSeconds) return stopAnimation();
    const float passed = elapsed / kAnimationSeconds;
    setText(nowLabel,
            currentHp + static_cast<long long>(static_cast<float>(animationTargetHp - currentHp) * passed));
}

void PartyHpGauge::stopAnimation() {
    if (!animating) return;
    // Cleared before Done is called, so that Done finds a finished gauge: leadsTo then compares
    // currentHp, and another stopAnimation returns at once.
    animating = false;
    unscheduleUpdate();
    setText(nowLabel, animationTargetHp);
    currentHp = animationTargetHp;
    animationTargetHp = -1;
    elapsed = 0;
    // The callback is taken out of the member before the call, so it runs once, and one that is
    // set meanwhile isn't lost. The ratio is worked out afterwards because Done may have set new
    // hit points.
    if (Done done = std::exchange(animationEnded, nullptr)) done();
    updateHpRatio();
    for (const char* bar : {kHp, kWhite}) scale(bar, hpRatio);
    startRedAnimation();
    for (Label* label : {damageLabel, repairLabel}) {
        if (label && label->isVisible()) {
            label->runAction(
                Sequence::create(engine::FadeTo::create(kAnimationSeconds, 0), engine::Hide::create()));
        }
    }
    setCurrentHPLabel();
}
