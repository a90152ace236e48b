#include "Classes/Battle/View/Party/AttackGaugeLayer.h"

#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using engine::Label;

namespace Battle {
namespace {

constexpr float kLeft = 39, kBadgeY = -28, kGrowSeconds = 0.1f, kUnclipped = 10000;
constexpr int kBonuses = 9;
constexpr const char* kColors[] = {nullptr, "red", "green", "blue", "yellow"};

// From each count on: the width there, and what each further hit adds.
constexpr struct {
    int count;
    float width, step;
} kWidths[] = {{0, 33, 2.14f}, {100, 247, 0.5f}, {600, 497, 0.3f}, {800, 557, 0.15f}, {900, 572, 0.12f}};

// Each colour from its count on
constexpr struct {
    int count;
    const char* frame;
} kFrames[] = {{900, "bgi_TotalAtacck_RedShine.png"},   {700, "bgi_TotalAtacck_Red.png"},
               {500, "bgi_TotalAtacck_Yellow.png"},     {400, "bgi_TotalAtacck_YellowShine.png"},
               {300, "bgi_TotalAtacck_GreenShine.png"}, {200, "bgi_TotalAtacck_Green.png"},
               {100, "bgi_TotalAtacck_BlueShine.png"}};

// What a bonus badge shows, for the colour of the unit that attacks.
std::string bonusPart(DamageController::CountType kind, int color) {
    using Kind = DamageController::CountType;
    constexpr const char* kWeak[] = {nullptr, "blue", "red", "yellow", "green"};
    const bool isColor = color >= 1 && color <= 4;
    switch (kind) {
        case Kind::ColorBonus:
            return isColor ? std::string("color_bonus_") + kColors[color] : "";
        case Kind::WeakColor:
            return isColor ? std::string("weak_color_") + kWeak[color] : "";
        case Kind::ColorBreak:
            return "color_break";
        case Kind::Laser:
            return "laser";
        case Kind::PowerUp:
            return "power_up";
        case Kind::PowerDown:
            return "power_down";
        default:
            return "";
    }
}

}  // namespace

float AttackGaugeLayer::getGaugeWidth(int count) {
    auto row =
        std::find_if(std::rbegin(kWidths), std::rend(kWidths), [&](auto& one) { return count >= one.count; });
    return row == std::rend(kWidths) ? kWidths[0].width
                                     : row->width + row->step * static_cast<float>(count - row->count);
}

const char* AttackGaugeLayer::getCountFileName(int count) {
    auto row =
        std::find_if(std::begin(kFrames), std::end(kFrames), [&](auto& one) { return count >= one.count; });
    return row == std::end(kFrames) ? "bgi_TotalAtacck_Blue.png" : row->frame;
}

bool AttackGaugeLayer::init() {
    if (!Layer::init()) return false;
    setContentSize(Size(640, 78));
    auto* layouts = Drelm::Framework::CCBI::CCBManager::getInstance();
    itemLayout = layouts->readFile<UILayer>("asset/interface/ui/duv_TotalAttackItem.ccbi");
    if (itemLayout) {
        itemLayout->setPositionX(kLeft);
        addChild(itemLayout);
        if (Node* bar = itemLayout->GetUIComponent("gauge")) {
            const float height = bar->getContentSize().height;
            bar->setContentSize(Size(kUnclipped, height));
            gaugeClip = engine::ClippingRectangleNode::create(Rect(0, -height, 0, 2 * height));
            gaugeClip->setPosition(bar->getPosition());
            Node* parent = bar->getParent();
            parent->addChild(gaugeClip, bar->getLocalZOrder() - 1);
            RefPtr<Node> keep = bar;
            bar->removeFromParentAndCleanup(false);
            bar->setPosition(0, 0);
            gaugeClip->addChild(bar);
            if (Node* outline = itemLayout->GetUIComponent("gaugeOutline")) {
                outline->setLocalZOrder(gaugeClip->getLocalZOrder());
            }
        }
    }
    panelCountLayout = layouts->readFile<UILayer>("asset/interface/ui/duv_PanelCount.ccbi");
    if (panelCountLayout) {
        panelCountLayout->setPosition(kLeft, kBadgeY);
        panelCountLayout->setVisible(false);
        addChild(panelCountLayout, 1);
    }
    reset();
    scheduleUpdate();
    return true;
}

void AttackGaugeLayer::reset() {
    fromCount = shownCount = toCount = 0;
    fromWidth = gaugeWidth = toWidth = getGaugeWidth(0);
    animating = false;
    showCount(0);
    setGaugeSize(gaugeWidth);
    showBonuses({}, 0, nullptr);
}

// ---- The bar ----

void AttackGaugeLayer::setGaugeSize(float width) {
    if (!gaugeClip) return;
    Rect region = gaugeClip->getClippingRegion();
    region.size.width = width;
    gaugeClip->setClippingRegion(region);
    if (Node* outline = itemLayout->GetUIComponent("gaugeOutline")) {
        outline->setContentSize(Size(width + 3, outline->getContentSize().height));
    }
}

void AttackGaugeLayer::showCount(int count) {
    if (!itemLayout) return;
    for (const char* name : {"count", "countShine"}) {
        if (auto* sprite = itemLayout->GetUIComponent<engine::Sprite>(name)) {
            sprite->setSpriteFrame(getCountFileName(count));
        }
    }
    if (auto* label = itemLayout->GetUIComponent<Label>("countLabel"))
        label->setString(std::to_string(count));
    setTotalPower();
}

void AttackGaugeLayer::setTotalPower() {
    UILayer* power = itemLayout ? itemLayout->GetChildLayer("totalPower") : nullptr;
    if (!power) return;
    power->setVisible(totalPowerShown && shownCount >= 1);
    for (int color = 1; color <= 4 && power->isVisible(); ++color) {
        auto* label = power->GetUIComponent<Label>(kColors[color]);
        if (!label) continue;
        label->setVisible(color == unitColor);
        if (color == unitColor) {
            label->setString(Quorvane::Number::toStringWithCommas(
                DamageController::getEnhanceCommandDamageOnCounts(attackPower, shownCount)));
        }
    }
}

void AttackGaugeLayer::growBar() {
    animating = true;
    elapsed = 0;
}

void AttackGaugeLayer::update(float seconds) {
    if (!animating) return;
    elapsed += seconds;
    const float passed = std::min(elapsed / kGrowSeconds, 1.0f);
    animating = passed < 1;
    shownCount = animating ? static_cast<int>(static_cast<float>(fromCount) +
                                              static_cast<float>(toCount - fromCount) * passed)
                           : toCount;
    gaugeWidth = fromWidth + (toWidth - fromWidth) * passed;
    if (!animating) {
        fromCount = toCount;
        fromWidth = toWidth;
    }
    setGaugeSize(gaugeWidth);
    showCount(shownCount);
}

void AttackGaugeLayer::startGaugeAnimation() {
    gaugeWidth = fromWidth = getGaugeWidth(fromCount);
    toWidth = getGaugeWidth(toCount);
    setGaugeSize(gaugeWidth);
    const int gained = toCount - fromCount;
    if (gained < 1 || !panelCountLayout) return growBar();
    showBonuses({}, 0, nullptr);
    panelCountLayout->setTimelineEndCallback([this](const std::string&) { growBar(); });
    showBadge("+" + std::to_string(gained), "down");
}

// ---- Counts ----

void AttackGaugeLayer::setCount(int count) {
    fromCount = shownCount = toCount;
    toCount = count;
    showCount(fromCount);
    startGaugeAnimation();
}

void AttackGaugeLayer::setCount(const std::vector<CountData>& taps, long long attack, int color) {
    int count = 0;
    for (const CountData& tap : taps) count += tap.first;
    attackPower = attack;
    unitColor = color;
    totalPowerShown = engine::SettingsStore::getBool("CP_VALUE", true);
    setCount(count);
    if (taps.empty() || !panelCountLayout) return;
    const CountData last = taps.back();
    countPreviewShown = false;
    if (last.second.empty() || last.first <= 0) return panelCountLayout->setVisible(false);
    // The tap's own count and its bonuses first, then the bar grows.
    panelCountLayout->setTimelineEndCallback([this, last, color](const std::string&) {
        auto grow = [this](const std::string&) { growBar(); };
        showBonuses(last.second, color, "down");
        panelCountLayout->playTimeline("down");
        panelCountLayout->setTimelineEndCallback(grow);
    });
    showBonuses(last.second, color, "pre_buff_down");
    showBadge("+" + std::to_string(last.first), "pre_buff_down");
}

void AttackGaugeLayer::decrementCount() {
    if (toCount != 0) setCount(toCount - 1);
}

void AttackGaugeLayer::decrementCount(int hits) {
    const bool isLast = shownCount - hits <= 0;
    const int popped = isLast ? toCount : hits;
    setCount(isLast ? 0 : toCount - hits);
    if (panelCountLayout && popped > 0) showBadge(std::to_string(popped), "up");
}

void AttackGaugeLayer::startDecrementAnimation() {
    if (itemLayout && shownCount != 0) itemLayout->playTimeline("shine");
}

void AttackGaugeLayer::setShowTotalPower(bool on) {
    totalPowerShown = on;
    setTotalPower();
}

void AttackGaugeLayer::updateTotalPower() {
    UnitNode* unit = PartyNode::currentUnit();
    if (!totalPowerShown || !unit) return;
    attackPower = unit->peek(&CharacterNode::getAttack);
    unitColor = static_cast<int>(unit->getAttribute());
    setTotalPower();
}

// ---- The badge ----

// Above the panels of party and board, where it stands.
void AttackGaugeLayer::liftBadge() {
    constexpr int kAbovePanels = 1151;
    Node* screen = getParent() && getParent()->getParent() ? getParent()->getParent()->getParent() : nullptr;
    if (!screen || panelCountLayout->getParent() != this) return;
    const Vec2 place = screen->convertToNodeSpace(convertToWorldSpace(panelCountLayout->getPosition()));
    RefPtr<Node> keep = panelCountLayout;
    panelCountLayout->removeFromParentAndCleanup(false);
    panelCountLayout->setPosition(place);
    screen->addChild(panelCountLayout, kAbovePanels);
}

void AttackGaugeLayer::showBadge(const std::string& text, const char* timeline) {
    liftBadge();
    panelCountLayout->setVisible(true);
    for (const char* name : {"number_buff", "number_debuff"}) {
        if (Node* label = panelCountLayout->GetUIComponent(name)) label->setVisible(false);
    }
    if (auto* label = panelCountLayout->GetUIComponent<Label>("number_normal")) {
        label->setVisible(true);
        label->setString(text);
    }
    panelCountLayout->playTimeline(timeline);
}

void AttackGaugeLayer::showBonuses(const std::vector<CountType>& kinds, int color, const char* timeline) {
    if (!panelCountLayout) return;
    std::vector<CountType> bonuses = kinds;
    bonuses.erase(std::remove(bonuses.begin(), bonuses.end(), CountType::Normal), bonuses.end());
    for (int i = 0; i < kBonuses; ++i) {
        UILayer* badge = panelCountLayout->GetChildLayer("bonus" + std::to_string(i));
        if (!badge) continue;
        const bool isShown = static_cast<std::size_t>(i) < bonuses.size();
        badge->setVisible(isShown);
        if (!isShown) continue;
        const std::string part = bonusPart(bonuses[static_cast<std::size_t>(i)], color);
        for (Node* child : badge->getChildren()) child->setVisible(false);
        if (Node* picture = part.empty() ? nullptr : badge->GetUIComponent(part)) picture->setVisible(true);
        if (timeline) badge->playTimeline(timeline);
    }
}

void AttackGaugeLayer::showPreviewCount(const CountData& data, int color) {
    if (!panelCountLayout) return;
    panelCountLayout->setVisible(data.first > 0);
    if (data.first <= 0) return;
    countPreviewShown = true;
    showBonuses(data.second, color, "pre_buff_down");
    showBadge("+" + std::to_string(data.first), "pre_buff_down");
}

void AttackGaugeLayer::hidePreviewCount() {
    if (std::exchange(countPreviewShown, false)) panelCountLayout->setVisible(false);
}

}  // namespace Battle
