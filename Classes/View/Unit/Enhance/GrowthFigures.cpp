#include "Classes/View/Unit/Enhance/GrowthFigures.h"

#include "Classes/View/Widget/Thumbnail/AppleIcon.h"
#include "Classes/View/Widget/Thumbnail/BugIcon.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/Colors.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/NineSlice.h"

#include <algorithm>

using engine::NineSlice;
using Quorvane::Colors;

namespace {

constexpr engine::Color3B kRaised(255, 226, 110);

}  // namespace

bool GrowthFigures::isSkillFull(UnitModel* unit) {
    const SkillModel* skill = unit->getSkill();
    return !skill || skill->getLevel() >= skill->getLevelMax();
}

void GrowthFigures::setLayout(Drelm::Framework::UI::UILayer* shown) {
    layout = shown;
    auto* gauge = layout->GetUIComponent<NineSlice>("EXP_Gage");
    if (!gauge) return;
    gaugeWidth = gauge->getContentSize().width;
    gaugeInsets = gauge->getInsetLeft() + gauge->getInsetRight();
}

void GrowthFigures::show(UnitModel* now, UnitModel* after, long long gain) const {
    const bool isNowFull = now->isPlusLimit(), isAfterFull = after->isPlusLimit();
    showValue("HP", now->getHpTotal(), after->getHpTotal());
    showValue("Attack", now->getAttackTotal(), after->getAttackTotal());
    showValue("Repare", now->getHealTotal(), after->getHealTotal());
    showValue("Defense", now->getDefenseTotal(), after->getDefenseTotal());
    showPlus("HP", now->getHpPlusCount(), after->getHpPlusCount(), isNowFull, isAfterFull);
    showPlus("Attack", now->getAttackPlusCount(), after->getAttackPlusCount(), isNowFull, isAfterFull);
    showPlus("Repare", now->getHealPlusCount(), after->getHealPlusCount(), isNowFull, isAfterFull);

    auto* bugs = layout->GetUIComponent<BugIcon>("bug");
    after->getBug() > now->getBug() ? bugs->showShine(after) : bugs->show(now);
    auto* limit = layout->GetUIComponent<AppleIcon>("apple");
    after->getPlusLimit() > now->getPlusLimit() ? limit->showShine(after) : limit->show(now);

    const UnitModel* next = now->getNextLevel();
    const bool isGrown = now->getLevel() >= now->getLevelMax();
    layout->setShown("levelInfo", !isGrown);
    layout->setShown("levelMax", isGrown);
    showExperience(now->getExperience(), next ? next->getNeedExperience() : 0, gain);
}

void GrowthFigures::showExperience(double experience, long long needed, long long gain) const {
    const auto reached = static_cast<long long>(experience);
    layout->setText("Next_EXP", Quorvane::Number::separate(std::max(needed - reached, 0LL)));
    showGauge("EXP_Gage", experience, needed);
    showGauge("EXP_Gage_Gain", gain > 0 ? experience + static_cast<double>(gain) : 0, needed);
}

void GrowthFigures::showValue(const char* name, long long now, long long after) const {
    const std::string label = std::string("After") + name;
    layout->setText(std::string("Now") + name, std::to_string(now));
    layout->setText(label, std::to_string(after));
    if (Node* node = layout->GetUIComponent(label)) node->setColor(after > now ? kRaised : Colors::white());
}

void GrowthFigures::showPlus(const char* name, int now, int after, bool isNowFull, bool isAfterFull) const {
    constexpr engine::Color3B kMore(0, 255, 255);
    const std::string before = std::string("NowPlus") + name, later = std::string("AfterPlus") + name;
    layout->setText(before, std::to_string(now));
    layout->setText(later, std::to_string(after));
    if (Node* node = layout->GetUIComponent(before))
        node->setColor(isNowFull ? Colors::yellow() : Colors::black());
    if (Node* node = layout->GetUIComponent(later))
        node->setColor(isAfterFull ? Colors::yellow() : after == now ? Colors::white() : kMore);
}

// Its ends become narrower than they are drawn before they overlap.
void GrowthFigures::showGauge(const char* name, double experience, long long needed) const {
    auto* gauge = layout->GetUIComponent<NineSlice>(name);
    if (!gauge) return;
    const double share = needed > 0 ? experience / static_cast<double>(needed) : 0;
    const float width = gaugeWidth * static_cast<float>(std::clamp(share, 0.0, 1.0));
    const float inset = std::min(width, gaugeInsets) / 2;
    gauge->setInsetLeft(inset);
    gauge->setInsetRight(inset);
    gauge->setContentSize(Size(width, gauge->getContentSize().height));
}
