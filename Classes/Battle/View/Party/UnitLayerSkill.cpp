// How far the unit's skill is charged: a plain one, one of several, or one that grows in stages.
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using engine::Sprite;

namespace Battle {
namespace {

// Units with more skills or stages than this get no gauge update, and the loops over skill points
// and meters stop at these numbers.
constexpr int kMostSkills = 4, kMostStages = 5;
// The item for growing skills is added by code, so the tag is how later calls find it again.
constexpr int kChargeItemTag = 100;
// updateChargeGauge() also reads the first name back to tell which meters were lit already, so
// both uses need the same string.
constexpr const char *kStageReached = "chargeSkillmeter_MAXef", *kStageOff = "chargeSkillmeter_off";

// Accepts a null item and skips sprites that the item doesn't have.
void setIcon(UnitLayer::UILayer* item, const std::string& frame) {
    for (const char* name : {"skill", "skill02"}) {
        if (auto* icon = item ? item->getOptionalComponent<Sprite>(name) : nullptr)
            icon->setSpriteFrame(frame);
    }
}

}  // namespace

// updateSkillGauge() skips its work when this says equal. A new field must be compared here too,
// or a change in it would not be drawn.
bool UnitLayer::SkillCharge::operator==(const SkillCharge& other) const {
    return points == other.points && maximum == other.maximum && ready == other.ready &&
           missing == other.missing;
}

// A unit with several skills never counts as growing, even if its charge growth flag is set.
bool UnitLayer::isSkillGrowing() const {
    return unitNode->isSkillChargeGrowth() && !unitNode->isSkillMultiple();
}

// For a growing skill, each child stands for one stage.
int UnitLayer::countSkills() const {
    return static_cast<int>(unitNode->GetChildren<UnitSkillNodeBase>().size());
}

// Brings the three kinds of skill to one form: points and maximum fill the gauge, ready counts the
// usable skills or stages, and missing is the number on the turn icon.
UnitLayer::SkillCharge UnitLayer::getSkillCharge() const {
    SkillCharge charge;
    if (unitNode->isSkillMultiple()) {
        charge.ready = unitNode->multipleSkillOkNum();
        charge.missing = unitNode->getSkillTurnMultiple();
        // The first that is full; else the one with the least, if it has less than the first one needs.
        charge.points = number("max_skill_point_multiple_1");
        const int skills = std::min(countSkills(), kMostSkills);
        for (int i = 1; i <= skills; ++i) {
            const std::string name = "skill_point_multiple_" + std::to_string(i);
            const int points = number(name.c_str()), needed = number(("max_" + name).c_str());
            // With points of 6 out of 10 and 4 out of 8, the first is taken since 6 is below 10,
            // then the second since 4 is below 6. With 6 out of 10 and 8 out of 8, the second is
            // taken because it is full, and the search ends.
            if (points != needed && points >= charge.points) continue;
            charge.points = points;
            charge.maximum = needed;
            if (points == needed) break;
        }
        return charge;
    }
    charge.points = number("skill_point");
    charge.maximum = number("max_skill_point");
    if (isSkillGrowing()) {
        charge.ready = unitNode->chargeGrowthSkillOkNum();
        charge.missing = unitNode->getSkillTurn();
    } else {
        // A skill with a maximum of 0 is never ready, although its points may equal it.
        charge.ready = charge.maximum > 0 && charge.points == charge.maximum ? 1 : 0;
        charge.missing = charge.maximum - charge.points;
    }
    return charge;
}

// ---- The gauge ----

// It fills from below.
void UnitLayer::fillGauge(Look& look, float rate) {
    if (!look.skillGauge) return;
    const Size size(look.gaugeSize.width, look.gaugeSize.height * rate);
    const bool isTurned = look.skillGauge->isTextureRectRotated();
    // The texture is cut to its lower part. With a height of 40 and a rate of 0.25, 10 remain and
    // the cut starts 30 further down. For a turned frame the start stays at the origin.
    const Vec2 start = look.gaugeRect.origin + Vec2(0, isTurned ? 0 : look.gaugeSize.height - size.height);
    look.skillGauge->setVisible(true);
    look.skillGauge->setOpacity(255);
    look.skillGauge->setTextureRect(Rect(start, size), isTurned, size);
    // Moves the sprite down by half of what was cut off, 15 in that example, so that the lower
    // edge of a centred sprite stays in place.
    look.skillGauge->setPositionY(look.gaugePosition.y - (look.gaugeSize.height - size.height) / 2);
}

// What a full gauge had begun ends.
void UnitLayer::endGaugeMax() {
    for (Look* look : {&attacker, &waiting}) {
        if (!look->node) continue;
        look->node->stopAllActions();
        look->node->playTimeline("Default Timeline");
    }
    if (skillMaxLayer) skillMaxLayer->setVisible(false);
    // Lets "GaugeMax" start again the next time the gauge is full.
    skillGaugeMax = false;
}

void UnitLayer::updateSkillGauge() {
    SkillCharge charge = getSkillCharge();
    // Another skill's gauge takes the place of one that was fuller.
    if (shownSkillCharge && unitNode->isSkillMultiple()) {
        // If 8 points were shown and the leading skill now has 3 out of 5, the gauge is drawn as 3
        // out of 8 and not as 3 out of 5.
        charge.maximum = std::max(charge.maximum, shownSkillCharge->points);
    }
    // An empty shownSkillCharge equals no charge, so the first call after resetChargeGaugeUI()
    // always gets past this line.
    if (shownSkillCharge == charge) return;
    const bool isGrowing = isSkillGrowing(), isMultiple = unitNode->isSkillMultiple();
    if ((isMultiple && countSkills() > kMostSkills) || (isGrowing && countSkills() > kMostStages)) return;
    shownSkillCharge = charge;

    // With several skills or stages, the gauge stays hidden until at least one is ready, even if
    // points have been gathered. A plain skill shows it from the first point.
    const bool isEmpty = isMultiple || isGrowing ? charge.ready == 0 : charge.points == 0;
    const bool isFull = !isEmpty && charge.points == charge.maximum;
    if (skillGaugeMax && !isFull) endGaugeMax();
    // The divisor is at least 1, so a maximum of 0 can't cause a division by zero.
    const auto share = static_cast<float>(charge.points) / static_cast<float>(std::max(charge.maximum, 1));
    for (Look* look : {&attacker, &waiting}) {
        fillGauge(*look, std::max(share, 0.0f));
        // Has to follow fillGauge(), which makes the gauge visible whatever the charge.
        if (look->skillGauge) look->skillGauge->setVisible(!isEmpty);
    }
    if (isEmpty) chargeGrowthComplete = false;
    // A plain or multiple skill with a visible gauge gets its number through the "change" event of
    // the icon's turn instead.
    if (isEmpty || isGrowing) showMissingPoints();
    if (!isEmpty && turnIcon) turnIcon->playTimeline("Turn Update");
    // Full is handled on the way in only, so further updates at a full gauge don't restart the
    // timelines.
    if (isFull && !skillGaugeMax) {
        skillGaugeMax = true;
        if (skillMaxLayer) skillMaxLayer->setVisible(true);
        for (UILayer* layer : {attacker.node, waiting.node, skillMaxLayer}) {
            if (layer) layer->playTimeline("GaugeMax");
        }
    }
    updateSkillOkLabel();
}

// ---- What is missing ----

void UnitLayer::showMissingPoints() {
    constexpr int kMost = 99;
    if (auto* label = turnIcon ? turnIcon->GetUIComponentAtAll<engine::Label>("turnLabel") : nullptr) {
        // Higher numbers are cut to two digits: 120 reads "99". The charge is fetched anew, so the
        // number is current even if the event comes late.
        label->setString(std::to_string(std::min(getSkillCharge().missing, kMost)));
    }
}

void UnitLayer::resetTurnIcon() {
    auto* image = turnIcon ? turnIcon->GetUIComponentAtAll<Sprite>("turnImage") : nullptr;
    if (image) image->setSpriteFrame("bgi_turnicon_" + element() + ".png");
    showMissingPoints();
}

// The icon's number changes in the middle of its turn.
void UnitLayer::OnEventCallback(Node*, const std::string& name) {
    if (name == "change") showMissingPoints();
}

// ---- The skill is ready ----

void UnitLayer::resetSkillMaxImage() {
    auto* balloon = skillMaxLayer ? skillMaxLayer->GetUIComponentAtAll<Sprite>("skillOK") : nullptr;
    if (balloon) balloon->setSpriteFrame("ico_SkillokBalloon_" + element() + ".png");
}

// Each kind of skill has an item of its own. That of growing ones is only there for units that have them.
void UnitLayer::setSkillItem(Look& look) {
    // look.node must not be null; resetChargeGaugeUI() checks it.
    const bool isMultiple = unitNode->isSkillMultiple(), isGrowing = isSkillGrowing();
    UILayer *single = look.node->GetChildLayer("skillItem"),
            *multiple = look.node->GetChildLayer("skillItemMultiple"),
            *growing = dynamic_cast<UILayer*>(look.node->getChildByTag(kChargeItemTag));
    // Loaded once for each panel. Later calls find the item by its tag.
    if (isGrowing && !growing) {
        engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(
            "asset/images/battle/chargeskill/SKILL_charge_button.plist");
        growing =
            CCBManager::getInstance()->readFile<UILayer>("asset/interface/ui/duv_SkillItem_charge.ccbi");
        if (growing) look.node->addChild(growing, 0, kChargeItemTag);
    }
    // All kinds are hidden first, as the unit may have had another kind before.
    // updateSkillOkLabel() shows the chosen one.
    for (UILayer* item : {single, multiple, growing}) {
        if (item) item->setVisible(false);
    }
    look.skillItem = isMultiple ? multiple : isGrowing ? growing : single;
    if (isGrowing) {
        // The icon of a growing skill depends on the stage reached, so it is set there and not
        // here.
        updateChargeSkillOkLabel();
    } else if (!isMultiple) {
        setIcon(look.skillItem, "ico_SkillOK_" + element() + ".png");
    }
}

void UnitLayer::updateSkillOkLabel() {
    const int skills = countSkills(), ready = getSkillCharge().ready;
    const bool isGrowing = isSkillGrowing();
    if (turnIcon) {  // a growing skill that is ready still has stages to reach
        const bool isStageMissing = isGrowing && ready > 0 && ready < skills;
        const bool hasSkill = number("max_skill_point") > 0 || unitNode->isSkillMultiple();
        // The icon is there while something remains to be charged. With three stages, 0 ready
        // shows it smaller at 60, 1 or 2 ready shows it in full size at 70, and 3 ready hides it.
        turnIcon->setVisible(isStageMissing || (ready == 0 && hasSkill));
        turnIcon->setPosition(isStageMissing ? 70 : 60, 8);
        turnIcon->setScale(isStageMissing ? 1 : 0.9f);
    }
    if (skillLvUpLayer) skillLvUpLayer->setVisible(isGrowing && ready > 0);
    if (isGrowing) updateChargeSkillOkLabel();
    // Without controlUnit the items stay hidden, even if a skill is ready.
    const bool isShown = ready > 0 && controlUnit;
    // updateChargeGauge() turns them on again if a growing skill is ready.
    for (UILayer* meter : chargeMeters) meter->setVisible(false);
    for (Look* look : {&attacker, &waiting}) {
        if (!look->skillItem) continue;
        look->skillItem->setVisible(isShown);
        if (!isShown) look->skillItem->stopAllActions();
    }
    if (!isShown) return;
    if (isGrowing) return updateChargeGauge();
    // "Fire 3/1": one skill of three
    playOnSkillItems(unitNode->isSkillMultiple()
                         ? element() + " " + std::to_string(skills) + "/" + std::to_string(ready)
                         : "SkillOK");
}

void UnitLayer::playOnSkillItems(const std::string& timeline) {
    for (Look* look : {&attacker, &waiting}) {
        if (look->skillItem) look->skillItem->playTimeline(timeline);
    }
}

// ---- Skills that grow ----

void UnitLayer::setChargeGauge() {
    const bool isGrowing = isSkillGrowing();
    // Loaded when a growing skill first needs it. For other skills the layers are kept but hidden.
    if (isGrowing && !chargeGauge) {
        chargeGauge = addLayout("asset/interface/ui/duv_SkillItemCm5.ccbi", {}, 0);
        engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(
            "asset/images/battle/chargeskill/SKILL_chargemeter.plist");
        for (int i = 1; chargeGauge && i <= kMostStages; ++i) {
            // A missing meter is left out of the list, so chargeMeters can be shorter than
            // kMostStages.
            UILayer* meter = chargeGauge->GetChildLayer("gauge0" + std::to_string(i));
            if (meter) chargeMeters.push_back(meter);
        }
        skillLvUpLayer = addLayout("asset/interface/ui/duv_SkillLvUP_p.ccbi", {}, 6);
        skillUpLayer = addLayout("asset/interface/ui/duv_SkillUP.ccbi", {50, 90}, 5);
    }
    for (UILayer* layer : {chargeGauge, skillLvUpLayer}) {
        if (layer) layer->setVisible(isGrowing);
    }
    if (skillUpLayer) skillUpLayer->setVisible(false);
    for (UILayer* meter : chargeMeters) meter->setVisible(false);
    // The place depends on the waiting panel's skill item, so setSkillItem() has to run first.
    if (!waiting.node || !waiting.skillItem) return;
    const float middle = waiting.node->getPositionX() + waiting.node->getContentSize().width / 2;
    if (chargeGauge) chargeGauge->setPosition(middle, waiting.skillItem->getPositionY() + 24);
    if (skillLvUpLayer) skillLvUpLayer->setPositionX(middle);
}

// The items are chosen before the gauge is set up, because the gauge takes its height from them.
// Clearing shownSkillCharge makes the next updateSkillGauge() draw everything anew.
void UnitLayer::resetChargeGaugeUI() {
    for (Look* look : {&attacker, &waiting}) {
        if (look->node) setSkillItem(*look);
    }
    setChargeGauge();
    chargeGrowthComplete = false;
    shownSkillCharge.reset();
}

// The item says when there is no further stage, and makes room for the turns to the next one until then.
void UnitLayer::updateChargeSkillOkLabel() {
    // The attacker panel's plain item serves as the reference point for the items of both panels.
    UILayer* place = attacker.node ? attacker.node->GetChildLayer("skillItem") : nullptr;
    if (!place) return;
    const bool isComplete = unitNode->chargeGrowthSkillOkNum() >= countSkills();
    for (Look* look : {&attacker, &waiting}) {
        if (!look->skillItem) continue;
        // For Fire this gives "CSkillMAX_Fire.png" at the last stage and
        // "ico_SkillOK_chargeFire.png" before it.
        setIcon(look->skillItem, (isComplete ? "CSkillMAX_" : "ico_SkillOK_charge") + element() + ".png");
        look->skillItem->setPosition(
            isComplete ? place->getPositionX() : look->skillItem->getContentSize().width / 2,
            place->getPositionY() - 2);
    }
}

void UnitLayer::updateChargeGauge() {
    // Limited by the meters that were really found, so the index below stays within the list.
    const int stages = std::min(countSkills(), static_cast<int>(chargeMeters.size()));
    const int ready = unitNode->chargeGrowthSkillOkNum();
    auto pointsOf = [this](const char* name, int stage) {
        return number((name + std::to_string(stage)).c_str());
    };
    int lit = 0;  // before
    bool isComplete = false, isJustReached = false;
    for (int i = 0; i < stages; ++i) {
        UILayer* meter = chargeMeters[static_cast<std::size_t>(i)];
        engine::AnimationManager* timelines = meter->getCCBAnimationManager();
        // Asked before playTimeline() below starts the meter again, as it tells what the meter
        // showed before this update.
        if (timelines && timelines->lastCompletedName() == kStageReached) ++lit;
        meter->setVisible(ready > 0);
        meter->playTimeline(i < ready ? kStageReached : kStageOff);
        const int needed = pointsOf("max_skill_point_", i + 1);
        isJustReached |= ready < stages && pointsOf("skill_point_", ready + 1) == needed;
        // Complete means that all stages are ready and the last one's points are full too.
        isComplete |=
            ready >= stages && pointsOf("skill_point_", ready) == pointsOf("max_skill_point_", ready);
    }
    // The level-up is played for news only. With 2 stages ready and 1 lit before, it runs; with 2
    // lit and neither flag set, the items just play "SkillOK". After completion it isn't repeated.
    if (chargeGrowthComplete || (ready <= lit && !isComplete && !isJustReached)) {
        return playOnSkillItems("SkillOK");
    }
    playOnSkillItems("LvUP");
    if (skillLvUpLayer) skillLvUpLayer->playTimeline("GaugeMax");
    if (skillUpLayer) {
        skillUpLayer->setVisible(true);
        // For the first stage the layer is made visible, but its timeline is not started.
        if (ready > 1) skillUpLayer->playTimeline("GaugeMax");
    }
    // Stays set until updateSkillGauge() finds the gauge empty or resetChargeGaugeUI() runs.
    chargeGrowthComplete = isComplete;
}

// ---- Points from elsewhere ----

void UnitLayer::showSkillBoost(int count) {
    UILayer* boost =
        addLayout(("asset/interface/effect/skl_SkillTurnBoost_" + element() + ".ccbi").c_str(), {50, 50}, 4);
    if (!boost) return;
    // The layer is not kept in a member and goes by itself when its timeline ends.
    boost->setRemoveByComplete(true);
    if (auto* label = boost->GetUIComponentAtAll<engine::Label>("count")) {
        label->setString(std::to_string(count));
    }
}

}  // namespace Battle
