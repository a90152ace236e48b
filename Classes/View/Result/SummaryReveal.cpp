#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/RankNews.h"
#include "Classes/View/Result/GainedItem.h"
#include "Classes/View/Unit/UnitNews.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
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

}  // namespace

void BattleResultSummaryView::startAnimation() {
    gainedBit = resultKeeper->getGainedBit();
    gainedLink = resultKeeper->getGainedLink();
    gainedExp = resultKeeper->getGainedExp();
    currentRank = resultKeeper->getStartRank();
    currentRankExp = resultKeeper->getStartRankExperience();
    const std::vector<int>& maxes = resultKeeper->getRankExperienceMaxes();
    currentRankExpMax = maxes.empty() ? 0 : maxes.front();
    begin({{[this] { playThenGoOn("bit"); }, 0.2f},
           {[this] { countBits(); }, 0, true},
           {[this] { playThenGoOn("link"); }, 0.5f},
           {[this] { countLinks(); }, 0, true},
           {[this] { playThenGoOn("exp"); }, 0.5f},
           {[this] { countExperience(); }, 0, true},
           {[this] { tellRankUp(); }, 0.5f},
           {[this] { startShowEggCcbi(); }, 0.1f, true},
           {[this] { steps.next(); }, 0.2f},
           {[this] { startEggOpenCcbi(); }, 0.3f, true},
           {[this] { showSuggestion(); }},
           {[this] { showPoints(); }},
           {[this] { showButtons(); }},
           {[this] { showTreasure(); }},
           {[this] { showUnitNewsThen(this, whileAlive(this, [this] { steps.next(); }), autoPlay); }},
           {[this] { showUnlocked(); }},
           {[this] { showFinalNotices(); }}});
}

void BattleResultSummaryView::begin(std::vector<StepDriver::Step> list) {
    StageModel* stage = resultKeeper->getBattleInformationModel()->getStage();
    resultLayer->setText("stageNameLbl", stage->getDifficultyName() + stage->getNameWithoutDifficulty());
    updateCurrent();
    steps.start(std::move(list));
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

bool BattleResultSummaryView::count(int& shown, int gained) {
    Quorvane::AudioManager::getInstance()->playEffect("sse_032");
    shown = std::min(shown + stepTo(gained), gained);
    return shown == gained;
}

void BattleResultSummaryView::countBits() {
    if (count(currentBit, gainedBit)) steps.next();
    updateCurrent();
}

void BattleResultSummaryView::countLinks() {
    if (count(currentLink, gainedLink)) steps.next();
    updateCurrent();
}

// Through all ranks on the way. What goes beyond a rank's end is counted in the next one.
void BattleResultSummaryView::countExperience() {
    if (currentRankExpMax < 1 || gainedExp < 1) return steps.next();
    Quorvane::AudioManager::getInstance()->playEffect("sse_032");
    currentRankExp += stepTo(gainedExp);
    currentExp += stepTo(gainedExp);
    if (currentRankExp >= currentRankExpMax) {
        const std::vector<int>& maxes = resultKeeper->getRankExperienceMaxes();
        currentExp -= currentRankExp - currentRankExpMax;
        ++currentRank;
        const auto passed = static_cast<std::size_t>(currentRank - resultKeeper->getStartRank());
        currentRankExpMax = maxes[std::min(passed, maxes.size() - 1)];
        currentRankExp = 0;
        startLvUpCcbi([this] { steps.goOn(); });
    }
    if (currentExp >= gainedExp) {
        currentRankExp = resultKeeper->getEndRankExperience();
        currentExp = gainedExp;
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
    currentExp = gainedExp;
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
    currentExp = gainedExp;
    currentRankExp = resultKeeper->getEndRankExperience();
    updateCurrent();
    const int rank = resultKeeper->getEndRank();
    const bool isRankNew = rank != resultKeeper->getStartRank();
    std::string news = rankNews("BattleResultSummaryView", resultKeeper->getStartRank(), rank);
    if (isRankNew && My::player()->getEnergy() >= My::player()->getEnergyMax())
        news += (news.empty() ? "" : "\n") + textOf("RANKUP_ENERGY_FULL");
    const std::function<void()> goOn = whileAlive(this, [this] { showRewardCard(); });
    DialogLayer* dialog =
        !isRankNew && news.empty()
            ? nullptr
            : DialogLayer::showOKDialog(
                  isRankNew ? "" : news, [goOn](auto*, auto) { goOn(); }, this, true, autoPlay);
    if (!dialog) return showRewardCard();
    auto* content =
        isRankNew ? CCBManager::getInstance()->readFile<UILayer>("View/RankUpNews.ccbi") : nullptr;
    if (!content) return;
    content->setText("rank", Number::toString(rank));
    content->setText("title", Number::format(rank, textOf("RANKUP_MESSAGE")));
    content->setText("news", news);
    dialog->setContent(content);
}

void BattleResultSummaryView::showRewardCard() {
    resultLayer->setShown("suggesion_quest_line", suggestedEventArea != nullptr);
    playThenGoOn("unit");
}

// ---- A tap takes a short cut ----

void BattleResultSummaryView::onTouchEnded(Touch*, Event*) {
    if (steps.isOver()) {
        if (!showsRetry) gotoNextView();  // else the buttons decide
        return;
    }
    switch (steps.getStep()) {
        case CountBits:
            currentBit = gainedBit;
            break;
        case CountLinks:
            currentLink = gainedLink;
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
