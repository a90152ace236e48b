#include "Classes/View/Ranking/BattleResultRankingView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Result/BattleResultBugBonusView.h"
#include "Classes/View/Result/BattleResultSummaryView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Coop/BattleGifts.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Ranking/StageEvaluationModel.h"
#include "Classes/models/Text/Formatter.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/CCBI/CCParticleSystemQuadForCCB.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <map>
#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::CCBI::CCParticleSystemQuadForCCB;
using Quorvane::Number;
using View = BattleResultRankingView;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("BattleResultRankingView", key);
}

std::string lineOf(const GiftItemModel& gift) {
    static const std::map<GiftType, const char*> kinds = {{GiftType::Polygon, "POLYGON"},
                                                          {GiftType::Bit, "BIT"},
                                                          {GiftType::Link, "LINK"},
                                                          {GiftType::Ghost, "GHOST"},
                                                          {GiftType::Title, "TITLE"}};
    const auto kind = kinds.find(gift.getType());
    const std::string name = kind != kinds.end() ? text(kind->second)
                             : gift.getUnit()    ? gift.getUnit()->getName()
                             : gift.getItem()    ? gift.getItem()->getName()
                                                 : "";
    if (name.empty()) return Formatter::getGiftTitleFrom(&gift);  // what marks have never brought
    return name + " x " + Number::toString(gift.getQuantity());
}

// The mark, and each of its gifts in a line.
std::string describe(const BattleInformationModel::EvaluationBonus& bonus, const char* header) {
    const StageEvaluationModel* mark = bonus.evaluation;
    std::string lines = Quorvane::String::format(mark ? mark->getEvaluation() : "", text(header)) + "\n";
    for (const GiftItemModel* gift : bonus.gifts)
        lines += Quorvane::String::format(lineOf(*gift), text("EVALUATION_BODY")) + "\n";
    return lines;
}

// Where the sparks of a mark go next, a letter each time.
struct Move {
    float wait;  // seconds
    Vec2 place;
    bool isBurst = false;  // they begin anew there
};

const std::vector<Move>& pathOf(const std::string& animation) {
    constexpr float kLetter = 5 / 3.0f, kSoon = 1 / 15.0f, kShort = 2 / 3.0f;
    static const std::map<std::string, std::vector<Move>> paths = {
        {"View/RankingBattle_Evelution_SSS.ccbi",
         {{0.7f, {80, 80}}, {kLetter, {180, 80}}, {kLetter, {280, 90}}}},
        {"View/RankingBattle_Evelution_SS.ccbi", {{0.7f, {130, 80}}, {kLetter, {230, 80}}}},
        {"View/RankingBattle_Evelution_AAA.ccbi",
         {{kSoon, {100, 90}}, {kShort, {180, 90}, true}, {kShort, {260, 90}, true}}},
        {"View/RankingBattle_Evelution_AA.ccbi", {{kSoon, {150, 80}}, {kShort, {230, 80}, true}}}};
    static const std::vector<Move> none;
    const auto found = paths.find(animation);
    return found == paths.end() ? none : found->second;
}

}  // namespace

bool View::init(BattleResultKeeper* keeper) {
    const BattleInformationModel* score = keeper->getBattleInformationModel();
    if (!open("View/RankingBattle_Result.ccbi", keeper,
              {{"totalEvalutionLbl", "St_SumPoint", score->getFloorScore()},
               {"clearBonusLbl", "St_ClearBonus", score->getClearBonus()},
               {"lastScoreLbl", "St_GetScore", score->getTotalScore()}}))
        return false;
    layout->setShown("attentionLbl", score->getIsRankingTimeout());
    const int before = score->getOldRanking(), now = score->getNewRanking();
    hasRisen = now < before || (before <= 0 && now >= 1);
    return true;
}

bool View::open(const char* file, BattleResultKeeper* keeper, std::vector<Figure> shown) {
    if (!ViewBase::init()) return false;
    layout = CCBManager::getInstance()->readFile<UILayer>(file);
    if (!layout) return false;
    result = keeper;
    figures = std::move(shown);
    layout->setTimelineEndCallback(this, &View::onTimelineCompleted);
    layout->AddDelegate(this);
    addChild(layout);
    home = layout->getPosition();
    coverWindow(layout->GetUIComponent("background"));
    const StageModel* stage = battle()->getStage();
    layout->setText("stageNameLbl", stage->getDifficultyName() + stage->getNameWithoutDifficulty());
    layout->setShown("bestScore", battle()->getIsHigeScore());
    for (const Figure& figure : figures) showFigure(figure);
    addMark();
    setTouchMode(engine::TouchMode::oneByOne);
    setSwallowsTouches(false);
    setTouchEnabled(true);
    scheduleUpdate();
    return true;
}

// Low scores have none.
void View::addMark() {
    const StageEvaluationModel* reached = battle()->getEvaluation();
    const RefPtr<Node> place = layout->GetUIComponent("posEvalution");
    if (reached) mark = CCBManager::getInstance()->readFile<UILayer>(reached->getAnimationFilename());
    if (mark) {
        mark->setPosition(place->getPosition());
        mark->setVisible(false);
        mark->setTimelineEndCallback(this, &View::onTimelineCompletedEvalution);
        mark->AddDelegate(this);
        place->getParent()->addChild(mark);
    }
    place->removeFromParent();
}

// ---- The steps ----

void View::onEnter() {
    ViewBase::onEnter();
    Bars::hide();
    // What it played before has stopped.
    constexpr const char* kTimelines[] = {"appear", "Scoring", "BestScore", "next", "next"};
    layout->playTimeline(kTimelines[static_cast<int>(step)]);
}

void View::onTouchEnded(Touch*, Event*) {
    if (step == Step::Appearing) return onTimelineCompleted("appear");
    if (step == Step::Finished) showEvaluationBonus();
}

void View::onTimelineCompleted(const std::string& name) {
    if (name == "appear") {
        step = Step::Scoring;
        layout->playTimeline("Scoring");
    } else if (name == "Scoring") {
        if (!mark) return onTimelineCompletedEvalution(name);
        mark->setVisible(true);
        mark->playTimeline("Default Timeline");
        initParticleRunning();
    } else if (name == "BestScore") {
        goOn();
    } else if (name == "next") {
        step = Step::Finished;
    }
}

void View::onTimelineCompletedEvalution(const std::string&) {
    if (!battle()->getIsHigeScore()) return goOn();
    step = Step::BestScore;
    layout->playTimeline("BestScore");
}

void View::goOn() {
    if (!hasRisen) return layout->playTimeline("next");
    step = Step::Overtake;
    initOvertakeSetting();
}

void View::OnEventCallback(Node*, const std::string& name) {
    constexpr float kShake = 0.3f;
    if (name == "Shake") shakeTime = kShake;
    if (name == "ListBreak") showOwnPlace(battle()->getNewRanking());
    for (Figure& figure : figures) figure.isCounting = figure.isCounting || name == figure.event;
}

void View::initParticleRunning() {
    auto* sparks = mark->getOptionalComponent<CCParticleSystemQuadForCCB>("particleNode");
    const auto& path = pathOf(battle()->getEvaluation()->getAnimationFilename());
    if (!sparks || path.empty()) return;
    Vector<engine::Action*> moves;
    for (const Move& move : path) {
        moves.pushBack(engine::DelayTime::create(move.wait));
        moves.pushBack(engine::CallFunc::create([sparks, move] {
            if (move.isBurst) sparks->resetSystem();
            sparks->setPosition(move.place);
        }));
    }
    mark->runAction(engine::Sequence::create(moves));  // with which it stops
}

// ---- Every frame ----

void View::update(float seconds) {
    shake(seconds);
    count(seconds);
}

void View::shake(float seconds) {
    constexpr float kStrength = 20, kEighth = 0.785398f;
    if (shakeTime <= 0) return;
    const float angle = kEighth * static_cast<float>(std::rand() % 8);
    layout->setPosition(home + Vec2(std::cos(angle), std::sin(angle)) * (kStrength * shakeTime));
    shakeTime -= seconds;
}

void View::count(float seconds) {
    constexpr double kFrames = 5;
    constexpr float kTick = 0.05f;
    bool isCounting = false;
    for (Figure& figure : figures) {
        if (!figure.isCounting) continue;
        const auto target = static_cast<double>(figure.target);
        figure.shown += target / kFrames;
        figure.isCounting = figure.shown < target;
        if (!figure.isCounting) figure.shown = target;
        showFigure(figure);
        isCounting = isCounting || figure.isCounting;
    }
    if (!isCounting || (untilTick -= seconds) >= 0) return;
    untilTick = kTick;
    Quorvane::AudioManager::getInstance()->playEffect("sse_032");
}

// The total score keeps to its frame.
void View::showFigure(const Figure& figure) const {
    layout->setText(figure.label, Number::separate(static_cast<long long>(figure.shown)));
    if (const Node* frame = layout->getOptionalComponent("LastScoreRect"))
        ViewHelper::unitLabelShortenScale(layout->GetUIComponent<engine::Label>("lastScoreLbl"),
                                          frame->getContentSize().width);
}

// ---- The gifts, and the way on ----

// The last mark first; with the first one the player hears of the next.
void View::showEvaluationBonus() {
    auto &reached = battle()->rankingGifts, &next = battle()->rankingNextGifts;
    if (reached.empty()) return moveNextScene();
    std::string message = describe(*reached.back(), "EVALUATION_HEADER") + text("EVALUATION_FOOTER");
    reached.popBack();
    if (reached.empty() && !next.empty())
        message += "\n\n" + describe(*next.front(), "NEXT_EVALUATION_HEADER");
    DialogLayer::showOKDialog(message,
                              engine::whileAlive(this, [this](auto*, auto) { showEvaluationBonus(); }));
}

void View::moveNextScene() {
    if (battle()->getResult() != Battle::Cleared) {
        DefaultTransition::popToPrevious(true);
        return;
    }
    const bool hasBonus =
        result->getHasBugBonus() || result->getHasPotentialBugBonus() || result->getHasFormationBonus();
    Node* next = hasBonus ? static_cast<Node*>(BattleResultBugBonusView::create(result))
                          : BattleResultSummaryView::create(result);
    DefaultTransition::replaceTo(next, true, false, false);
}
