#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/NotificationPopup.h"
#include "Classes/View/Result/GainedItem.h"
#include "Classes/View/Result/SummaryDialogs.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/UnitNews.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/effect/ProgressTimer.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::playTimelineThen;
using engine::whileAlive;
using Quorvane::Localized;
using Quorvane::Number;

namespace {

constexpr int kFramesToCount = 30;

// What a tap means in these, the first being 1.
enum Step { CountBits = 2, CountLinks = 4, CountExperience = 6, ShowEggs = 8, OpenEggs = 10 };

std::string textOf(const char* key) {
    return Localized::textOf("BattleResultSummaryView", key);
}

int stepTo(int gained) {
    return (gained + kFramesToCount - 1) / kFramesToCount;
}

// Counts a frame further; true when it has arrived.
bool count(int& shown, int gained) {
    Quorvane::AudioManager::getInstance()->playEffect("sse_032");
    shown = std::min(shown + stepTo(gained), gained);
    return shown == gained;
}

}  // namespace

void BattleResultSummaryView::startAnimation() {
    currentRank = resultKeeper->getStartRank();
    currentRankExp = resultKeeper->getStartRankExperience();
    const std::vector<int>& maxes = resultKeeper->getRankExperienceMaxes();
    currentRankExpMax = maxes.empty() ? 0 : maxes.front();
    StageModel* stage = resultKeeper->getBattleInformationModel()->getStage();
    resultLayer->setText("stageNameLbl", stage->getDifficultyName() + stage->getNameWithoutDifficulty());
    updateCurrent();

    const auto play = [this](const char* timeline) { return [this, timeline] { playThenGoOn(timeline); }; };
    const auto run = [this](void (BattleResultSummaryView::*step)()) {
        return [this, step] { (this->*step)(); };
    };
    steps.start({{play("bit"), 0.2f},
                 {run(&BattleResultSummaryView::countBits), 0, true},
                 {play("link"), 0.5f},
                 {run(&BattleResultSummaryView::countLinks), 0, true},
                 {play("exp"), 0.5f},
                 {run(&BattleResultSummaryView::countExperience), 0, true},
                 {run(&BattleResultSummaryView::tellRankUp), 0.5f},
                 {run(&BattleResultSummaryView::showNextEgg), 0.1f, true},
                 {[this] { steps.next(); }, 0.2f},
                 {run(&BattleResultSummaryView::openNextEgg), 0.3f, true},
                 {run(&BattleResultSummaryView::showSuggestion)},
                 {run(&BattleResultSummaryView::showPoints)},
                 {run(&BattleResultSummaryView::showButtons)},
                 {run(&BattleResultSummaryView::showTreasure)},
                 {[this] { showUnitNewsThen(this, whileAlive(this, [this] { steps.next(); })); }},
                 {run(&BattleResultSummaryView::showUnlocked)},
                 {run(&BattleResultSummaryView::showFinalNotices)}});
}

void BattleResultSummaryView::playThenGoOn(const std::string& timeline) {
    playTimelineThen(resultLayer, timeline, whileAlive(this, [this] { steps.next(); }));
}

// ---- The figures ----

void BattleResultSummaryView::updateCurrent() {
    const bool isHighest = resultKeeper->getStartRank() >= PlayerModel::getRankMax();
    resultLayer->setText("bitNumLbl", Number::toString(currentBit));
    resultLayer->setText("linkNumLbl", Number::toString(currentLink));
    resultLayer->setText("expNumLbl", isHighest ? "-" : Number::toString(currentExp));
    resultLayer->setText("expLbl",
                         isHighest ? "-" : Number::toString(std::max(currentRankExpMax - currentRankExp, 0)));
    expGauge->setPercentage(currentRankExpMax < 1 ? 100
                                                  : 100 * static_cast<float>(currentRankExp) /
                                                        static_cast<float>(currentRankExpMax));
}

void BattleResultSummaryView::countBits() {
    if (count(currentBit, resultKeeper->getGainedBit())) steps.next();
    updateCurrent();
}

void BattleResultSummaryView::countLinks() {
    if (count(currentLink, resultKeeper->getGainedLink())) steps.next();
    updateCurrent();
}

// Through all ranks on the way. What goes beyond a rank's end is counted in the next one.
void BattleResultSummaryView::countExperience() {
    const int gained = resultKeeper->getGainedExp();
    if (currentRankExpMax < 1 || gained < 1) return steps.next();
    Quorvane::AudioManager::getInstance()->playEffect("sse_032");
    currentRankExp += stepTo(gained);
    currentExp += stepTo(gained);
    if (currentRankExp >= currentRankExpMax) {
        const std::vector<int>& maxes = resultKeeper->getRankExperienceMaxes();
        currentExp -= currentRankExp - currentRankExpMax;
        ++currentRank;
        const auto passed = static_cast<std::size_t>(currentRank - resultKeeper->getStartRank());
        currentRankExpMax = maxes[std::min(passed, maxes.size() - 1)];
        currentRankExp = 0;
        startLvUpCcbi([this] { steps.goOn(); });
    }
    if (currentExp >= gained) {
        currentRankExp = resultKeeper->getEndRankExperience();
        currentExp = gained;
        steps.next();
    }
    updateCurrent();
}

// Nothing goes on meanwhile.
void BattleResultSummaryView::startLvUpCcbi(std::function<void()> done) {
    steps.hold();
    rankUpLayer = CCBManager::getInstance()->readFile<UILayer>("Anime/CCBELM_1301_BattleResultRankUp.ccbi");
    if (rankUpLayer) {
        rankUpLayer->setPosition(Vec2(getContentSize() / 2));
        rankUpLayer->setName("rankUp");
        resultLayer->addChild(rankUpLayer);
    }
    const auto finish = [this, layer = rankUpLayer, done = std::move(done)] {
        if (layer != rankUpLayer) return;  // a tap has taken it away
        if (layer) layer->removeFromParent();
        rankUpLayer = nullptr;
        done();
    };
    playTimelineThen(rankUpLayer, "Default Timeline", whileAlive(this, finish));
}

void BattleResultSummaryView::skipExperience() {
    const std::vector<int>& maxes = resultKeeper->getRankExperienceMaxes();
    if (UILayer* layer = std::exchange(rankUpLayer, nullptr)) layer->removeFromParent();
    const bool isRankNew = resultKeeper->getEndRank() > currentRank;
    currentExp = resultKeeper->getGainedExp();
    currentRank = resultKeeper->getEndRank();
    currentRankExpMax = maxes.empty() ? 0 : maxes.back();
    currentRankExp = resultKeeper->getEndRankExperience();
    updateCurrent();
    const auto goOn = [this] {
        steps.goOn();
        steps.next();
    };
    isRankNew ? startLvUpCcbi(goOn) : goOn();
}

void BattleResultSummaryView::tellRankUp() {
    currentExp = resultKeeper->getGainedExp();
    currentRankExp = resultKeeper->getEndRankExperience();
    updateCurrent();
    RefPtr<PlayerModel> before = PlayerModel::create(), after = PlayerModel::create();
    before->setRank(resultKeeper->getStartRank());
    after->setRank(resultKeeper->getEndRank());
    std::string news;
    if (after->getRank() != before->getRank())
        news = Number::format(after->getRank(), textOf("RANKUP_MESSAGE")) + "\n";
    const int bought = My::player()->getFriendExpandedSize();
    const struct {
        const char* text;
        int before, after;
    } figures[] = {
        {"RANKUP_ENERGY", before->getEnergyMax(), after->getEnergyMax()},
        {"RANKUP_TEAM_COST", before->getMaxCost(), after->getMaxCost()},
        {"RANKUP_FRIEND_SIZE", before->getFriendSize() + bought, after->getFriendSize() + bought},
    };
    for (const auto& figure : figures) {
        if (figure.before != figure.after)
            news += "\n" + Number::format(figure.before, figure.after, textOf(figure.text));
    }
    const std::function<void()> goOn = whileAlive(this, [this] { showRewardCard(); });
    if (news.empty() || !DialogLayer::showOKDialog(
                            news, [goOn](auto*, auto) { goOn(); }, nullptr, true, autoPlay))
        showRewardCard();
}

void BattleResultSummaryView::showRewardCard() {
    resultLayer->setShown("suggesion_quest_line", suggestedEventArea != nullptr);
    playThenGoOn("unit");
}

// ---- What there is to tell at the end ----

void BattleResultSummaryView::showSuggestion() {
    if (suggestedEventArea) {
        resultLayer->setShown("suggesion_quest", true);
        return playThenGoOn("quest");
    }
    const bool isLoopOn = autoPlay && AutoPlayModel::getAutomaticallyLoop() &&
                          AutoPlayModel::getLoopCount() <= AutoPlayModel::getLoopTotalCount();
    if (!isLoopOn || resultKeeper->getBattleInformationModel()->defragConditionPoints.empty())
        return steps.next();
    resultLayer->setText("total_point", Number::separate(resultKeeper->getEndPoint()));
    resultLayer->setShown("defrag_total_point", true);
    playThenGoOn("defrag");
}

// Stand-in: event points aren't shown yet.
void BattleResultSummaryView::showPoints() {
    steps.next();
}

void BattleResultSummaryView::showButtons() {
    playThenGoOn(showsRetry ? "retry" : "next");
}

void BattleResultSummaryView::showTreasure() {
    const std::function<void()> goOn = whileAlive(this, [this] { steps.next(); });
    if (!resultKeeper->getHasTreasure() ||
        !TreasureDialog::showDialog(
            resultKeeper->getBattleInformationModel(), [goOn](auto*, auto) { goOn(); }, nullptr, autoPlay))
        steps.next();
}

void BattleResultSummaryView::showUnlocked() {
    BattleInformationModel* battle = resultKeeper->getBattleInformationModel();
    std::vector<std::string> names;
    for (const std::string& function : resultKeeper->releasedFunctions)
        names.push_back(Localized::textOf("UnlockContentsModel", function));
    const std::string title =
        Quorvane::String::format(battle->getStage()->getName(), textOf("CONTENTS_UNLOCKED"));
    if (names.empty() || battle->getArea()->getType() == QuestType::Tutorial ||
        !UnlockFunctionDialog::showDialog(names, title, whileAlive(this, [this] { steps.next(); }), autoPlay))
        steps.next();
}

void BattleResultSummaryView::showFinalNotices() {
    NotificationPopup::resumePopup();
    if (resultKeeper->getIsItemOverLimit()) {
        playByItself(false);
        AutoPlayModel::resetAutomaticallyLoop();
        DialogLayer::showOKDialog(textOf("ITEM_OVER_LIMIT"), [](auto*, auto) {
            DefaultTransition::transitTo(TransitViews::MyPage, true, true, true);
        });
    } else if (autoPlay) {
        playByItself(true);
    }
    steps.next();
}

// ---- A tap takes a short cut ----

void BattleResultSummaryView::onTouchEnded(Touch*, Event*) {
    if (steps.isOver()) {
        if (!showsRetry) gotoNextView();  // else the buttons decide
        return;
    }
    switch (steps.getStep()) {
        case CountBits:
            currentBit = resultKeeper->getGainedBit();
            break;
        case CountLinks:
            currentLink = resultKeeper->getGainedLink();
            break;
        case CountExperience:
            return skipExperience();
        case ShowEggs:
            return showAllEggs();
        case OpenEggs:
            return openUntilFirstOne();
        default:
            return;
    }
    updateCurrent();
    steps.next();
}
