// What lies over a unit's panel for a while.
#include "Classes/Battle/Common/Status/Enhance/ExtraDamageStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/ProvocationStatusNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/text/Label.h"

#include <cmath>

using engine::Label;
using engine::Sprite;

namespace Battle {

// ---- Crash panels ----

void UnitLayer::resetCPCountImage() {
    // The rows are in the order of the attribute's numeric values, so the two must change
    // together.
    static constexpr struct {
        const char *icon, *font;
    } kColors[] = {{"yellow", "Elec"}, {"red", "Fire"}, {"green", "Wood"}, {"blue", "Aqua"}};
    if (!crashPanelCountLayer) return;
    const auto color = static_cast<std::size_t>(unitNode->getAttribute());
    // An attribute outside the table takes the first row. The cast turns a negative value into a
    // huge one, so the same test catches it. Attribute 2 gives "ico_cp_green.png" and the font
    // "fnt_CPvalWood.fnt".
    const auto& look = kColors[color < std::size(kColors) ? color : 0];
    for (const char* name : {"iconA", "iconB"}) {
        auto* icon = crashPanelCountLayer->GetUIComponentAtAll<Sprite>(name);
        if (icon) icon->setSpriteFrame(std::string("ico_cp_") + look.icon + ".png");
    }
    for (const char* name : {"countA", "countB", "decimalA", "decimalB"}) {
        auto* label = crashPanelCountLayer->GetUIComponentAtAll<Label>(name);
        if (label) label->setBMFontFilePath(std::string("asset/images/font/fnt_CPval") + look.font + ".fnt");
    }
}

// An offset that moves the count aside while the attacker's panel is visible.
float UnitLayer::besideThumbnail() const {
    return attacker.node && attacker.node->isVisible() ? 80 : 0;
}

// Callers make sure that the count layer exists and that the value is above zero.
void UnitLayer::updateCPCountLabels(float value) {
    // Multiplying by 20 gives the tenths of twice the value, so the number shown is double the one
    // passed in: 1.5 becomes 30 and reads "3", 1.25 becomes 25 and reads "2.5".
    const int tenths = static_cast<int>(std::lround(value * 20));
    constexpr const char* kLabels[][2] = {{"countA", "decimalA"}, {"countB", "decimalB"}};
    for (auto& [whole, decimal] : kLabels) {
        auto* count = crashPanelCountLayer->GetUIComponentAtAll<Label>(whole);
        auto* rest = crashPanelCountLayer->GetUIComponentAtAll<Label>(decimal);
        if (count) count->setString(std::to_string(tenths / 10));
        if (!count || !rest) continue;
        // A whole number shows no ".0".
        rest->setVisible(tenths % 10 != 0);
        rest->setString("." + std::to_string(tenths % 10));
        // The decimal follows the whole part, so its place is worked out after the new text has
        // changed that label's width.
        rest->setPositionX(count->getPositionX() + count->getContentSize().width - 4.8f);
    }
}

// credited is what already counts, added is what the preview would bring. If neither has changed,
// the running timeline is left alone, even with isAppearing set.
void UnitLayer::showPreviewCrashPanelCount(float credited, float added, bool isAppearing) {
    if (!crashPanelCountLayer || (credited == crashPanelAttackCount && added == crashPanelPreviewCount))
        return;
    // Returning here leaves the old counts in place, which the hiding needs to choose its
    // timeline.
    if (credited + added <= 0) return hidePreviewCrashPanelCount(true);
    crashPanelCountLayer->setPositionX(0);
    updateCPCountLabels(credited + added);
    // The members still hold the previous counts. From 0 and 0, a call with 1 and 0.5 plays
    // "appear_up"; a following call with 1.5 and 0 plays "tap_wait".
    if (isAppearing || crashPanelAttackCount + crashPanelPreviewCount <= 0) {
        crashPanelCountLayer->playTimeline(added > 0 ? "appear_up" : "appear");
    } else {
        crashPanelCountLayer->playTimeline(added > 0 ? "count_up" : "tap_wait");
    }
    crashPanelAttackCount = credited;
    crashPanelPreviewCount = added;
}

void UnitLayer::hidePreviewCrashPanelCount(bool isAnimated) {
    if (!crashPanelCountLayer || (crashPanelAttackCount == 0 && crashPanelPreviewCount == 0)) return;
    crashPanelCountLayer->setPositionX(0);
    // Chosen before the counts are cleared, as a count that still had a preview part leaves by a
    // timeline of its own.
    crashPanelCountLayer->playTimeline(!isAnimated                  ? "inactive"
                                       : crashPanelPreviewCount > 0 ? "disappear_from_up"
                                                                    : "disappear");
    crashPanelAttackCount = crashPanelPreviewCount = 0;
}

void UnitLayer::showCrashPanelCountAttack(float count) {
    if (!crashPanelCountLayer || count <= 0) return;
    crashPanelCountLayer->setPositionX(besideThumbnail());
    updateCPCountLabels(count);
    crashPanelCountLayer->playTimeline("attack");
    // The whole count now counts as credited, which endCrashPanelCountAttack() checks before it
    // clears anything.
    crashPanelAttackCount = count;
    crashPanelPreviewCount = 0;
}

// Does nothing if no credited count is left, for example after the preview was hidden.
void UnitLayer::endCrashPanelCountAttack() {
    if (!crashPanelCountLayer || crashPanelAttackCount <= 0) return;
    crashPanelCountLayer->setPositionX(besideThumbnail());
    crashPanelCountLayer->playTimeline("clear");
    crashPanelAttackCount = crashPanelPreviewCount = 0;
}

// ---- Abilities that come into force: banners, one above the other ----

void UnitLayer::setAbilityLayer() {
    // The banners are loaded once and kept hidden, all at the same place. showInvokeAbility()
    // gives them their height when they are needed.
    auto add = [this](const char* file) {
        UILayer* overlay = addLayout(file, {-5, 90}, 4);
        if (overlay) overlay->setVisible(false);
        return overlay;
    };
    abilityInvokeOverlay = add("asset/interface/ui/duv_AbilityInvoc.ccbi");
    bugMaxInvokeOverlay = add("asset/interface/ui/duv_BugEFInvoc.ccbi");
    leaderInvokeOverlay = add("asset/interface/ui/duv_LeaderInvoc.ccbi");
    weaponInvokeOverlay = add("asset/interface/ui/duv_Accessor_Invoc.ccbi");
}

// If several flags are set, bugMax goes before leaderSkill, and that before weapon. With none set
// it is a plain ability.
void UnitLayer::showInvokeAbility(bool bugMax, bool leaderSkill, bool weapon) {
    int shown = 0;
    for (UILayer* overlay :
         {abilityInvokeOverlay, bugMaxInvokeOverlay, leaderInvokeOverlay, weaponInvokeOverlay}) {
        // Counted before the new banner is made visible, so that it doesn't count itself.
        if (overlay && overlay->isVisible()) ++shown;
    }
    UILayer* overlay = bugMax        ? bugMaxInvokeOverlay
                       : leaderSkill ? leaderInvokeOverlay
                       : weapon      ? weaponInvokeOverlay
                                     : abilityInvokeOverlay;
    // A banner that is still running is not started again.
    if (!overlay || overlay->isVisible()) return;
    overlay->setVisible(true);
    // Each visible banner pushes the new one 37 higher and one layer up: with two on show it goes
    // to 164 with order 6.
    overlay->setPositionY(90 + 37 * static_cast<float>(shown));
    overlay->setLocalZOrder(4 + shown);
    // Hiding it at the end also takes it out of the count for later banners.
    overlay->setTimelineEndCallback([overlay](const std::string&) { overlay->setVisible(false); });
    overlay->playTimeline("GaugeMax");
}

// ---- A skill that acts on the board: the panel glows ----

void UnitLayer::setGlow(bool on) {
    // Only panels visible at the time of the call are changed.
    for (Look* look : {&attacker, &waiting}) {
        UILayer* frame =
            look->node && look->node->isVisible() ? look->node->GetChildLayer("thumnail") : nullptr;
        if (!frame) continue;
        if (Node* fire = frame->GetUIComponentAtAll("fire")) fire->setVisible(on);
        frame->playTimeline(on ? "PuzzleSkillOK" : "Default Timeline");
    }
}

void UnitLayer::startPuzzleSkillEffect() {
    const std::string color = element();
    // "None" and "Heart" use the Fire particles.
    const bool isColor = color != "None" && color != "Heart";
    auto* landing = engine::ParticleSystem::create("asset/images/effect/pfx_SkillLanding_" +
                                                   (isColor ? color : "Fire") + ".plist");
    if (landing) {
        landing->setPosition(Vec2(getContentSize()) * 0.5f);
        addChild(landing, 100);
        // The particles remove themselves after one second, while the glow stays until the count
        // of effects runs out.
        landing->runAction(
            engine::Sequence::create(engine::DelayTime::create(1), engine::RemoveSelf::create()));
    }
    setGlow(true);
    // Effects can overlap, so each start is counted and has to be matched by one
    // hidePuzzleSkillEffect().
    ++puzzleSkillEffectCount;
}

void UnitLayer::hidePuzzleSkillEffect() {
    // With two effects running, the first call leaves 1 and the glow stays; the second reaches 0
    // and ends it. A surplus call also ends here and sets the count back to 0, so it never stays
    // negative.
    if (--puzzleSkillEffectCount <= 0) stopPuzzleSkillEffect();
}

// Ends the glow at once, however many effects are still counted.
void UnitLayer::stopPuzzleSkillEffect() {
    setGlow(false);
    puzzleSkillEffectCount = 0;
}

void UnitLayer::showFeverEndEffect() {
    UILayer* flash = addLayout("asset/interface/battle/CCBELM_0115_FeverFXFeverTimer_new3.ccbi",
                               Vec2(getContentSize()) * 0.5f, 0);
    // No member keeps this layer, so it has to remove itself when its timeline is through.
    if (flash) flash->setRemoveByComplete(true);
}

// ---- Statuses with a mark of their own ----

void UnitLayer::updateProvocationMarker(Message*) {
    const bool isActive = hasActiveStatus<ProvocationStatusNode>(unitNode);
    // Without a change in the status, the marker's timeline is not disturbed.
    if (isActive == provocationMarkerShown) return;
    provocationMarkerShown = isActive;
    if (isActive) {
        // An old marker may still be fading out. Left in place, its callback would later take the
        // new marker out of the member and remove that one instead.
        if (provocationMarker) provocationMarker->removeFromParent();
        const Size size = waiting.node ? waiting.node->getContentSize() : getContentSize();
        provocationMarker = addLayout("asset/interface/skill/CCBSKL_insight.ccbi",
                                      {size.width * 0.5f, size.height * 0.7f}, 2);
    } else if (provocationMarker) {
        provocationMarker->setTimelineEndCallback([this](const std::string& timeline) {
            if (timeline != "disappear") return;
            // The member is emptied before the removal, so it doesn't go on pointing to a layer
            // that has left the panel.
            std::exchange(provocationMarker, nullptr)->removeFromParent();
        });
        provocationMarker->playTimeline("disappear");
    }
}

// Used both for the frame that stays while the status lasts and for the short one of an attack.
UnitLayer::UILayer* UnitLayer::addFrame() {
    const Size size = waiting.node ? waiting.node->getContentSize() : getContentSize();
    UILayer* frame = addLayout("asset/interface/ui/duv_Extradamage_ActiveEF.ccbi",
                               {size.width * 0.5f, size.height * 0.52f}, 2);
    if (frame) frame->setScale(0.8f);
    return frame;
}

// It goes when the timeline that runs is through.
void UnitLayer::updateExtraDamageFrame(Message*) {
    const bool isActive = hasActiveStatus<ExtraDamageStatusNode>(unitNode);
    if (isActive && !extraDamageFrame) {
        extraDamageFrame = addFrame();
        if (extraDamageFrame) extraDamageFrame->playTimeline("Wait");
        extraDamageFrameShown = true;
    } else if (!isActive && extraDamageFrame && extraDamageFrameShown) {
        // Cleared so that further updates during the fade don't set the callback again.
        extraDamageFrameShown = false;
        extraDamageFrame->setTimelineEndCallback(
            [this](const std::string&) { std::exchange(extraDamageFrame, nullptr)->removeFromParent(); });
    }
}

// This frame is separate from extraDamageFrame, so the lasting one is neither replaced nor
// stopped.
void UnitLayer::attackExtraDamageFrame() {
    UILayer* frame = addFrame();
    if (!frame) return;
    frame->setRemoveByComplete(true);
    frame->playTimeline("In");
}

}  // namespace Battle
