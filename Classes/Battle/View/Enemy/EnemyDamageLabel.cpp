/*
 * Shows the damage an enemy takes as one growing number, with words and badges around it, and also
 * healing. Each hit is added to `totalDamage`, written into the labels and followed by a timeline
 * that fits the hit. When a timeline ends, `endLastTimeLine` tidies up by the flags of the latest
 * hit and then tells the owner. The label starts hidden; `heal` shows it, whereas the damage
 * methods leave that to the caller.
 */
#include "Classes/Battle/View/Enemy/EnemyDamageLabel.h"

#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

using AttributeAffinity = CharacterUtility::AttributeAffinity;
using Drelm::Framework::UI::UILayer;
using engine::Label;

namespace {

constexpr const char* kElements[] = {"None", "Fire", "Wood", "Aqua", "Elec", "Heart"};

// Numbers outside the table count as "None", so the result is always a usable part of a file name.
std::string elementOf(int attribute) {
    bool isListed = attribute >= 0 && attribute < static_cast<int>(std::size(kElements));
    return kElements[isListed ? attribute : 0];
}

}  // namespace

EnemyDamageLabel* EnemyDamageLabel::create() {
    return engine::make<EnemyDamageLabel>();
}

bool EnemyDamageLabel::init() {
    if (!Node::init()) return false;
    setVisible(false);
    auto* layouts = Drelm::Framework::CCBI::CCBManager::getInstance();
    mainLayer = layouts->readFile<UILayer>("asset/interface/battle/CCBELM_0303_EnemyDamage.ccbi");
    // A missing layout is no failure: the label exists without content, and the methods that need
    // `mainLayer` return at once.
    if (!mainLayer) return true;
    mainLayer->setTimelineEndCallback([this](const std::string& name) { endLastTimeLine(name); });
    setContentSize(mainLayer->getContentSize());
    addChild(mainLayer);
    for (std::size_t i = 0; i < numberLabels.size(); ++i) {
        // Names run from "mNumber01". A label may be missing from the layout, hence the null
        // checks wherever one is used.
        numberLabels[i] = mainLayer->GetUIComponentAtAll<Label>("mNumber0" + std::to_string(i + 1));
    }
    healNumberLabel = mainLayer->GetUIComponentAtAll<Label>("mHealNumber");
    affinityLayer = mainLayer->GetChildLayer("affinity");
    assistCaption = mainLayer->GetUIComponentAtAll<engine::Sprite>("assistOrCP");
    if (affinityLayer) affinityLayer->setVisible(false);
    if (assistCaption) assistCaption->setVisible(false);
    damageUpLayer = layouts->readFile<UILayer>("asset/interface/effect/skl_DamageUp.ccbi");
    if (!damageUpLayer) return true;
    damageUpLayer->setPosition(0, -35);
    damageUpLayer->setVisible(false);
    addChild(damageUpLayer);
    return true;
}

float EnemyDamageLabel::getNumberWidth() const {
    return numberLabels[0] ? numberLabels[0]->getContentSize().width : 0;
}

// -1 means that nothing has been added yet, which differs from a total of 0. Hits of 300 and 200
// take it from -1 to 300 and then 500.
void EnemyDamageLabel::add(long long damage) {
    totalDamage = totalDamage == -1 ? damage : totalDamage + damage;
}

// Null hides the badge; a name shows it and plays that timeline.
void EnemyDamageLabel::showAffinity(const char* timeline) {
    if (!affinityLayer) return;
    affinityLayer->setVisible(timeline != nullptr);
    if (timeline) affinityLayer->playTimeline(timeline);
}

void EnemyDamageLabel::hideWords() {
    showAffinity(nullptr);
    if (assistCaption) assistCaption->setVisible(false);
}

void EnemyDamageLabel::showDamageUp(const char* timeline) {
    if (!damageUpLayer) return;
    damageUpLayer->setVisible(true);
    damageUpLayer->playTimeline(timeline);
}

// Both flags set here outlive the call, as `endLastTimeLine` reads them when the timeline is over.
// A hit before the last plays a normal attack, and the last one an ending chosen by damage, killer
// and affinity.
void EnemyDamageLabel::addDamage(long long damage, int attribute, bool isLast, AttributeAffinity affinity,
                                 bool isKiller, bool isDamageUp, int, int damageType, bool isOtherUnit) {
    if (!mainLayer) return;
    add(damage);
    isSkillDamage = damageType == SkillDamage;
    isLastHit = isLast;
    const std::string element = elementOf(attribute);
    // Virus damage has one font whatever the element. Otherwise Fire gives "fnt_AttackFire3.fnt"
    // for a skill and "fnt_AttackFire2.fnt" for the rest.
    const std::string font = damageType == VirusDamage ? "asset/images/font/fnt_VirusDamage.fnt"
                                                       : "asset/images/font/fnt_Attack" + element +
                                                             (isSkillDamage ? "3.fnt" : "2.fnt");
    const std::string text = Quorvane::Number::toStringWithCommas(totalDamage);
    for (std::size_t i = 0; i < 3; ++i) {
        if (!numberLabels[i]) continue;
        numberLabels[i]->setBMFontFilePath(font);
        numberLabels[i]->setString(text);
    }
    if (isKiller && damageUpLayer) damageUpLayer->setPosition(0, -75);

    const bool isGood = affinity == CharacterUtility::Good, isBad = affinity == CharacterUtility::Bad;
    const char* badge = isGood ? "Weak" : isBad ? "Guard" : nullptr;
    if (!isLastHit) {
        mainLayer->playTimeline(isKiller && isSkillDamage ? "Normal_Attack_Killer" : "Normal_Attack");
        if (isSkillDamage) showAffinity(badge);
        // "appear" belongs to the hits before the last, and the last hit plays "out".
        if (isDamageUp) showDamageUp("appear");
    } else if (damage == 0) {
        mainLayer->playTimeline("Attack_End_Normal");
        showAffinity("Block");
    } else {
        // Killer outranks affinity in the choice of timeline, but the badge is kept: a killer hit
        // on a weak enemy plays "Attack_End_Killer" and shows "Weak".
        mainLayer->playTimeline(isKiller ? "Attack_End_Killer"
                                : isGood ? "Attack_End_Up"
                                : isBad  ? "Attack_End_Down"
                                         : "Attack_End_Normal");
        showAffinity(badge);
        if (isDamageUp) showDamageUp("out");
    }

    if (!assistCaption) return;
    // Has to be read after the branches above, since they show or hide the badge.
    const bool hasWord = affinityLayer && affinityLayer->isVisible();  // there is room for one
    const bool isAssist = damageType == PanelAttack && isOtherUnit && !hasWord;
    assistCaption->setVisible(isAssist);
    if (!isAssist || !numberLabels[0]) return;
    assistCaption->setSpriteFrame("txt_Assist_Attack" + element + "2.png");
    assistCaption->setAnchorPoint({0, 0.5f});
    // Lines the caption's left edge up with a number centred on its position: at x 100 and 60
    // wide, this gives 70. The width depends on the text, so the string must be set before.
    assistCaption->setPositionX(numberLabels[0]->getPositionX() -
                                numberLabels[0]->getContentSize().width / 2);
}

// Runs from a callback of `mainLayer`, which therefore exists here.
void EnemyDamageLabel::endLastTimeLine(const std::string& name) {
    if (name == "Last") {
        for (const char* part : {"damageUp", "damageDown"}) {
            if (Node* node = mainLayer->GetUIComponentAtAll(part)) node->setVisible(false);
        }
    }
    if (name == "Heal") setVisible(false);
    // A skill's number fades over one second unless the hit was the last.
    if (isSkillDamage && !isLastHit) {
        for (Node* node : {static_cast<Node*>(numberLabels[0]), mainLayer->GetUIComponentAtAll("killer")}) {
            if (node) node->runAction(engine::FadeOut::create(1));
        }
    }
    // Comes last because the owner may remove the label in it; no member is touched afterwards.
    if (endCallback) endCallback(this);
}

// Adds to the same total as `addDamage`, so the number after the plus sign is the whole sum and
// not this portion.
void EnemyDamageLabel::addExtraDamage(long long damage) {
    if (!mainLayer) return;
    add(damage);
    const std::string text = "+" + Quorvane::Number::toStringWithCommas(totalDamage);
    for (Label* label : numberLabels) {
        if (!label) continue;
        label->setBMFontFilePath("asset/images/font/fnt_Attackplus2.fnt");
        label->setString(text);
    }
    // Moves the layout down by 1.75 times its height: 175 for a height of 100.
    mainLayer->setPositionY(-1.75f * mainLayer->getContentSize().height);
    mainLayer->setScale(1.25f);
    mainLayer->playTimeline("EX_Attack");
}

// Healed points stay out of `totalDamage`. The label hides itself again when the "Heal" timeline
// ends.
void EnemyDamageLabel::heal(long long points) {
    if (!mainLayer) return;
    setVisible(true);
    if (healNumberLabel) healNumberLabel->setString(Quorvane::Number::toStringWithCommas(points));
    mainLayer->playTimeline("Heal");
}
