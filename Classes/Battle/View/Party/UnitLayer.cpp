#include "Classes/Battle/View/Party/UnitLayer.h"

#include "Classes/Battle/Common/Damage/CharacterUtility.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Party/DamagePointList.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Battle/View/Scene/TouchEventDispatcher.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cmath>

using Drelm::Framework::CCBI::CCBManager;
using engine::Label;
using engine::Sprite;

namespace Battle {
namespace {

constexpr const char* kElements[] = {"None", "Fire", "Wood", "Aqua", "Elec", "Heart"};
constexpr const char* kFrames[] = {"none", "fire", "wood", "aqua", "elec"};
constexpr const char* kStatusTimer = "UnitLayer::showUnitStatus";
constexpr float kLongPress = 0.2f;
const Size kAttackerSize(242, 100);

// Of the thumbnail, what only lists show
constexpr const char* kListParts[] = {"lab_text",
                                      "lab_status",
                                      "ico_status",
                                      "lab_number",
                                      "ico_number",
                                      "lab_Genkai",
                                      "lab_count",
                                      "ico_LikeStar",
                                      "rarity",
                                      "bug",
                                      "ico_bugmax",
                                      "PotentialAbility",
                                      "ico_deeplog",
                                      "ThumbFrameHighlight",
                                      "UnitBackground_White",
                                      "ability_icon_right_node",
                                      "ability_icon_left_node",
                                      "ico_auto_enhance",
                                      "weapon_slot"};

void hide(UnitLayer::UILayer* layout, const char* name) {
    if (Node* node = layout ? layout->GetUIComponentAtAll(name) : nullptr) node->setVisible(false);
}

}  // namespace

UnitLayer* UnitLayer::create(UnitNode* unit) {
    return engine::make<UnitLayer>(unit);
}

bool UnitLayer::init(UnitNode* unit) {
    if (!Layer::init()) return false;
    unitNode = unit;
    setContentSize(kAttackerSize);
    setUpLook(attacker, "duv_ActiveUnit_MultipleSkill", "bgi_SkillGageActive_");
    setUpLook(waiting, "duv_WaitUnit_MultipleSkill", "bgi_SkillGageWait_");
    setOwnerName(unit->getOwnerPlayerName());
    CCBManager* layouts = CCBManager::getInstance();
    skillMaxLayer = layouts->readFile<UILayer>("asset/interface/ui/duv_SkillMax.ccbi");
    if (skillMaxLayer) {
        skillMaxLayer->setVisible(false);
        skillMaxLayer->setPosition(50, 90);
        addChild(skillMaxLayer, 3);
    }
    turnIcon = layouts->readFile<UILayer>("asset/interface/ui/duv_TurniconItem.ccbi");
    if (turnIcon) {
        if (auto* image = turnIcon->GetUIComponentAtAll<Sprite>("turnImage")) {
            image->setSpriteFrame("bgi_turnicon_" + element() + ".png");
        }
        turnIcon->setPosition(60, 8);
        turnIcon->setScale(0.9f);
        addChild(turnIcon);
    }
    crashPanelCountLayer = layouts->readFile<UILayer>("asset/interface/ui/duv_TotalCP.ccbi");
    if (crashPanelCountLayer) {
        constexpr const char* kColors[] = {"yellow", "red", "green", "blue", "yellow"};
        auto color = static_cast<std::size_t>(unit->getAttribute());
        for (const char* icon : {"iconA", "iconB"}) {
            auto* sprite = crashPanelCountLayer->GetUIComponentAtAll<Sprite>(icon);
            if (sprite && color < std::size(kColors)) {
                sprite->setSpriteFrame(std::string("ico_cp_") + kColors[color] + ".png");
            }
        }
        crashPanelCountLayer->playTimeline("inactive");
        addChild(crashPanelCountLayer);
    }
    damagePointList = DamagePointList::create();
    addChild(damagePointList, 3);

    BattleManager* battle = BattleManager::getInstance();
    battle->GetState(StateId::PlayerInput)
        ->SetDelegator(State::PhaseBegin, this, &UnitLayer::beginPlayerInput);
    for (int state : {StateId::BattleEnd, StateId::BossFloorStart, StateId::PartyDead}) {
        battle->GetState(state)->SetDelegator(State::PhaseBegin, this, &UnitLayer::setTouchDisable);
    }
    scheduleUpdate();
    return true;
}

int UnitLayer::getIndex() const {
    return unitNode->getIndex();
}

int UnitLayer::getViewIndex() const {
    return unitNode->viewIndex;
}

void UnitLayer::setViewIndex(int index) {
    unitNode->viewIndex = index;
}

Vec2 UnitLayer::getWorldPos() const {
    return convertToWorldSpace(getAnchorPointInPoints());
}

std::string UnitLayer::element() const {
    return kElements[std::min<std::size_t>(static_cast<std::size_t>(unitNode->getAttribute()), 5)];
}

int UnitLayer::number(const char* name) const {
    return unitNode->GetModel()->GetValue<int>(name);
}

// ---- Two looks ----

void UnitLayer::setUpLook(Look& look, const char* file, const char* gaugeFrame) {
    look.layout =
        CCBManager::getInstance()->readFile<UILayer>(std::string("asset/interface/ui/") + file + ".ccbi");
    if (!look.layout) return;
    look.layout->playTimeline("Default Timeline");
    addChild(look.layout);
    if (Node* name = look.layout->GetUIComponent("MultiName")) {
        name->setVisible(BattleNode::getInstance()->getMode() != 0);
    }
    hide(look.layout, "stamp_balloon");
    hide(look.layout, "message_balloon");
    if (UILayer* frame = look.layout->GetChildLayer("thumnail")) {
        hide(frame, "fire");
        UILayer* inner = frame->GetChildLayer("thumnail");
        setThumbnail(inner ? inner : frame);
    }
    for (const char* name : {"skillGauge", "skillGaugeFFX"}) {
        if (auto* sprite = look.layout->GetUIComponentAtAll<Sprite>(name)) {
            sprite->setSpriteFrame(gaugeFrame + element() + ".png");
        }
    }
    hide(look.layout, "skillGaugeFFX");
    look.gauge = look.layout->GetUIComponentAtAll<Sprite>("skillGauge");
    if (look.gauge) {
        look.gaugePosition = look.gauge->getPosition();
        look.gaugeSize = look.gauge->getContentSize();
        look.gaugeRect = look.gauge->getTextureRect();
    }
    const bool isMultiple = number("is_skill_multiple") != 0;
    if (UILayer* other = look.layout->GetChildLayer(isMultiple ? "skillItem" : "skillItemMultiple")) {
        other->setVisible(false);
    }
    UILayer* item = look.layout->GetChildLayer(isMultiple ? "skillItemMultiple" : "skillItem");
    look.skillItem = item;
    if (auto* icon = item ? item->GetUIComponentAtAll<Sprite>("skill") : nullptr) {
        icon->setSpriteFrame("ico_SkillOK_" + element() + ".png");
    }
    if (item) item->setVisible(false);
}

void UnitLayer::setThumbnail(UILayer* layout) {
    for (const char* part : kListParts) hide(layout, part);
    if (auto* picture = layout->GetUIComponentAtAll<Sprite>("img_Thumbnail")) {
        picture->setTexture(unitNode->getThumbnail());
    }
    if (auto* frame = layout->GetUIComponentAtAll<Sprite>("ThumbFrame")) {
        auto color = std::min<std::size_t>(static_cast<std::size_t>(unitNode->getAttribute()), 4);
        frame->setTexture(std::string("00_common/bgi_ThumbFrame_") + kFrames[color] +
                          (unitNode->isExAwake() ? "_EX.png" : ".png"));
    }
}

void UnitLayer::changeAttacker(bool) {
    takeLook(attacker, waiting, kAttackerSize);
    damagePointList->setPosition(120, 70);
}

void UnitLayer::changeWait(bool) {
    takeLook(waiting, attacker, waiting.layout ? waiting.layout->getContentSize() : Size(100, 100));
    damagePointList->setPosition(0, 70);
}

void UnitLayer::takeLook(Look& shown, Look& hidden, Size size) {
    setContentSize(size);
    if (hidden.layout) {
        hidden.layout->setVisible(false);
        hidden.layout->stopAllActions();
    }
    if (!shown.layout) return;
    shown.layout->setVisible(true);
    const int needed = number("max_skill_point"), points = number("skill_point");
    skillGaugeMax = needed > 0 && points == needed;
    if (skillGaugeMax) {
        shown.layout->playTimeline("SkilOK");
    } else {
        shown.layout->stopAllActions();
    }
    updateSkillOkLabel();
    shownSkillPoint = -1;
}

void UnitLayer::setOwnerName(const std::string& name) {
    constexpr int kLongestName = 5;
    auto set = [](const Look& look, const std::string& text) {
        auto* label = look.layout ? look.layout->GetUIComponentAtAll<Label>("MultiName_text") : nullptr;
        if (label) label->setString(text);
    };
    set(attacker, name);
    const bool isLong = Quorvane::StringUtil::length(name.c_str()) > kLongestName;
    set(waiting, isLong ? Quorvane::StringUtil::subString(name, kLongestName - 1) + "…" : name);
}

// ---- Values ----

void UnitLayer::updateStatus() {
    updateStatusIcon();
    updateLabels();
}

void UnitLayer::updateLabels() {
    UILayer* rows = attacker.layout ? attacker.layout->GetChildLayer("statusLabels") : nullptr;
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
    const long long total = unitNode->GetModel()->GetValue<long long>(key.c_str()) +
                            number((key + "_buff_by_potential").c_str()) + number((key + "_plus").c_str());
    float rate = 0;
    int add = 0;
    unitNode->getEnhanceValue(key, rate, add);
    const long long extra =
        add + (key == "defense" ? static_cast<long long>(static_cast<double>(total) * rate)
                                : static_cast<long long>(static_cast<float>(total) * rate));
    const long long shown = std::max(total, 0LL), sum = shown + extra;
    engine::Color3B color = total < sum ? kRaised : total > sum ? kLowered : engine::Color3B::white;
    if (limit > 0 && sum > limit) {
        valueLabel->setString(std::to_string(limit));
        bonusLabel->setString("limit");
        color = kLimited;
    } else {
        valueLabel->setString(std::to_string(shown));
        bonusLabel->setString((extra >= 0 ? "+" : "") + std::to_string(extra));
    }
    valueLabel->setColor(color);
    bonusLabel->setColor(color);
}

void UnitLayer::showDamageEffect(long long damage, int attribute) {
    damagePointList->addDamageLabel(
        damage, attribute,
        CharacterUtility::getAttributeAffinity(attribute, static_cast<int>(unitNode->getAttribute())));
}

void UnitLayer::clearDamageLabels() {
    damagePointList->clearLabels();
}

// ---- The skill's gauge: it fills from below ----

void UnitLayer::fillGauge(Look& look, float rate) {
    if (!look.gauge) return;
    const Size size = look.gaugeSize;
    const Rect& whole = look.gaugeRect;
    look.gauge->setVisible(rate > 0);
    look.gauge->setTextureRect(
        Rect(whole.origin.x, whole.origin.y + size.height * (1 - rate), size.width, size.height * rate));
    look.gauge->setPositionY(look.gaugePosition.y - (1 - rate) * size.height * 0.5f);
}

void UnitLayer::updateSkillGauge() {
    const int points = number("skill_point"), needed = number("max_skill_point");
    if (points == shownSkillPoint) return;
    shownSkillPoint = points;
    const float rate =
        needed > 0 ? std::clamp(static_cast<float>(points) / static_cast<float>(needed), 0.0f, 1.0f) : 0;
    fillGauge(attacker, rate);
    fillGauge(waiting, rate);
    if (auto* label = turnIcon ? turnIcon->GetUIComponentAtAll<Label>("turnLabel") : nullptr) {
        label->setString(std::to_string(std::min(needed - points, 99)));
    }
    const bool isFull = needed > 0 && points >= needed;
    if (isFull && !skillGaugeMax) {
        for (UILayer* layer : {attacker.layout, waiting.layout, skillMaxLayer}) {
            if (layer) layer->playTimeline("GaugeMax");
        }
        if (skillMaxLayer) skillMaxLayer->setVisible(true);
    } else if (!isFull && skillGaugeMax) {
        for (UILayer* layer : {attacker.layout, waiting.layout}) {
            if (layer) layer->playTimeline("Default Timeline");
        }
    }
    skillGaugeMax = isFull;
    updateSkillOkLabel();
}

void UnitLayer::updateSkillOkLabel() {
    const int needed = number("max_skill_point");
    const bool isReady = needed != 0 && number("skill_point") == needed;
    if (turnIcon) turnIcon->setVisible(!isReady && needed > 0);
    if (skillMaxLayer && !isReady) skillMaxLayer->setVisible(false);
    for (Look* look : {&attacker, &waiting}) {
        auto* item = static_cast<UILayer*>(look->skillItem);
        if (!item) continue;
        item->setVisible(isReady && controlUnit);
        if (item->isVisible()) item->playTimeline("SkillOK");
    }
}

// ---- Crash panels ----

void UnitLayer::updateCPCountLabels(float value) {
    const int tenths = static_cast<int>(std::lround(value * 20));
    constexpr const char* kLabels[][2] = {{"countA", "decimalA"}, {"countB", "decimalB"}};
    for (auto& [whole, decimal] : kLabels) {
        auto* count = crashPanelCountLayer->GetUIComponentAtAll<Label>(whole);
        auto* rest = crashPanelCountLayer->GetUIComponentAtAll<Label>(decimal);
        if (count) count->setString(std::to_string(tenths / 10));
        if (!count || !rest) continue;
        rest->setVisible(tenths % 10 != 0);
        rest->setString("." + std::to_string(tenths % 10));
        rest->setPositionX(count->getPositionX() + count->getContentSize().width - 4.8f);
    }
}

void UnitLayer::showPreviewCrashPanelCount(float credited, float added, bool isAppearing) {
    if (!crashPanelCountLayer || (credited == crashPanelAttackCount && added == crashPanelPreviewCount))
        return;
    if (credited + added <= 0) return hidePreviewCrashPanelCount(true);
    crashPanelCountLayer->setPositionX(0);
    updateCPCountLabels(credited + added);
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
    crashPanelCountLayer->playTimeline(!isAnimated                  ? "inactive"
                                       : crashPanelPreviewCount > 0 ? "disappear_from_up"
                                                                    : "disappear");
    crashPanelAttackCount = crashPanelPreviewCount = 0;
}

void UnitLayer::showCrashPanelCountAttack(float count) {
    if (!crashPanelCountLayer || count <= 0) return;
    crashPanelCountLayer->setPositionX(attacker.layout && attacker.layout->isVisible() ? 80 : 0);
    updateCPCountLabels(count);
    crashPanelCountLayer->playTimeline("attack");
    crashPanelAttackCount = count;
    crashPanelPreviewCount = 0;
}

void UnitLayer::endCrashPanelCountAttack() {
    if (!crashPanelCountLayer || crashPanelAttackCount <= 0) return;
    crashPanelCountLayer->setPositionX(attacker.layout && attacker.layout->isVisible() ? 80 : 0);
    crashPanelCountLayer->playTimeline("clear");
    crashPanelAttackCount = crashPanelPreviewCount = 0;
}

// ---- Touches ----

void UnitLayer::beginPlayerInput() {
    if (isTouchEnabled()) return;
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
}

void UnitLayer::setTouchDisable() {
    setTouchEnabled(false);
    unschedule(kStatusTimer);
    if (auto* scene = BattleSceneBase::getInstance()) scene->closeUnitStatusLayer();
}

bool UnitLayer::isInside(Touch* touch) const {
    return getBoundingBox().containsPoint(getParent()->convertToNodeSpace(touch->getLocation()));
}

bool UnitLayer::onTouchBegan(Touch* touch, Event*) {
    longPressFired = false;
    if (!isInside(touch)) return false;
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
    if (!isInside(touch)) unschedule(kStatusTimer);
    if (auto* scene = BattleSceneBase::getInstance()) scene->scrollStatusLayers(touch->getDelta().y);
}

void UnitLayer::onTouchEnded(Touch*, Event*) {
    auto* scene = BattleSceneBase::getInstance();
    BattleFooterLayer* footer = scene ? scene->getFooterLayer() : nullptr;
    unschedule(kStatusTimer);
    const bool isTap = !longPressFired && shortTouchEnabled &&
                       BattleManager::getInstance()->getCurrentState().isRunning(StateId::PlayerInput) &&
                       !(scene && scene->isBoardBursting()) && !(footer && footer->isfeverAnimeAction());
    if (isTap) TouchEventDispatcher::getInstance()->triggerTouch(BattleTouchEventId::Unit, this);
    if (scene) scene->closeUnitStatusLayer();
}

}  // namespace Battle
