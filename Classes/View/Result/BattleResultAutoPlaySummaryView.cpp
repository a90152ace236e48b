#include "Classes/View/Result/BattleResultAutoPlaySummaryView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Result/GainedItem.h"
#include "Classes/View/Result/LeaveResult.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/LocalizedPicture.h"
#include "libs/Quorvane/Text/Number.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/effect/ProgressTimer.h"

#include <algorithm>

using engine::whileAlive;
using Quorvane::Number;

bool BattleResultAutoPlaySummaryView::init(BattleResultKeeper* keeper) {
    keeper->setBattleResultAutoPlaySummaryDelegate(this);
    return BattleResultSummaryView::init(keeper, "View/BattleQuestResult_total.ccbi");
}

bool BattleResultAutoPlaySummaryView::canRetry() const {
    const QuestType type = resultKeeper->getBattleInformationModel()->getArea()->getType();
    return type != QuestType::Tutorial && type != QuestType::Traversal && !guideMissionCleared &&
           !AutoPlayModel::getAutomaticallyLoop() && My::player()->isTutorialCompleted();
}

void BattleResultAutoPlaySummaryView::showOnInit() {
    constexpr float kLineHeight = 114;  // nothing says what a reward was given for
    resultLayer->setPicture("title_words", Quorvane::localizedPicture("13_result/txt_Total.png"));
    for (GiftItemModel* reward : resultKeeper->getBattleInformationModel()->autoPlayTotalBonuses) {
        // Whoever was new has been introduced.
        if (UnitModel* unit = reward->getUnit()) unit->setCaptured(true);
        if (WeaponModel* weapon = reward->getWeapon()) weapon->setCaptured(true);
        addReward(reward, GainedItem::Drop);
    }
    placeRewards(kLineHeight);
    startAnimation();
}

void BattleResultAutoPlaySummaryView::startAnimation() {
    gainedBit = TemporaryStoreModel::getIntegerForKey("TOTAL_RESULT_BIT", 0);
    gainedLink = TemporaryStoreModel::getIntegerForKey("TOTAL_RESULT_LINK", 0);
    gainedExp = TemporaryStoreModel::getIntegerForKey("TOTAL_RESULT_EXP", 0);
    // The rank is the one that the last battle has led to.
    const std::vector<int>& maxes = resultKeeper->getRankExperienceMaxes();
    const int most = maxes.empty() ? 0 : maxes.back(), reached = resultKeeper->getEndRankExperience();
    expGauge->setPercentage(most < 1 ? 100 : 100 * static_cast<float>(reached) / static_cast<float>(most));
    resultLayer->setText("expLbl", resultKeeper->getStartRank() < PlayerModel::getRankMax()
                                       ? Number::toString(std::max(most - reached, 0))
                                       : "-");
    begin({{[this] { playThenGoOn("bit"); }, 0.2f},
           {[this] { countBits(); }, 0, true},
           {[this] { playThenGoOn("link"); }, 0.5f},
           {[this] { countLinks(); }, 0, true},
           {[this] { playThenGoOn("exp"); }, 0.5f},
           {[this] { countExperience(); }, 0, true},
           {[this] { playThenGoOn("unit"); }, 0.5f},
           {[this] { startShowEggCcbi(); }, 0.1f, true},
           {[this] { steps.next(); }, 0.2f},
           {[this] { startEggOpenCcbi(); }, 0.3f, true},
           {[this] { showPointsOfLoop(); }},
           {[this] { showButtons(); }},
           {[this] { showFinalNotices(); }}});
}

void BattleResultAutoPlaySummaryView::updateCurrent() {
    const bool isHighest = resultKeeper->getStartRank() >= PlayerModel::getRankMax();
    resultLayer->setText("bitNumLbl", Number::toString(currentBit));
    resultLayer->setText("linkNumLbl", Number::toString(currentLink));
    resultLayer->setText("expNumLbl", isHighest ? "-" : Number::toString(currentExp));
}

void BattleResultAutoPlaySummaryView::countExperience() {
    if (count(currentExp, gainedExp)) steps.next();
    updateCurrent();
}

void BattleResultAutoPlaySummaryView::skipExperience() {
    currentExp = gainedExp;
    updateCurrent();
    steps.next();
}

// When it has come to its end by itself, that is told first.
void BattleResultAutoPlaySummaryView::showPointsOfLoop() {
    if (AutoPlayModel::getAutomaticallyLoop()) return steps.next();
    showEventPointsThen(whileAlive(this, [this] { steps.next(); }));
}

// The first tap ends the loop, the second leads on.
void BattleResultAutoPlaySummaryView::gotoNextView() {
    if (leaves) return;
    playByItself(false);
    if (AutoPlayModel::getAutomaticallyLoop()) return tellThatLoopIsOver();
    if (guideMissionCleared)
        DefaultTransition::transitTo(TransitViews::GuideMission, DefaultTransition::kAlone);
    else
        leaves = leaveResult(resultKeeper->getBattleInformationModel());
}

void BattleResultAutoPlaySummaryView::tellThatLoopIsOver() {
    constexpr float kVibration = 0.4f;
    const bool vibrates = AutoPlayModel::getVibration();
    AutoPlayModel::resetAutomaticallyLoop();
    DialogLayer::showOKDialog(Quorvane::Localized::textOf("BattleResultSummaryView", "AUTOPLAY_LOOP_FINISH"),
                              whileAlive(this, [this](Quorvane::DialogLayerBase*,
                                                      DialogLayer::ButtonID) { showEventPointsThen([] {}); }),
                              this);
    if (vibrates) Quorvane::Internal::DeviceWrapper::vibrate(kVibration);
}
