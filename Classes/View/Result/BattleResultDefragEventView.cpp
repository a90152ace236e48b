#include "Classes/View/Result/BattleResultDefragEventView.h"

#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Coop/BattleGifts.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/ProgressTimer.h"

#include <algorithm>
#include <cstdlib>
#include <tuple>
#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::playTimelineThen;
using engine::whileAlive;
using Quorvane::Number;
using Information = BattleInformationModel;

namespace {

constexpr std::size_t kMostRows = 7;
constexpr int kFramesToCount = 30;

// What a tap means in these, the first being 1.
enum Step { ShowBonuses = 2, HideBonuses = 3, AddPoints = 4, ShowNext = 6 };

std::string pointsText(const char* key, long long points) {
    return Number::format(points, Quorvane::Localized::textOf("BattleResultSummaryView", key));
}

}  // namespace

BattleResultDefragEventView* BattleResultDefragEventView::show(BattleResultKeeper* keeper,
                                                               std::function<void()> onClose, Node* owner) {
    auto* view = engine::make<BattleResultDefragEventView>(keeper, std::move(onClose));
    if (view) view->DialogLayerBase::show(nullptr, owner);
    return view;
}

bool BattleResultDefragEventView::init(BattleResultKeeper* keeper, std::function<void()> closed) {
    if (!keeper->getDefragEventModel() || !open("View/BattleDefragBonus.ccbi")) return false;
    shownColor = engine::Color4B(0, 0, 0, 0);  // it has a veil of its own
    resultKeeper = keeper;
    onClose = std::move(closed);
    layout->AddDelegate(this);
    layout->setVisible(false);
    layout->setShown("fukidashi", false);
    makeGauge();
    letUnitSpeak();
    return true;
}

void BattleResultDefragEventView::makeGauge() {
    const RefPtr<engine::Sprite> picture = layout->GetUIComponent<engine::Sprite>("expGuage");
    Node* parent = picture->getParent();
    gaugeBar = engine::ProgressTimer::create(picture);
    gaugeBar->setType(engine::ProgressTimer::Type::bar);
    gaugeBar->setBarChangeRate(Vec2(1, 0));
    gaugeBar->setMidpoint(Vec2(0, 0));
    gaugeBar->setPosition(picture->getPosition());
    picture->removeFromParentAndCleanup(false);
    picture->setPosition(Vec2());
    parent->addChild(gaugeBar);
}

// One of those who have something to say floats beside its balloon.
void BattleResultDefragEventView::letUnitSpeak() {
    const auto lines = resultKeeper->getDefragEventModel()->getSerifs(
        resultKeeper->getStartGauge(), resultKeeper->getEndGauge(), resultKeeper->getEndPoint());
    if (lines.empty()) return;
    const auto* line = lines[static_cast<std::size_t>(std::rand()) % lines.size()];
    layout->setText("serif", line->getSerif());
    auto* picture = layout->GetChildLayer("unit")->GetUIComponent<engine::Sprite>("unit");
    if (UnitModel* unit = UnitModel::createFromId(line->getCharacterId())) unit->applyImage(picture, false);
    const auto move = [](float seconds, float way) { return engine::MoveBy::create(seconds, Vec2(0, way)); };
    picture->runAction(
        engine::RepeatForever::create(engine::Sequence::create(move(1, 5), move(2, -10), move(1, 5))));
}

// ---- The steps ----

void BattleResultDefragEventView::onEnterTransitionDidFinish() {
    LayoutDialog::onEnterTransitionDidFinish();
    if (steps.getStep() == 0) startAnimation();
}

void BattleResultDefragEventView::startAnimation() {
    currentGauge = resultKeeper->getStartGauge();
    currentPoint = resultKeeper->getStartPoint();
    updateCurrent();
    updateNextReward();
    steps.start({{[this] { showTitle(); }, 0.2f},
                 {[this] { showBonuses(); }},
                 {[this] { playThenGoOn("hideBonuses"); }, 1},
                 {[this] { addPoints(); }, 0, true},
                 {[this] { showBalloon(); }, 0.5f},
                 {[this] { playThenGoOn("next"); }, 0.5f}});
}

// Unless another timeline takes this one's place.
void BattleResultDefragEventView::playThenGoOn(const char* timeline) {
    playTimelineThen(layout, timeline, whileAlive(this, [this, number = ++playedTimelines] {
                         if (number == playedTimelines) steps.next();
                     }));
}

void BattleResultDefragEventView::showTitle() {
    constexpr float kFade = 0.3f;
    layout->setVisible(true);
    layout->GetChildLayer("title")->playTimeline("next");
    Node* unit = layout->GetChildLayer("unit")->GetUIComponent("unit");
    unit->setOpacity(0);
    unit->runAction(engine::FadeTo::create(kFade, 255));
    playThenGoOn("title");
}

void BattleResultDefragEventView::showBonuses() {
    constexpr float kRow = 52.3f;
    Node* anchor = layout->GetUIComponent("bonusAnchor");
    float y = 0;
    for (const auto& [condition, points] : resultKeeper->getBattleInformationModel()->defragConditionPoints) {
        auto* row = CCBManager::getInstance()->readFile<UILayer>("View/BattleDefragBonus_item.ccbi");
        if (!row || bonusItems.size() == kMostRows) break;
        row->setText("label_pt", Number::format(points, "%lldpt"));
        row->setText("label_title", DefragEventModel::encodeBonusTarget(condition));
        row->setPosition(0, y);
        row->setVisible(false);
        y -= kRow;
        anchor->addChild(row);
        bonusItems.push_back(row);
    }
    playThenGoOn("showBonuses");
}

// The points begin to run once the last row has gone.
void BattleResultDefragEventView::OnEventCallback(Node*, const std::string& name) {
    const std::string show = "showBonus", hide = "hideBonus";
    const auto number =
        static_cast<std::size_t>(std::atoi(name.c_str() + std::min(name.size(), show.size())));
    if (number < 1 || number > bonusItems.size()) return;
    if (name.compare(0, show.size(), show) == 0) showRow(number, "next");
    if (name.compare(0, hide.size(), hide) != 0) return;
    showRow(number, "clean");
    if (number == bonusItems.size()) playThenGoOn("addPoint");
}

void BattleResultDefragEventView::showRow(std::size_t number, const char* timeline) {
    bonusItems[number - 1]->setVisible(true);
    bonusItems[number - 1]->playTimeline(timeline);
}

void BattleResultDefragEventView::hideRows() {
    for (UILayer* row : bonusItems) row->setVisible(false);
}

// A frame further, up to the gauge's end.
void BattleResultDefragEventView::addPoints() {
    hideRows();
    const long long gained = resultKeeper->getGainedPoint(),
                    step = (gained + kFramesToCount - 1) / kFramesToCount;
    const long long full = valueOf(resultKeeper->getGaugeMaxes());
    const bool canFill = currentPoint < resultKeeper->getGaugeMaxes().back();
    Quorvane::AudioManager::getInstance()->playEffect("sse_032");
    currentPoint += step;
    addedPoint += step;
    if (canFill && currentPoint >= full) {
        addedPoint -= currentPoint - full;
        currentPoint = full;
        steps.hold();
        if (currentGauge == shortGoalGauge) startGetCcbi(true, [] {});
        startGetCcbi(false, [this] { gaugeFilled(); });
    }
    if (addedPoint >= gained || currentPoint >= resultKeeper->getEndPoint()) {
        addedPoint = gained;
        currentPoint = resultKeeper->getEndPoint();
        steps.next();
    }
    updateCurrent();
}

void BattleResultDefragEventView::gaugeFilled() {
    if (currentGauge < resultKeeper->getEndGauge()) ++currentGauge;
    updateNextReward();
    updateCurrent();
    steps.goOn();
}

void BattleResultDefragEventView::showBalloon() {
    layout->setShown("fukidashi", true);
    playThenGoOn("balloon");
}

// ---- A full gauge ----

// `done` runs unless a tap takes the effect away.
void BattleResultDefragEventView::startGetCcbi(bool isShortGoal, std::function<void()> done) {
    constexpr float kSmaller = 0.8f;
    RefPtr<UILayer> effect = CCBManager::getInstance()->readFile<UILayer>("View/BattleDefragBonus_get.ccbi");
    Node* place = layout->GetUIComponent(isShortGoal ? "short_goal_icon" : "icon");
    if (effect) {
        effect->setPosition(
            layout->convertToNodeSpace(place->getParent()->convertToWorldSpace(place->getPosition())));
        if (isShortGoal) effect->setScale(kSmaller);
        layout->addChild(effect);
    }
    effects.push_back(effect);
    const auto finish = [this, effect, done = std::move(done)] {
        const auto found = std::find(effects.begin(), effects.end(), effect);
        if (found == effects.end()) return;
        effects.erase(found);
        if (effect) effect->removeFromParent();
        done();
    };
    playTimelineThen(effect, "Default Timeline", whileAlive(this, finish));
}

bool BattleResultDefragEventView::removeEffects() {
    const auto running = std::exchange(effects, {});
    for (const RefPtr<UILayer>& effect : running) {
        if (effect) effect->removeFromParent();
    }
    return !running.empty();
}

// ---- Taps ----

void BattleResultDefragEventView::onTapped() {
    if (steps.isOver()) return leave(onClose);
    switch (steps.getStep()) {
        case ShowBonuses:
            if (bonusItems.empty()) return;
            break;
        case HideBonuses:
            hideRows();
            break;
        case AddPoints:
            return skipPoints();
        case ShowNext:
            ++playedTimelines;
            layout->playTimeline("next_skip");
            return steps.next();
        default:
            return;
    }
    ++playedTimelines;
    layout->playTimeline("Default Timeline");
    steps.next();
}

// One effect stands for all gauges that are still to be filled.
void BattleResultDefragEventView::skipPoints() {
    const DefragEventModel* event = resultKeeper->getDefragEventModel();
    const long long most = event->getGaugeMaxPoint(event->getMaxGauge());
    const bool isAllFull = currentGauge == event->getMaxGauge() && most <= resultKeeper->getEndPoint() &&
                           most > resultKeeper->getStartPoint();
    const bool isDue = !removeEffects() && (resultKeeper->getEndGauge() > currentGauge || isAllFull);
    const auto& goals = resultKeeper->getShortGoalRewards();
    const bool isGoalDue = goals.lower_bound(currentGauge) != goals.end();
    addedPoint = resultKeeper->getGainedPoint();
    currentGauge = resultKeeper->getEndGauge();
    currentPoint = resultKeeper->getEndPoint();
    updateCurrent();
    const auto goOn = [this] {
        updateNextReward();
        steps.goOn();
        steps.next();
    };
    if (!isDue) return goOn();
    steps.hold();
    if (isGoalDue) startGetCcbi(true, [] {});
    startGetCcbi(false, goOn);
}

// ---- What it shows ----

long long BattleResultDefragEventView::valueOf(const std::vector<long long>& gauges) const {
    const auto place = static_cast<std::size_t>(std::max(currentGauge - resultKeeper->getStartGauge(), 0));
    return gauges[std::min(place, gauges.size() - 1)];
}

void BattleResultDefragEventView::updateCurrent() {
    const long long from = valueOf(resultKeeper->getGaugeMins()),
                    full = valueOf(resultKeeper->getGaugeMaxes());
    layout->setText("current_point", Number::separate(currentPoint) + "pt");
    gaugeBar->setPercentage(full <= from
                                ? 100
                                : static_cast<float>(100.0 * static_cast<double>(currentPoint - from) /
                                                     static_cast<double>(full - from)));
    layout->setText("next_gauge", pointsText("DEFRAG_NEXT_GAUGE", std::max(full - currentPoint, 0LL)));
    layout->setShown("particle", currentGauge == shortGoalGauge);
}

void BattleResultDefragEventView::updateNextReward() {
    const DefragEventModel* event = resultKeeper->getDefragEventModel();
    GiftItemModel* next = chooseNextReward();
    auto& goals = resultKeeper->getShortGoalRewards();
    const auto goal = goals.lower_bound(currentGauge);
    GiftItemModel* special =
        next && goal != goals.end() && !goal->second.empty() ? goal->second.front() : nullptr;
    for (const char* name : {"next_gauge", "next_bonus"}) layout->setShown(name, next);
    for (const char* name : {"short_goal_gauge", "short_goal_bonus"}) layout->setShown(name, special);
    if (next) showReward(next, "");
    if (special) shortGoalGauge = goal->first;
    layout->setPicture("frame", currentGauge == shortGoalGauge ? "00_common/bgi_shortgoal_square.png"
                                                               : "00_common/card_Item.png");
    if (!special) return;
    showReward(special, "short_goal_");
    layout->setText("short_goal_gauge",
                    pointsText("DEFRAG_SHORT_GOAL_GAUGE", event->getGaugeMaxPoint(shortGoalGauge)));
}

// That of the gauge which is being filled: short goals first, then in the order of the event.
GiftItemModel* BattleResultDefragEventView::chooseNextReward() const {
    const DefragEventModel* event = resultKeeper->getDefragEventModel();
    const long long most = event->getGaugeMaxPoint(event->getMaxGauge());
    if (currentGauge == resultKeeper->getEndGauge() && most > resultKeeper->getEndPoint())
        return resultKeeper->getNextReward();
    const auto& rewards = resultKeeper->getBattleInformationModel()->defragRewards;
    const auto found = rewards.find(currentGauge);
    if (most == currentPoint || found == rewards.end() || found->second.empty()) return nullptr;
    auto list = found->second;
    engine::sortByKey(list, [](const Information::DefragGiftItemModel* reward) {
        return std::make_tuple(!reward->isShortGoal, reward->rewardId);
    });
    return list.front();
}

void BattleResultDefragEventView::showReward(GiftItemModel* reward, const std::string& prefix) {
    constexpr float kIcon = 64;
    auto* icon = layout->GetUIComponent<Quorvane::QuorSprite>(prefix + "icon");
    icon->setMostSide(kIcon);
    showRewardPicture(*reward, icon, layout->GetUIComponent<Thumbnail>(prefix + "thumbnail"),
                      StackCount::Shown);
    const float width = icon->getContentSize().width;
    if (width > 0) icon->setScale(kIcon / width);
    layout->setText(prefix + "quantity", Number::format(reward->getQuantity(), "x%d"));
    layout->setShown(prefix + "quantity", reward->getType() != GiftType::Title);
}
