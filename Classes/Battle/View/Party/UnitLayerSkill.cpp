// How far the unit's skill is charged.
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

namespace Battle {

// It fills from below.
void UnitLayer::fillGauge(Look& look, float rate) {
    if (!look.skillGauge) return;
    const Size size = look.gaugeSize;
    const Rect& whole = look.gaugeRect;
    look.skillGauge->setVisible(rate > 0);
    look.skillGauge->setTextureRect(
        Rect(whole.origin.x, whole.origin.y + size.height * (1 - rate), size.width, size.height * rate));
    look.skillGauge->setPositionY(look.gaugePosition.y - (1 - rate) * size.height * 0.5f);
}

bool UnitLayer::isSkillReady() const {
    const int needed = number("max_skill_point");
    return needed > 0 && number("skill_point") == needed;
}

void UnitLayer::showMissingPoints() {
    constexpr int kMost = 99;
    if (auto* label = turnIcon ? turnIcon->GetUIComponentAtAll<engine::Label>("turnLabel") : nullptr) {
        label->setString(std::to_string(std::min(number("max_skill_point") - number("skill_point"), kMost)));
    }
}

void UnitLayer::resetTurnIcon() {
    auto* image = turnIcon ? turnIcon->GetUIComponentAtAll<engine::Sprite>("turnImage") : nullptr;
    if (image) image->setSpriteFrame("bgi_turnicon_" + element() + ".png");
    showMissingPoints();
}

void UnitLayer::resetSkillMaxImage() {
    auto* balloon = skillMaxLayer ? skillMaxLayer->GetUIComponentAtAll<engine::Sprite>("skillOK") : nullptr;
    if (balloon) balloon->setSpriteFrame("ico_SkillokBalloon_" + element() + ".png");
}

// The icon's number changes in the middle of its turn.
void UnitLayer::OnEventCallback(Node*, const std::string& name) {
    if (name == "change") showMissingPoints();
}

void UnitLayer::updateSkillGauge() {
    const int points = number("skill_point");
    if (points == shownSkillPoint) return;
    const bool hasChanged = shownSkillPoint != -1;
    shownSkillPoint = points;
    const int needed = number("max_skill_point");
    const float rate =
        needed > 0 ? std::clamp(static_cast<float>(points) / static_cast<float>(needed), 0.0f, 1.0f) : 0;
    fillGauge(attacker, rate);
    fillGauge(waiting, rate);
    if (turnIcon && hasChanged) {
        turnIcon->playTimeline("Turn Update");
    } else {
        showMissingPoints();
    }
    const bool isFull = isSkillReady();
    if (isFull && !skillGaugeMax) {
        for (UILayer* layer : {attacker.node, waiting.node, skillMaxLayer}) {
            if (layer) layer->playTimeline("GaugeMax");
        }
        if (skillMaxLayer) skillMaxLayer->setVisible(true);
    } else if (!isFull && skillGaugeMax) {
        for (UILayer* layer : {attacker.node, waiting.node}) {
            if (layer) layer->playTimeline("Default Timeline");
        }
    }
    skillGaugeMax = isFull;
    updateSkillOkLabel();
}

void UnitLayer::updateSkillOkLabel() {
    const bool isReady = isSkillReady();
    if (turnIcon) turnIcon->setVisible(!isReady && number("max_skill_point") > 0);
    if (skillMaxLayer && !isReady) skillMaxLayer->setVisible(false);
    for (Look* look : {&attacker, &waiting}) {
        if (!look->skillItem) continue;
        look->skillItem->setVisible(isReady && controlUnit);
        if (look->skillItem->isVisible()) look->skillItem->playTimeline("SkillOK");
    }
}

}  // namespace Battle
