/*
 * Shows the current floor's score over the battle, which goes on after a tap. init() finds the
 * score, fills the layout and plays the "In" timeline; events from the layout reach
 * OnEventCallback(), which counts the numbers up. The end of "In" turns state from Entering to
 * Shown, a tap turns it to Leaving, and the end of "Out" moves the battle on and removes the
 * layer. The two subclasses at the end choose which scores are shown, and one also chooses the
 * timelines.
 */
#include "Classes/Battle/View/Message/FloorResultLayer.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Record/ScoreNode.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/View/Party/BattleHeaderLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/text/Label.h"

#include <cmath>

using Battle::BattleManager;
using Battle::BattleNode;
using Quorvane::Number;

namespace {

constexpr engine::Color3B kWhite{255, 255, 255}, kRed{255, 0, 0}, kLimit{255, 150, 34};

// A missing score counts as 0, so the layer can be shown without one.
long long sum(Battle::ScoreNode* score, long long (Battle::ScoreNode::*part)()) {
    return score ? (score->*part)() : 0;
}

}  // namespace

bool FloorResultLayer::init() {
    if (!Layer::init()) return false;
    addChild(engine::ColorLayer::create(engine::Color4B(128, 128, 128, 128)));
    // Runs the counting actions of countUpLabel(). As a child it goes when the layer goes, and the
    // counts with it.
    counter = Node::create();
    addChild(counter);

    Battle::AreaNode* area = BattleNode::getInstance()->getAreaNode();
    Battle::FloorNode* floor = area ? area->getCurrentFloor() : nullptr;
    const int number = floor ? floor->getIndex() : 0;
    // Has to come before getTimeline() is asked, since FloorScoreAttackResultLayer picks its
    // timelines by the score.
    findScore(number);
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        getLayoutFile());
    if (layout) {
        auto setText = [this](const char* name, const std::string& text) {
            if (auto* label = layout->GetUIComponentAtAll<engine::Label>(name)) label->setString(text);
        };
        setText("lab_CurrentFloorNum", std::to_string(number));
        setText("lab_MaxFloorNum", std::to_string(area ? area->GetChildren<Battle::FloorNode>().size() : 0));
        const int turns = score ? score->getFloorClearTurn() : 0;
        // Only exactly one turn takes the singular text; 0 turns, as without a score, take the
        // other.
        const char* cleared = turns == 1 ? "CLEAR_ONE_TURN_SCORE" : "CLEAR_TURN_SCORE";
        setText("title_ClearTurnBonus",
                Number::format(turns, Quorvane::Localized::textOf("FloorRankingResultLayer", cleared)));
        // Zero stays white. The colours follow these ScoreNode values for both subclasses, even
        // where getScore() puts another number in the label.
        auto color = [](long long points) { return points < 0 ? kRed : kWhite; };
        setScoreColor("ClearTurnBonus", color(sum(score, &Battle::ScoreNode::getFloorClearTurnScore)));
        setScoreColor("DamageBonus", color(sum(score, &Battle::ScoreNode::getFloorAttackScore)));
        setScoreColor("DamageDecrement", color(sum(score, &Battle::ScoreNode::getFloorDamageScore)));
        layout->AddDelegate(this);
        layout->setTimelineEndCallback([this](const std::string& timeline) { endAnimation(timeline); });
        addChild(layout);
    }
    if (layout && layout->hasTimeline(getTimeline("In"))) {
        layout->playTimeline(getTimeline("In"));
    } else {
        // Without a timeline nothing would report its end: state would stay Entering, taps would
        // be ignored and the battle would never go on.
        endAnimation(getTimeline("In"));
    }

    auto* listener = engine::TouchListener::create();
    // Together with the true from onTouchBegan this keeps touches from the layers below, and a tap
    // counts wherever it lands.
    listener->setSwallowTouches(true);
    listener->onTouchBegan = [](engine::Touch*, engine::Event*) { return true; };
    listener->onTouchEnded = [this](engine::Touch*, engine::Event*) { onTapped(); };
    getEventDispatcher()->addListener(listener, this);
    return true;
}

void FloorResultLayer::findScore(int floor) {
    auto statistics = BattleNode::getInstance()->GetChildren<Battle::StatisticNode>();
    if (statistics.empty()) return;
    for (Battle::ScoreNode* node : statistics.front()->GetChildren<Battle::ScoreNode>()) {
        // The first score with this floor's number wins. If none matches, score stays null and the
        // numbers read 0.
        if (!score && node->getFloorNo() == floor) score = node;
    }
}

void FloorResultLayer::setScoreColor(const std::string& group, const engine::Color3B& color) {
    // One group colours up to three nodes: "DamageBonus" means lab_DamageBonus, title_DamageBonus
    // and sprite_DamageBonus. Those the layout lacks are passed over.
    for (const char* part : {"lab_", "title_", "sprite_"}) {
        if (Node* node = layout->GetUIComponentAtAll(part + group)) node->setColor(color);
    }
}

// ---- The numbers ----

void FloorResultLayer::OnEventCallback(Node*, const std::string& name) {
    static constexpr struct {
        const char* event;
        const char* label;
        Part part;
    } kCounts[] = {{"showClearTurnBonus", "lab_ClearTurnBonus", Part::ClearTurn},
                   {"showDamageBonus", "lab_DamageBonus", Part::Attack},
                   {"showDamageDecrement", "lab_DamageDecrement", Part::Damage},
                   {"showTotalScore", "lab_TotalScore", Part::Total}};
    for (const auto& [event, label, part] : kCounts) {
        // Only events from the table start a count, and only for parts that isCounted() accepts.
        if (name != event || !isCounted(part)) continue;
        // Only the attack score has a follow-up: the mark for a reached limit appears once its
        // count is done.
        countUpLabel(layout->GetUIComponentAtAll<engine::Label>(label), getScore(part),
                     part == Part::Attack ? [this] { markReachedLimit(); } : std::function<void()>());
    }
}

void FloorResultLayer::markReachedLimit() {
    if (!score || !score->isReachedFloorAttackScoreLimit()) return;
    if (Node* limit = layout->GetUIComponentAtAll("lab_DamageLimit")) {
        limit->setOpacity(255);
        limit->setColor(kLimit);
    }
    // Replaces the white or red that init() gave this group.
    setScoreColor("DamageBonus", kLimit);
}

// Queues 11 steps of a thirtieth of a second each, then the exact target. A target of 100 runs 9,
// 18, 27, 36, 45, 55 and so on up to 100.
void FloorResultLayer::countUpLabel(engine::Label* label, long long target, std::function<void()> done) {
    constexpr int kSteps = 11;
    engine::Vector<engine::Action*> actions;
    double shown = 0;
    long long before = 0;
    for (int step = 0; label && step < kSteps; ++step) {
        shown += static_cast<double>(target) / kSteps;
        // The sum is kept unrounded and only the shown value is rounded, so small targets still
        // climb evenly. A target of 3 shows 0, 1, 1, 1, 1, 2, 2, 2, 2, 3, 3, and the sound plays
        // three times, when the value changes.
        const auto value = std::llround(shown);
        actions.pushBack(engine::CallFunc::create([label, value, isNew = value != before] {
            label->setString(Number::toStringWithCommas(value));
            if (isNew) Quorvane::AudioManager::getInstance()->playEffect("sse_032");
        }));
        actions.pushBack(engine::DelayTime::create(1.0f / 30));
        before = value;
    }
    // Sets the target itself, whatever rounding the steps brought. With no label the steps are
    // skipped, but done still runs.
    actions.pushBack(engine::CallFunc::create([label, target, done] {
        if (label) label->setString(Number::toStringWithCommas(target));
        if (done) done();
    }));
    counter->runAction(engine::Sequence::create(actions));
}

// ---- Coming and going ----

void FloorResultLayer::endAnimation(const std::string& timeline) {
    // Checking state as well as the name lets each change happen once, even if a timeline reports
    // its end again.
    if (state == Entering && timeline == getTimeline("In")) {
        state = Shown;
        if (layout) layout->playTimeline(getTimeline("Stop"));
        getScore(Part::Total);  // which notes it for the header
        auto* scene = Battle::BattleSceneBase::getInstance();
        if (scene && scene->getHeaderLayer()) scene->getHeaderLayer()->updateScoreLabel();
    } else if (state == Leaving && timeline == getTimeline("Out")) {
        onFinishRankingResult();
    }
}

void FloorResultLayer::onTapped() {
    // Taps while the layer comes in or leaves are ignored, so the battle cannot be moved on twice.
    if (state != Shown) return;
    state = Leaving;
    if (layout && layout->hasTimeline(getTimeline("Out"))) {
        layout->playTimeline(getTimeline("Out"));
    } else {
        onFinishRankingResult();
    }
}

void FloorResultLayer::onFinishRankingResult() {
    BattleManager::getInstance()->goToNextState();
    // Comes last, because the layer may be destroyed by it and no member may be touched
    // afterwards.
    removeFromParent();
}

// ---- Both kinds ----

FloorRankingResultLayer* FloorRankingResultLayer::create() {
    return engine::make<FloorRankingResultLayer>();
}

long long FloorRankingResultLayer::getScore(Part part) const {
    switch (part) {
        case Part::ClearTurn:
            return sum(score, &Battle::ScoreNode::getFloorClearTurnScore);
        case Part::Attack:
            return sum(score, &Battle::ScoreNode::getFloorAttackScore);
        case Part::Damage:
            return sum(score, &Battle::ScoreNode::getFloorDamageScore);
        case Part::Total:
            return sum(score, &Battle::ScoreNode::getFloorRankingTotalScore);
    }
    return 0;
}

FloorScoreAttackResultLayer* FloorScoreAttackResultLayer::create() {
    return engine::make<FloorScoreAttackResultLayer>();
}

// A negative turn score means that the floor took too long. Zero is in time, and so is a floor
// without a score.
bool FloorScoreAttackResultLayer::isInTime() const {
    return sum(score, &Battle::ScoreNode::getFloorClearTurnScore) >= 0;
}

std::string FloorScoreAttackResultLayer::getTimeline(const char* step) const {
    // "In" becomes "In turnclear" with a turn score of 0 or more and "In turnover" below that.
    // endAnimation() compares with the same names, so the score's sign must not change while the
    // layer is up.
    return step + std::string(isInTime() ? " turnclear" : " turnover");
}

// Differs from the ranking in three parts: the turns show a penalty, Damage shows the recover
// score, and the total is the score attack's own. Only Attack is the same.
long long FloorScoreAttackResultLayer::getScore(Part part) const {
    switch (part) {
        case Part::ClearTurn:
            return score ? score->getFloorClearTurnPenalty() : 0;
        case Part::Attack:
            return sum(score, &Battle::ScoreNode::getFloorAttackScore);
        case Part::Damage:
            return sum(score, &Battle::ScoreNode::getFloorRecoverScore);
        case Part::Total:
            return sum(score, &Battle::ScoreNode::getFloorScoreAttackTotalScore);
    }
    return 0;
}
